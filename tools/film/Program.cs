using Kelvo.Engine;
using Kelvo.Film;

// Films a scene into moving pictures: dotnet run --project tools/film -- SCENE SECONDS WIDTHxHEIGHT FILE.webp
if (args is not [var scene, var length, var size, var file] || size.Split('x') is not [var w, var h])
{
    Console.Error.WriteLine("SCENE SECONDS WIDTHxHEIGHT FILE.webp");
    return 2;
}

const int framesForEach = 3, milliseconds = 50;
var (width, height) = (int.Parse(w), int.Parse(h));
// Drawn twice as large and halved, edges are smooth also where pictures meet.
using var host = new HeadlessHost(width * 2, height * 2, draw: true);
TypeRegistry.Register(System.Reflection.Assembly.Load("JollyDish"));
host.Load(scene);

var film = new AnimatedWebp(width, height);
for (var left = float.Parse(length, System.Globalization.CultureInfo.InvariantCulture) * 1000; left > 0; left -= milliseconds)
{
    host.Step(framesForEach);
    film.Add(Graphics.Capture().Pixels, milliseconds);
}
film.Save(file);
Console.WriteLine($"{file}: {new FileInfo(file).Length / 1024} KB");
return host.Errors.Length;

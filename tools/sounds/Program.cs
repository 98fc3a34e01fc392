using Kelvo.Sounds;

// Makes the sound files that assets/sounds.txt describes: dotnet run --project tools/sounds [-- --all] [NAME...]
var root = FindAssets(Environment.CurrentDirectory);
var book = SoundBook.Read(Path.Combine(root, "sounds.txt"));
var target = Path.Combine(root, "resources");
var names = args.Where(a => !a.StartsWith("--")).ToArray();
var all = args.Contains("--all");
var made = 0;

Parallel.ForEach(book.Recipes.Where(r => names.Length == 0 || names.Any(r.Name.StartsWith)), recipe =>
{
    var file = Path.Combine(target, recipe.Path + ".ogg");
    if (!all && names.Length == 0 && OggFile.HasStamp(file, recipe.Stamp)) return;
    OggFile.Write(file, recipe.Text is null ? Song.Render(recipe) : Voice.Render(recipe, book.SpeakerOf(recipe)), recipe.Stamp);
    Interlocked.Increment(ref made);
    Console.WriteLine(recipe.Name);
});

foreach (var stray in OggFile.Strays(Path.Combine(target, "Sounds"), book.Recipes)) Console.WriteLine($"no longer described: {stray}");
Console.WriteLine($"{made} made, {book.Recipes.Count} described");

static string FindAssets(string? folder)
{
    for (; folder is not null; folder = Path.GetDirectoryName(folder))
        if (File.Exists(Path.Combine(folder, "assets", "sounds.txt"))) return Path.Combine(folder, "assets");
    throw new FileNotFoundException("assets/sounds.txt is not above the current folder");
}

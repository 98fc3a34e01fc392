using Kelvo.Engine;
using Kelvo.Icon;

// Makes the icon of the Windows program from its drawing. docs/pictures.md has the command.
if (args is not [var drawing, var icon])
{
    Console.Error.WriteLine("DRAWING.svg ICON.ico");
    return 2;
}

using var file = File.OpenRead(drawing);
var whole = SvgReader.Read(file).Whole;
Folders.Replace(icon, IconFile.Write(size => Png.Encode(whole.Draw(size, size), size, size)));
return 0;

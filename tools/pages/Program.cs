using Kelvo.Engine;
using Kelvo.Pages;
using Kelvo.ToolKit.Content;

// Makes colouring pages of characters: dotnet run --project tools/pages -- APPLE PEAR. Without ids it makes the present pages anew.
var assets = Assets.Folder;
var scratch = Directory.CreateTempSubdirectory("pages").FullName;
var folder = Path.Combine(assets, "scenes", "Games", "COLOURING", "Pages");
var ids = args.Length > 0 ? args : [.. Directory.GetFiles(folder, "*.png").Select(file => Path.GetFileNameWithoutExtension(file))];

// The game's own reader draws the tracings, so they must lie in a folder of assets.
foreach (var id in ids)
{
    var drawing = Path.Combine(assets, "resources", Characters.FoodPictures, id + ".svg");
    Folders.Replace(Path.Combine(scratch, "resources", id + ".svg"), Tracing.Of(drawing));
}
Assets.Folder = scratch;
foreach (var id in ids)
{
    var page = new Page(Assets.Load<Texture>(id)!);
    Folders.Replace(Path.Combine(folder, id + ".png"), page.Fields().EncodePng());
    page.Metadata().Save(Path.Combine(folder, id + "_SHAPE.bytes"));
    Console.WriteLine(id);
}
Directory.Delete(scratch, recursive: true);

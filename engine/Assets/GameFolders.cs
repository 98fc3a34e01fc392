namespace Kelvo.Engine;

/// <summary>
/// Finds the files of single games. The folder <c>scenes/Games/NAME/</c> holds the game's scene <c>NAME.yaml</c>, its variables in
/// <c>globals.yaml</c>, and its assets. The paths of these assets begin with <c>Games/NAME/</c>.
/// </summary>
public static class GameFolders
{
    private const string Games = "Games", GlobalsName = "globals.yaml";

    /// <summary>The names of the games, in alphabetical order.</summary>
    public static IEnumerable<string> Names =>
        Directory.Exists(GamesFolder)
            ? Directory.EnumerateDirectories(GamesFolder).Select(folder => Path.GetFileName(folder)).Order(StringComparer.Ordinal)
            : [];

    /// <summary>The path "Games/NAME" of each game.</summary>
    internal static IEnumerable<string> Paths => Names.Select(name => $"{Games}/{name}");

    /// <summary>The paths where games may have a <c>globals.yaml</c>. Not every game has one.</summary>
    internal static IEnumerable<string> GlobalsFiles => Paths.Select(game => Path.Combine(ScenesFolder, game, GlobalsName));

    private static string ScenesFolder => Path.Combine(Assets.Folder, "scenes");
    private static string GamesFolder => Path.Combine(ScenesFolder, Games);

    internal static IEnumerable<AssetFile> AssetsOf(AssetSource source)
    {
        var filesOfGames = AssetSource.FilesIn(source, ScenesFolder).Where(f => GameOf(f) != null);
        return filesOfGames.Where(f => !IsScene(f) && Path.GetFileName(f.FullPath) != GlobalsName);
    }

    internal static IEnumerable<AssetFile> SceneFiles() => AssetSource.FilesIn(Assets.Resources, ScenesFolder).Where(IsScene);

    /// <summary>In the folder of a game, only the file with the game's name is a scene. Elsewhere, every ".yaml" file is a scene.</summary>
    private static bool IsScene(AssetFile file)
    {
        if (file.Extension != ".yaml") return false;
        return GameOf(file) is not { } game || file.Path == $"{Games}/{game}/{game}";
    }

    /// <summary>Returns the name of the game whose folder holds the file, or null for a file outside these folders.</summary>
    private static string? GameOf(AssetFile file) => file.Path.Split('/') is [Games, var game, _, ..] ? game : null;
}

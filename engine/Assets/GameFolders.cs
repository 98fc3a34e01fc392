namespace Kelvo.Engine;

/// <summary>
/// Finds the files of single games. The folder <c>scenes/Games/NAME/</c> holds the game's scene <c>NAME.yaml</c>, its variables in
/// <c>globals.yaml</c>, and its assets. The paths of these assets begin with <c>Games/NAME/</c>.
/// </summary>
internal static class GameFolders
{
    private const string Games = "Games", GlobalsName = "globals.yaml";

    /// <summary>The path "Games/NAME" of each game, in alphabetical order.</summary>
    public static IEnumerable<string> Paths
    {
        get
        {
            if (!Directory.Exists(GamesFolder)) return [];
            var paths = Directory.EnumerateDirectories(GamesFolder).Select(folder => $"{Games}/{Path.GetFileName(folder)}");
            return paths.Order(StringComparer.Ordinal);
        }
    }

    /// <summary>The paths where games may have a <c>globals.yaml</c>. Not every game has one.</summary>
    public static IEnumerable<string> GlobalsFiles => Paths.Select(game => Path.Combine(ScenesFolder, game, GlobalsName));

    private static string ScenesFolder => Path.Combine(Assets.Folder, "scenes");
    private static string GamesFolder => Path.Combine(ScenesFolder, Games);

    public static IEnumerable<AssetFile> AssetsOf(AssetSource source)
    {
        var filesOfGames = AssetSource.FilesIn(source, ScenesFolder).Where(f => GameOf(f) != null);
        return filesOfGames.Where(f => !IsScene(f) && Path.GetFileName(f.FullPath) != GlobalsName);
    }

    public static IEnumerable<AssetFile> SceneFiles() => AssetSource.FilesIn(Assets.Resources, ScenesFolder).Where(IsScene);

    /// <summary>In the folder of a game, only the file with the game's name is a scene. Elsewhere, every ".yaml" file is a scene.</summary>
    private static bool IsScene(AssetFile file)
    {
        if (file.Extension != ".yaml") return false;
        return GameOf(file) is not { } game || file.Path == $"{Games}/{game}/{game}";
    }

    /// <summary>Returns the name of the game whose folder holds the file, or null for a file outside these folders.</summary>
    private static string? GameOf(AssetFile file) => file.Path.Split('/') is [Games, var game, _, ..] ? game : null;
}

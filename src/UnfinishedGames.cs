/*
 * Reports, for a game whose scene exists, what is still missing before it is complete. Loading the
 * assembly registers one query with the check, and running that query passes each such game
 * through MissingParts, which joins the findings of the separate part checks. Those checks read
 * the order list and the files below the assets folder, and yield one line of text per gap, so a
 * finished game yields nothing. They change nothing.
 */
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit;

/// <summary>
/// Lets the check of all files tell what a game still lacks. Each line begins with the file that the missing part belongs in, and says what
/// to write there.
/// </summary>
internal static class UnfinishedGames
{
    private const string Model = "COUNT_TO_5";

    /// <summary>
    /// The runtime calls this when the module is first used, so no other code has to. The lambda
    /// delays all file access until the check runs.
    /// </summary>
    [ModuleInitializer]
    internal static void Register() => AuthoredCheck.Add(() => GameFolders.Names.Where(Scenes.Exists).SelectMany(MissingParts));

    private static IEnumerable<string> MissingParts(string game)
    {
        // Only messages use this path; files are looked up through Assets.Folder.
        var folder = $"assets/scenes/Games/{game}";
        return
        [
            .. Listing(game), .. Rounds(game, folder), .. Icon(game, folder), .. Tune(game, folder), .. Voice(game, folder),
            .. Captions(game, folder), .. Scripts(game),
        ];
    }

    /// <summary>
    /// Null means that the order list has no entry for the game. The comparison is case-sensitive.
    /// </summary>
    private static GameEntry? EntryOf(string game) => GamesOrder.Instance.games.Find(entry => entry.Scene == game);

    private static IEnumerable<string> Listing(string game)
    {
        const string List = "assets/resources/GamesOrder.data.yaml";
        if (EntryOf(game) is not { } entry)
        {
            var line = $"- {{ scene: {game}, category: COUNTING, music: {game} }}";
            yield return $"{List}: {game} is not listed, so it has no buttons and no celebration. Write {line}";
        }
        else if (entry.Category == "") yield return $"{List}: {game} has no category";
    }

    private static IEnumerable<string> Rounds(string game, string folder)
    {
        var files = Directory.EnumerateFiles(Path.Combine(Assets.Folder, "scenes/Games", game), "*.yaml", SearchOption.AllDirectories);
        // The texts are joined, so a marker counts in whichever file of the game it stands.
        var written = string.Concat(files.Select(File.ReadAllText));
        // Some games play by the graph of another game, or by a template with such a graph.
        var usesOtherGame = Regex.IsMatch(written, $"(graph|template): Games/(?!{game}/)");
        // An unlisted game is left to Listing. For COUNT_TO_5, "graph: Games/COUNT_TO_5/" is its
        // own, while "graph: Games/COUNT_TO_50/" counts as another game's, thanks to the slash in
        // the pattern.
        if (EntryOf(game) == null || usesOtherGame) yield break;
        if (!written.Contains("Game/Round:")) yield return $"{folder}/{game}.yaml: no state takes Game/Round, so no round begins";
        if (!written.Contains("RoundWon")) yield return $"{folder}/{game}.yaml: no state does RoundWon, so no round ends";
    }

    private static IEnumerable<string> Icon(string game, string folder)
    {
        if (GamesOrder.OwnIconOf(game) != null) yield break;
        yield return $"{folder}/ICON.svg: there is no icon. Copy that of {Model} and draw your own in it";
    }

    private static IEnumerable<string> Tune(string game, string folder)
    {
        // A missing entry or null music falls back to the game's name, but an empty string stays
        // empty and ends the check.
        var music = EntryOf(game)?.Music ?? game;
        // A game whose line names no music plays its own.
        if (music == "" || WrittenNames.IsSound($"Sounds/Music/{music}")) yield break;
        // Fault answers only when the tune is written but not made; its null selects the advice to
        // write one.
        var fault = UnmadeSounds.Fault($"Music/{music}") ?? $"there is no tune. Write Music/{music} as {Model} does, and run tools/sounds";
        yield return $"{folder}/sounds.txt: {fault}";
    }

    private static IEnumerable<string> Voice(string game, string folder)
    {
        foreach (var language in GameLanguage.Voiced)
        {
            var sharedFile = $"voice.{language}.txt";
            var hasSharedFile = File.Exists(Path.Combine(Assets.Folder, sharedFile));
            var file = hasSharedFile ? $"assets/{sharedFile}" : $"{folder}/sounds.txt";
            var name = $"{language}/_GAMES/{GamesOrder.SpokenNameOf(game)}";
            var task = $"{language}/_INSTRUCTIONS/{game}";
            if (!IsSpoken(name)) yield return $"{file}: {Unspoken(name, "nobody says the game's name")}";
            if (!IsSpoken(task)) yield return $"{file}: {Unspoken(task, "nobody says what to do")}";
        }
    }

    /// <summary>
    /// Made sounds are looked up below Sounds/, whereas the text files and the advice name the line
    /// without that prefix.
    /// </summary>
    private static bool IsSpoken(string line) => WrittenNames.IsSound($"Sounds/{line}");

    private static string Unspoken(string line, string fault) =>
        UnmadeSounds.Fault(line) ?? $"{fault}. Write {line} \"…!\", and run tools/sounds";

    private static IEnumerable<string> Captions(string game, string folder)
    {
        var term = $"Texts/{game}";
        return Localization.CodesWithout(term).Select(code => $"{folder}/Texts/{code}.txt: there is no caption. Write {term}: …");
    }

    private static IEnumerable<string> Scripts(string game)
    {
        const string Folder = "tests/play";
        // The tests folder is a sibling of the assets folder. With a trailing separator on
        // Assets.Folder, this would return the assets folder itself.
        var project = Path.GetDirectoryName(Assets.Folder)!;
        // The published game comes without scripts.
        if (!Directory.Exists(Path.Combine(project, Folder))) yield break;
        var winning = $"{Folder}/win/{game}.play";
        var erring = $"{Folder}/{game}.play";
        if (!File.Exists(Path.Combine(project, winning))) yield return $"{winning}: there is no script that wins from any moment";
        if (!File.Exists(Path.Combine(project, erring))) yield return $"{erring}: there is no script that makes a wrong move first";
    }
}

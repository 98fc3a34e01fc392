using System.Globalization;

namespace Kelvo.ToolKit.Analytics;

/// <summary>Answers the trackers' questions about games and categories. The categories are read only once, in the constructor.</summary>
public sealed class ZX_AnHelperData
{
    private readonly List<string> games = [.. TrackedApp.Current.Games];
    private readonly OrderedDictionary<string, List<string>> categoriesDictionary = [];

    public ZX_AnHelperData()
    {
        foreach (var category in TrackedApp.Current.Categories)
        {
            int[] indexes = [.. TrackedApp.Current.GamesOf(category)];
            var names = NamesOf(indexes);
            categoriesDictionary.TryAdd(category, names);
            // An unknown game ends the reading. Its category keeps the games before it, and the categories after it are missing from the
            // reports. Evaluations of the reports may depend on this.
            if (names.Count < indexes.Length) return;
        }
    }

    /// <summary>Returns the first category that contains the game. For a game without a category, the result is null.</summary>
    public string? GetMiniGameCategory(string? gameName) =>
        categoriesDictionary.FirstOrDefault(category => category.Value.Contains(gameName!)).Key;

    /// <summary>Returns -1 for an unknown game and for a game without a category.</summary>
    public int GetMiniGameCategoryIndex(string? gameIndex)
    {
        if (!int.TryParse(gameIndex, CultureInfo.InvariantCulture, out var index)) return -1;
        var category = GetMiniGameCategory(GetMiniGameNameByIndex(index));
        return category == null ? -1 : categoriesDictionary.IndexOf(category);
    }

    public List<string> GetFavouriteMinigameNames() => NamesOf(TrackedApp.Current.FavouriteGames);
    public string GetFavouriteMinigameNamesString() => string.Join('/', GetFavouriteMinigameNames());
    public string? GetMiniGameNameByIndex(int index) => games.ElementAtOrDefault(index);
    public int GetMiniGameIndexByName(string name) => games.IndexOf(name);

    /// <summary>Returns the names of the games. The result ends before the first unknown index.</summary>
    private List<string> NamesOf(IEnumerable<int> indexes) =>
        [.. indexes.Select(GetMiniGameNameByIndex).TakeWhile(name => name != null).OfType<string>()];
}

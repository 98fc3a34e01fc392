using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>How often the child has won a game that was started from one category.</summary>
public class PlayedGame
{
    public string Name = "", Category = "";
    public int CountComplete;
}

/// <summary>
/// The games that the child has won. Medals, favourites and the stars on the map depend on them. The stored text has an entry such as
/// "CATEGORY.NAME 3 " for each game.
/// </summary>
public static class PlayRecord
{
    public const string Key = "parentZone/CountCompleteGamesPlayed";

    private static List<PlayedGame>? games;

    static PlayRecord() => Statics.OnReset(() => games = null);

    /// <summary>The stored wins are read when they are first needed, so every map knows them from the start.</summary>
    public static List<PlayedGame> Games => games ??= Stored();

    /// <summary>Counts a win, stores it and gives the category's medal when it is due.</summary>
    public static void Add(string game, string category)
    {
        Read();
        var counted = Count(game, category);
        Save();
        if (counted != null) Medals.Check(counted.Category);
    }

    /// <summary>Reads the stored text again, if there is one.</summary>
    public static void Read()
    {
        if (PlayerPrefs.HasKey(Key)) games = Stored();
    }

    public static void Save() =>
        PlayerPrefs.SetString(Key,
            string.Concat(Games.Select(game => $"{game.Category}.{game.Name} {StringUtils.PrintInt(game.CountComplete)} ")));

    /// <summary>
    /// Counts a win. The favourites have no medal of their own. A game that was started from the favourites therefore counts for the
    /// category in which it was last won. If it was never won in a category, the win is not counted, and the result is null.
    /// </summary>
    public static PlayedGame? Count(string name, string category)
    {
        if (name == "") return null;
        var game = Games.Find(known => known.Name == name && known.Category == category);
        if (game == null && category == IconNames.Favourites)
        {
            var lastWon = Games.FindLast(known => known.Name == name);
            lastWon?.CountComplete += 1;
            return lastWon;
        }
        game ??= new() { Name = name, Category = category };
        game.CountComplete++;
        // The game moves to the end, so that FindLast finds the category in which it was last won.
        Games.Remove(game);
        Games.Add(game);
        return game;
    }

    public static int WinsIn(string category) => Games.Where(game => game.Category == category).Sum(game => game.CountComplete);

    public static bool HasWon(string name) => Games.Exists(game => game.Name == name);

    /// <summary>The games that were won most often. The wins of a game in different categories are added up.</summary>
    public static List<PlayedGame> Favourites(int count) =>
    [
        .. Games.GroupBy(game => game.Name)
            .Select(same => new PlayedGame { Name = same.Key, CountComplete = same.Sum(game => game.CountComplete) })
            .OrderByDescending(game => game.CountComplete)
            .Take(count),
    ];

    /// <summary>An entry without a point between category and name is skipped.</summary>
    private static List<PlayedGame> Stored()
    {
        List<PlayedGame> stored = [];
        foreach (var entry in PlayerPrefs.GetString(Key).Split(' ').Chunk(2))
            if (entry is [var key, var count] && key.Split('.') is [var category, var name, ..])
                stored.Add(new() { Category = category, Name = name, CountComplete = StringUtils.ParseInt(count) });
        return stored;
    }
}

using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Parents;

/// <summary>The play record: how often the child finished each game, by the category that it was started from.</summary>
public static class QJ_ParentZoneInfoGames
{
    public sealed class Game
    {
        public string Name = "", Category = "";
        public int CountComplete;
    }

    static QJ_ParentZoneInfoGames() => Statics.OnReset(() => Games = []);

    /// <summary>The game that was finished last comes last.</summary>
    public static List<Game> Games { get; private set; } = [];

    /// <summary>From now on every finished game is counted and stored.</summary>
    public static void Initialize()
    {
        ReadCountCompleteGamesPlayed();
        QJ_ParentZoneController.OnFinishGameTrigger += QJ_ParentZoneCurrentGame.GetActiveScene;
        QJ_ParentZoneController.OnFinishGameTrigger += QJ_ParentZoneCurrentCategory.GetActiveCategory;
        QJ_ParentZoneController.OnFinishGameTrigger += ChangeCountCompleteGamesPlayed;
        QJ_ParentZoneController.OnFinishGameTrigger += SaveCountCompleteGamesPlayed;
        QJ_ParentZoneController.OnFinishGameTrigger += QJ_ParentZoneInformationAboutObtainingAchievements.CheckObtainingAchievements;
    }

    /// <summary>Stored as "CATEGORY.NAME 3 "; an entry without its point is skipped.</summary>
    public static void ReadCountCompleteGamesPlayed()
    {
        if (!PlayerPrefs.HasKey(QJ_ParentZonePrefsKeys.CountCompleteGamesPlayed)) return;
        Games = [];
        foreach (var entry in PlayerPrefs.GetString(QJ_ParentZonePrefsKeys.CountCompleteGamesPlayed).Split(' ').Chunk(2))
            if (entry is [var key, var count] && key.Split('.') is [var category, var name, ..])
                Games.Add(new() { Category = category, Name = name, CountComplete = StringUtils.ParseInt(count) });
    }

    public static void SaveCountCompleteGamesPlayed() => PlayerPrefs.SetString(
        QJ_ParentZonePrefsKeys.CountCompleteGamesPlayed,
        string.Concat(Games.Select(game => $"{game.Category}.{game.Name} {StringUtils.PrintInt(game.CountComplete)} ")));

    /// <summary>A game started from the favourites counts for the category in which it was last finished.</summary>
    public static void ChangeCountCompleteGamesPlayed()
    {
        var name = QJ_ParentZoneCurrentGame.CurrentSceneName;
        var category = QJ_ParentZoneCurrentCategory.CurrentCategoryName;
        if (name == "") return;
        var game = Games.Find(known => known.Name == name && known.Category == category);
        if (game == null && category == IconNames.Favourites)
        {
            Games.FindLast(known => known.Name == name)?.CountComplete += 1;
            return;
        }
        game ??= new() { Name = name, Category = category };
        game.CountComplete++;
        Games.Remove(game);
        Games.Add(game);
    }

    /// <summary>The games finished most often, all their categories added up.</summary>
    public static List<Game> GetFavoriteGames(int count) =>
    [
        .. Games.GroupBy(game => game.Name)
            .Select(same => new Game { Name = same.Key, CountComplete = same.Sum(game => game.CountComplete) })
            .OrderByDescending(game => game.CountComplete)
            .Take(count),
    ];
}

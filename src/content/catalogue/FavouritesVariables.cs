using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// A component on the object in the global variable "Omnix/IconsPool". It is called when a game is played for the first time.
/// </summary>
public interface IFavouriteIcons
{
    void AddNewFavouriteIcon(string key);
}

/// <summary>How often each game was opened.</summary>
public static class FavouritesVariables
{
    public const string Key = "Omnix/Favourites", PoolGlobal = "Omnix/IconsPool";

    private static OrderedDictionary<string, int>? rating;

    static FavouritesVariables() => Statics.OnReset(() => rating = null);

    /// <summary>
    /// The number of plays by icon name, highest first. The names always have the size letter S, such as 12S. The stored text is read on
    /// first use.
    /// </summary>
    public static OrderedDictionary<string, int> favouritesRating => rating ??= Stored();

    public static void CountPlay(int gameIndex)
    {
        var key = FormattableString.Invariant($"{gameIndex}S");
        var isNew = favouritesRating.TryAdd(key, 0);
        favouritesRating[key]++;
        rating = new(favouritesRating.OrderByDescending(entry => entry.Value));
        var counts = rating.Select(entry => FormattableString.Invariant($"{entry.Key}={entry.Value}"));
        PlayerPrefs.SetString(Key, string.Join('_', counts));
        if (!isNew) return;
        var pool = Globals.Find<SceneObject>(PoolGlobal)?.Value;
        pool?.GetComponent<IFavouriteIcons>()?.AddNewFavouriteIcon(key);
    }

    private static OrderedDictionary<string, int> Stored()
    {
        OrderedDictionary<string, int> counts = [];
        foreach (var entry in IconNames.Split(PlayerPrefs.GetString(Key)))
        {
            if (entry.Split('=') is not [var key, var count]) continue;
            var plays = IconNames.Number(count);
            if (plays >= 0) counts[key] = plays;
        }
        return counts;
    }
}

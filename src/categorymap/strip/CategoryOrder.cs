using JollyDishes;
using JollyDishes.Remote;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Parents;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// The order of the categories. It comes from the child's interests, or from the remote settings if no interests are stored.
/// </summary>
public static class CategoryOrder
{
    private const string CurrentKey = "Omnix/curCategory";

    public static string Current { get => PlayerPrefs.GetString(CurrentKey); set => PlayerPrefs.SetString(CurrentKey, value); }

    /// <summary>The names of all categories. Categories that are missing in the order come last, so that no game is lost.</summary>
    public static List<string> All()
    {
        var known = IconsPool.Order.category;

        // Both orders are lists of the categories' numbers, which begin with 1.
        var orderByInterests = IconNames.Split(PlayerPrefs.GetString(QJ_ParentZonePrefsKeys.CategoriesOrderBasedOnInterests));
        var numbers = orderByInterests.Length > 0 ? orderByInterests : AdsHelper.GetCategoriesOrder();
        var ordered = numbers.Select(number => known.ElementAtOrDefault(IconNames.Number(number) - 1)).OfType<string>();
        return [.. ordered.Union(known)];
    }

    /// <summary>The categories that have a game to show.</summary>
    public static List<string> Shown() => All().FindAll(category =>
        category == IconNames.Favourites ? PageLayouts.OfFavourites() != "" : IconNames.GamesOf(category).Length > 0);
}

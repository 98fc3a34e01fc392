using Kelvo.Engine;
using Kelvo.ToolKit;
using Kelvo.ToolKit.Enums;

namespace JollyDishes.Remote;

/// <summary>Reads from the remote data what the category pages of the older map contain.</summary>
public static class AdsHelper
{
    public enum GameCategory
    {
        Numbers = 0, Counting = 1, Math = 2, Colors = 3, FormsAndSizes = 4, LogicAndThinking = 5, Creation = 6,
        Puzzles = 7, MemoryAndAttention = 8, JollyGames = 9, Letters = 10, Favourites = 11, Videos = 12,
    }

    /// <summary>
    /// The order of the categories. Each entry is a place in the list "category" of the asset GamesOrder, counted from 1. It is not a
    /// number of <see cref="GameCategory"/>.
    /// </summary>
    public static string[] GetCategoriesOrder() =>
        RemoteData.GetCategoriesOrder.Game.GetValueOrDefault(Project.JollyDish)?.Category.Split(',') ?? [];

    /// <summary>
    /// Returns the names of all icons on a category's page, joined by "_". The three icons "12H_3S_1C" are an example. The class
    /// PageLayouts explains the names.
    /// </summary>
    public static string GetGamesCategoryForCountryType(GameCategory category)
    {
        var levels = RemoteData.GetFreeLevels.Game.GetValueOrDefault(Project.JollyDish)?.GetValueOrDefault(GetCountryType());
        var icons = levels?.Category.GetValueOrDefault(category.ToString()) ?? "";
        return icons.Replace(',', '_').TrimEnd('_');
    }

    public static string[] CrossPromoPositionInCategories(Project project, GameCategory category) =>
        RemoteData.GetCrossPromo.Positions?.GetValueOrDefault(project)?.GetValueOrDefault(category.ToString())?.Split(',') ?? [];

    /// <summary>
    /// Without a list of subscription countries, all countries that are not on the donation list are subscription countries.
    /// </summary>
    public static bool IsSubscriptionCountry()
    {
        var countries = RemoteData.GetTypeCountries;
        var country = CountryAnalyzer.UserCountry.ToString();
        return countries.SubscriptionCountries != ""
            ? countries.SubscriptionCountries.Contains(country)
            : !countries.DonationCountries.Contains(country);
    }

    /// <summary>Offline, every country counts as a subscription country.</summary>
    private static CountryType GetCountryType() =>
        IsSubscriptionCountry() || !Network.Online ? CountryType.Subscription : CountryType.Donation;
}

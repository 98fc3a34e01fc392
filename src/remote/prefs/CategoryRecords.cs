using Kelvo.ToolKit.Enums;

namespace JollyDishes.Remote;

public enum CountryType { All = 0, Subscription = 1, Donation = 2, InApp = 3, Ads = 4 }

/// <summary>Country codes, separated by commas. There is a list for each way in which the app earns money.</summary>
public sealed class TypeCountries
{
    public string SubscriptionCountries = "", DonationCountries = "", InAppCountries = "", AdsCounties = "";
}

/// <summary>
/// The layout of each category page as a list of tokens, for each project and country type. The token "42H" is the game with the index 42,
/// shown by a high icon. Other icons are small (S) or large (L). A token with C, such as "1C", is a slot for another app's icon.
/// </summary>
public sealed class FreeLevels
{
    public Dictionary<Project, Dictionary<CountryType, Root>> Game = [];

    public sealed class Root
    {
        public Dictionary<string, string> Category = [];
    }
}

/// <summary>
/// The categories of each project in page order, as numbers separated by commas. A number is a place in the list of the games' categories,
/// counted from 1.
/// </summary>
public sealed class CategoriesOrder
{
    public Dictionary<Project, CategoryRoot> Game = [];

    public sealed class CategoryRoot
    {
        public string Category = "";
    }
}

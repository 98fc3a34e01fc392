using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace JollyDishes.Remote;

/// <summary>
/// The records that arrange the category pages of the older map. They are read from files that come with the game. If a file is missing or
/// malformed, <see cref="RemoteDataDefaultValues"/> makes the record.
/// </summary>
public static class RemoteData
{
    private static RemoteDataJson records = new();

    static RemoteData() => Statics.OnReset(UseFiles);

    // Until Initialize is called, the property Remote gives the record from the file.
    public static TypeCountries GetTypeCountries => records.TypeCountries.Remote;
    public static CrossPromo GetCrossPromo => records.CrossPromo.Remote;
    public static FreeLevels GetFreeLevels => records.FreeLevels.Remote;
    public static CategoriesOrder GetCategoriesOrder => records.CategoriesOrder.Remote;

    /// <summary>Replaces the records from the files by the given records.</summary>
    public static void Initialize(TypeCountries typeCountries, CrossPromo crossPromo, FreeLevels freeLevels,
        CategoriesOrder categoriesOrder)
    {
        records.TypeCountries.Remote = typeCountries;
        records.CrossPromo.Remote = crossPromo;
        records.FreeLevels.Remote = freeLevels;
        records.CategoriesOrder.Remote = categoriesOrder;
    }

    /// <summary>Takes all records from the files. Each file is read when its record is first used.</summary>
    public static void UseFiles() => records = new();

    /// <inheritdoc cref="Kelvo.ToolKit.Remote.RemoteData.InitializeClass"/>
    public static void InitializeClass<T>(AnalyticsKey remoteKey, out T? record) where T : class =>
        record = RemoteRecord.Load<T>(remoteKey);
}

/// <summary>The app calls this class when it starts.</summary>
public static class RemoteDataInitialize
{
    public static void Initialize() => RemoteData.UseFiles();
}

public static class RemoteDataDefaultValues
{
    public static TypeCountries TypeCountries() => new() { SubscriptionCountries = "US,JP,ES,FR,CN,BR,CA,UN" };

    public static CrossPromo CrossPromo() => new() { Positions = new() { [Project.JollyDish] = new() { ["Favourites"] = "1,3,8,10" } } };

    public static CategoriesOrder CategoriesOrder() =>
        new() { Game = { [Project.JollyDish] = new() { Category = "11,9,8,7,6,3,12,10,4,5,1,2" } } };

    public static FreeLevels FreeLevels() => new()
    {
        Game = { [Project.JollyDish] = new() { [CountryType.Subscription] = Pages(), [CountryType.Donation] = Pages() } },
    };

    // The summary of the class FreeLevels explains these tokens.
    private static FreeLevels.Root Pages() => new()
    {
        Category =
        {
            ["Numbers"] = "42H,41L,0C,46L,1C,36H,40S,43S,32S,22S",
            ["Counting"] = "45H,43S,3C,36H,0C,38S,20H,48S,30S,22S,1C,47L,35S,34S,4C,39L,32S",
            ["Math"] = "47L,44S,39L,0C,34H,1C,37L,32S,35S,2C",
            ["Colors"] = "23S,0C,33H,1C,13S,14H,41L,2C",
            ["FormsAndSizes"] = "24L,22S,17L,3C,2L,16S,0C,29H,18S,23S",
            ["LogicAndThinking"] = "3L,6S,21L,0C,15S,7S,28L,1C,27S,2C,9S,17L,1S,24L,10S,37L,16S,3C",
            ["Creation"] = "31S,8S,0C,27S,44S,43S",
            ["Puzzles"] = "26H,1S,3C,12H,2C,11S,29H,3L,18S,27S",
            ["MemoryAndAttention"] = "19H,10L,25S,0C,0H,9S,1C,4H,28L,6S,2L,3C,20H,48S,7S,14H,5S,13S,4C",
            ["JollyGames"] = "4H,3C,5S,46L,11S,0C,38S,25S,12H,28L,9C,40S,30S,18S",
            ["Letters"] = "52S,3C,49H,0C,53S,51H,55L,2C,50S,4C,54S",
        },
    };
}

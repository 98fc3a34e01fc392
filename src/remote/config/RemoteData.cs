using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Remote;

/// <summary>The positions of the promotion slots for each project and category, as numbers separated by commas.</summary>
public sealed class CrossPromo
{
    public Dictionary<Project, Dictionary<string, string>>? Positions;

    /// <summary>For the reader of records, which then fills the fields.</summary>
    public CrossPromo() { }
    public CrossPromo(Dictionary<Project, Dictionary<string, string>> positions) => Positions = positions;
}

/// <summary>The toolkit's typed remote records, read once when the remote values have arrived.</summary>
public static class RemoteData
{
    private static readonly AnalyticsKey CrossPromoPositionKey = new VnkAnalyticsKey("cp", "Position");
    private static readonly AnalyticsKey MeetingKey = new AppAnalyticsKey("pu", "Meeting");
    private static Meeting? meeting;

    static RemoteData() => Statics.OnReset(() =>
    {
        GetCrossPromo = null;
        meeting = null;
    });

    /// <summary>The remote record, or the default from <see cref="Initialize"/> if there is no remote record.</summary>
    public static CrossPromo? GetCrossPromo { get; private set; }

    /// <summary>The remote record, or the built-in record if there is no remote record.</summary>
    public static Meeting GetMeeting => meeting ??= RemoteDataDefaultParameters.FirstMeeting;

    public static void Initialize(CrossPromo? defaultValueCrossPromo = null)
    {
        InitializeClass(CrossPromoPositionKey, out CrossPromo? crossPromo);
        GetCrossPromo = crossPromo ?? defaultValueCrossPromo;
        InitializeClass(MeetingKey, out meeting);
    }

    /// <summary>The record is null if it is missing in the remote values or malformed.</summary>
    public static void InitializeClass<T>(AnalyticsKey remoteKey, out T? classToInitialize) where T : class =>
        classToInitialize = RemoteRecord.Load<T>(remoteKey);
}

/// <summary>A default that a game can pass to <see cref="RemoteData.Initialize"/>.</summary>
public static class RemoteDataDefaultValues
{
    public static CrossPromo CrossPromoDefault => new()
    {
        Positions = new()
        {
            [Project.DrawingBrimora] = new()
            {
                ["Other"] = "1,9",
                ["Cars"] = "1,9",
                ["Forest"] = "1,7",
                ["Digits"] = "1,9",
                ["NewYear"] = "1",
                ["Ocean"] = "1",
                ["Nature"] = "2,8",
                ["Zoo"] = "1,7",
                ["Letters"] = "1,7,15",
                ["Pets"] = "1,7",
                ["Halloween"] = "0,6",
                ["Farm"] = "1,9",
                ["FirstDrawing"] = "1,7",
                ["Favorite"] = "2,6",
                ["Mission"] = "1,7",
                ["Cute"] = "1,7",
                ["Animals"] = "1,7",
                ["FairyTale"] = "1,7",
            },
        },
    };
}

using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.AdvertisementService;

public static class AdFormatType
{
    public const string Banner = "banner", Interstitial = "inter", Reward = "reward";
}

public interface IAdAnalyticEvent
{
    string EventName { get; }
    Dictionary<string, object?> ToDictionary();
}

public abstract class AdAnalyticEvent(string action, params (string name, object? value)[] parameters) : IAdAnalyticEvent
{
    public string EventName => AnalyticsKey.Create(AdKeys.CreateAnalyticsKey(action).SetStore());

    public Dictionary<string, object?> ToDictionary() => parameters.ToDictionary();
}

public sealed class AdClick(string Format, string? UnitId, string? ImpressionId, string? Source)
    : AdAnalyticEvent("click", ("format", Format), ("unit_id", UnitId), ("impression_id", ImpressionId), ("source", Source));

public sealed class AdImpression(string Format, string? UnitId, int NumberImpression, string? ImpressionId, string? Source, int Time)
    : AdAnalyticEvent("impression", ("format", Format), ("unit_id", UnitId), ("number_impression", NumberImpression),
        ("impression_id", ImpressionId), ("source", Source), ("time", Time));

public sealed class MatchedRequest(string Format, string? UnitId, string? Answer, int NumberRequest, string? Source, int Time)
    : AdAnalyticEvent("matchedRequest", ("format", Format), ("unit_id", UnitId), ("answer", Answer), ("number_request", NumberRequest),
        ("source", Source), ("time", Time));

public sealed class Ad3Clicks() : AdAnalyticEvent("3clicks", ("value", 3));

public sealed class Ad5Clicks() : AdAnalyticEvent("5clicks", ("value", 5));

public sealed class Ad10Impressions() : AdAnalyticEvent("10impressions", ("value", 10));

public sealed class AdReward(bool IsAvailable) : AdAnalyticEvent("reward", ("true/false", IsAvailable));

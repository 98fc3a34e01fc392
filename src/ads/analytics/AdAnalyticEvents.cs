/*
 * Gives each ad report its name and its named values. GlobalAdvertisementAnalytics creates a
 * record for a report and hands EventName and the result of ToDictionary to AnalyticsService. The
 * record passes its action and its pairs to the base record, which builds the name once and keeps
 * the pairs.
 */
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

public abstract record AdAnalyticEvent : IAdAnalyticEvent
{
    private readonly (string name, object? value)[] parameters;

    /// <summary>
    /// Name and pairs are set only here, so a copy made by a with expression keeps the old ones,
    /// even if it changes a property such as Format.
    /// </summary>
    protected AdAnalyticEvent(string action, params (string name, object? value)[] parameters)
    {
        EventName = AnalyticsKey.Create(AdKeys.CreateAnalyticsKey(action).SetStore());
        this.parameters = parameters;
    }

    public string EventName { get; }

    /// <summary>
    /// Builds a new dictionary on each call and throws if two pairs have the same name.
    /// </summary>
    public Dictionary<string, object?> ToDictionary() => parameters.ToDictionary();
}

public sealed record AdClick(string Format, string? UnitId, string? ImpressionId, string? Source)
    : AdAnalyticEvent("click", ("format", Format), ("unit_id", UnitId), ("impression_id", ImpressionId), ("source", Source));

public sealed record AdImpression(string Format, string? UnitId, int NumberImpression, string? ImpressionId, string? Source, int Time)
    : AdAnalyticEvent("impression", ("format", Format), ("unit_id", UnitId), ("number_impression", NumberImpression),
        ("impression_id", ImpressionId), ("source", Source), ("time", Time));

/// <summary>
/// Time is the number of milliseconds from the start of the load to the answer.
/// </summary>
public sealed record MatchedRequest(string Format, string? UnitId, string? Answer, int NumberRequest, string? Source, int Time)
    : AdAnalyticEvent("matchedRequest", ("format", Format), ("unit_id", UnitId), ("answer", Answer), ("number_request", NumberRequest),
        ("source", Source), ("time", Time));

/// <summary>
/// Sent when the stored click total, which goes on across runs, becomes exactly 3.
/// </summary>
public sealed record Ad3Clicks() : AdAnalyticEvent("3clicks", ("value", 3));

public sealed record Ad5Clicks() : AdAnalyticEvent("5clicks", ("value", 5));

public sealed record Ad10Impressions() : AdAnalyticEvent("10impressions", ("value", 10));

namespace Kelvo.ToolKit.Analytics;

/// <summary>One analytics back end.</summary>
public interface IAnalyticsClient
{
    void Initialize();
    void TrackEvent(string eventName, IReadOnlyDictionary<string, object?> parameters);
    void TrackEvent(IAnalyticsEvent trackedEvent);
}

/// <summary>An event as an object.</summary>
public interface IAnalyticsEvent
{
    string Key { get; }
    IReadOnlyDictionary<string, object?> ToDictionary();
}

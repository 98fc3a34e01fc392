using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Shell;

/// <summary>The events of one area: collects values, sends them with an event and forgets them.</summary>
public abstract class Segment(IAnalyticsService analyticsSender)
{
    public void Send(string eventName, Action? action = null)
    {
        action?.Invoke();
        analyticsSender.TrackEvent(eventName, Parameters(eventName));
        Clear();
    }

    public abstract void Clear();

    protected abstract Dictionary<string, object?> Parameters(string eventName);

    protected static string Event(string topic, string action) => AnalyticsKey.Create(new AppAnalyticsKey(topic, action).SetStore());
}

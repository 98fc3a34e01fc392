using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Shell;

/// <summary>Sends the analytics events of one area of the app.</summary>
public abstract class Segment(IAnalyticsService analyticsSender)
{
    /// <summary>Lets the action set the values that the event carries, sends the event, and clears the values.</summary>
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

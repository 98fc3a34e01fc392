using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Platform.Extensions;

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

/// <summary>A named value of an event.</summary>
public sealed class AnalyticsParameter<T>(string name)
{
    public string Name => name;
    public T? Value { get; set; }

    /// <summary>As events carry it; null without a value.</summary>
    public string? Text => Value?.ToString().ToCamelCase();

    public void Reset() => Value = default;
}

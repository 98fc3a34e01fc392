using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>A value that is tuned from afar: its name and what holds without one. Texts, numbers and flags.</summary>
public sealed class RemoteEventData<T>(AnalyticsKey eventName, T defaultValue) where T : notnull
{
    public RemoteEventData(string topic, string action, T defaultValue) : this(new AppAnalyticsKey(topic, action), defaultValue) { }

    public AnalyticsKey EventName => eventName;
    public T DefaultValue => defaultValue;

    /// <summary>Asked anew each time, so it changes as soon as a new value has arrived.</summary>
    public T Value => (T)(defaultValue switch
    {
        bool flag => RemoteConfig.GetBool(eventName, flag),
        int number => RemoteConfig.GetInteger(eventName, number),
        float number => RemoteConfig.GetFloat(eventName, number),
        string text => (object)RemoteConfig.GetString(eventName, text),
        _ => throw new NotSupportedException($"{typeof(T).Name} is no remote value"),
    });

    public override string ToString() => $"EventName {eventName} DefaultValue {defaultValue}";
}

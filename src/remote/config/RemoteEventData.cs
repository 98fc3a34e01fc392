using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Remote;

/// <summary>The name and the default of a value that can be changed remotely.</summary>
public abstract class RemoteEventData<T>(AnalyticsKey eventName, T defaultValue)
{
    public AnalyticsKey EventName => eventName;
    public T DefaultValue => defaultValue;

    /// <summary>
    /// Every access asks <see cref="RemoteConfig"/> again, so the value changes as soon as a new remote value has arrived.
    /// </summary>
    public abstract T Value { get; }

    public override string ToString() => $"EventName {eventName} DefaultValue {defaultValue}";
}

public sealed class RemoteEventBoolData(AnalyticsKey eventName, bool defaultValue) : RemoteEventData<bool>(eventName, defaultValue)
{
    public RemoteEventBoolData(string topic, string action, bool defaultValue) : this(new AppAnalyticsKey(topic, action), defaultValue) { }

    public override bool Value => RemoteSettingsController.LoadEvent(this);
}

public sealed class RemoteEventIntData(AnalyticsKey eventName, int defaultValue) : RemoteEventData<int>(eventName, defaultValue)
{
    public RemoteEventIntData(string topic, string action, int defaultValue) : this(new AppAnalyticsKey(topic, action), defaultValue) { }

    public override int Value => RemoteSettingsController.LoadEvent(this);
}

public sealed class RemoteEventFloatData(AnalyticsKey eventName, float defaultValue) : RemoteEventData<float>(eventName, defaultValue)
{
    public RemoteEventFloatData(string topic, string action, float defaultValue)
        : this(new AppAnalyticsKey(topic, action), defaultValue) { }

    public override float Value => RemoteSettingsController.LoadEvent(this);
}

public sealed class RemoteEventStringData(AnalyticsKey eventName, string defaultValue) : RemoteEventData<string>(eventName, defaultValue)
{
    public RemoteEventStringData(string topic, string action, string defaultValue)
        : this(new AppAnalyticsKey(topic, action), defaultValue) { }

    public override string Value => RemoteSettingsController.LoadEvent(this);

    /// <summary>
    /// Reads a record from the remote text, or from the default if the remote text is empty or malformed. A malformed text is logged as an
    /// error.
    /// </summary>
    public T? Read<T>() where T : class =>
        RemoteRecord.Load<T>(EventName) ?? RemoteRecord.Parse<T>(DefaultValue, EventName.ToString());
}

public static class RemoteSettingsController
{
    public static bool LoadEvent(RemoteEventBoolData data) => RemoteConfig.GetBool(data.EventName, data.DefaultValue);
    public static int LoadEvent(RemoteEventIntData data) => RemoteConfig.GetInteger(data.EventName, data.DefaultValue);
    public static float LoadEvent(RemoteEventFloatData data) => RemoteConfig.GetFloat(data.EventName, data.DefaultValue);
    public static string LoadEvent(RemoteEventStringData data) => RemoteConfig.GetString(data.EventName, data.DefaultValue);
}

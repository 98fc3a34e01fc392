using System.Globalization;
using System.Text;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Analytics;

/// <summary>Sends events to a back end. Events that come before the back end is ready wait in a queue.</summary>
public abstract class AnalyticsClient(bool logging) : IAnalyticsClient
{
    /// <summary>
    /// When this many events are waiting, the oldest event is dropped. A back end that never gets ready cannot fill the memory.
    /// </summary>
    private const int MostStashed = 1000;

    private readonly Queue<(string name, IReadOnlyDictionary<string, object?> parameters)> stashedEvents = new();
    private bool initialized;

    public bool Logging => logging;

    public bool IsInitialized
    {
        get => initialized;
        protected set
        {
            initialized = value;
            if (!initialized) return;
            while (stashedEvents.TryDequeue(out var stashed)) SendStashed(stashed.name, stashed.parameters);
        }
    }

    protected abstract ILog Log { get; }

    public virtual void Initialize() => IsInitialized = true;

    public virtual void TrackEvent(string eventName, IReadOnlyDictionary<string, object?> parameters)
    {
        if (IsInitialized)
        {
            SendEvent(eventName, parameters);
            return;
        }
        if (stashedEvents.Count == MostStashed) stashedEvents.Dequeue();

        // The caller may change its dictionary later, so the queue gets a copy.
        stashedEvents.Enqueue((eventName, new Dictionary<string, object?>(parameters)));
    }

    public virtual void TrackEvent(IAnalyticsEvent trackedEvent) => TrackEvent(trackedEvent.Key, trackedEvent.ToDictionary());

    public override string ToString() => GetType().Name;

    /// <summary>An event that cannot be sent must not keep back the others.</summary>
    private void SendStashed(string eventName, IReadOnlyDictionary<string, object?> parameters)
    {
        try { SendEvent(eventName, parameters); }
        catch (Exception e) { Log.Error(e, $"{this} could not track {eventName}"); }
    }

    protected virtual void SendEvent(string eventName, IReadOnlyDictionary<string, object?> parameters) => LogEvent(eventName, parameters);

    protected void LogEvent(string name, IReadOnlyDictionary<string, object?> parameters)
    {
        if (!logging) return;

        // As in older builds, there is no quotation mark after the name.
        var text = new StringBuilder().Append("|Event|: \"").AppendLine(name).Append("|Parameter(s)|: ");
        if (parameters.Count == 0) text.Append(" --- ");
        foreach (var (key, value) in parameters) text.AppendLine().Append(CultureInfo.InvariantCulture, $"{key} : {value};");
        Log.Debug(text.ToString());
    }
}

/// <summary>Sends events to the analytics of the cloud service.</summary>
public sealed class CloudAnalyticsClient(bool logging) : AnalyticsClient(logging)
{
    public const string ServiceName = "cloud";

    protected override ILog Log { get; } = LogFactory.CreateFor<CloudAnalyticsClient>();

    public override void Initialize() => CloudBootstrap.RegisterCallback(FinishInitialization);

    protected override void SendEvent(string eventName, IReadOnlyDictionary<string, object?> parameters)
    {
        EventLog.Write(ServiceName, eventName, parameters.ToCloudFormat());
        base.SendEvent(eventName, parameters);
    }

    private void FinishInitialization(DependencyStatus status)
    {
        if (status == DependencyStatus.Available) IsInitialized = true;
        else Log.Error("The cloud analytics cannot be used: {0}", status);
    }
}

public static class CloudAnalyticsBootstrap
{
    public static void Configure(bool logging) => AnalyticsServiceLocator.Register(new CloudAnalyticsClient(logging));
}

public static class DictionaryExtensions
{
    /// <summary>
    /// Converts all values to texts, 64-bit integers and doubles, the only types that the cloud service accepts. A parameter without a name
    /// is called "value", and takes the place of an earlier one of that name. An empty dictionary gives null.
    /// </summary>
    public static IReadOnlyDictionary<string, object?>? ToCloudFormat(this IReadOnlyDictionary<string, object?>? parameters)
    {
        if (parameters is not { Count: > 0 }) return null;
        Dictionary<string, object?> converted = [];
        foreach (var (name, value) in parameters) converted[name.Or("value")] = ToCloudValue(value);
        return converted;
    }

    private static object? ToCloudValue(object? value) => value switch
    {
        null => "null",
        string text => text,
        int number => (long)number,
        long number => number,
        float number => (double)number,
        double number => number,
        _ => Convert.ToString(value, CultureInfo.InvariantCulture),
    };
}

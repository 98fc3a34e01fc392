using System.Globalization;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Analytics;

public static class AnalyticsServiceBootstrap
{
    public static void Configure() => AnalyticsService.Initialize();
}

/// <summary>Sends every event to all back ends whose filter accepts the event.</summary>
public static class AnalyticsService
{
    private static readonly ILog log = LogFactory.Create(typeof(AnalyticsService));
    private static IReadOnlyList<ClientFilterModel>? clientSettings;

    static AnalyticsService() => Statics.OnReset(() => clientSettings = null);

    public static void Initialize()
    {
        clientSettings = AnalyticsServiceLocator.All();
        ForEach(clientSettings, "initialize", settings => settings.Client.Initialize());
    }

    public static void TrackEvent(string? eventName, IReadOnlyDictionary<string, object?> parameters)
    {
        var clients = Configured();
        if (string.IsNullOrWhiteSpace(eventName))
        {
            // The doubled word is that of older logs.
            log.Error("Couldn't track track event without name");
            return;
        }
        if (parameters.Values.Contains(null)) log.Error("Are you sure you want track event {0} without data?", eventName);
        ForEach(clients, $"track {eventName}", settings =>
        {
            if (settings.Filter.Accepts(eventName, parameters)) settings.Client.TrackEvent(eventName, parameters);
        });
    }

    public static void TrackEvent(IAnalyticsEvent trackedEvent)
    {
        ForEach(Configured(), $"track {trackedEvent}", settings =>
        {
            if (settings.Filter.Accepts(trackedEvent)) settings.Client.TrackEvent(trackedEvent);
        });
    }

    public static void TrackEvent(string eventName, string keyName, object value) =>
        Track(eventName, keyName, TextOf(value));
    public static void TrackEvent(string eventName, int value) => Track(eventName, "value", value);
    public static void TrackEvent(string eventName, string value) => Track(eventName, "value", value);
    public static void TrackEvent(string eventName, float value) => Track(eventName, "value", value);
    public static void TrackEvent(string eventName, object? value) => Track(eventName, "value", TextOf(value));

    /// <summary>The decimal point does not depend on the language of the computer.</summary>
    private static string? TextOf(object? value) => value == null ? null : Convert.ToString(value, CultureInfo.InvariantCulture);

    private static void Track(string eventName, string key, object? value) =>
        TrackEvent(eventName, new Dictionary<string, object?> { [key] = value });

    /// <summary>When a back end throws an exception, the exception is logged and the next back end still has its turn.</summary>
    private static void ForEach(IReadOnlyList<ClientFilterModel> clients, string task, Action<ClientFilterModel> work)
    {
        // More back ends may be registered meanwhile, so the loop runs over a copy of the list.
        foreach (var settings in clients.ToArray())
        {
            try { work(settings); }
            catch (Exception e) { log.Error(e, $"{settings.Client} could not {task}"); }
        }
    }

    private static IReadOnlyList<ClientFilterModel> Configured()
    {
        if (clientSettings == null)
            log.Error("You must call {0}.{1} before using {2}", "AnalyticsServiceBootstrap", "Configure", "AnalyticsService");
        return clientSettings ?? [];
    }
}

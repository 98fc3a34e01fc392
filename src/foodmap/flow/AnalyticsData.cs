using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>An event with a fixed topic and action, and its parameters in order.</summary>
public class AnalyticsData(string? topicCode = null, string? action = null)
{
    public Dictionary<string, object?> Dictionary { get; } = [];
    public virtual string? TopicCode => topicCode;
    public virtual string? Action => action;
    public string FullTopic => TopicCode ?? "";

    /// <summary>
    /// Reading a missing parameter gives null and adds the parameter, so the event is then sent with it. Old reports may depend on that.
    /// </summary>
    public object? this[string name]
    {
        get => Dictionary.TryAdd(name, null) ? null : Dictionary[name];
        set => Dictionary[name] = value;
    }

    /// <summary>Adds the parameters that never change.</summary>
    public virtual AnalyticsData ConfigureDictionary() => this;

    protected AnalyticsData With(string name, object value)
    {
        this[name] = value;
        return this;
    }
}

public sealed class AnalyticsScByMenu() : AnalyticsData("sc", "menu")
{
    public override AnalyticsData ConfigureDictionary() => With("category", "gameMenu");
}

public sealed class AnalyticsScPagination() : AnalyticsData("sc", "pagination")
{
    public override AnalyticsData ConfigureDictionary() => With("pagination", "scroll");
}

public sealed class AnalyticsGpByGameStart() : AnalyticsData("gp", "gameStart");

public sealed class AnalyticsGpByGameFinish() : AnalyticsData("gp", "gameFinish");

public static class AnalyticsSender
{
    public static void Send(AnalyticsData data) => data.ConfigureDictionary().SendAnalytics();
}

public static class AnalyticsExtension
{
    public static void SendAnalytics(this AnalyticsData data) => SendAnalytics(data.Dictionary, data.FullTopic, data.Action);

    public static void SendAnalytics(Dictionary<string, object?> parameters, string? topic, string? action)
    {
        if (string.IsNullOrEmpty(topic) || string.IsNullOrEmpty(action)) return;
        var name = CreateKey(topic, action);
        FixEmptyData(parameters);
        LogAnalyticsEvent(parameters, name);
        AnalyticsService.TrackEvent(name, parameters);
    }

    public static string CreateKey(string topic, string action) => AnalyticsKey.Create(new AppAnalyticsKey(topic, action).SetStore());

    /// <summary>Every event is sent with at least one parameter. So an event without any gets "value" with an empty text.</summary>
    public static void FixEmptyData(Dictionary<string, object?>? parameters)
    {
        if (parameters is { Count: 0 }) parameters["value"] = "";
    }

    public static void LogAnalyticsEvent(AnalyticsData data, string name) => LogAnalyticsEvent(data.Dictionary, name);

    public static void LogAnalyticsEvent(Dictionary<string, object?> parameters, string name)
    {
        var lines = parameters.Select(parameter => $"\n     * parameter = '{parameter.Key}', value = '{parameter.Value}'");
        EngineConsole.Log($"Event = '{name}', {parameters.Count} parameter(s): {string.Concat(lines)}");
    }
}

/// <summary>Reports that its scene, a menu of games, was opened.</summary>
public sealed class ConfigureAnalyticsData : Script
{
    protected override void OnWake() => AnalyticsSender.Send(new AnalyticsScByMenu());
}

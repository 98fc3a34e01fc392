using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController;

namespace Kelvo.ToolKit.Analytics;

/// <summary>A tracker: it hears of everything that happens and sends one summarising event at the right moment.</summary>
public interface IZXAnalyticsData
{
    void LoadFromJSON(string json);
    string GetJSONString();
    bool IsSaved();

    /// <summary>The last part of its preference key.</summary>
    string GetName();

    void Notify(ActionTypes action);
    void Notify(ActionTypes action, object? argument);
    void Notify(ActionTypes action, object? argument, object? second);
}

/// <summary>A tracker that ignores everything and stores nothing, until a subclass says otherwise.</summary>
public abstract class Tracker(ZX_AnalyticsController controller, string name) : IZXAnalyticsData
{
    protected ZX_AnalyticsController Controller => controller;

    public virtual void LoadFromJSON(string json) { }
    public virtual string GetJSONString() => "";
    public virtual bool IsSaved() => false;
    public string GetName() => name;
    public virtual void Notify(ActionTypes action) { }
    public virtual void Notify(ActionTypes action, object? argument) { }
    public virtual void Notify(ActionTypes action, object? argument, object? second) { }

    /// <summary>An empty topic leaves no trace in the name.</summary>
    protected static string EventName(string topic, string action) =>
        AnalyticsKey.Create(new AppAnalyticsKey(topic, action).SetStore()).Replace("_" + AnalyticsKey.EmptyParameterValue, "");

    protected static double WholeMinutes(TimeSpan span) => Math.Round(span.TotalMinutes, MidpointRounding.ToEven);
}

/// <param name="SenderName">The tapped icon; its last letter tells its size.</param>
/// <param name="MinigameMapIndex">Counted from the first icon on the screen.</param>
/// <param name="SenderParentName">"FAVOURITES" for the row of favourites.</param>
public sealed record ZXAnalyticsMiniGameTapArgs(string SenderName, int MinigameMapIndex, string SenderParentName)
{
    public string SenderName { get; set; } = SenderName;
    public int MinigameMapIndex { get; set; } = MinigameMapIndex;
    public string SenderParentName { get; set; } = SenderParentName;
}

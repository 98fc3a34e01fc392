using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController;

namespace Kelvo.ToolKit.Analytics;

/// <summary>A tracker is notified of everything that happens in the app, and sends events that sum up what happened.</summary>
public interface IZXAnalyticsData
{
    void LoadFromJSON(string json);
    string GetJSONString();

    /// <summary>Returns whether the app stores this tracker's JSON text and loads it at the next start.</summary>
    bool IsSaved();

    /// <summary>Returns the last part of the preference key under which the tracker is stored.</summary>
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

    /// <summary>
    /// Builds an event name. AnalyticsKey writes the word "unknown" for an empty topic, and this method removes the word.
    /// </summary>
    protected static string EventName(string topic, string action) =>
        AnalyticsKey.Create(new AppAnalyticsKey(topic, action).SetStore()).Replace("_" + AnalyticsKey.EmptyParameterValue, "");

    protected static double WholeMinutes(TimeSpan span) => Math.Round(span.TotalMinutes, MidpointRounding.ToEven);
}

/// <param name="SenderName">The name of the tapped icon. The last letter of the name tells the icon's size.</param>
/// <param name="MinigameMapIndex">The icon's number, counted from the first icon on the screen.</param>
/// <param name="SenderParentName">The name of the icon's row. The row of favourites has the name "FAVOURITES".</param>
public sealed record ZXAnalyticsMiniGameTapArgs(string SenderName, int MinigameMapIndex, string SenderParentName);

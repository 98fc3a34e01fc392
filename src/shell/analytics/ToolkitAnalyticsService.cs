using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.Shell;

/// <summary>How the shell's screens report what the user does.</summary>
public interface IAnalyticsService
{
    /// <summary>Adds the kind of build to the parameters. The other methods have no list of parameters to add it to.</summary>
    void TrackEvent(string eventName, Dictionary<string, object?> parameters);
    void TrackEvent(string eventName, string keyName, object value);
    void TrackEvent(string eventName, int value);
    void TrackEvent(string eventName, string value);
    void TrackEvent(string eventName, float value);
    void TrackEvent(string eventName, object? value);
}

public sealed class ToolkitAnalyticsService : IAnalyticsService
{
    public void TrackEvent(string eventName, Dictionary<string, object?> parameters)
    {
        parameters["buildType"] = Game.DebugBuild ? "development" : "release";
        AnalyticsService.TrackEvent(eventName, parameters);
    }

    public void TrackEvent(string eventName, string keyName, object value) => AnalyticsService.TrackEvent(eventName, keyName, value);
    public void TrackEvent(string eventName, int value) => AnalyticsService.TrackEvent(eventName, value);
    public void TrackEvent(string eventName, string value) => AnalyticsService.TrackEvent(eventName, value);
    public void TrackEvent(string eventName, float value) => AnalyticsService.TrackEvent(eventName, value);
    public void TrackEvent(string eventName, object? value) => AnalyticsService.TrackEvent(eventName, value);
}

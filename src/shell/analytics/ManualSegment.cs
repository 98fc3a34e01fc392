/*
 * Reports the opening and closing of the parents' guide as two analytics events. Each method hands
 * Segment.Send an action that stores the values; Send then reads them through Parameters, tracks
 * the event and calls Clear, so the next event starts without them.
 */
namespace Kelvo.ToolKit.Shell;

public interface IManualSegment
{
    void SendManualMenuShow(string source);
    void SendManualMenuClose(string action, int time);
    void Clear();
}

/// <summary>Reports on the video that explains the app to parents.</summary>
public sealed class ManualSegment(IAnalyticsService analyticsSender) : Segment(analyticsSender), IManualSegment
{
    private static readonly string Shown = Event("pu", "openGuide"), Closed = Event("pu", "closeGuide");
    private readonly IntParameter time = new("time");
    private readonly StringParameter source = new("source"), action = new("action");

    public void SendManualMenuShow(string from) => Send(Shown, () => source.Value = from);
    public void SendManualMenuClose(string by, int seconds) => Send(Closed, () =>
    {
        action.Value = by;
        time.Value = seconds;
    });

    public override void Clear()
    {
        time.Reset();
        source.Reset();
        action.Reset();
    }

    protected override Dictionary<string, object?> Parameters(string eventName)
    {
        if (eventName == Shown) return new() { [source.Name] = source.Text };
        // The seconds travel as text, not as a number, because Text turns the value into a string.
        if (eventName == Closed) return new() { [time.Name] = time.Text, [action.Name] = action.Text };
        return [];
    }
}

/*
 * Reports the opening and closing of popups, with the menu type and the app that the caller
 * passes. Both methods store their values inside the action given to Segment.Send, which then
 * builds the map with Parameters, tracks the event and clears the fields.
 */
namespace Kelvo.ToolKit.Shell;

public interface IPopupSegment
{
    void SendPopupMenuShow(ContributionApp? app, string menuType);
    void SendPopupMenuClose(string action, ContributionApp? app, string menuType);
    void Clear();
}

/// <summary>Reports on popups.</summary>
public sealed class PopupSegment(IAnalyticsService analyticsSender) : Segment(analyticsSender), IPopupSegment
{
    private static readonly string Shown = Event("sc", "openPopup"), Closed = Event("sc", "closePopup");
    /// <summary>
    /// The app is nullable, so Reset leaves null and not JollyDish, whose value is 0.
    /// </summary>
    private readonly AppParameter category = new("category");
    private readonly StringParameter menuType = new("menuType"), action = new("action");

    public void SendPopupMenuShow(ContributionApp? app, string menu) => Send(Shown, () =>
    {
        category.Value = app;
        menuType.Value = menu;
    });

    public void SendPopupMenuClose(string by, ContributionApp? app, string menu) =>
        Send(Closed, () =>
        {
            action.Value = by;
            category.Value = app;
            menuType.Value = menu;
        });

    public override void Clear()
    {
        menuType.Reset();
        category.Reset();
        action.Reset();
    }

    protected override Dictionary<string, object?> Parameters(string eventName)
    {
        // Send accepts other event names too; such an event is still tracked, but with an empty
        // map.
        if (eventName != Shown && eventName != Closed) return [];
        // A null app keeps the category key in the map, with null as its value.
        Dictionary<string, object?> parameters = new() { [menuType.Name] = menuType.Text, [category.Name] = category.Text };
        if (eventName == Closed) parameters[action.Name] = action.Text;
        return parameters;
    }
}

/// <summary>An app that the shell hosts.</summary>
public enum ContributionApp { JollyDish = 0, None = 1 }

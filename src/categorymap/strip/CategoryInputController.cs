using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Lets a tap on its object choose a category. The object is named like the category.</summary>
public sealed class CategoryInputController : Script
{
    /// <summary>If the finger has moved further than this, it was a drag and not a tap.</summary>
    public float deltaToMouseDown = 30;
    /// <summary>True for an entry of the menu of categories. Lifting the finger on the entry closes the menu, even after a drag.</summary>
    public bool switchImmidiately;

    private float pressedX;

    private static float PointerX => Camera.Main?.ScreenToWorld(InputMT.mousePosition).x ?? 0;

    private void OnMouseDownMT() => pressedX = PointerX;

    private void OnMouseUpAsButtonMT()
    {
        if (switchImmidiately) CloseMenu();
        var isTap = MathF.Abs(pressedX - PointerX) <= deltaToMouseDown;
        if (isTap) Choose();
    }

    /// <summary>Closes the menu, so that the child can scroll the map again.</summary>
    private static void CloseMenu()
    {
        MapEvents.AllowScrolling(true);
        StateMachine.Broadcast("Omnix/CloseUIView");
    }

    private void Choose()
    {
        // The false means that the strip ignores this tap if the strip or the pages are moving.
        Messenger.Dispatch(MapEvents.ShowTile, Name, false);
        // The pages must not scroll while the strip begins to move to the tapped category. This stop ends by itself after a moment.
        Messenger.Dispatch(MapEvents.PagesScroll, false);
        ZX_AnalyticsController.instance.Notify(ZX_AnalyticsController.ActionTypes.CategoryTapped, Name);
    }
}

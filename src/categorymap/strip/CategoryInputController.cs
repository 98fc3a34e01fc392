using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>On an object that is named like a category: a tap chooses it.</summary>
public sealed class CategoryInputController : Script
{
    /// <summary>A finger that went further than this has dragged.</summary>
    public float deltaToMouseDown;
    /// <summary>This is an entry of the menu of categories. A tap closes the menu, even when the finger has dragged.</summary>
    public bool switchImmidiately;

    private float pressedX;

    private static float PointerX => Camera.Main?.ScreenToWorld(InputMT.mousePosition).x ?? 0;

    private void OnMouseDownMT() => pressedX = PointerX;

    private void OnMouseUpAsButtonMT()
    {
        if (switchImmidiately)
        {
            MapEvents.AllowScrolling(true);
            StateMachine.Broadcast("Omnix/CloseUIView");
        }
        if (MathF.Abs(pressedX - PointerX) > deltaToMouseDown) return;
        Messenger.Dispatch(MapEvents.ShowTile, Name, false);
        Messenger.Dispatch(MapEvents.PagesScroll, false);
        ZX_AnalyticsController.instance.Notify(ZX_AnalyticsController.ActionTypes.CategoryTapped, Name);
    }
}

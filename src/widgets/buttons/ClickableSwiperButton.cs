using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>An object on the carousel that can be tapped. If the finger moves too far, the touch is a swipe and not a tap.</summary>
public abstract class ClickableSwiperButton : Script
{
    /// <summary>During a tap the finger may move by up to this share of the screen.</summary>
    private const float PercentMove = 0.05f;

    /// <summary>Scenes add sounds and movements to a tap by listening here.</summary>
    public Notice Tapped { get; set; } = new();

    private Vector2 touchPosition;

    /// <summary>True while a finger is down and has not moved too far.</summary>
    private bool mayBeTap;

    /// <summary>
    /// The distance of the pointer from where it was pressed. A distance of 1 is the whole width or height of the screen.
    /// </summary>
    public float ScreenPercentageDistance => DistanceFrom(touchPosition);

    /// <summary>Whether a touch that was pressed at this pixel has become a swipe.</summary>
    public static bool IsSwipe(Vector2 pressedAt) => DistanceFrom(pressedAt) > PercentMove;

    public virtual void DoTouch() { }

    public void BeginTouch()
    {
        mayBeTap = true;
        touchPosition = InputMT.mousePosition;
    }

    public void EndTouch()
    {
        CheckItemOnScreen();
        if (!mayBeTap) return;
        mayBeTap = false;
        Tapped.Raise();
        DoTouch();
    }

    /// <summary>Once the finger has moved too far, the touch can no longer become a tap.</summary>
    public void CheckItemOnScreen()
    {
        if (IsSwipe(touchPosition)) mayBeTap = false;
    }

    protected override void OnUpdate()
    {
        if (mayBeTap) CheckItemOnScreen();
    }

    private static float DistanceFrom(Vector2 pixel)
    {
        var way = (Vector2)InputMT.mousePosition - pixel;
        return new Vector2(way.x / Screen.Width, way.y / Screen.Height).Magnitude;
    }

    // InputMT calls these two methods by their names.
    private void OnMouseDownMT() => BeginTouch();
    private void OnMouseUpAsButtonMT() => EndTouch();
}

using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>A thing on the carousel that can be tapped. A finger that has moved wanted to swipe.</summary>
public abstract class ClickableSwiperButton : Script
{
    /// <summary>A tap may move by this share of the screen.</summary>
    private const float PercentMove = 0.05f;

    /// <summary>A scene hangs here what it adds to a tap: sounds, movements.</summary>
    public Notice Tapped { get; set; } = new();

    private Vector2 touchPosition;

    /// <summary>A finger is down and has kept still so far.</summary>
    private bool mayBeTap;

    /// <summary>How far the pointer is from where it was pressed, in shares of the screen.</summary>
    public float ScreenPercentageDistance
    {
        get
        {
            var way = (Vector2)InputMT.mousePosition - touchPosition;
            return new Vector2(way.x / Screen.Width, way.y / Screen.Height).Magnitude;
        }
    }

    public virtual void DoTouch() { }

    public void BeginTouch()
    {
        mayBeTap = true;
        touchPosition = InputMT.mousePosition;
    }

    /// <summary>Acts if the finger has kept still.</summary>
    public void EndTouch()
    {
        CheckItemOnScreen();
        if (!mayBeTap) return;
        mayBeTap = false;
        Tapped.Raise();
        DoTouch();
    }

    public void CheckItemOnScreen()
    {
        if (ScreenPercentageDistance > PercentMove) mayBeTap = false;
    }

    protected override void OnUpdate()
    {
        if (mayBeTap) CheckItemOnScreen();
    }

    private void OnMouseDownMT() => BeginTouch();
    private void OnMouseUpAsButtonMT() => EndTouch();
}

using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The touch area in the middle of a strip. The item in the middle is larger than the others, and gets the touches and keys. After the
/// strip's last item the first one follows again.
/// </summary>
public sealed class StripWindow : Script
{
    /// <summary>If the strip moves by more than this many units while the finger is down, the touch is a drag and not a tap.</summary>
    private const float LongestTapMove = 10;

    public HScrollProxyWidget strip = null!;

    /// <summary>Has a dot as a child for each item. The first child of a dot shows only while the dot's item is in the middle.</summary>
    public SceneObject? dots;
    public float sideScale = 0.8f;

    private Transform[] items = [];
    private SceneObject? pressed;
    private float pressedAt;

    private float X => strip.Transform.LocalPosition.x;

    /// <summary>
    /// The index of the item in the middle. The strip moves to the left to show the next item, so its CurrentItem becomes smaller while
    /// this index grows.
    /// </summary>
    private int Current => (int)Mathf.Repeat(-strip.CurrentItem, items.Length);

    protected override void OnStart()
    {
        items = [.. strip.Transform.Children];
        Arrange();
    }

    protected override void OnLateUpdate()
    {
        Arrange();
        if (pressed && MathF.Abs(X - pressedAt) > LongestTapMove) LetGo("OnMouseExitMT");
    }

    private void OnMouseDownMT()
    {
        pressed = items[Current].SceneObject;
        pressedAt = X;
        InputMT.TrySendMessage(pressed, "OnMouseDownMT");
    }

    private void OnMouseExitMT() => LetGo("OnMouseExitMT");
    private void OnMouseUpAsButtonMT() => LetGo("OnMouseUpAsButtonMT");

    /// <summary>If the item is still pressed here, the press was broken off, for example because the window has lost the focus.</summary>
    private void OnMouseUpMT() => LetGo("OnMouseExitMT");

    // The strip moves to the right to show what lies on the left.
    private void OnMouseNavigateLeftMT() => strip.MoveItems(1, strip.settings.moving.minTime);
    private void OnMouseNavigateRightMT() => strip.MoveItems(-1, strip.settings.moving.minTime);

    private void LetGo(string message)
    {
        var item = pressed;
        pressed = null;
        InputMT.TrySendMessage(item, message);
    }

    private void Arrange()
    {
        var pitch = strip.ItemPitch;
        var ring = pitch * items.Length;
        for (var i = 0; i < items.Length; i++)
        {
            var fromMiddle = i * pitch + X;
            // The row of items repeats for ever, so each item has many places. It is shown at the place that is nearest to the middle.
            fromMiddle -= MathF.Round(fromMiddle / ring) * ring;
            items[i].SetLocalX(fromMiddle - X);
            items[i].LocalScale = Vector3.One * Mathf.Lerp(1, sideScale, MathF.Abs(fromMiddle) / pitch);
        }
        if (!dots) return;
        for (var i = 0; i < dots.Transform.ChildCount; i++)
        {
            var lit = dots.Transform.GetChild(i).GetChild(0).SceneObject;
            lit.SetActive(i == Current);
        }
    }
}

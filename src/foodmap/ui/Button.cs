using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Clicks and shrinks under the finger, and acts when it is released.</summary>
public class Button : UIElement
{
    /// <summary>How much of its scale a press takes; a negative value makes it grow.</summary>
    public float BounceModificator = 0.1f;

    private Vector3 lastScale;
    private Tween? feedback;
    private bool held;

    /// <summary>What a release returns to.</summary>
    protected virtual Vector3 RestingScale => lastScale;

    protected override void OnMouseDownUI()
    {
        // A scale taken halfway through the feedback would leave the button smaller with every quick press.
        var isAtRest = !held && feedback?.IsPlaying != true;
        if (isAtRest) lastScale = Transform.LocalScale;
        held = true;
        feedback = Transform.ScaleTo(RestingScale - Vector3.One * BounceModificator, Seconds);
    }

    protected override void OnMouseUpUI()
    {
        if (held) feedback = Transform.ScaleTo(RestingScale, Seconds);
        held = false;
    }

    protected override void PlayTouchSound() => VnAudioHelper.Click();
}

/// <summary>Hides another element.</summary>
public sealed class CloseButton : Button
{
    public UIElement? controlElement;

    public void SetUiElement(UIElement element) => controlElement = element;

    protected override void OnTouch()
    {
        SceneManager.Instance?.FreezeSceneManagement(Seconds);
        if (controlElement) controlElement.Hide();
    }
}

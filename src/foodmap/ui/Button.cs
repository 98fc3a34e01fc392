using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>A button that clicks and shrinks when it is pressed. It acts when it is released.</summary>
public class Button : UIElement
{
    /// <summary>A press reduces the scale by this value. If the value is negative, the button grows.</summary>
    public float BounceModificator = 0.1f;

    private Vector3 lastScale;
    private Tween? feedback;
    private bool held;

    /// <summary>The scale that the button has when it is not pressed.</summary>
    protected virtual Vector3 RestingScale => IsAtRest ? Transform.LocalScale : lastScale;

    /// <summary>
    /// False while a press shrinks or grows the button. Its scale is then not the resting scale. Storing this scale would make the button
    /// smaller with every quick press.
    /// </summary>
    private bool IsAtRest => !held && feedback?.IsPlaying != true;

    protected override void OnMouseDownUI()
    {
        lastScale = RestingScale;
        held = true;
        feedback = Transform.ScaleTo(new Vector3(Pressed(lastScale.x), Pressed(lastScale.y), Pressed(lastScale.z)), Seconds);
    }

    /// <summary>A mirrored button has a negative scale, and must shrink in that direction too.</summary>
    private float Pressed(float scale) => scale - MathF.Sign(scale) * BounceModificator;

    protected override void OnMouseUpUI()
    {
        if (held) feedback = Transform.ScaleTo(RestingScale, Seconds);
        held = false;
    }

    protected override void PlayTouchSound() => VnAudioHelper.Click();

    /// <summary>A button that is hidden while it is pressed is not told of the release.</summary>
    protected override void OnDisable() => OnMouseUpUI();
}

/// <summary>Hides another element.</summary>
public sealed class CloseButton : Button
{
    public UIElement? controlElement;

    public void SetUiElement(UIElement element) => controlElement = element;

    protected override void OnTouch()
    {
        // While the element disappears, a tap on a game's icon behind it must not open the game.
        SceneManager.Instance?.FreezeSceneManagement(Seconds);
        if (controlElement) controlElement.Hide();
    }
}

using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// A button that slides down from the top edge when it is shown, and back up when it is hidden. A hidden button stays active.
/// </summary>
public abstract class NavigationButton : Button
{
    /// <summary>Heights of the button's middle, measured from the top edge of the screen.</summary>
    protected const float ShownY = -85, HiddenY = 200;
    private const float Inset = 100, WideAspect = 2;

    [NotCopied] public bool IsShown { get; private set; }

    protected static NavigationButtonsManager? Manager => NavigationButtonsManager.Instance;

    /// <summary>The distance from the side of the screen, which is larger on very wide screens.</summary>
    protected static float SideInset => Camera.Main?.Aspect > WideAspect ? 2 * Inset : Inset;

    public virtual void SetStartPosition()
    {
        var isAnchoredRight = RectTransform!.AnchoredPosition.x < 0;
        RectTransform.AnchoredPosition = new(isAnchoredRight ? -SideInset : SideInset, HiddenY);
    }

    protected override void DoShow()
    {
        SetStartPosition();
        Slide(shown: true);
    }

    protected override void DoHide() => Slide(shown: false);

    protected virtual void Slide(bool shown)
    {
        IsShown = shown;
        RectTransform?.MoveAnchoredYTo(shown ? ShownY : HiddenY, Seconds);
    }
}

/// <summary>A button that leaves the current scene. The Escape key does the same as a press on the button.</summary>
public abstract class LeavingButton : NavigationButton
{
    protected override Vector3 RestingScale => InitialScale;

    // The key does nothing during a touch. The touch may be about to open a view, and that view would then appear in the next scene.
    protected override void OnUpdate()
    {
        if (IsShown && ButtonWidget.countTouchInProcess == 0 && IsKeyPressed()) OnTouch();
    }

    /// <summary>While a view is open, the same key only closes that view.</summary>
    private static bool IsKeyPressed() => Input.KeyPressed(Keys.Escape) && !AppState.instance.isShowUIView;
}

/// <summary>A tab at the top edge that becomes a large circle when the game is over.</summary>
public abstract class EndGameButton(float endX) : NavigationButton
{
    private const float CircleScale = 1.6f, MoveSeconds = 0.5f;
    private static readonly (Vector2 size, Vector2 pivot) oval = (new(180, 280), new(0.5f, 0.5f));

    /// <summary>The button's sign hangs below the middle of the oval. The pivot moves the circle down to the sign.</summary>
    private static readonly (Vector2 size, Vector2 pivot) circle = (new(180, 180), new(0.5f, 0.65f));

    public Vector3 positionEndGame = new(endX, 0, 0);

    private bool isCircle;

    protected override Vector3 RestingScale => isCircle ? Vector3.One * CircleScale : InitialScale;

    public Tween MoveToEndPosition()
    {
        Reshape(toCircle: true);
        return Transform.MoveLocalTo(positionEndGame, MoveSeconds);
    }

    protected override void Slide(bool shown)
    {
        // The button may still be on its way to the end position.
        Tweens.Stop(Transform);
        Reshape(toCircle: false);
        base.Slide(shown);
    }

    private void Reshape(bool toCircle)
    {
        isCircle = toCircle;
        Transform.ScaleTo(RestingScale, Seconds);
        var (size, pivot) = toCircle ? circle : oval;
        foreach (var mesh in GetComponentsInChildren<RoundRectMesh>())
        {
            Tweens.To(() => mesh.size, value => mesh.size = value, size, Seconds).For(mesh);
            Tweens.To(() => mesh.pivot, value => mesh.pivot = value, pivot, Seconds).For(mesh);
        }
    }
}

/// <summary>Leads back to the map.</summary>
public sealed class NavigationButtonBack : LeavingButton
{
    protected override void OnTouch() => Manager?.OnBackButtonPressed();
}

public sealed class NavigationButtonHome : LeavingButton
{
    protected override void OnTouch() => Manager?.OnHomeButtonPressed();
}

public sealed class NavigationButtonReload() : EndGameButton(endX: -175)
{
    private const float BesideNext = 170;

    public override void SetStartPosition() => RectTransform!.AnchoredPosition = new(-SideInset - BesideNext, HiddenY);

    // The scene file may show this button, so the button slides out of view when it wakes.
    protected override void DoAwake() => Hide();

    protected override void OnTouch() => Manager?.OnReloadButtonPressed();
}

public sealed class NavigationButtonNextGame() : EndGameButton(endX: 175)
{
    protected override void OnTouch() => Manager?.OnNextGameButtonPressed();
}

public sealed class NavigationButtonSettings : NavigationButton
{
    // The scene file may show this button, so the button slides out of view when it wakes.
    protected override void DoAwake() => Hide();

    protected override void OnTouch() => Manager?.OnSettingsButtonPressed();
}

/// <summary>A press on this button does nothing, but old scenes show it.</summary>
public sealed class NavigationButtonExit : NavigationButton;

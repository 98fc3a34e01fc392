using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;
using static JollyDishes.ZX_PollConstants;

namespace JollyDishes;

[Flags]
public enum ZX_PollSharedControlsMode : byte { NotUsed = 0, NextButton = 1, PreviousButton = 2, PageIndicator = 4 }

/// <summary>One of the shared controls, and the place where the control stood when this record was made.</summary>
public readonly record struct ZX_PollSharedControlsElementData(ZX_PollSharedControlsMode Type, Transform TransformReference)
{
    public Vector3 LocalPosition { get; } = TransformReference.LocalPosition;
    public ZX_IPollInteractiveSharedControl[] InteractiveControls { get; } =
        [.. TransformReference.GetComponents<ZX_IPollInteractiveSharedControl>()];
}

/// <summary>The arrows in the top corners and the dots at the bottom. Controls that a page uses slide in; the others slide out.</summary>
[AlsoNamed("PollControls")]
public sealed class ZX_PollSharedControlsPage : Script
{
    public const float TopButtonOffsetXWide = 275, TopButtonOffsetX = 30, TopButtonOffsetY = 70, TopTextToButtonOffset = -35;
    private const string MapsBackButton = "UI/FADES_BUTTONS/BackButton";

    public ZX_PollController ParentController = null!;
    public ZX_ToolkitButton PreviousButton = null!, NextButton = null!;
    public ZX_PageIndicatorsBar PageIndicatorsBar = null!;
    public Transform Background = null!;

    private ZX_PollSharedControlsElementData[] controls = [];
    private ZX_PollSharedControlsMode currentMode;
    private bool areControlsEnabled;

    public event Action? OnPreviousPage, OnNextPage;

    /// <summary>The y position of the pages' titles.</summary>
    public float TopButtonY { get; private set; }

    /// <summary>Shows the controls of the mode. With <paramref name="forceSet"/> they jump to their places instead of sliding.</summary>
    public void SetMode(ZX_PollSharedControlsMode mode, bool forceSet)
    {
        foreach (var control in controls)
        {
            var used = mode.HasFlag(control.Type);
            var home = control.LocalPosition;
            var moved = control.TransformReference;
            // The keys must not select a button that has slid out of the picture.
            moved.GetComponent<InputMTButton>()?.Enabled = used;
            if (!forceSet && used == currentMode.HasFlag(control.Type)) continue;
            var away = home.y > 0 ? OutOfScreenY : -OutOfScreenY;
            var y = used ? home.y : away;
            Tweens.Stop(moved);
            if (forceSet) moved.LocalPosition = home with { y = y };
            else moved.MoveLocalYTo(y, TweenShortDuration).With(used ? EaseOut : EaseIn);
        }
        currentMode = mode;
        SetControlsEnabled(areControlsEnabled);
    }

    public void SetControlsEnabled(bool enabled)
    {
        areControlsEnabled = enabled;
        foreach (var control in controls)
            foreach (var part in control.InteractiveControls) part.CanExecute = enabled && currentMode.HasFlag(control.Type);
    }

    public IEnumerator DeactivateRoutine()
    {
        yield return Background.SlideOut(-OutOfScreenX);
    }

    /// <summary>Puts the controls at the edges of the window, also after the window has changed its shape.</summary>
    public void Refit()
    {
        // Controls that have slid out come back first, because the new records remember where the controls stand.
        if (Camera.Main is { } camera) Realign(camera);
        controls =
        [
            new(ZX_PollSharedControlsMode.PageIndicator, PageIndicatorsBar.Transform),
            new(ZX_PollSharedControlsMode.PreviousButton, PreviousButton.Transform),
            new(ZX_PollSharedControlsMode.NextButton, NextButton.Transform),
        ];
        TopButtonY = PreviousButton.Transform.LocalPosition.y + TopTextToButtonOffset;
        SetMode(currentMode, forceSet: true);
    }

    protected override void OnStart()
    {
        Refit();
        // The first page and the last page have no dot.
        PageIndicatorsBar.Init(ParentController.TotalPages - 2);
        ShowPage(ParentController.CurrentPageIndex);
        PreviousButton.OnTouched += _ => OnPreviousPage.Raise();
        NextButton.OnTouched += _ => OnNextPage.Raise();
        ParentController.OnPageChanged += ShowPage;
    }

    protected override void OnDestroy() => ParentController.OnPageChanged -= ShowPage;

    private void ShowPage(int index) => PageIndicatorsBar.CurrentPage = index - 1;

    private void Realign(Camera camera)
    {
        var scale = Transform.WorldScale;
        var halfButton = BoundsTool.GetBounds(PreviousButton.Transform).extents;
        var indent = camera.Aspect > WideAspect ? TopButtonOffsetXWide : TopButtonOffsetX;
        var besideEdge = (halfButton.x - camera.HalfWidth) / scale.x + indent;
        // When the poll lies over a map, the arrow stands as far left as the map's own back button. The poll is centred and not scaled
        // much, so the world position of that button also serves as a local position.
        var x = Search.Find(MapsBackButton)?.Transform.Position.x ?? besideEdge;
        var y = (camera.Size - halfButton.y) / scale.y - TopButtonOffsetY;
        PreviousButton.Transform.LocalPosition = new(x, y, PreviousButton.Transform.LocalPosition.z);
        NextButton.Transform.LocalPosition = new(-x, y, NextButton.Transform.LocalPosition.z);
        var bar = PageIndicatorsBar.Transform;
        var barY = (PageIndicatorsBar.Bounds.extents.y - camera.Size) / scale.y + TopButtonOffsetY;
        bar.LocalPosition = bar.LocalPosition with { y = barY };
    }
}

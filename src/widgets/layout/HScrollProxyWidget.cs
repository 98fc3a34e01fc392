using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// A strip of items of equal width. It follows the finger, and comes to rest on a whole item. The strip has no ends: it can move on in both
/// directions for ever.
/// </summary>
public sealed partial class HScrollProxyWidget : Script
{
    public Camera? workCamera;
    public HScrollSettings settings = new();

    private AppState appState = null!;
    private VornAppAspectRatio activeAspect;

    /// <summary>The distance from one item to the next: the width of an item and the gap.</summary>
    public float ItemPitch { get; private set; }

    /// <summary>How many items the strip has moved from its start. The number is negative when the strip has moved to the left.</summary>
    public int CurrentItem => CurrentItemByPos(X);

    /// <summary>While this is true, the strip ignores touches and keys.</summary>
    public bool lockScroll =>
        motion == Motion.Items || !IsActiveAndEnabled
        || appState.isShowUIView || appState.isShowDummyView || appState.breakScroll
        || ButtonWidget.countTouchInProcess > 0 || ButtonWidgetStd.countTouchInProcess > 0;

    private float X { get => Transform.LocalPosition.x; set => UpdateScrollBox(Transform.LocalPosition with { x = value }); }

    public int CurrentItemByPos(float x) => ItemPitch > 0 ? (int)MathF.Round(x / ItemPitch) : 0;

    public void UpdateScrollBox(Vector3 position) => Transform.LocalPosition = position;

    protected override void OnWake()
    {
        appState = AppState.instance;
        if (!workCamera) workCamera = Camera.Main;
        FindZones();
        Measure();
        UpdateScrollBox(Vector3.Zero);
        Screen.Refitted += Fit;
    }

    // The areas for gestures depend on the camera's size, and some cameras get their size only after the strip has woken.
    protected override void OnStart() => AddRecognizers();

    protected override void OnUpdate()
    {
        // While a menu is open that is steered by keys, the direction keys are for the menu only.
        if (InputMT.IsMenuSteered) return;
        // The strip moves to the left to show what lies on the right.
        if (Input.KeyPressed(Keys.Right)) Step(-1);
        if (Input.KeyPressed(Keys.Left)) Step(1);
    }

    /// <summary>If the strip is hidden in the middle of a motion, it rests on a whole item when it is shown again.</summary>
    protected override void OnDisable() => Rest();

    protected override void OnDestroy()
    {
        Screen.Refitted -= Fit;
        RemoveRecognizers();
    }

    /// <summary>
    /// When the window changes its shape, the gap between the items can change too. The strip then still shows the same item.
    /// </summary>
    private void Fit()
    {
        Rest();
        var item = CurrentItem;
        Measure();
        X = item * ItemPitch;
        // The recognizers are made anew, because their areas on the screen change with the window.
        AddRecognizers();
    }

    private void Measure()
    {
        activeAspect = appState.aspect;
        ItemPitch = settings.itemWidth + settings.ItemDistanceByAspect.For(activeAspect);
    }

    private void Step(int count)
    {
        if (!lockScroll) MoveItems(count, settings.moving.minTime);
    }
}

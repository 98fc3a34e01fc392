using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Widgets;

/// <summary>A corner, edge or the middle of the screen, or a side of another object.</summary>
public enum AnchorType
{
    None, TopLeft, TopMidle, TopRight, BottomLeft, BottomMidle, BottomRight, Center, LeftMidle, RightMidle,
    RelativeLeft, RelativeRight, RelativeBottom, RelativeTop,
}

/// <summary>
/// Places its object at an edge of the screen or beside another object. This happens shortly after the object appears, and again whenever
/// the window changes its size or the game its language.
/// </summary>
public sealed class AnchorWidget : Script
{
    public int waitFrameToResize = 1;

    /// <summary>With a relative anchor, the object is placed beside this neighbour. The neighbour must have an AnchorWidget too.</summary>
    public SceneObject? relativeWidget;

    /// <summary>The object whose renderer tells how large the widget is. Null means the widget itself.</summary>
    public SceneObject? rendererWidget;
    public AnchorType anchor = AnchorType.TopRight;
    public bool applyScaleCoef;

    [Authored] private VornAppAspectRatioAndVector3Dictionary? _offset, _scaleCoef;
    [Authored] private Camera? _workCamera;

    /// <summary>What the last placing has added to the position. A copy of a placed object begins with it.</summary>
    [Authored] private Vector3 addedOffset;

    /// <summary>The scale before and after the last placing. A copy gets both from its original.</summary>
    [Authored] private Vector3 authoredScale, placedScale;
    private Vector3 authoredPosition, placedPosition;

    /// <summary>The window's size and the language when the object was last placed, or null if it was never placed.</summary>
    private (Vector2 window, string language)? placedFor;
    private bool isPlacing;

    /// <summary>Whether the object was placed after its own wait. A neighbour may have placed it earlier, at another size.</summary>
    private bool hadItsTurn;

    public Camera? WorkCamera
    {
        get
        {
            if (!_workCamera) _workCamera = Camera.Main;
            return _workCamera;
        }
        set => _workCamera = value;
    }

    /// <summary>The offset is added to the local position.</summary>
    public VornAppAspectRatioAndVector3Dictionary offset
    {
        get => ScreenMap<Vector3>.WithOthers(ref _offset, Vector3.Zero);
        set => _offset = value;
    }

    /// <summary>Multiplies the local scale.</summary>
    public VornAppAspectRatioAndVector3Dictionary scaleCoef
    {
        get => ScreenMap<Vector3>.WithOthers(ref _scaleCoef, Vector3.One);
        set => _scaleCoef = value;
    }

    /// <summary>What the place depends on. A caption has another size in another language.</summary>
    private static (Vector2 window, string language) Present => (Screen.Size, Localization.CurrentLanguage);

    private bool IsPlaced => placedFor == Present;
    private float ParentScale => Transform.Parent?.WorldScale.x ?? 1;

    /// <summary>Places the object, unless it was already placed for the present window and language.</summary>
    public void ResizeWidget()
    {
        if (!IsPlaced) Place();
    }

    protected override void OnWake() => Screen.Refitted += PlaceAgain;

    protected override void OnEnable()
    {
        Localization.Settled += PlaceSoon;
        PlaceSoon();
    }

    protected override void OnDisable() => Localization.Settled -= PlaceSoon;

    protected override void OnDestroy() => Screen.Refitted -= PlaceAgain;

    private void PlaceSoon()
    {
        if (!hadItsTurn || !IsPlaced) StartRoutine(WaitAndPlace());
    }

    private IEnumerator WaitAndPlace()
    {
        yield return Wait.Frames(waitFrameToResize);
        // The scene may switch its camera on only later.
        while (!WorkCamera) yield return null;
        Place();
        if (ParentScale == 0) yield return PlaceWhileParentGrows();
        hadItsTurn = true;
    }

    /// <summary>A popup that grows from nothing would carry the widget away from its place on the screen.</summary>
    private IEnumerator PlaceWhileParentGrows()
    {
        float previous;
        do
        {
            previous = ParentScale;
            yield return null;
            // A closed popup can stay at the scale 0 for long.
            if (ParentScale != 0) Place();
        }
        while (previous == 0 || ParentScale != previous);
    }

    private void PlaceAgain()
    {
        // If the object was never placed, the routine that OnEnable started will place it.
        if (placedFor != null) ResizeWidget();
    }

    private void Place()
    {
        // Guards against anchors that refer to each other in a cycle.
        if (isPlacing || WorkCamera is not { Alive: true } camera) return;
        isPlacing = true;
        var screen = VnCommonUtils.GetAspectRatio(camera);
        var neighbour = relativeWidget ? relativeWidget.GetComponent<AnchorWidget>() : null;
        neighbour?.ResizeWidget();
        if (placedFor == null)
        {
            authoredPosition = Transform.LocalPosition - addedOffset;
            var scale = Transform.FullScale();
            var isUnchangedCopy = scale == placedScale;
            if (!isUnchangedCopy) authoredScale = scale;
        }
        // The scene may have moved the object since it was last placed.
        var moved = placedFor == null ? Vector3.Zero : Transform.LocalPosition - placedPosition;
        Transform.LocalPosition = authoredPosition;
        // The coefficient of an earlier placing must not count when the object is measured. If no coefficient is applied, the scale stays
        // as it is, because another component may have set it.
        if (applyScaleCoef) Transform.LocalScale = authoredScale;
        // A neighbour can place this object before it wakes.
        if (!rendererWidget) rendererWidget = SceneObject;
        var renderer = rendererWidget.GetComponent<Renderer>();
        var target = renderer ? Target(camera, SizeOf(renderer), neighbour) : null;
        if (target is { } place) Transform.SetWorldXY(place);
        addedOffset = offset.For(screen);
        placedPosition = Transform.LocalPosition + addedOffset;
        Transform.LocalPosition = placedPosition + moved;
        if (applyScaleCoef)
        {
            placedScale = Vector3.Scale(authoredScale, scaleCoef.For(screen));
            Transform.FitScale(placedScale);
        }
        placedFor = Present;
        isPlacing = false;
    }

    private Vector2? Target(Camera camera, Vector2 size, AnchorWidget? neighbour)
    {
        if (anchor == AnchorType.None) return null;
        // In the enum, the relative anchors come after all places on the screen.
        var isOnScreen = anchor < AnchorType.RelativeLeft;
        if (isOnScreen)
        {
            var (x, y) = Side;
            Vector2 corner = camera.ScreenToWorld(new((x + 1) / 2f * Screen.Width, (y + 1) / 2f * Screen.Height, 0));
            return corner - new Vector2(x * size.x, y * size.y) / 2;
        }
        if (neighbour?.GetComponent<Renderer>() is not { } renderer) return null;
        Vector2 place = neighbour.Transform.Position;
        var gap = (SizeOf(renderer) + size) / 2;
        var right = new Vector2(gap.x, 0);
        var up = new Vector2(0, gap.y);
        return anchor switch
        {
            // RelativeLeft places this object to the right of the neighbour, and RelativeRight to the left, for old scenes.
            AnchorType.RelativeLeft => place + right,
            AnchorType.RelativeRight => place - right,
            AnchorType.RelativeBottom => place - up,
            _ => place + up,
        };
    }

    /// <summary>A widget that still grows in counts with its full size.</summary>
    private static Vector2 SizeOf(Renderer renderer)
    {
        var growing = renderer.GetComponentInParents<IGrowsIn>();
        if (growing?.FullScale is not { } full) return renderer.Bounds.Size;
        var shown = growing.Transform.LocalScale;
        growing.Transform.LocalScale = full;
        var size = renderer.Bounds.Size;
        growing.Transform.LocalScale = shown;
        return size;
    }

    /// <summary>A side is −1 for left or bottom, 0 for the middle, and 1 for right or top.</summary>
    private (int x, int y) Side => anchor switch
    {
        AnchorType.TopLeft => (-1, 1),
        AnchorType.TopMidle => (0, 1),
        AnchorType.TopRight => (1, 1),
        AnchorType.BottomLeft => (-1, -1),
        AnchorType.BottomMidle => (0, -1),
        AnchorType.BottomRight => (1, -1),
        AnchorType.LeftMidle => (-1, 0),
        AnchorType.RightMidle => (1, 0),
        _ => (0, 0),
    };
}

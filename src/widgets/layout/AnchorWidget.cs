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
/// the window changes its size.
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

    /// <summary>The part of the local position that is the offset. A copy of a placed object begins with it.</summary>
    [Authored] private Vector3 addedOffset;

    /// <summary>The scale without a coefficient. A copy gets it from its original.</summary>
    [Authored] private Vector3? authoredScale;

    /// <summary>The local position that the object got when it was last placed.</summary>
    private Vector3? placedPosition;

    /// <summary>The window's size when the object was last placed.</summary>
    private Vector2? placedFor;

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

    /// <summary>Places the object, unless it was already placed for the present window.</summary>
    public void ResizeWidget()
    {
        if (placedFor != Screen.Size) Place();
    }

    protected override void OnWake() => Screen.Refitted += ResizeWidget;

    protected override void OnEnable()
    {
        if (!hadItsTurn) StartRoutine(WaitAndPlace());
    }

    protected override void OnDestroy() => Screen.Refitted -= ResizeWidget;

    private IEnumerator WaitAndPlace()
    {
        yield return Wait.Frames(waitFrameToResize);
        // The scene may switch its camera on only later.
        while (!WorkCamera) yield return null;
        Place();
        hadItsTurn = true;
    }

    private void Place()
    {
        if (WorkCamera is not { Alive: true } camera) return;
        // This comes first, so that two neighbours that refer to each other do not place each other for ever.
        placedFor = Screen.Size;
        var screen = VnCommonUtils.GetAspectRatio(camera);
        // The place counts from the object's own size.
        ScaleBy(Vector3.One);
        MoveTo(Target(camera), offset.For(screen));
        ScaleBy(scaleCoef.For(screen));
    }

    private void ScaleBy(Vector3 coefficient)
    {
        if (!applyScaleCoef) return;
        authoredScale ??= Transform.FullScale();
        Transform.FitScale(Vector3.Scale(authoredScale.Value, coefficient));
    }

    /// <summary>An object that the scene has moved since it was last placed keeps its distance from the anchor.</summary>
    private void MoveTo(Vector2? target, Vector3 newOffset)
    {
        var movedByScene = placedPosition is { } placed ? Transform.LocalPosition - placed : Vector3.Zero;
        Transform.LocalPosition -= movedByScene + addedOffset;
        if (target is { } place) Transform.SetWorldXY(place);
        addedOffset = newOffset;
        placedPosition = Transform.LocalPosition + addedOffset;
        Transform.LocalPosition = placedPosition.Value + movedByScene;
    }

    /// <summary>Returns null when the object stays where it is.</summary>
    private Vector2? Target(Camera camera)
    {
        var renderer = (rendererWidget ?? SceneObject).GetComponent<Renderer>();
        if (anchor == AnchorType.None || !renderer) return null;
        var size = SizeOf(renderer);
        // In the enum, the relative anchors come after all places on the screen.
        return anchor < AnchorType.RelativeLeft ? OnScreen(camera, size) : BesideNeighbour(size);
    }

    private Vector2 OnScreen(Camera camera, Vector2 size)
    {
        var (x, y) = Side;
        Vector2 edge = camera.ScreenToWorld(new((x + 1) / 2f * Screen.Width, (y + 1) / 2f * Screen.Height, 0));
        return edge - new Vector2(x * size.x, y * size.y) / 2;
    }

    private Vector2? BesideNeighbour(Vector2 size)
    {
        if (relativeWidget?.GetComponent<AnchorWidget>() is not { } neighbour) return null;
        neighbour.ResizeWidget();
        if (neighbour.GetComponent<Renderer>() is not { } renderer) return null;
        Vector2 place = neighbour.Transform.Position;
        var gap = (SizeOf(renderer) + size) / 2;
        return anchor switch
        {
            // RelativeLeft places this object to the right of the neighbour, and RelativeRight to the left, for old scenes.
            AnchorType.RelativeLeft => place + new Vector2(gap.x, 0),
            AnchorType.RelativeRight => place - new Vector2(gap.x, 0),
            AnchorType.RelativeBottom => place - new Vector2(0, gap.y),
            _ => place + new Vector2(0, gap.y),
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

namespace Kelvo.Engine;

public enum CanvasMode { Overlay, Camera, World }

/// <summary>
/// The root of an interface. An overlay is drawn after all cameras, a camera canvas fills the view of its camera, and a canvas in the world
/// stands where it is put.
/// </summary>
[Needs(typeof(Rectangle))]
public sealed class Canvas : Component
{
    /// <summary>Cameras draw in the order of their depth. This depth is higher than that of any camera in a scene.</summary>
    private const float FirstOverlayDepth = 1e6f;

    internal static readonly List<Canvas> List = [];

    private Camera? overlay;
    private CanvasMode mode;
    private int sortingOrder;

    static Canvas()
    {
        // The view of a camera may change in any frame, so all canvases are fitted before each drawing.
        DrawingStep.Layout += FitAll;
        // When the window changes, code may place objects on a canvas before the next drawing. It must find the new size already.
        // Statics.Begin adds this handler again after each reset, because a reset removes all handlers of Screen.Resized.
        Statics.Begin(static () => Screen.Resized += FitAll);
        Statics.OnReset(List.Clear);
    }

    [Authored]
    public CanvasMode Mode
    {
        get => mode;
        set
        {
            mode = value;
            if (IsActiveAndEnabled) Begin();
        }
    }

    /// <summary>
    /// A camera canvas fills the view of this camera. For a canvas in the world, the pointer is projected through this camera. Null means
    /// the main camera.
    /// </summary>
    public Camera? Camera { get; set; }

    /// <summary>The height of the canvas in its own units, whatever the size of the window is. With 0, one unit is one pixel.</summary>
    public float Height { get; set; }

    /// <summary>The distance of a camera canvas from its camera.</summary>
    public float Distance { get; set; } = 100;

    /// <summary>A canvas with a higher number is drawn later.</summary>
    [Authored]
    public int SortingOrder
    {
        get => sortingOrder;
        set
        {
            sortingOrder = value;
            if (overlay) overlay.Depth = FirstOverlayDepth + value;
        }
    }

    public Rectangle Rectangle => (Rectangle)Transform;

    /// <summary>The canvas around this one, if there is one. <see cref="RendererList"/> sets it.</summary>
    internal Canvas? Outer;

    /// <summary>The camera that draws this canvas, if the canvas is an overlay or lies inside an overlay. Otherwise this is null.</summary>
    internal Camera? OverlayCamera => Outer is { } outer ? outer.OverlayCamera : overlay;

    /// <summary>The camera through which the pointer is projected onto this canvas.</summary>
    internal Camera? Eye
    {
        get
        {
            if (Outer is { } outer) return outer.Eye;
            if (overlay) return overlay;
            return Camera ? Camera : Camera.Main;
        }
    }

    internal int DrawnSortingOrder => Outer is { } outer ? outer.DrawnSortingOrder + sortingOrder : sortingOrder;

    protected override void OnEnable()
    {
        List.Add(this);
        EventSystem.Begin();
        Begin();
    }

    protected override void OnDisable()
    {
        List.Remove(this);
        DropCamera();
        RendererList.Reorder();
    }

    /// <summary>Gives the canvas the present size and place of the window, or of its camera's view.</summary>
    public void Fit()
    {
        if (mode == CanvasMode.World || IsNested) return;
        if (mode == CanvasMode.Overlay) FitWindow();
        else if (Eye is { } eye) FitView(eye);
    }

    private void FitWindow()
    {
        var pixels = Screen.Size;
        var height = Height > 0 ? Height : pixels.y;
        Rectangle.SizeDelta = new(height * (pixels.x / pixels.y), height);
        // The overlay's camera shows one world unit for each pixel. Its Size is half the height of its view.
        if (overlay) overlay.Size = pixels.y / 2;
        Place(pixels / 2, Quaternion.Identity, pixels.y / height);
    }

    private void FitView(Camera eye)
    {
        var height = Height > 0 ? Height : eye.PixelRect.Size.y;
        Rectangle.SizeDelta = new(height * eye.Aspect, height);
        var middle = eye.Transform.Position + eye.Transform.Forward * Distance;
        Place(middle, eye.Transform.Rotation, eye.Size * 2 / height);
    }

    /// <summary>
    /// A canvas inside another canvas only changes the order in which its elements are drawn. A canvas that was just enabled has no
    /// <see cref="Outer"/> yet, so this searches the objects above.
    /// </summary>
    private bool IsNested => Transform.Parent is { } p && p.SceneObject.GetComponentInParents<Canvas>();

    private void Begin()
    {
        if (mode == CanvasMode.Overlay && !IsNested) overlay = AddCamera();
        else DropCamera();
        RendererList.Reorder();
        Fit();
    }

    private void DropCamera()
    {
        if (overlay) overlay.Enabled = false;
        overlay = null;
    }

    private Camera AddCamera()
    {
        // A canvas that is a copy, or was switched off before, has its camera already.
        var camera = SceneObject.GetOrAddComponent<Camera>();
        camera.IsOverlay = true;
        // The renderers on an overlay are drawn by its camera whatever their layers are. The camera must see no other renderer.
        camera.CullingMask = 0;
        camera.Clear = ClearMode.Nothing;
        camera.Depth = FirstOverlayDepth + sortingOrder;
        // Elements may stand in front of the canvas or behind it.
        camera.Near = -10000;
        camera.Far = 10000;
        camera.Enabled = true;
        return camera;
    }

    private void Place(Vector3 position, Quaternion rotation, float scale)
    {
        Transform.Position = position;
        Transform.Rotation = rotation;
        Transform.LocalScale = Vector3.One * scale;
    }

    private static void FitAll()
    {
        foreach (var canvas in List) canvas.Fit();
    }
}

/// <summary>
/// Stands on the same object as a canvas. The elements of the canvas react to the pointer only while this component is enabled.
/// </summary>
public sealed class PointerCatcher : Component;

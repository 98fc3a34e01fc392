namespace Kelvo.Engine;

public enum ClearMode { Sky, Color, DepthOnly, Nothing }

/// <summary>Looks along the z axis of its object and draws what lies there, without perspective unless a projection is set.</summary>
public sealed class Camera : Component, IOrdered
{
    private static readonly List<Camera> List = [];
    private static Camera[] all = [];

    private float? aspect;
    private Matrix4? projection, place;

    static Camera() => Statics.OnReset(() =>
    {
        List.Clear();
        all = [];
        Current = null;
    });

    internal int Order { get; private set; }
    int IOrdered.Order { get => Order; set => Order = value; }

    /// <summary>This is true for a camera that draws only an interface canvas. <see cref="All"/> does not list such cameras.</summary>
    public bool IsOverlay { get; internal set; }

    /// <summary>Half the height of the view in world units.</summary>
    public float Size { get; set; } = 768;

    /// <summary>Nearer things are not drawn. A negative distance includes things behind the camera.</summary>
    public float Near { get; set; } = 0.3f;
    public float Far { get; set; } = 10000;
    public Color Background { get; set; } = new(0.19f, 0.3f, 0.47f);

    /// <summary>
    /// There is no sky picture: <see cref="ClearMode.Sky"/> fills with the background colour, as <see cref="ClearMode.Color"/> does.
    /// </summary>
    public ClearMode Clear { get; set; } = ClearMode.Color;

    /// <summary>The layers that the camera draws, as a bit mask.</summary>
    public int CullingMask { get; set; } = -1;

    /// <summary>The camera with the lowest depth draws first.</summary>
    public float Depth { get; set; }

    /// <summary>The part of the target into which the camera draws. The whole target reaches from 0 to 1.</summary>
    public Rect Viewport { get; set; } = new(0, 0, 1, 1);

    /// <summary>The texture into which the camera draws. With null the camera draws for the window.</summary>
    public RenderTexture? TargetTexture { get; set; }

    /// <summary>The width of the view divided by its height. Until code sets a value, it follows from <see cref="PixelRect"/>.</summary>
    [NotCopied]
    public float Aspect
    {
        get
        {
            if (aspect is { } set) return set;
            var area = PixelRect;
            return area.height > 0 ? area.width / area.height : 1;
        }
        set => aspect = value;
    }

    /// <summary>The width from the middle of the view to its side, in world units.</summary>
    public float HalfWidth => Size * Aspect;

    /// <summary>True until code sets a value for <see cref="Aspect"/>.</summary>
    public bool FollowsTarget => aspect == null;

    public void ResetAspect() => aspect = null;

    /// <summary>The first enabled camera in the hierarchy with the tag "MainCamera", or null.</summary>
    public static Camera? Main
    {
        get
        {
            Camera? first = null;
            foreach (var c in List)
            {
                if (c.IsMarked || c.SceneObject.Tag != "MainCamera") continue;
                // With a second main camera the order numbers matter, so they are brought up to date.
                if (first != null) RendererList.Order();
                if (first == null || c.Order < first.Order) first = c;
            }
            return first;
        }
    }

    /// <summary>The camera that is drawing at this moment.</summary>
    public static Camera? Current { get; internal set; }

    /// <summary>
    /// The enabled cameras in drawing order. Use the array at once. The next call may change it, because a new array in each frame would be
    /// garbage.
    /// </summary>
    public static Camera[] All
    {
        get
        {
            SortList();
            var count = 0;
            foreach (var c in List)
            {
                if (c.IsOverlay) continue;
                if (count == all.Length) Array.Resize(ref all, count + 1);
                all[count] = c;
                count++;
            }
            if (count < all.Length) Array.Resize(ref all, count);
            return all;
        }
    }

    internal Shader? Replacement { get; private set; }

    public int TargetWidth => TargetTexture is { Alive: true } t ? t.Width : GraphicsDevice.Width;
    public int TargetHeight => TargetTexture is { Alive: true } t ? t.Height : GraphicsDevice.Height;

    /// <summary>
    /// The <see cref="Viewport"/> in pixels of the target, from the bottom left. All edges are rounded, so that two cameras side by side
    /// leave no gap.
    /// </summary>
    [NotCopied]
    public Rect PixelRect
    {
        get
        {
            var left = MathF.Round(Mathf.Clamp01(Viewport.XMin) * TargetWidth);
            var right = MathF.Round(Mathf.Clamp01(Viewport.XMax) * TargetWidth);
            var bottom = MathF.Round(Mathf.Clamp01(Viewport.YMin) * TargetHeight);
            var top = MathF.Round(Mathf.Clamp01(Viewport.YMax) * TargetHeight);
            return new(left, bottom, right - left, top - bottom);
        }
        set => Viewport = new(value.x / TargetWidth, value.y / TargetHeight, value.width / TargetWidth, value.height / TargetHeight);
    }

    /// <summary>The number of pixels for one unit of the world.</summary>
    public float PixelsPerUnit => PixelRect.height / (Size * 2);

    /// <summary>
    /// Maps what the camera sees to a cube from −1 to 1. Before the projection, z is the distance in front of the camera. Until code sets
    /// another projection, there is no perspective.
    /// </summary>
    [NotCopied]
    public Matrix4 Projection
    {
        get
        {
            if (projection is { } set) return set;
            var side = HalfWidth;
            // If Far were not greater than Near, the projection would be empty or reversed.
            var end = Far > Near ? Far : Near + 1;
            return Matrix4.Ortho(-side, side, -Size, Size, Near, end);
        }
        set => projection = value;
    }

    public Matrix4 WorldToCamera => CameraToWorld.Inverse;

    /// <summary>
    /// The place from which the camera looks. Until code sets another place, it is that of the camera's object, whose scale has no effect.
    /// </summary>
    [NotCopied]
    public Matrix4 CameraToWorld
    {
        get => place ?? Matrix4.TRS(Transform.Position, Transform.Rotation, Vector3.One);
        set => place = value;
    }

    /// <summary>Returns pixels from the bottom left, with z as the distance in front of the camera.</summary>
    public Vector3 WorldToScreen(Vector3 world) => ViewportToScreen(WorldToViewport(world));

    /// <summary>Takes pixels from the bottom left, with z as the distance in front of the camera.</summary>
    public Vector3 ScreenToWorld(Vector3 screen) => ViewportToWorld(ScreenToViewport(screen));

    public Vector3 WorldToViewport(Vector3 world)
    {
        var view = WorldToCamera.MultiplyPoint3x4(world);
        var p = Projection.MultiplyPoint(view);
        return new(p.x * 0.5f + 0.5f, p.y * 0.5f + 0.5f, view.z);
    }

    public Vector3 ViewportToWorld(Vector3 point)
    {
        var p = Projection;
        var z = point.z;
        // The inverse projection takes a depth between −1 and 1, so the distance is first projected to its depth.
        var clip = p * new Vector4(0, 0, z, 1);
        var depth = clip.w == 0 ? 0 : clip.z / clip.w;
        var view = p.Inverse.MultiplyPoint(new(point.x * 2 - 1, point.y * 2 - 1, depth));
        // Rounding makes view.z slightly wrong, so the given distance takes its place.
        return CameraToWorld.MultiplyPoint3x4(view with { z = z });
    }

    public Vector3 ScreenToViewport(Vector3 p)
    {
        var r = PixelRect;
        return new((p.x - r.x) / Math.Max(r.width, 1e-6f), (p.y - r.y) / Math.Max(r.height, 1e-6f), p.z);
    }

    public Vector3 ViewportToScreen(Vector3 p)
    {
        var r = PixelRect;
        return new(r.x + p.x * r.width, r.y + p.y * r.height, p.z);
    }

    /// <summary>Returns the ray on which all points lie that are seen at this pixel.</summary>
    public Ray ScreenRay(Vector3 screen) => ViewportRay(ScreenToViewport(screen));

    public Ray ViewportRay(Vector3 point)
    {
        if (projection is { IsPerspective: true })
        {
            // All points that are seen at this place lie in one direction from the eye, so any distance will do.
            var eye = Transform.Position;
            var seen = ViewportToWorld(point with { z = 1 });
            return new(eye, seen - eye);
        }
        return new(ViewportToWorld(point with { z = 0 }), Transform.Forward);
    }

    /// <summary>
    /// Returns the point of the transform's own x-y plane that is seen at the pixel, in local coordinates of the transform.
    /// The result is null when the camera sees the plane edge-on.
    /// </summary>
    internal Vector2? PointOn(Transform t, Vector2 pixel)
    {
        var ray = ScreenRay(pixel);
        var from = t.InverseTransformPoint(ray.origin);
        var way = t.InverseTransformVector(ray.direction);
        return way.z == 0 ? null : from - way * (from.z / way.z);
    }

    /// <summary>Returns true when a world box reaches into the view.</summary>
    public bool Sees(Bounds box) => new ViewVolume(Projection * WorldToCamera).Touches(box);

    /// <summary>Draws at once, even when the camera is disabled.</summary>
    public void Render() => DrawingStep.Render(this);

    /// <summary>Lets the camera draw all objects with this shader and the values of their own materials. With null it stops.</summary>
    public void SetReplacementShader(Shader? shader) => Replacement = shader;

    /// <summary>
    /// Returns the camera that follows those that have already drawn, or null after the last one. Each call looks through the list anew,
    /// because the callbacks of a camera may switch other cameras on or off.
    /// </summary>
    internal static Camera? Next(ReadOnlySpan<Camera> drawn)
    {
        SortList();
        foreach (var c in List)
        {
            if (!c.Steps || drawn.Contains(c)) continue;
            // A camera that was switched on when its turn was already over has to wait for the next frame.
            if (drawn is [.., var last] && Before(c, last)) continue;
            return c;
        }
        return null;
    }

    private static void SortList()
    {
        RendererList.Order();
        // Insertion sort: the list is short and nearly always in order.
        for (var i = 1; i < List.Count; i++)
            for (var j = i; j > 0 && Before(List[j], List[j - 1]); j--)
                (List[j], List[j - 1]) = (List[j - 1], List[j]);
    }

    private static bool Before(Camera a, Camera b) => a.Depth == b.Depth ? a.Order < b.Order : a.Depth < b.Depth;

    protected override void OnEnable()
    {
        List.Add(this);
        RendererList.Reorder();
    }

    protected override void OnDisable() => List.Remove(this);
}

using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// A plane on which shadows fall. The camera of the plane draws the shadows, and a quad at the same depth shows them to the main camera.
/// </summary>
public sealed class Shadow2DPlane : Script
{
    /// <summary>
    /// The quad lies this far in front of the plane. When shadows are drawn as a filter, one camera draws what lies in front of the plane,
    /// and another camera what lies behind it. Only the first camera may draw the quad.
    /// </summary>
    internal const float QuadLift = 0.01f;

    /// <summary>Has no effect: shadows always stay on the graphics card, because reading them back would slow down every frame.</summary>
    public bool use_rt;
    public Color ShadowColor = new(0, 0, 0, 0.5f);

    /// <summary>
    /// The longest side that the shadow texture may have. A value up to 1 is a share of the screen's longer side, and a larger value is a
    /// number of pixels.
    /// </summary>
    public float MaxResolution = 1;

    /// <summary>Makes the camera of the plane draw the whole view, and not only the box around the shadows.</summary>
    public bool Fullscreen;

    /// <summary>The shader that draws the casters. Without a shader here, the shader of the manager is used.</summary>
    public Shader? CasterShader;

    /// <summary>Has no effect: the caster shader replaces the shaders of all objects, whatever their tags are.</summary>
    public string? CasterShaderTag;

    private readonly List<Shadow2DCaster> casters = [];
    private readonly Vector3[] corners = new Vector3[4];
    private Shadow2DManager? manager;
    private MeshFilter filter = null!;
    private MeshRenderer renderer = null!;
    private Material? texturedMaterial, filterMaterial;
    private RenderTexture? texture;

    public IReadOnlyList<Shadow2DCaster> Casters => casters;
    [NotCopied] public Camera cam { get; private set; } = null!;
    [NotCopied] public Mesh? PlaneMesh { get; private set; }

    /// <summary>
    /// The filter material ignores the alpha of its colour, so the casters are drawn with this alpha. The textured material applies the
    /// alpha itself.
    /// </summary>
    private float CasterAlpha => manager!.AsFilter ? ShadowColor.a : 1;

    public void AddCaster(Shadow2DCaster caster)
    {
        if (!casters.Contains(caster)) casters.Add(caster);
    }

    public void RemoveCaster(Shadow2DCaster caster) => casters.Remove(caster);

    /// <summary>Prepares this frame. Returns false when there is no shadow to draw.</summary>
    public bool UpdatePlane(Shadow2DManager manager, float z_min, float z_max)
    {
        this.manager = manager;
        if (Camera.Main is not { } main || ShadowedPixels(main, z_min, z_max) is not { width: >= 1, height: >= 1 } area)
            return Show(false);
        Follow(main, area);
        FitTexture(main, area);
        filterMaterial ??= new(manager.FilterShader!);
        texturedMaterial ??= new(manager.PlaneShader!);
        var material = manager.AsFilter ? filterMaterial : texturedMaterial;
        material.Color = ShadowColor;
        renderer.SharedMaterial = material;
        if (!manager.AsFilter) material.MainTexture = texture;
        return Show(true);
    }

    internal bool Show(bool shown)
    {
        cam.Enabled = shown;
        renderer.Enabled = shown;
        return shown;
    }

    internal void ShowQuad(bool shown) => filter.SharedMesh = shown ? PlaneMesh : null;

    protected override void OnWake()
    {
        cam = SceneObject.GetOrAddComponent<Camera>();
        filter = SceneObject.GetOrAddComponent<MeshFilter>();
        renderer = SceneObject.GetOrAddComponent<MeshRenderer>();
        PlaneMesh = new("shadows")
        {
            Vertices = corners,
            Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)],
            Triangles = [0, 1, 2, 0, 2, 3],
        };
        filter.SharedMesh = PlaneMesh;
        Show(false);
    }

    protected override void OnEnable()
    {
        manager = Shadow2DManager.Instance;
        manager?.AddPlane(this);
    }

    protected override void OnDisable()
    {
        RestoreCasters();
        manager?.RemovePlane(this);
        Show(false);
    }

    protected override void OnDestroy()
    {
        // The camera and the quad are of no use without this component, so their object is destroyed too.
        foreach (var owned in (EngineObject?[])[texture, texturedMaterial, filterMaterial, PlaneMesh, SceneObject]) Destroy(owned);
    }

    protected override void OnBeforeCull(Camera camera)
    {
        manager!.ShowQuads(false);
        // A caster moves its children along, and they may be casters too. So all shadows are found before the first caster moves.
        foreach (var caster in casters)
            if (caster.CanCast) caster.FindShadow(Transform.Position.z, CasterAlpha, manager);
        SortParentsFirst();
        foreach (var caster in casters)
            if (caster.CanCast) caster.ToShadow(Transform.Position.z, CasterAlpha, manager);
    }

    protected override void OnAfterRender(Camera camera)
    {
        RestoreCasters();
        manager!.ShowQuads(true);
    }

    /// <summary>If drawing the last frame failed, OnAfterRender was not called, and the casters and the quad are put back here.</summary>
    protected override void OnUpdate()
    {
        RestoreCasters();
        ShowQuad(true);
    }

    private void RestoreCasters()
    {
        foreach (var caster in casters) caster.FromShadow(reset: true);
    }

    /// <summary>A caster that moves after its parent ends up in its own place.</summary>
    private void SortParentsFirst()
    {
        casters.Sort(static (a, b) => Level(a).CompareTo(Level(b)));

        static int Level(Shadow2DCaster caster)
        {
            var level = 0;
            for (var above = caster.Transform.Parent; above != null; above = above.Parent) level++;
            return level;
        }
    }

    /// <summary>Returns the part of the main camera's picture in which shadows may appear. It is empty when there are no shadows.</summary>
    private Rect ShadowedPixels(Camera main, float nearest, float farthest)
    {
        var size = main.PixelRect.Size;
        var toClip = main.Projection * main.WorldToCamera;
        var box = default(Bounds);
        var drawsAll = Fullscreen || manager!.AsFilter;

        // When the camera draws the whole view, the box around the shadows is not needed. With -1 points, the casters do not measure it.
        var pointsInBox = drawsAll ? -1 : 0;
        var any = false;
        foreach (var caster in casters)
            any |= caster.ShadowPossible(nearest, farthest, Transform.Position.z, CasterAlpha, manager!, ref box, ref pointsInBox, toClip);
        if (!any) return default;
        if (drawsAll) return new(Vector2.Zero, size);
        var min = Vector2.Max(ToPixels(box.Min), Vector2.Zero);
        var max = Vector2.Min(ToPixels(box.Max), size);
        return Rect.MinMax(MathF.Floor(min.x), MathF.Floor(min.y), MathF.Ceiling(max.x), MathF.Ceiling(max.y));

        Vector2 ToPixels(Vector2 clip) => Vector2.Scale(clip + Vector2.One, size) / 2;
    }

    /// <summary>Makes the plane's camera and its quad cover exactly the given pixels of the main camera's picture.</summary>
    private void Follow(Camera main, Rect area)
    {
        var size = main.PixelRect.Size;
        // On a card that has no size or turns over, a move in the world also changes how far the plane lies in front of the card.
        var localDepth = Transform.LocalPosition.z;
        Transform.Position = main.Transform.Position with { z = Transform.Position.z };
        Transform.LocalPosition = Transform.LocalPosition with { z = localDepth };
        Transform.Rotation = main.Transform.Rotation;
        var place = main.Transform.Position with { z = Transform.Position.z };
        // The plane may be a child of a caster, which takes the plane along to where its shadow falls. The camera has to stay.
        cam.CameraToWorld = Matrix4.TRS(place, main.Transform.Rotation, Vector3.One);
        var min = ToView(area.Min);
        var max = ToView(area.Max);
        cam.Projection = Matrix4.Ortho(min.x, max.x, min.y, max.y, 0, manager!.ShadowSpaceDepth);
        var view = new Rect(min, max - min);
        for (var i = 0; i < corners.Length; i++)
        {
            var corner = (Vector3)view.Corner(i) with { z = -QuadLift };
            var cornerInWorld = place + main.Transform.Rotation * corner;
            corners[i] = Transform.InverseTransformPoint(cornerInWorld);
        }
        PlaneMesh!.SetVertices(corners);
        PlaneMesh.RecalculateBounds();

        Vector2 ToView(Vector2 pixel) => new((pixel.x / size.x * 2 - 1) * main.HalfWidth, (pixel.y / size.y * 2 - 1) * main.Size);
    }

    private void FitTexture(Camera main, Rect area)
    {
        if (manager!.AsFilter)
        {
            Destroy(texture);
            texture = null;
            // A filter changes the picture itself, so the plane's camera draws there and needs no texture.
            cam.TargetTexture = null;
            cam.Viewport = main.Viewport;
            return;
        }
        var screenSide = MathF.Max(main.PixelRect.width, main.PixelRect.height);
        var allowedSide = MaxResolution > 1 ? MaxResolution : MaxResolution * screenSide;
        var largestSide = MathF.Ceiling(MathF.Min(allowedSide, screenSide));
        var width = MathF.Ceiling(area.width);
        var height = MathF.Ceiling(area.height);

        // When the longer side has to shrink, the shorter side shrinks by the same factor.
        var fullSide = MathF.Max(width, height);
        var longerSide = MathF.Min(largestSide, fullSide);
        texture = TextureSides.Fit(texture, Side(width), Side(height), "shadows");
        cam.TargetTexture = texture;
        cam.Viewport = new(0, 0, 1, 1);

        // Because of a rounding error, 241f / 1920 * 1920 is a little more than 241, and Ceiling alone would return 242.
        int Side(float pixels) => (int)MathF.Min(MathF.Ceiling(longerSide / fullSide * pixels), longerSide);
    }
}

using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Shows a blurred copy of its children, and of whatever else lies within one unit of its depth.</summary>
public sealed class Glow2DObject : Script
{
    private static readonly int AdditivityId = Shader.PropertyId("_Additivity"), AlphaScaleId = Shader.PropertyId("_AlphaScale");

    public SizeMode sizeMode = SizeMode.Screen;
    public Rect staticRect;
    public float PixelsPerUnit = 1;

    /// <summary>When it is unset, the renderer's own material shows the glow.</summary>
    public Shader? GlowShader;
    public Shader? BlurShader, AccumShader;
    public Color GlowColor = Color.White;

    /// <summary>A value of 1 adds light, and 0 covers what lies behind.</summary>
    public float Additivity = 1;
    public float AlphaScale = 1;
    public int downsample = 1;
    public float blurSize = 3;
    public int blurIterations = 2;
    public Glow2DCameraEffect.BlurType blurType;
    public float accumulation;

    private readonly Vector3[] corners = new Vector3[4];
    private Camera camera = null!;
    private Glow2DCameraEffect effect = null!;
    private MeshFilter filter = null!;
    private Material? material;
    private Mesh? quad;
    private RenderTexture? picture;
    private Vector3? unflattenedScale;

    public enum SizeMode { Static, FitChildren, Screen }

    protected override void OnStart()
    {
        // A copy of a running glow has brought the original's camera along.
        Destroy(Transform.Find("RenderCamera")?.SceneObject);
        var home = Transform.AddChild("RenderCamera").SceneObject;
        camera = home.AddComponent<Camera>(made =>
        {
            made.Near = -1;
            made.Far = 1;
            made.Background = Color.Clear;
            made.Depth = -1;
        });
        picture = new(1, 1, 0, "glow");
        camera.TargetTexture = picture;
        effect = home.AddComponent<Glow2DCameraEffect>();
        effect.blurShader = BlurShader;
        effect.accumShader = AccumShader;
        effect.onPreCull = Flatten;
        effect.onPostRender = Restore;
        filter = SceneObject.GetOrAddComponent<MeshFilter>();
        var renderer = SceneObject.GetOrAddComponent<MeshRenderer>();
        material = NewMaterial(renderer.SharedMaterial);
        material.MainTexture = picture;
        renderer.SharedMaterial = material;
        quad = new("glow") { Vertices = corners, Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)], Triangles = [0, 1, 2, 0, 2, 3] };
    }

    private Material NewMaterial(Material? authored)
    {
        if (GlowShader) return new(GlowShader);
        return authored ? new(authored) : new("glow");
    }

    protected override void OnLateUpdate()
    {
        // A failure in drawing may have left the children flat.
        Restore();
        camera.Enabled = effect.Enabled;
    }

    protected override void OnDisable()
    {
        Restore();
        if (camera) camera.Enabled = false;
    }

    protected override void OnDestroy()
    {
        if (camera) Destroy(camera.SceneObject);
        Destroy(picture);
        Destroy(material);
        Destroy(quad);
    }

    private static void Measure(Transform parent, ref Bounds? box)
    {
        for (var i = 0; i < parent.ChildCount; i++)
        {
            var child = parent.GetChild(i);
            if (!child.SceneObject.ActiveSelf) continue;
            if (child.GetComponent<Renderer>() is { Enabled: true } renderer)
            {
                var grown = box ?? renderer.Bounds;
                grown.Encapsulate(renderer.Bounds);
                box = grown;
            }
            Measure(child, ref box);
        }
    }

    /// <summary>Brings all children into the camera's thin slice, and keeps the glow out of its own picture.</summary>
    private void Flatten()
    {
        material!.Color = GlowColor;
        if (material.Has(AdditivityId)) material.SetFloat(AdditivityId, Additivity);
        if (material.Has(AlphaScaleId)) material.SetFloat(AlphaScaleId, AlphaScale);
        effect.downsample = downsample;
        effect.blurSize = blurSize;
        effect.blurIterations = blurIterations;
        effect.blurType = blurType;
        effect.accumulation = accumulation;
        var pixels = UpdateRect();
        TextureSides.Fit(picture, Mathf.RoundToInt(pixels.x), Mathf.RoundToInt(pixels.y), "glow");
        filter.SharedMesh = null;
        unflattenedScale = Transform.LocalScale;
        Transform.LocalScale = Transform.LocalScale with { z = 0 };
    }

    private void Restore()
    {
        if (unflattenedScale is not { } scale) return;
        Transform.LocalScale = scale;
        unflattenedScale = null;
        quad!.SetVertices(corners);
        quad.RecalculateBounds();
        filter.SharedMesh = quad;
    }

    /// <summary>Places quad and camera, and returns the size that the picture needs.</summary>
    private Vector2 UpdateRect()
    {
        if (sizeMode == SizeMode.Static)
        {
            var half = Vector2.Scale(staticRect.Size, Transform.WorldScale) / 2;
            Frame(Transform.TransformPoint(staticRect.Center), Transform.Rotation, half);
            return staticRect.Size * PixelsPerUnit;
        }
        if (sizeMode == SizeMode.Screen && Camera.Main is { } main)
        {
            Frame(main.Transform.Position, main.Transform.Rotation, new(main.HalfWidth, main.Size));
            return main.PixelRect.Size;
        }
        Bounds? children = null;
        if (PixelsPerUnit > 0) Measure(Transform, ref children);

        // The blur has to fade out before the picture's edge.
        var margin = (blurSize * (blurIterations + 1) + 1) * 4 / PixelsPerUnit;
        var extents = children is { } box ? (Vector2)box.extents + Vector2.One * margin : default;
        Frame(children?.center ?? Transform.Position, Quaternion.Identity, extents);
        // Unlike a static picture, this one has only half as many pixels along each side; old scenes are tuned for it.
        return extents * PixelsPerUnit;
    }

    private void Frame(Vector3 centre, Quaternion rotation, Vector2 half)
    {
        centre.z = Transform.Position.z;
        half = new(MathF.Max(MathF.Abs(half.x), Mathf.TinyLength), MathF.Max(MathF.Abs(half.y), Mathf.TinyLength));
        camera.Transform.Position = centre;
        camera.Transform.Rotation = rotation;
        camera.Size = half.y;
        camera.Aspect = half.x / half.y;
        var frame = new Rect(-half, half * 2);
        for (var i = 0; i < corners.Length; i++) corners[i] = Transform.InverseTransformPoint(centre + rotation * (Vector3)frame.Corner(i));
    }
}

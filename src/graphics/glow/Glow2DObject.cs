using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Shows a blurred copy of its children. Other objects within one unit of its depth are copied as well.</summary>
public sealed class Glow2DObject : Script
{
    private static readonly int AdditivityId = Shader.PropertyId("_Additivity"), AlphaScaleId = Shader.PropertyId("_AlphaScale");

    public SizeMode sizeMode = SizeMode.Screen;
    public Rect staticRect;
    public float PixelsPerUnit = 1;

    /// <summary>The shader that shows the glow. Without a shader here, the renderer's own material is used.</summary>
    public Shader? GlowShader;
    public Shader? BlurShader, AccumShader;
    public Color GlowColor = Color.White;

    /// <summary>With 1 the glow adds its light to the background, and with 0 it covers the background.</summary>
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
    private MeshRenderer renderer = null!;
    private Material? material;
    private Mesh? quad;
    private RenderTexture? picture;
    private Vector3? unflattenedScale;

    public enum SizeMode { Static, FitChildren, Screen }

    protected override void OnStart()
    {
        // When this object was cloned from a running glow, it also has a clone of that glow's camera, which is not needed.
        Destroy(Transform.Find("RenderCamera")?.SceneObject);
        var home = Transform.AddChild("RenderCamera").SceneObject;
        camera = home.AddComponent<Camera>(made =>
        {
            made.Near = -1;
            made.Far = 1;
            made.Background = Color.Clear;
            // Cameras draw in the order of their depths, so the glow is ready when the main camera shows it.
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
        renderer = SceneObject.GetOrAddComponent<MeshRenderer>();
        material = NewMaterial(renderer.SharedMaterial);
        material.MainTexture = picture;
        quad = new("glow") { Vertices = corners, Uv = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)], Triangles = [0, 1, 2, 0, 2, 3] };
    }

    private Material NewMaterial(Material? authored)
    {
        if (GlowShader) return new(GlowShader);
        return authored ? new(authored) : new("glow");
    }

    protected override void OnLateUpdate()
    {
        // If drawing the last frame failed, the children are still flat.
        Restore();

        // The effect switches itself off when a shader is missing.
        camera.SceneObject.SetActive(effect.Enabled);
    }

    protected override void OnDisable()
    {
        Restore();
        if (!camera) return;
        // With its object hidden, the effect forgets the trail, which would otherwise show again at its old place.
        camera.SceneObject.SetActive(false);
        // The quad still holds the last picture, so it is taken away too. When the camera draws again, Restore brings the quad back.
        filter.SharedMesh = null;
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

    /// <summary>
    /// Prepares the picture. The glow camera sees only a thin slice of depth, so all children are pressed flat into this slice. The quad is
    /// taken away, so that the glow does not appear in its own picture.
    /// </summary>
    private void Flatten()
    {
        material!.Color = GlowColor;
        if (material.Has(AdditivityId)) material.SetFloat(AdditivityId, Additivity);
        if (material.Has(AlphaScaleId)) material.SetFloat(AlphaScaleId, AlphaScale);
        // A fade of the whole object gives the renderer a faded copy. But the children fade too, and the glow fades with their picture.
        renderer.SharedMaterial = material;
        effect.downsample = downsample;
        effect.blurSize = blurSize;
        effect.blurIterations = blurIterations;
        effect.blurType = blurType;
        effect.accumulation = accumulation;
        var pixels = UpdateRect();
        picture!.Resize(TextureSides.Limit(Mathf.RoundToInt(pixels.x)), TextureSides.Limit(Mathf.RoundToInt(pixels.y)));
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

    /// <summary>Places the quad and the camera, and returns the size of the picture in pixels.</summary>
    private Vector2 UpdateRect()
    {
        if (sizeMode == SizeMode.Static)
        {
            var half = Vector2.Scale(staticRect.Size, Transform.WorldScale) / 2;
            Frame(Transform.TransformPoint(staticRect.Center), Transform.Rotation, half);
            // The object's scale makes the quad larger, but gives the picture no more pixels.
            return staticRect.Size * PixelsPerUnit;
        }
        var depth = Transform.Position.z;
        // Without a main camera, Screen works like FitChildren.
        if (sizeMode == SizeMode.Screen && Camera.Main is { } main)
        {
            Frame(main.Transform.Position with { z = depth }, main.Transform.Rotation, new(main.HalfWidth, main.Size));
            return main.PixelRect.Size;
        }
        Bounds? children = null;
        Measure(Transform, ref children);
        if (children is not { } box || PixelsPerUnit <= 0)
        {
            // There is nothing to show, or the picture has no pixels.
            Frame(Transform.Position, Quaternion.Identity, half: default);
            return default;
        }

        // The blur fades out within a margin around the children. Four times its radius is enough for the usual settings.
        var blurRadius = blurSize * (blurIterations + 1);
        var margin = (blurRadius + 1) * 4 / PixelsPerUnit;
        var extents = (Vector2)box.extents + Vector2.One * margin;
        Frame(box.center with { z = depth }, Quaternion.Identity, extents);
        // The extents are only half the size, so this picture has half as many pixels along each side as a static one, for old scenes.
        return extents * PixelsPerUnit;
    }

    private void Frame(Vector3 centre, Quaternion rotation, Vector2 half)
    {
        half = new(MathF.Max(MathF.Abs(half.x), Mathf.TinyLength), MathF.Max(MathF.Abs(half.y), Mathf.TinyLength));
        camera.Transform.Position = centre;
        camera.Transform.Rotation = rotation;
        camera.Size = half.y;
        camera.Aspect = half.x / half.y;
        var frame = new Rect(-half, half * 2);
        for (var i = 0; i < corners.Length; i++) corners[i] = Transform.InverseTransformPoint(centre + rotation * (Vector3)frame.Corner(i));
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// A rounded rectangle in the scene, with a collider of the same outline. It is made anew whenever a camera is about to
/// draw it, so writing its fields is all that it takes to change it.
/// </summary>
public sealed class RoundRectMesh : Script
{
    private static readonly int idBorderRadius = Shader.PropertyId("_BorderRadius");

    /// <summary>The point of the rectangle that stands on the object's place, 0 to 1.</summary>
    public Vector2 pivot = new(0.5f, 0.5f);
    public Vector2 size = new(100, 100);
    public Color color = Color.White;

    /// <summary>What <see cref="roundRect"/> refines.</summary>
    public Material? material;

    /// <summary>Whether it has a collider.</summary>
    public bool raycastTarget = true;
    public RoundRect roundRect = new();

    /// <summary>Draws the shadow, so that it can lie at another depth. It belongs to this rectangle and ends with it.</summary>
    public RoundRectMesh? shadowObject;

    private Mesh? mesh;
    private Material? mat;
    private Vector2 expandSize;
    private Rect totalRect;
    private Color drawnColor;
    private MeshFilter? meshFilter;
    private MeshRenderer? renderer;
    private BoxCollider2D? collider;

    public Material? materialForRendering
    {
        get
        {
            if (!mat) UpdateMat();
            return mat;
        }
    }

    public Texture? mainTexture => materialForRendering?.MainTexture;

    /// <summary>It is true for a shadow object: its main rectangle supplies its material and updates it.</summary>
    private bool isShadow => RoundRect.Dependent(material);

    private Rect rect => new(-Vector2.Scale(pivot, size), size);

    protected override void OnWake() => CacheComponents();

    protected override void OnEnable()
    {
        UpdateMat();
        UpdateGeometry();
    }

    protected override void OnWillRender(Camera camera)
    {
        UpdateFrame();
        if (mat) RoundRect.SoftenEdge(mat, ObjectUtils.PixelSize(camera, Transform));
    }

    protected override void OnDestroy()
    {
        Destroy(mesh);
        Destroy(mat);
        if (shadowObject) Destroy(shadowObject.SceneObject);
    }

    private void UpdateFrame()
    {
        if (isShadow) return;
        if (shadowObject) UpdateShadow(shadowObject);
        var shadow = shadowObject ? shadowObject.Transform : null;
        if (roundRect.fitToChildren && RoundRect.MeasureChildren(Transform, shadow) is { } box)
        {
            size = (Vector2)box.Size + roundRect.fitMargin * 2;
            UpdateMat();

            // The children stay where they are, so the rectangle's middle moves to theirs.
            if (expandSize.x != 0 && expandSize.y != 0) pivot = new(0.5f - box.center.x / expandSize.x, 0.5f - box.center.y / expandSize.y);
            UpdateGeometry();
            return;
        }
        UpdateMat();
        UpdateCollider();
    }

    private void UpdateShadow(RoundRectMesh shadow)
    {
        RoundRect.UpdateShadowMatrix(Transform, shadow.Transform);
        shadow.pivot = pivot;
        shadow.size = size;
        shadow.expandSize = expandSize;
        shadow.totalRect = totalRect;
        shadow.material = mat;
        shadow.raycastTarget = false;
        shadow.UpdateGeometry();
    }

    private void UpdateMat()
    {
        if (isShadow) return;
        CacheComponents();
        var quad = size;
        roundRect.UpdateMaterial(ref mat, material, ref quad);
        renderer!.SharedMaterial = mat;
        if (shadowObject)
        {
            shadowObject.CacheComponents();
            shadowObject.material = mat;
            RoundRect.UpdateShadowMaterial(ref shadowObject.mat, mat);
            shadowObject.renderer!.SharedMaterial = shadowObject.mat;
        }
        var changed = RoundRect.UpdateRect(rect.Center, quad, mat, color, ref expandSize, ref totalRect, shadowObject);
        if (changed || !drawnColor.SameAs(color)) UpdateGeometry();
    }

    private void UpdateGeometry()
    {
        CacheComponents();
        drawnColor = color;
        RoundRect.PopulateMesh(ref mesh, pivot, size, expandSize, totalRect, isShadow ? default : (Color32)color);
        meshFilter!.SharedMesh = mesh;
        UpdateCollider();
    }

    /// <summary>
    /// A smaller box whose round edge reaches out to the outline. That edge has the same width in x and y, however the object is stretched.
    /// </summary>
    private void UpdateCollider()
    {
        CacheComponents();
        collider!.Enabled = raycastTarget;
        if (!raycastTarget || !materialForRendering) return;

        var sx = Math.Abs(Transform.WorldScale.x);
        var sy = Math.Abs(Transform.WorldScale.y);
        if (sx == 0 || sy == 0) return;
        var w = expandSize.x;
        var h = expandSize.y;
        var radius = Math.Min(mat!.GetFloat(idBorderRadius), Math.Min(w, h) / 2);
        var box = new Vector2(w - 2 * radius * Math.Min(sy / sx, 1), h - 2 * radius * Math.Min(sx / sy, 1));
        collider.Offset = rect.Center;
        collider.Size = Vector2.Max(box, Vector2.One);
        collider.EdgeRadius = radius * Math.Min(sx, sy);
    }

    private void CacheComponents()
    {
        if (!meshFilter) meshFilter = SceneObject.GetOrAddComponent<MeshFilter>();
        if (!renderer) renderer = SceneObject.GetOrAddComponent<MeshRenderer>();
        if (!collider) collider = SceneObject.GetOrAddComponent<BoxCollider2D>();
    }
}

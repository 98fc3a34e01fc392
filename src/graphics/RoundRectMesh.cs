using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// A rounded rectangle in the scene, with a collider of the same outline. The rectangle is updated each time before a camera draws it, so a
/// changed field shows at once.
/// </summary>
public sealed class RoundRectMesh : Script, IStoreHooks
{
    private static readonly int idBorderRadius = Shader.PropertyId("_BorderRadius");

    /// <summary>The smallest size of the collider's box.</summary>
    private static readonly Vector2 minCollSize = Vector2.One;

    /// <summary>
    /// The point of the rectangle that lies at the object's position: (0, 0) is the lower left corner, and (1, 1) the upper right corner.
    /// </summary>
    public Vector2 pivot = new(0.5f, 0.5f);
    public Vector2 size = new(100, 100);
    public Color color = Color.White;

    /// <summary>The source material, which supplies everything that <see cref="roundRect"/> does not override.</summary>
    public Material? material;

    /// <summary>Whether the rectangle has a collider.</summary>
    public bool raycastTarget = true;
    public RoundRect roundRect = new();

    /// <summary>
    /// Another object that draws the shadow, so that the shadow can lie at another depth. This rectangle updates it, and destroys it at the
    /// end.
    /// </summary>
    public RoundRectMesh? shadowObject;

    private Mesh? mesh;

    /// <summary>The material with which this object is drawn. It is made from <see cref="material"/>.</summary>
    private Material? mat;

    /// <summary>
    /// The size of the drawn quad. It has room for the points that <see cref="RoundRect.displaceTexture"/> moves outwards. The size is zero
    /// until <see cref="UpdateMat"/> has run.
    /// </summary>
    private Vector2 expandSize;

    /// <summary>The area that the figure covers together with its shadow.</summary>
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

    /// <summary>
    /// Whether this object only draws the shadow of another rectangle. The other rectangle then updates this object, and has given it a
    /// material that was made by <see cref="RoundRect"/>.
    /// </summary>
    private bool isShadow => RoundRect.Dependent(material);

    /// <summary>The rectangle without the room for displaced points.</summary>
    private Rect rect => new(-Vector2.Scale(pivot, size), size);

    /// <summary>Applies changed fields at once, for code that measures the rectangle before it is drawn again.</summary>
    public void Refresh()
    {
        if (Enabled) UpdateFrame();
    }

    void IStoreHooks.BeforeStoring() { }

    /// <summary>A hidden rectangle gets its renderer here, so that it can be tinted and faded before it is first shown.</summary>
    void IStoreHooks.AfterLoading()
    {
        // While this component is switched off, other code may use the renderer.
        if (Enabled) UpdateMat();
    }

    protected override void OnWake() => CacheComponents();

    protected override void OnEnable()
    {
        UpdateMat();
        UpdateGeometry();
    }

    /// <summary>
    /// Outside of the view OnWillRender is not called. But the shadow may still lie in the view, and children that slide into the view
    /// need a rectangle that fits them already.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (!renderer!.IsVisible) UpdateFrame();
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
        // The shadow is updated first, with the measures of the previous frame, for old scenes.
        if (shadowObject) UpdateShadow(shadowObject);
        var shadow = shadowObject ? shadowObject.Transform : null;
        if (roundRect.fitToChildren && RoundRect.MeasureChildren(Transform, shadow) is { } box)
        {
            size = (Vector2)box.Size + roundRect.fitMargin * 2;
            UpdateMat();

            // PopulateMesh draws a quad whose middle lies at (0.5 - pivot) * expandSize. With this pivot, that is the middle of the
            // children.
            if (expandSize.x != 0 && expandSize.y != 0) pivot = new(0.5f - box.center.x / expandSize.x, 0.5f - box.center.y / expandSize.y);
            UpdateGeometry();
            return;
        }
        UpdateMat();
        UpdateCollider();
    }

    /// <summary>
    /// An object with the material of this rectangle counts as its shadow. Every update sets the material anew, because
    /// <see cref="shadowObject"/> can be replaced at any time.
    /// </summary>
    private void MarkAsShadow(RoundRectMesh shadow) => shadow.material = mat;

    private void UpdateShadow(RoundRectMesh shadow)
    {
        MarkAsShadow(shadow);
        RoundRect.UpdateShadowMatrix(Transform, shadow.Transform);
        shadow.pivot = pivot;
        shadow.size = size;
        shadow.expandSize = expandSize;
        // This rectangle draws no shadow itself, so its own area is too small.
        if (shadow.mat) shadow.totalRect = RoundRect.AreaOf(rect.Center, expandSize, shadow.mat);
        shadow.raycastTarget = false;
        shadow.UpdateGeometry();
    }

    private void UpdateMat()
    {
        if (isShadow) return;
        CacheComponents();
        // UpdateMaterial adds the room for displaced points.
        var quadSize = size;
        roundRect.UpdateMaterial(ref mat, material, ref quadSize);
        renderer!.SharedMaterial = mat;
        if (shadowObject)
        {
            MarkAsShadow(shadowObject);
            shadowObject.CacheComponents();
            RoundRect.UpdateShadowMaterial(ref shadowObject.mat, mat, color.a);
            shadowObject.renderer!.SharedMaterial = shadowObject.mat;
        }
        var changed = RoundRect.UpdateRect(rect.Center, quadSize, mat, color, ref expandSize, ref totalRect,
            external_shadow: shadowObject);
        if (changed || !drawnColor.SameAs(color)) UpdateGeometry();
    }

    private void UpdateGeometry()
    {
        CacheComponents();
        drawnColor = color;

        // The object of a shadow has a transparent figure, so that only the shadow is seen.
        var figureColor = isShadow ? default : (Color32)color;
        RoundRect.PopulateMesh(ref mesh, pivot, size, expandSize, totalRect, figureColor);
        meshFilter!.SharedMesh = mesh;
        UpdateCollider();
    }

    /// <summary>
    /// The collider is a box that is smaller than the rectangle, plus a round edge that reaches out to the outline. The edge of a collider
    /// is equally wide on all sides, even when the object is stretched.
    /// </summary>
    private void UpdateCollider()
    {
        CacheComponents();
        collider!.Enabled = raycastTarget;
        if (!raycastTarget || materialForRendering is not { } look) return;

        var scaleX = Math.Abs(Transform.WorldScale.x);
        var scaleY = Math.Abs(Transform.WorldScale.y);
        if (scaleX == 0 || scaleY == 0) return;
        // The room for displaced points counts for the size of the collider, but not for its middle, for old scenes.
        var width = expandSize.x;
        var height = expandSize.y;
        var radius = Math.Min(look.GetFloat(idBorderRadius), Math.Min(width, height) / 2);

        // The edge is measured in world units, and the box in units of the object.
        var edge = radius * Math.Min(scaleX, scaleY);
        var box = new Vector2(width - 2 * edge / scaleX, height - 2 * edge / scaleY);
        collider.Offset = rect.Center;
        collider.Size = Vector2.Max(box, minCollSize);
        collider.EdgeRadius = edge;
    }

    private void CacheComponents()
    {
        if (!meshFilter) meshFilter = SceneObject.GetOrAddComponent<MeshFilter>();
        if (!renderer) renderer = SceneObject.GetOrAddComponent<MeshRenderer>();
        if (!collider) collider = SceneObject.GetOrAddComponent<BoxCollider2D>();
    }
}

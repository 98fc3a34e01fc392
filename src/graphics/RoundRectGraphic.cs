using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>A rounded rectangle in the interface, as large as its object's rectangle.</summary>
[Needs(typeof(Rectangle))]
public sealed class RoundRectGraphic : Graphic
{
    public RoundRect roundRect = new();

    /// <summary>Another object that draws the shadow. This rectangle updates it, and destroys it at the end.</summary>
    public RoundRectGraphic? shadowObject;

    /// <summary>The source material, which supplies everything that <see cref="roundRect"/> does not override.</summary>
    public Material? material;

    /// <summary>The material with which this object is drawn. It is made from <see cref="material"/>.</summary>
    private Material? mat;

    /// <summary>
    /// The size of the drawn quad. It has room for the points that <see cref="RoundRect.displaceTexture"/> moves outwards.
    /// </summary>
    private Vector2 expandSize;

    /// <summary>The area that the figure covers together with its shadow.</summary>
    private Rect totalRect;

    /// <summary>A panel has a material from the beginning, so that it can be tinted before it is first shown.</summary>
    public RoundRectGraphic() => SharedMaterial = RoundRect.Plain;

    private Rectangle rtfm => (Rectangle)Transform;

    /// <summary>
    /// Whether this object only draws the shadow of another rectangle. The other rectangle then updates this object, and has given it a
    /// material that was made by <see cref="RoundRect"/>.
    /// </summary>
    private bool isShadow => RoundRect.Dependent(material);

    protected override void OnLateUpdate()
    {
        if (isShadow) return;
        if (shadowObject) UpdateShadow(shadowObject);
        var shadow = shadowObject ? shadowObject.Transform : null;
        if (roundRect.fitToChildren && RoundRect.MeasureChildren(Transform, shadow) is { } box)
        {
            // Only the size fits the children. The anchors decide where the rectangle lies.
            var wanted = (Vector2)box.Size + roundRect.fitMargin * 2;
            rtfm.SizeDelta += wanted - rtfm.Size;
        }
        MarkMaterial();
    }

    protected override void UpdateMaterial()
    {
        if (isShadow) return;
        // If roundRect moves points outwards, it makes this size larger.
        var quadSize = rtfm.Size;
        roundRect.UpdateMaterial(ref mat, material, ref quadSize);
        SharedMaterial = mat;
        if (shadowObject)
        {
            // In the first frame, UpdateShadow has run before mat was made, so the shadow's object may have built a figure of its own.
            if (!shadowObject.isShadow) shadowObject.MarkGeometry();
            shadowObject.material = mat;
            RoundRect.UpdateShadowMaterial(ref shadowObject.mat, mat, Color.a);
            shadowObject.SharedMaterial = shadowObject.mat;
        }
        var changed = RoundRect.UpdateRect(rtfm.Rect.Center, quadSize, mat, Color, ref expandSize, ref totalRect,
            external_shadow: shadowObject);
        if (changed) MarkGeometry();
        RoundRect.SoftenEdge(mat, ObjectUtils.PixelSize(GetComponentInParents<Canvas>(), rtfm));
    }

    protected override void BuildMesh(Mesh mesh)
    {
        // The object of a shadow has a transparent figure, so that only the shadow is seen.
        var figureColor = isShadow ? default : (Color32)Color;
        RoundRect.PopulateMesh(mesh, rtfm.Pivot, rtfm.Size, expandSize, totalRect, figureColor);
    }

    protected override void OnDestroy()
    {
        Destroy(mat);
        if (shadowObject) Destroy(shadowObject.SceneObject);
    }

    private void UpdateShadow(RoundRectGraphic shadow)
    {
        var to = shadow.rtfm;
        RoundRect.UpdateShadowMatrix(rtfm, to);
        to.Pivot = rtfm.Pivot;
        to.AnchorMin = rtfm.AnchorMin;
        to.AnchorMax = rtfm.AnchorMax;
        to.SizeDelta = rtfm.SizeDelta;
        to.AnchoredPosition = rtfm.AnchoredPosition;
        shadow.expandSize = expandSize;
        // This rectangle draws no shadow itself, so its own area is too small.
        if (shadow.mat) shadow.totalRect = RoundRect.AreaOf(rtfm.Rect.Center, expandSize, shadow.mat);

        // An object with this material counts as a shadow, and so it draws no figure of its own.
        shadow.material = mat;
        shadow.CatchesPointer = false;
        shadow.MarkGeometry();
    }
}

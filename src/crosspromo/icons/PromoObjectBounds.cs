using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>A fixed box, or a box that moves and scales with an object. When the object is missing or hidden, the box is ignored.</summary>
public class PromoObjectBounds : PromoBounds
{
    private bool isStatic;
    private SceneObject? followed;
    private Vector3 baseSize, baseCenterShift, baseLossyScale;
    private (Vector3 position, Vector3 scale)? known;

    public PromoObjectBounds() { }
    public PromoObjectBounds(Bounds bounds) => InitStatic(bounds);
    public PromoObjectBounds(Bounds bounds, SceneObject? thing) => InitNonStatic(thing, bounds);
    public PromoObjectBounds(PromoObjectBounds other, SceneObject? thing) => CreateDeepCopy(other, thing);

    public PromoObjectBounds(SceneObject? thing, bool isStatic, bool includeChildren)
    {
        if (!thing) return;
        var bounds = includeChildren ? CrossUtils.GetBoundsOfObjectGroup(thing) : CrossUtils.GetRendBounds(thing);
        if (isStatic) InitStatic(bounds);
        else InitNonStatic(thing, bounds);
    }

    protected override bool StopProcessing => !isStatic && !IsFollowing;
    private bool IsFollowing => followed && followed.ActiveInHierarchy;

    public override bool Refresh(bool forceRefresh) => RefreshBounds(forceRefresh);

    public bool RefreshBounds(bool forceRefresh)
    {
        if (isStatic || StopProcessing) return false;
        var position = followed!.Transform.Position;
        var scale = followed.Transform.WorldScale;
        if (!forceRefresh && known == (position, scale)) return false;
        known = (position, scale);
        var growth = CrossUtils.Divide(scale, baseLossyScale);
        var center = position + Vector3.Scale(baseCenterShift, growth);
        // An object that is mirrored, such as a character that turns round, keeps its size.
        Take(new(center, Vector3.Scale(baseSize, growth.abs())));
        return true;
    }

    public void SetCamera(Camera? renderCamera) => SetRenderCamera(renderCamera);

    /// <summary>A box that lies completely behind the icon does not overlap it.</summary>
    public bool Overlaps(PromoBounds iconBounds, out float intersectionArea)
    {
        if (!Intersects(iconBounds, out intersectionArea)) return false;
        return !StopProcessing && zMin <= iconBounds.zMax;
    }

    private void InitStatic(Bounds bounds)
    {
        isStatic = true;
        Take(bounds);
    }

    private void InitNonStatic(SceneObject? thing, Bounds bounds)
    {
        followed = thing;
        if (!thing) return;
        baseSize = bounds.Size;
        baseCenterShift = bounds.center - thing.Transform.Position;
        baseLossyScale = thing.Transform.WorldScale;
        RefreshBounds(forceRefresh: true);
    }

    /// <summary>Without an object, the copy stays an empty box, even if the other box is fixed, for old code.</summary>
    private void CreateDeepCopy(PromoObjectBounds other, SceneObject? thing)
    {
        followed = thing;
        if (!thing) return;
        rect = other.rect;
        zMin = other.zMin;
        zMax = other.zMax;
        isStatic = other.isStatic;
        baseSize = other.baseSize;
        baseCenterShift = other.baseCenterShift;
        baseLossyScale = other.baseLossyScale;
    }

    private void Take(Bounds box)
    {
        rect = new(box.Min.x, box.Min.y, box.Size.x, box.Size.y);
        zMin = box.Min.z;
        zMax = box.Max.z;
    }
}

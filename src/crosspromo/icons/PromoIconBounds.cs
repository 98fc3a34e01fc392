using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>
/// The box of an icon, with two sets of limits. One set decides when a hidden icon becomes visible, and the other set decides when a
/// visible icon becomes hidden.
/// </summary>
public sealed class PromoIconBounds : PromoObjectBounds
{
    private readonly PromoRectVisibilityAreas toVisibleStateArea, toHiddenStateArea;

    /// <summary>
    /// A hidden icon becomes visible when <paramref name="toVisibleAreaProportion"/> of its area is in view. A visible icon becomes hidden
    /// when <paramref name="toHiddenAreaProportion"/> of its area is out of view.
    /// </summary>
    public PromoIconBounds(Bounds bounds, SceneObject? icon, float toVisibleAreaProportion, float toHiddenAreaProportion)
        : base(bounds, icon)
    {
        toVisibleStateArea = new(toVisibleAreaProportion);
        toHiddenStateArea = new(1 - toHiddenAreaProportion);
    }

    public PromoIconBounds(PromoIconBounds other, SceneObject? icon) : base(other, icon)
    {
        toVisibleStateArea = new(other.toVisibleStateArea.Proportion);
        toHiddenStateArea = new(other.toHiddenStateArea.Proportion);
    }

    public override bool Refresh(bool forceRefresh)
    {
        if (!RefreshBounds(forceRefresh)) return false;
        toVisibleStateArea.Refresh(rect.width * rect.height);
        toHiddenStateArea.Refresh(rect.width * rect.height);
        return true;
    }

    public PromoRectVisibilityAreas GetAreaForNewState(bool toVisible) => toVisible ? toVisibleStateArea : toHiddenStateArea;
}

/// <summary>How much of an icon must be in view, and how much of it may be covered, in square units.</summary>
public sealed class PromoRectVisibilityAreas(float proportion)
{
    public float Proportion => proportion;
    public float minVisibleArea { get; private set; }
    public float maxOverlappedArea { get; private set; }

    /// <summary>Another name for <see cref="RefreshAreas"/>.</summary>
    public void Refresh(float fullArea) => RefreshAreas(fullArea);

    public void RefreshAreas(float fullArea)
    {
        minVisibleArea = proportion * fullArea;
        maxOverlappedArea = fullArea - proportion * fullArea;
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>An icon's box with two sets of thresholds: to turn visible, and to stay so.</summary>
public sealed class PromoIconBounds : PromoObjectBounds
{
    private readonly PromoRectVisibilityAreas toVisibleStateArea, toHiddenStateArea;

    /// <summary>
    /// The icon turns visible when the first proportion of it is in view, and hidden when the second proportion of it is out of view.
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

    public void Refresh(float fullArea) => RefreshAreas(fullArea);
    public void RefreshAreas(float fullArea)
    {
        minVisibleArea = proportion * fullArea;
        maxOverlappedArea = fullArea - proportion * fullArea;
    }
}

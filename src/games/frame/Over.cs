using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Finds the area on or near which an object was dropped. Of several areas, the one with the nearest centre counts.
/// </summary>
public sealed class Over : InstantAction
{
    public OwnerVar target = new();

    /// <summary>The area covers everything that this object and its descendants draw.</summary>
    public Var<SceneObject?> area = new();

    /// <summary>Makes each active child of <see cref="area"/> an area of its own, except for the dropped object.</summary>
    public bool children;

    /// <summary>How far outside the area the dropped object may lie.</summary>
    public Var<float> reach = 80f;
    public Var<SceneObject?> store = new();
    public string? hit, miss;

    protected override void Work()
    {
        Transform? found = null;
        if (target.Value is { } thing && area.Value is { } place) found = Nearest(thing.Transform, place.Transform);
        store.Value = found?.SceneObject;
        Send(found ? hit : miss);
    }

    private Transform? Nearest(Transform thing, Transform place)
    {
        Transform? nearest = null;
        var leastToCentre = float.PositiveInfinity;
        var candidates = children ? place.Children : [place];
        foreach (var each in candidates)
        {
            if (each == thing || !each.SceneObject.ActiveInHierarchy) continue;
            var box = BoundsTool.GetBounds(each);
            var outside = Vector2.Distance(thing.Position, box.ClosestPoint(thing.Position));
            var toCentre = Vector2.Distance(thing.Position, box.center);
            if (outside > reach.Value || toCentre >= leastToCentre) continue;
            nearest = each;
            leastToCentre = toCentre;
        }
        return nearest;
    }
}

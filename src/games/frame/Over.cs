using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Tells whether a thing was dropped on an area, generously; of several areas it finds the nearest.</summary>
public sealed class Over : InstantAction
{
    public OwnerVar target = new();

    /// <summary>Its size is that of all that is drawn on and below it.</summary>
    public Var<SceneObject?> area = new();

    /// <summary>Each active child of the area is an area, except the thing itself.</summary>
    public bool children;

    /// <summary>How far outside the area the thing may lie.</summary>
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
        var least = float.PositiveInfinity;
        var candidates = children ? place.Children : [place];
        foreach (var each in candidates)
        {
            if (each == thing || !each.SceneObject.ActiveInHierarchy) continue;
            var box = BoundsTool.GetBounds(each);
            if (Vector2.Distance(thing.Position, box.ClosestPoint(thing.Position)) > reach.Value) continue;
            var distance = Vector2.Distance(thing.Position, box.center);
            if (distance >= least) continue;
            nearest = each;
            least = distance;
        }
        return nearest;
    }
}

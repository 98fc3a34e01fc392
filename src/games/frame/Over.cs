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

    /// <summary>How far outside the thing's position may lie.</summary>
    public Var<float> reach = 80f;
    public Var<SceneObject?> store = new();
    public string? hit, miss;

    protected override void Work()
    {
        var found = target.Value is { } thing && area.Value is { } place ? Nearest(thing.Transform, place.Transform) : null;
        store.Value = found?.SceneObject;
        Send(found ? hit : miss);
    }

    private Transform? Nearest(Transform thing, Transform place) => (children ? place.Children : [place])
        .Where(each => each != thing && each.SceneObject.ActiveInHierarchy)
        .Select(each => (each, box: BoundsTool.GetBounds(each)))
        .Where(found => Vector2.Distance(thing.Position, found.box.ClosestPoint(thing.Position)) <= reach.Value)
        .OrderBy(found => Vector2.Distance(thing.Position, found.box.center))
        .FirstOrDefault().each;
}

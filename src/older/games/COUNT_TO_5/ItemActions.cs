using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Stops the voice if it is saying a number from 1 to 5.</summary>
public sealed class JW_HOL_checkSound : InstantAction
{
    /// <summary>Has no effect.</summary>
    public OwnerVar owner = new();

    protected override void Work() => NumberVoices.Silence(1, 5);
}

/// <summary>Fits an object's 3D box collider around everything that is drawn on and below the object.</summary>
public sealed class JW_HOL_AddCollider : InstantAction
{
    public OwnerVar owner = new();

    protected override void Work()
    {
        if (owner.Value is not { } target) return;
        var drawn = target.ShownParts<Renderer>().Select(renderer => renderer.Bounds);
        var nothing = new Bounds(target.Transform.Position, Vector3.Zero);
        var bounds = drawn.DefaultIfEmpty(nothing).Aggregate(BoundsTool.Add);
        // The box gets its measures in the world, so it does not fit a scaled or turned object.
        var box = target.GetOrAddComponent<BoxCollider>();
        box.Center = bounds.center - target.Transform.Position;
        box.Size = bounds.Size;
        box.Enabled = true;
    }
}

/// <summary>
/// Enlarges the 2D outline of an object. If the object is wider than 100 units, its parent is also made smaller by a tenth.
/// </summary>
public sealed class JW_HOL_BiggerPolyCol : InstantAction
{
    public OwnerVar owner = new();
    public Var<float> sizeMult = 1f;

    protected override void Work()
    {
        if (owner.Get<PolygonCollider2D>() is { } outline) outline.Points = [.. outline.Points.Select(point => point * sizeMult.Value)];
        if (owner.Get<MeshRenderer>() is { Bounds.Size.x: > 100, Transform.Parent: { } parent }) parent.LocalScale *= 0.9f;
    }
}

/// <summary>
/// In spite of its name, this action makes nothing bigger. While the state lasts, a small object keeps the scale that it has at the start.
/// </summary>
public sealed class JW_HOL_BIGGER : MachineAction
{
    public OwnerVar owner = new();

    /// <summary>An object is small if its x scale is less than this number.</summary>
    public Var<float> size = float.PositiveInfinity;

    private Vector3 startScale;

    public override void Enter() => startScale = owner.Value?.Transform.LocalScale ?? default;

    public override void Update()
    {
        var isSmall = startScale.x < size.Value;
        if (isSmall && owner.Value is { } target) target.Transform.LocalScale = startScale;
        else Finish();
    }
}

/// <summary>Waits for some frames, and then sends an event and finishes.</summary>
public sealed class JW_HOL_waitFramesDebug : MachineAction
{
    public Var<int> frames = 1;
    public string? finishEvent;

    private int counter;

    public override void Enter()
    {
        counter = 0;
        Update();
    }

    public override void Update()
    {
        counter++;
        if (counter <= frames.Value) return;
        Send(finishEvent);
        Finish();
    }
}

/// <summary>Does nothing and never finishes.</summary>
public sealed class JW_HOL_checkEqualGO : MachineAction
{
    public OwnerVar owner = new();
    public ArrayVar curr = new(), glob = new();
    public string? hasEqual, notEqual;
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Meshes;

namespace Kelvo.ToolKit.Games;

/// <summary>The cutting wheel: it waits where the next cut begins, and goes with the finger while that is down.</summary>
public sealed class PizzaCutter : Script
{
    public Transform? wheel;

    /// <summary>The ends of the next cut.</summary>
    public Vector3 from, to;

    public Vector3 NearerEnd => Vector2.Distance(Finger.Point, from) <= Vector2.Distance(Finger.Point, to) ? from : to;

    protected override void OnUpdate()
    {
        Vector2 now = Transform.Position;
        var next = InputMT.GetMouseButton(0) ? Vector2.Lerp(now, Finger.Point, 0.7f) : Vector2.Lerp(now, from, 0.2f);
        Transform.Position = new(next.x, next.y, Transform.Position.z);
        wheel?.Rotate(0, 0, -Vector2.Distance(now, next));
    }
}

/// <summary>Tells the cutter and the hint hand of the next cut: the first of the dotted lines, or else right across at an angle.</summary>
public sealed class ShowCut : InstantAction
{
    public PizzaCutter cutter = null!;
    public Var<SceneObject?> lines = new();

    /// <summary>To the x axis.</summary>
    public Var<float> angle = 0f;
    public Var<float> radius = KitchenStep.PizzaRadius;

    protected override void Work()
    {
        var edge = ZQ_MeshGen.RotateV2(Vector2.Right * radius.Value, -angle.Value);
        (cutter.to, cutter.from) = lines.Value is { } parent ? DottedCuts.Ends(parent.Transform.GetChild(0).SceneObject) : (-edge, edge);
        Hints.Next(Hint.Stroke(cutter.from, cutter.to));
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using static Kelvo.ToolKit.Actions.QY_QuadraticBizie;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Flies a food up and then across to a target that may move, at the target's depth. The flight ends one point before the target.
/// </summary>
public sealed class XJ_HELI_BezierMove : MachineAction
{
    private const float Reached = 0.01f;

    public Var<SceneObject?> currentFood = new(), targetPoint = new();

    /// <summary>The points of the curve; each takes a frame at least.</summary>
    public Var<int> curveSize = 0;
    public Var<float> Zpos = 0f, speed = 0f;

    private Transform? food, target;
    private Vector3 start;
    private int passed;

    public override void Enter()
    {
        food = currentFood.Value?.Transform;
        target = targetPoint.Value?.Transform;
        passed = 0;
        if (!food || !target) return;
        Zpos.Value = target.Position.z;
        start = food.Position with { z = Zpos.Value };
        food.Position = start;
    }

    public override void Update()
    {
        if (!food || !target)
        {
            Finish();
            return;
        }
        if (passed < curveSize.Value) Advance(food, target.Position with { z = start.z });
        if (passed >= curveSize.Value) Finish();
    }

    private void Advance(Transform body, Vector3 end)
    {
        var aboveStart = end with { x = start.x };
        var point = CalculationQuadraticBiziePosition((float)passed / curveSize.Value, start, end, aboveStart);
        body.Position = speed.Value > 0 ? Vector3.MoveTowards(body.Position, point, speed.Value * Time.Delta) : point;
        if (Vector3.Distance(body.Position, point) < Reached) passed++;
    }
}

/// <summary>Appends a flying saucer to two lines: an ellipse to the owner's, and a dome to that of its first child.</summary>
public sealed class XJ_HELI_ProceduralUFO : InstantAction
{
    public OwnerVar owner = new();

    /// <summary>The step from point to point: radians of the ellipse, and the share of the dome.</summary>
    public Var<float> tdelta = 0f;

    /// <summary>Half the width and half the height of the ellipse.</summary>
    public Var<float> a = 0f, b = 0f;

    protected override void Work()
    {
        var step = tdelta.Value;
        if (step <= 0 || owner.Value is not { } saucer) return;
        if (saucer.GetComponent<LineRenderer>() is { } hull)
            for (var i = 0; i * step <= MathF.Tau; i++) hull.Append(new(a.Value * MathF.Cos(i * step), b.Value * MathF.Sin(i * step), 0));
        if (saucer.Transform.FirstBelow()?.GetComponent<LineRenderer>() is not { } dome) return;
        for (var i = 0; i * step < 1; i++) dome.Append(CalculationQuadraticBiziePosition(i * step, new(-100, 0), new(100, 0), new(0, 200)));
    }
}

using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using static Kelvo.ToolKit.Actions.QY_QuadraticBizie;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Flies a food to a target along a curve, first up and then to the side. The target may move during the flight. The last point of the
/// curve lies just before the target. The flight goes on when the state is left.
/// </summary>
[AlsoNamed("FlyInArcToObject")]
public sealed class XJ_HELI_BezierMove : MachineAction
{
    private const float Reached = 0.01f;

    public Var<SceneObject?> currentFood = new(), targetPoint = new();

    /// <summary>The number of points on the curve. The food needs at least one frame for each point.</summary>
    public Var<int> curveSize = 20;

    /// <summary>The action stores the depth of the target here. The food flies at this depth.</summary>
    public Var<float> Zpos = 0f;
    public Var<float> speed = 0f;

    public override void Enter()
    {
        if (currentFood.Value?.Transform is { } food && targetPoint.Value?.Transform is { } target)
            StartRoutineFor(food, Fly(food, target));
        else Finish();
    }

    private IEnumerator Fly(Transform food, Transform target)
    {
        Zpos.Value = target.Position.z;
        var start = food.Position with { z = Zpos.Value };
        food.Position = start;
        var passed = 0;
        while (passed < curveSize.Value)
        {
            yield return null;
            if (!food || !target) break;
            var end = target.Position with { z = start.z };
            var aboveStart = end with { x = start.x };
            var point = CalculationQuadraticBiziePosition((float)passed / curveSize.Value, start, end, aboveStart);
            food.Position = Vector3.MoveTowards(food.Position, point, Time.StepAt(speed.Value));
            food.StopFalling();
            if (Vector3.Distance(food.Position, point) < Reached) passed++;
        }
        Finish();
    }
}

/// <summary>
/// Draws a flying saucer. Its hull is an ellipse on the owner's line renderer, and its dome is on the line renderer of the owner's first
/// child.
/// </summary>
[AlsoNamed("DrawFlyingSaucer")]
public sealed class XJ_HELI_ProceduralUFO : InstantAction
{
    /// <summary>
    /// The dome is a curve from DomeLeft towards DomeRight, and rises halfway to the point DomePull. Its last point lies just before
    /// DomeRight.
    /// </summary>
    private static readonly Vector3 DomeLeft = new(-100, 0), DomeRight = new(100, 0), DomePull = new(0, 200);

    public OwnerVar owner = new();

    /// <summary>The step from point to point. On the ellipse it is in radians, and on the dome it is a share of the whole curve.</summary>
    public Var<float> tdelta = 0.05f;

    /// <summary>Half the width and half the height of the ellipse.</summary>
    public Var<float> a = 200f, b = 60f;

    protected override void Work()
    {
        var step = tdelta.Value;
        if (step <= 0 || owner.Value is not { } saucer) return;
        if (saucer.GetComponent<LineRenderer>() is { } hull)
            for (var i = 0; i * step <= MathF.Tau; i++) hull.Append(new(a.Value * MathF.Cos(i * step), b.Value * MathF.Sin(i * step), 0));
        if (saucer.Transform.FirstBelow()?.GetComponent<LineRenderer>() is not { } dome) return;
        for (var i = 0; i * step < 1; i++) dome.Append(CalculationQuadraticBiziePosition(i * step, DomeLeft, DomeRight, DomePull));
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Throws an object onto a point in the world or in its parent's space.</summary>
public sealed class WJ_MoveByCurve : Throw
{
    public PositionSpace transformPos;
    public Var<float> Height = new();

    protected override float Rise => Height.Value;
    protected override PositionSpace Space => transformPos;
}

/// <summary>Throws an object onto a point of the world.</summary>
public class JD1_WJ_MoveByCurve : Throw
{
    public Var<float> Height = new();

    protected override float Rise => Height.Value;
}

public sealed class JD2_WJ_MoveByCurve : JD1_WJ_MoveByCurve;

public sealed class JD3_WJ_MoveByCurve : JD1_WJ_MoveByCurve;

public sealed class BOX_DetalMoveByCurve : JD1_WJ_MoveByCurve;

/// <summary>Throws an object onto a point of the world. The object keeps its depth until it lands.</summary>
public sealed class BOX_DetalMoveByCurveNewVer : Throw
{
    public Var<float> arcHeight = new();

    protected override float Rise => arcHeight.Value;
    protected override bool SwitchesDepth => false;
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>When an object is below a height: sends an event, or with <c>anotherPointIs</c> finishes.</summary>
public sealed class JW_CRE_comapreBackDirection : VariableRepeatAction
{
    public OwnerVar owner = new();
    public Var<float> minY = 0f;
    public Var<bool> anotherPointIs = false;
    public string? anotherPoint;

    protected override void Work()
    {
        if (owner.Value is not { } thing || thing.Transform.Position.y >= minY.Value) return;
        if (anotherPointIs.Value) Finish();
        else Send(anotherPoint);
    }
}

/// <summary>In its first frame, stores the distance of two points in x and y.</summary>
public sealed class JW_CRE_2dDistance : MachineAction
{
    public Var<Vector3> vec1 = new(), vec2 = new();
    public Var<float> result = new();

    public override void Update()
    {
        result.Value = Vector2.Distance(vec1.Value, vec2.Value);
        Finish();
    }
}

/// <summary>Sends an event in every frame without a touch. It never finishes.</summary>
public sealed class JW_CRE_touchController : MachineAction
{
    public string? nullTouch;

    public override void Update()
    {
        if (Input.TouchCount == 0) Send(nullTouch);
    }
}

/// <summary>Sends an event and finishes when the last of several fingers is above a height in pixels.</summary>
public sealed class JW_CRE_touchCounter : MachineAction
{
    public Var<float> YMax = 0f;
    public string? replay;

    public override void Update()
    {
        if (Input.TouchCount < 2 || MathF.Abs(Input.GetTouch(Input.TouchCount - 1).Position.y) <= YMax.Value) return;
        Send(replay);
        Finish();
    }
}

/// <summary>Does nothing and never finishes.</summary>
public sealed class JW_CRE_chooseHistory : MachineAction
{
    public Var<SceneObject?> go = new();
    public ArrayVar chooseList = new();
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Sends the event anotherPoint if an object is below a height. If anotherPointIs is on, the action finishes instead and sends no event.
/// </summary>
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

/// <summary>Stores the distance between two points in the first frame of the state. The depth does not count.</summary>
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

/// <summary>Sends an event in every frame without a touch. The action never finishes.</summary>
public sealed class JW_CRE_touchController : MachineAction
{
    public string? nullTouch;

    public override void Update()
    {
        if (Input.TouchCount == 0) Send(nullTouch);
    }
}

/// <summary>
/// Waits until at least two fingers touch the screen and the last finger is more than YMax pixels away from the screen's lower edge. Then
/// sends an event and finishes.
/// </summary>
public sealed class JW_CRE_touchCounter : MachineAction
{
    public Var<float> YMax = 0f;
    public string? replay;

    public override void Update()
    {
        if (Input.TouchCount < 2) return;
        // Below the window, the y of a touch is negative.
        var distanceFromLowerEdge = MathF.Abs(Input.GetTouch(Input.TouchCount - 1).Position.y);
        if (distanceFromLowerEdge <= YMax.Value) return;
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

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Meshes;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Tells the cutter where the next cut goes. It follows the first dotted line, or has the given angle if there are no lines. Either way it
/// goes on to the opposite edge.
/// </summary>
public sealed class ShowCut : InstantAction
{
    public PizzaCutter cutter = null!;
    public Var<SceneObject?> lines = new();

    /// <summary>The angle from the x axis to the cut, in degrees clockwise.</summary>
    public Var<float> angle = 0f;
    public Var<float> radius = KitchenStep.PizzaRadius;

    protected override void Work()
    {
        var dotted = lines.Value?.Transform.GetChild(0).SceneObject;
        var start = dotted ? DottedCuts.Ends(dotted).Outer : ZQ_MeshGen.RotateV2(Vector2.Right * radius.Value, -angle.Value);
        cutter.Await(start);
    }
}

/// <summary>
/// Waits until the child has cut right across. A stroke may begin anywhere, and counts from the moment it comes near an end of the cut. It
/// may be crooked, because only its way along the cut is measured.
/// </summary>
public sealed class CutAcross : MachineAction
{
    public PizzaCutter cutter = null!;

    /// <summary>The first event is sent when the cut is done, the second when the finger lifts halfway.</summary>
    public string? cut, brokenOff;

    private bool hasBegun;

    public override void Enter() => hasBegun = false;

    public override void Update()
    {
        var isDown = Finger.IsDown;
        if (!hasBegun)
        {
            hasBegun = isDown && cutter.CanCut;
            if (hasBegun) cutter.BeginStroke();
        }
        else if (cutter.IsThrough)
        {
            cutter.EndCut();
            Send(cut);
        }
        else if (!isDown)
        {
            cutter.BreakOff();
            Send(brokenOff);
        }
    }
}

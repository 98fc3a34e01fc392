using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Shows or hides an object.</summary>
[AlsoNamed("SetActive", "JD1_SetActiveGO", "JD3_SetActiveGO")]
public class SetActiveGO : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<bool> IsActive = false;

    protected override void Work() => sceneObject.Value?.SetActive(IsActive.Value);
}

/// <summary>Shows or hides several objects. Each object has its own flag in the second list.</summary>
[AlsoNamed("SetManyActive")]
public sealed class WJ_SetActiveGO : InstantAction
{
    public List<OwnerVar> sceneObject = [];
    public List<Var<bool>> IsActive = [];

    protected override void Work()
    {
        foreach (var (target, active) in sceneObject.Zip(IsActive)) target.Value?.SetActive(active.Value);
    }
}

/// <summary>
/// Branches on whether an object is active, hidden or gone, once or every frame. An empty variable counts as a gone object.
/// </summary>
[AlsoNamed("CheckIfShown")]
public sealed class XQ_isGOActive : MachineAction
{
    public OwnerVar sceneObject = new();
    public string? goIsActive, goIsNotActive, goIsNullException;
    public bool onUpdate;

    public override void Enter()
    {
        Update();
        if (!onUpdate) Finish();
    }

    public override void Update() =>
        Send(sceneObject.Value switch { null => goIsNullException, { ActiveInHierarchy: true } => goIsActive, _ => goIsNotActive });
}

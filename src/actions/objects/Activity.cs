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

/// <summary>Shows or hides a named object. If the graph names no object, nothing happens.</summary>
public sealed class JD2_SetActiveGO : SetActiveGO
{
    protected override void Work()
    {
        if (!sceneObject.IsOwner) base.Work();
    }
}

/// <summary>Shows or hides several objects. Each object has its own flag in the second list.</summary>
public sealed class WJ_SetActiveGO : InstantAction
{
    public List<OwnerVar> sceneObject = [];
    public List<Var<bool>> IsActive = [];

    protected override void Work()
    {
        foreach (var (target, active) in sceneObject.Zip(IsActive)) target.Value?.SetActive(active.Value);
    }
}

/// <summary>Stores an object's own active flag, whatever its parents are.</summary>
[AlsoNamed("isEnubleSceneObject")]
public sealed class WJ_isEnubleSceneObject : VariableRepeatAction
{
    public OwnerVar sceneObject = new();
    public Var<bool> isEnable = new();

    protected override void Work() => isEnable.Value = sceneObject.Value is { ActiveSelf: true };
}

/// <summary>Branches on whether an object and all its parents are active.</summary>
public sealed class WJ_isGOActive : BranchAction
{
    public OwnerVar sceneObject = new();
    public string? goIsActive, goIsNotActive;

    protected override string? Choose() => sceneObject.Value is { ActiveInHierarchy: true } ? goIsActive : goIsNotActive;
}

/// <summary>
/// Branches on whether an object is active, hidden or gone, once or every frame. An empty variable counts as a gone object.
/// </summary>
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

/// <summary>Hides the talking mouths of the machine's own character.</summary>
public sealed class ZJ_ResetRot : InstantAction
{
    private static readonly string[] Mouths = ["ROT_BE", "ROT_A", "ROT_AA", "ROT_O"];

    protected override void Work()
    {
        foreach (var mouth in Mouths) Owner.Transform.FindDescendant(mouth)?.SceneObject.SetActive(false);
    }
}

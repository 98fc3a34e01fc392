using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Shows or hides a named object. If the graph names no object, nothing happens.</summary>
public sealed class JD2_SetActiveGO : SetActiveGO
{
    protected override void Work()
    {
        if (!sceneObject.IsOwner) base.Work();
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

/// <summary>Hides the talking mouths of the machine's own character.</summary>
public sealed class ZJ_ResetRot : InstantAction
{
    private static readonly string[] Mouths = ["ROT_BE", "ROT_A", "ROT_AA", "ROT_O"];

    protected override void Work()
    {
        foreach (var mouth in Mouths) Owner.Transform.FindDescendant(mouth)?.SceneObject.SetActive(false);
    }
}

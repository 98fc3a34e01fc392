using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Works like <see cref="VariableRepeatAction"/>, but on one object. When the graph's variable gets another object while the action runs,
/// the action stays with the object of the entry.
/// </summary>
public abstract class ObjectRepeatAction : VariableRepeatAction
{
    private SceneObject? target;

    /// <summary>The field in which the graph names the object.</summary>
    protected abstract OwnerVar Named { get; }

    /// <summary>Null when the object is missing or destroyed.</summary>
    protected SceneObject? Target => target ? target : null;

    public override void Enter()
    {
        target = Named.Value;
        base.Enter();
    }
}

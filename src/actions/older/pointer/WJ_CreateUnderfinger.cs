using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Takes all state machines off an object and its children, for good, and then makes copies of it.</summary>
public sealed class WJ_CreateUnderfinger : CreateAction
{
    public Var<int> newObjectCount = 1;

    protected override void Create(SceneObject source)
    {
        foreach (var machine in source.GetComponentsInChildren<StateMachine>(includeInactive: true)) EngineObject.Destroy(machine);
        for (var i = 0; i < newObjectCount.Value; i++)
            Arrange(EngineObject.Clone(source, PositionFor(source), RotationFor(source)), source);
    }
}

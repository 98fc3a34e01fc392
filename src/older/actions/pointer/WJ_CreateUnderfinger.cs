using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Makes copies of an object. The state machines of the object and its children are destroyed before, so neither the object nor the copies
/// follow a graph.
/// </summary>
public sealed class WJ_CreateUnderfinger : CreateAction
{
    public Var<int> newObjectCount = 1;

    protected override void Create(SceneObject source)
    {
        // The destroyed machines exist until the end of the frame, but Clone leaves them out.
        foreach (var machine in source.GetComponentsInChildren<StateMachine>(includeInactive: true)) EngineObject.Destroy(machine);
        for (var i = 0; i < newObjectCount.Value; i++) Arrange(Copy(source), source);
    }
}

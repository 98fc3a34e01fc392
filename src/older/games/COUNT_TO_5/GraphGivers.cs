using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Adds state machines to an object or to each of its children. The first graph runs on that object, the second graph on its first child,
/// the third graph on the first child of this child, and so on. The action works only once.
/// </summary>
public sealed class JW_HOL_SetTemplate : InstantAction
{
    public OwnerVar owner = new();
    public Graph? template1, template2, template3, template4, template5;
    public Var<bool> recourciveChild = false, inactiveChild = false, addedOnce = false;

    protected override void Work()
    {
        if (addedOnce.Value || owner.Value is not { } target) return;
        var receivers = recourciveChild.Value ? target.Transform.Children : [target.Transform];
        foreach (var receiver in receivers) GiveGraphs(receiver);
        addedOnce.Value = true;
    }

    private void GiveGraphs(Transform top)
    {
        // The new state machines wake only on an active object. So the object is active while it gets them, and is switched off afterwards.
        if (inactiveChild.Value) top.SceneObject.SetActive(true);
        Graph?[] graphs = [template1, template2, template3, template4, template5];
        var level = top;
        foreach (var graph in graphs)
        {
            if (graph != null) level.SceneObject.AddComponent<StateMachine>().Graph = graph;
            if (level.ChildCount == 0) break;
            level = level.GetChild(0);
        }
        if (inactiveChild.Value) top.SceneObject.SetActive(false);
    }
}

/// <summary>Adds a state machine with a graph to an object.</summary>
public sealed class JW_HOL_AddGraphSetTemplate : InstantAction
{
    public OwnerVar SceneObject = new();
    public Graph? template;

    /// <summary>This field has no effect.</summary>
    public Var<string> GraphName = "";

    protected override void Work() => SceneObject.Value?.AddComponent<StateMachine>().Graph = template;
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Once, adds machines to an object or to each of its children: the first graph to it, the second to its first child, and so on down.
/// </summary>
public sealed class JW_HOL_SetTemplate : InstantAction
{
    public OwnerVar owner = new();
    public Graph? template1, template2, template3, template4, template5;
    public Var<bool> recourciveChild = false, inactiveChild = false, addedOnce = new();

    protected override void Work()
    {
        if (addedOnce.Value || owner.Value is not { } target) return;
        var receivers = recourciveChild.Value ? target.Transform.Children : [target.Transform];
        foreach (var receiver in receivers) GiveGraphs(receiver);
        addedOnce.Value = true;
    }

    private void GiveGraphs(Transform top)
    {
        // An object that is to be inactive wakes once, to get its machines.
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

/// <summary>Adds a machine with a graph to an object.</summary>
public sealed class JW_HOL_AddGraphSetTemplate : InstantAction
{
    public OwnerVar SceneObject = new();
    public Graph? template;

    /// <summary>Has no effect.</summary>
    public Var<string> GraphName = "";

    protected override void Work() => SceneObject.Value?.AddComponent<StateMachine>().Graph = template;
}

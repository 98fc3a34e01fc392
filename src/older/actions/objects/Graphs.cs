using Kelvo.Engine;
using Kelvo.ToolKit.Constraints;

namespace Kelvo.ToolKit.Actions;

internal static class GraphSwap
{
    /// <summary>Gives the machine a graph and starts the graph, even if the machine was off.</summary>
    public static void RestartWith(this StateMachine machine, Graph? graph)
    {
        machine.Enabled = false;
        machine.Graph = graph;
        machine.Enabled = true;
    }
}

/// <summary>Adds one machine for each graph to an object or to each of its children: "FSM", "FSM1", "FSM2" and so on.</summary>
public sealed class StateMachineFSMAdd : InstantAction
{
    public OwnerVar sceneObject = new();
    public ArrayVar<Graph> Templates = new();
    public Var<bool> activeTemplates = false, onChild = false;

    protected override void Work()
    {
        if (sceneObject.Value is not { } target) return;
        var parent = target.Transform.Parent;
        var wasActive = target.ActiveSelf;
        var pose = LocalPose.Of(target.Transform);

        // New machines wake only on an active object. The object leaves its parent meanwhile, because the parent may be hidden.
        target.Transform.SetParent(null);
        target.SetActive(true);
        var receivers = onChild.Value ? target.Transform.Children : [target.Transform];
        var added = receivers.SelectMany(receiver => AddMachines(receiver.SceneObject)).ToArray();
        target.SetActive(wasActive);

        // The object comes back as the last child of its parent, wherever it was among the children before.
        target.Transform.SetParent(parent);

        // Below a parent that is stretched or still has scale 0, the way out and back has changed the object's size.
        pose.ApplyTo(target.Transform);

        // The machines get their graphs only now, because the variables of a graph may name the parent.
        foreach (var (machine, graph) in added) machine.Graph = graph;
    }

    private IEnumerable<(StateMachine machine, Graph graph)> AddMachines(SceneObject target)
    {
        for (var i = 0; i < Templates.Length; i++)
        {
            var machine = target.AddComponent<StateMachine>();
            machine.Enabled = activeTemplates.Value;
            if (i > 0) machine.Name = "FSM" + i;
            yield return (machine, Templates[i]);
        }
    }
}

/// <summary>
/// Gives the first listed template to an object's first machine, unless that machine already has a template. Adds a new machine for each
/// further template.
/// </summary>
public sealed class QX_SetTemplate : InstantAction
{
    public OwnerVar SceneObject = new();
    public List<QX_Template> templates = [];

    protected override void Work()
    {
        if (templates.Count == 0 || SceneObject.Value is not { } target) return;
        var machine = target.GetOrAddComponent<StateMachine>();
        var first = templates[0].template;

        // If the first entry of the list has no template, the machine loses its own template.
        if (first == null) RemoveTemplate(machine);
        else if (!HasTemplate(machine)) machine.RestartWith(first);

        foreach (var entry in templates.Skip(1)) target.AddComponent<StateMachine>().RestartWith(entry.template);
    }

    private static void RemoveTemplate(StateMachine machine)
    {
        if (HasTemplate(machine)) machine.RestartWith(null);
    }

    /// <summary>Templates are graphs from files. Only graphs from files have names.</summary>
    private static bool HasTemplate(StateMachine machine) => machine.Graph is { Name.Length: > 0 };
}

public sealed class QX_Template
{
    public Graph? template;
}

/// <summary>Gives the machines of an object the listed graphs, in order.</summary>
public sealed class ZJ_SetGOTemplate : InstantAction
{
    public OwnerVar SceneObject = new();
    public List<Graph> template = [];

    protected override void Work()
    {
        var machines = SceneObject.Value?.GetComponents<StateMachine>() ?? [];
        if (machines.Length == 0) EngineConsole.Log("ZJ_SetGOTemplate : has not StateMachineFsm Component");
        else if (machines.Length < template.Count) EngineConsole.Log("ZJ_SetGOTemplate : count Templates > count FSM Components");
        else
            foreach (var (machine, graph) in machines.Zip(template)) machine.Graph = graph;
    }
}

/// <summary>Gives one of an object's machines a graph and switches it on.</summary>
public sealed class WJ_SetGOTemplate : InstantAction
{
    public OwnerVar SceneObject = new();
    public Graph? template;
    public Var<int> index = 0;

    protected override void Work() =>
        SceneObject.Value?.GetComponents<StateMachine>().ElementAtOrDefault(index.Value)?.RestartWith(template);
}

/// <summary>Gives an object's first machine a graph. A machine that is off stays off.</summary>
public sealed class SetGOTemplate : InstantAction
{
    public OwnerVar SceneObject = new();
    public Graph? template;

    protected override void Work() => SceneObject.Get<StateMachine>()?.Graph = template;
}

/// <summary>Gives the first machine of each child a graph and switches it on.</summary>
public sealed class QY_SetChildTemplates : InstantAction
{
    public OwnerVar SceneObject = new();
    public Graph? template;

    protected override void Work()
    {
        foreach (var child in SceneObject.Value?.Transform.Children ?? []) child.GetComponent<StateMachine>()?.RestartWith(template);
    }
}

/// <summary>Switches the first machine of each listed object on or off.</summary>
public sealed class XJ_EnableFsmComponent : InstantAction
{
    public ArrayVar<SceneObject?> sceneObject = new();
    public Var<bool> active = false;

    protected override void Work()
    {
        foreach (var entry in sceneObject.Items) StateMachine.On(entry)?.Enabled = active.Value;
    }
}

/// <summary>Removes all machines with a given name from an object.</summary>
public sealed class DestroyStateMachineFSM : InstantAction
{
    public OwnerVar GO = new();
    public Var<string> fsmName = "";

    protected override void Work()
    {
        foreach (var machine in GO.Value?.GetComponents<StateMachine>() ?? [])
            if (machine.Name == fsmName.Value) EngineObject.Destroy(machine);
    }
}

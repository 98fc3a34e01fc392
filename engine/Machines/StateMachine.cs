using System.Buffers;

namespace Kelvo.Engine;

/// <summary>Runs a <see cref="Graph"/> on its object. An object may carry several, in order.</summary>
public sealed partial class StateMachine : Component, IAuthored
{
    internal const string UsualName = "FSM";

    private Dictionary<string, Variable> variables = [];
    private AuthoredReader? reader;
    private Graph? graph;

    /// <summary>The machine's own name, not that of its object.</summary>
    [Authored] public override string Name { get; set; } = UsualName;

    /// <summary>
    /// A new graph builds its variables at once; a running machine leaves its state and is started again.
    /// </summary>
    [Authored]
    public Graph? Graph
    {
        get => graph;
        set
        {
            Stop();
            graph = value;
            graph?.Link();
            states = null;
            reader = null;
            variables = graph?.MakeVariables(Woken ? AuthoredReader.For(SceneObject) : AuthoredReader.ForCheck()) ?? [];
            if (Running) Updates.StartAgain(this);
        }
    }

    /// <summary>Name of the state that the machine is in; empty while it is off.</summary>
    public string ActiveState => current?.Definition.Name ?? "";

    public IReadOnlyCollection<Variable> Variables => variables.Values;

    /// <summary>Returns null for an unknown name.</summary>
    public Variable? Find(string name) => variables.GetValueOrDefault(name);

    /// <summary>A variable of that kind; an error when there is none.</summary>
    public Var<T> Variable<T>(string name) =>
        Find(name) as Var<T>
            ?? throw new ArgumentException(
                $"The machine {Name} on {SceneObject.Name} has no variable \"{name}\" of the kind {typeof(T).Name}");

    /// <summary>The value, or the kind's zero for an unknown name.</summary>
    public T Get<T>(string name) => Find(name) is Var<T> v ? v.Value : (T)Values.Convert(Find(name)?.Boxed, typeof(T))!;

    /// <summary>Unknown names are ignored.</summary>
    public void Set(string name, object? value)
    {
        if (Find(name) is { } variable) variable.Boxed = value;
    }

    /// <summary>Reads fields of this machine's actions.</summary>
    internal AuthoredReader Reader => reader ??= AuthoredReader.For(SceneObject, variables);

    /// <summary><c>name</c>, <c>graph</c> or the parts of one; over a template's machine also <c>variables</c> alone.</summary>
    void IAuthored.ReadFrom(YamlNode node, AuthoredReader reader)
    {
        reader.FillFields(this, node, "variables", "states", "any", "start");
        if (node["states"] != null) Graph = GraphFile.Read(node, "name", "enabled", "graph");
        else if ((node["any"] ?? node["start"]) is { } stray) throw stray.Error("\"any\" and \"start\" need \"states\" beside them");
        else if (node["variables"] is { } values) Graph = WithValues(values);
    }

    private Graph WithValues(YamlNode values)
    {
        var own = new Graph(graph ?? throw values.Error("variables need \"states\" or a \"graph\", here or in the template"));
        foreach (var (name, value) in values.Entries)
            if (!value.IsMap && !own.Variables.ContainsKey(name.Text!))
                AuthoredReader.Report(name.Error($"the graph has no variable \"{name}\"; a new one is written with its kind"));
        GraphFile.ReadVariables(own, values);
        return own;
    }

    /// <summary>
    /// Sends to an object's first machine, its machine of a name, or all of them. Nothing happens for missing receivers and unset events.
    /// </summary>
    public static void Send(SceneObject? target, string? sentEvent, string? machine = null)
    {
        if (!target || string.IsNullOrEmpty(sentEvent)) return;
        var toAll = machine == EventTarget.AllMachines;
        var components = target.ComponentList;
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not StateMachine m) continue;
            var isMeant = toAll || machine == null || m.Name == machine;
            if (!isMeant) continue;
            m.RaiseEvent(sentEvent);
            if (!toAll) return;
        }
    }

    /// <summary>Sends to every machine in the loaded scenes.</summary>
    public static void Broadcast(string? sentEvent)
    {
        if (string.IsNullOrEmpty(sentEvent)) return;
        // An event may switch machines on or off, so this walks over a copy. It is borrowed, to make no garbage.
        var all = ArrayPool<StateMachine>.Shared.Rent(Machines.Count);
        var count = Machines.Count;
        Machines.CopyTo(all);
        for (var i = 0; i < count; i++) all[i].RaiseEvent(sentEvent);
        ArrayPool<StateMachine>.Shared.Return(all, clearArray: true);
    }

    /// <summary>The first machine of an object, or the one of a name.</summary>
    public static StateMachine? On(SceneObject? target, string? name = null)
    {
        if (!target) return null;
        foreach (var c in target.ComponentList)
            if (c is StateMachine m && (name == null || m.Name == name)) return m;
        return null;
    }
}

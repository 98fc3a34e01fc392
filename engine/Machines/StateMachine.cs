using System.Buffers;

namespace Kelvo.Engine;

/// <summary>Runs a <see cref="Graph"/> on its object. An object may have several machines.</summary>
public sealed partial class StateMachine : Component, IAuthored
{
    internal const string UsualName = "FSM";

    private Dictionary<string, Variable> variables = [];
    private AuthoredReader? reader;
    private Graph? graph;

    /// <summary>The machine's own name, not that of its object.</summary>
    public override string Name { get; set; } = UsualName;

    /// <summary>
    /// Setting a graph makes its variables at once. A running machine leaves its state and starts again with the new graph.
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
            // Before the machine wakes, the scene is incomplete. ForCheck then gives null for each scene object that a variable names, and
            // OnWake sets the object later.
            variables = graph?.MakeVariables(Woken ? AuthoredReader.For(SceneObject) : AuthoredReader.ForCheck()) ?? [];
            if (IsActiveAndEnabled) Updates.StartAgain(this);
        }
    }

    /// <summary>The name of the present state; empty while the machine is not running.</summary>
    public string ActiveState => current?.Definition.Name ?? "";

    public IReadOnlyCollection<Variable> Variables => variables.Values;

    /// <summary>Returns null for an unknown name.</summary>
    public Variable? Find(string name) => variables.GetValueOrDefault(name);

    /// <summary>Throws when there is no variable of this name and kind.</summary>
    public Var<T> Variable<T>(string name) =>
        Find(name) as Var<T>
            ?? throw new ArgumentException(
                $"The machine {Name} on {SceneObject.Name} has no variable \"{name}\" of the kind {typeof(T).Name}");

    /// <summary>Returns the value, converted to the kind T. For an unknown name, it returns 0, false, an empty text or null.</summary>
    public T Get<T>(string name) => Find(name) is Var<T> v ? v.Value : (T)Values.Convert(Find(name)?.Boxed, typeof(T))!;

    /// <summary>Unknown names are ignored.</summary>
    public void Set(string name, object? value)
    {
        if (Find(name) is { } variable) variable.Boxed = value;
    }

    /// <summary>Reads fields of this machine's actions.</summary>
    internal AuthoredReader Reader => reader ??= AuthoredReader.For(SceneObject, variables);

    /// <summary>
    /// A file names a <c>graph</c> or writes the parts of a graph. For a machine that comes from a template, it may also write only
    /// <c>variables</c>, to change their values.
    /// </summary>
    void IAuthored.ReadFrom(YamlNode node, AuthoredReader reader)
    {
        // The node holds the keys of the machine and those of its graph. Each of the two readers is told which keys belong to the other.
        reader.FillFields(this, node, "variables", "states", "any", "start");
        if (node["states"] != null) Graph = GraphFile.Read(node, "name", "enabled", "graph");
        else if ((node["any"] ?? node["start"]) is { } stray) throw stray.Error("\"any\" and \"start\" need \"states\" beside them");
        else if (node["variables"] is { } values) Graph = WithValues(values);
    }

    private Graph WithValues(YamlNode values)
    {
        var own = new Graph(graph ?? throw values.Error("variables need \"states\" or a \"graph\", here or in the template"));
        foreach (var (name, value) in values.Entries)
        {
            // A new variable is written with its kind, as in "count: { kind: int, value: 3 }".
            var hasKind = value.IsMap;
            if (hasKind || own.Variables.ContainsKey(name.Text!)) continue;
            AuthoredReader.Report(name.Error($"the graph has no variable \"{name}\"; a new one is written with its kind"));
        }
        GraphFile.ReadVariables(own, values);
        return own;
    }

    /// <summary>
    /// Sends an event to the first machine of an object, to its machine with the given name, or to all its machines. Nothing happens when
    /// the receiver or the event is missing.
    /// </summary>
    public static void Send(SceneObject? target, string? sentEvent, string? machine = null)
    {
        if (!target || string.IsNullOrEmpty(sentEvent)) return;
        var toAll = machine == EventTarget.AllMachines;
        var components = target.ComponentList;
        // An event may add components to the object. That would break a foreach loop.
        for (var i = 0; i < components.Count; i++)
        {
            if (components[i] is not StateMachine m) continue;
            var isMeant = toAll || machine == null || m.Name == machine;
            if (!isMeant) continue;
            m.RaiseEvent(sentEvent);
            if (!toAll) return;
        }
    }

    /// <summary>Sends an event to every machine in the loaded scenes.</summary>
    public static void Broadcast(string? sentEvent)
    {
        if (string.IsNullOrEmpty(sentEvent)) return;
        // An event may enable or disable machines, which changes the list. The loop therefore runs over a copy, in a borrowed array that
        // makes no garbage.
        var count = Machines.Count;
        var all = ArrayPool<StateMachine>.Shared.Rent(count);
        Machines.CopyTo(all);
        for (var i = 0; i < count; i++) all[i].RaiseEvent(sentEvent);
        ArrayPool<StateMachine>.Shared.Return(all, clearArray: true);
    }

    /// <summary>Returns the first machine of an object, or its machine with the given name.</summary>
    public static StateMachine? On(SceneObject? target, string? name = null)
    {
        if (!target) return null;
        foreach (var c in target.ComponentList)
            if (c is StateMachine m && (name == null || m.Name == name)) return m;
        return null;
    }
}

using System.Runtime.CompilerServices;

namespace Kelvo.Engine;

/// <summary>Reads graphs from files, with the keys <c>variables</c>, <c>states</c>, <c>any</c> and <c>start</c>.</summary>
internal static class GraphFile
{
    [ModuleInitializer]
    internal static void Register() => AssetKinds.Register(".graph.yaml", f => Read(f.Yaml()));

    /// <summary>The node may also have the keys <paramref name="others"/>, which the caller reads.</summary>
    public static Graph Read(YamlNode node, params ReadOnlySpan<string> others)
    {
        if (!node.IsMap) throw node.Error("a graph is a map with \"states\"");
        var graph = new Graph { Start = node["start"]?.Text };
        // The key "start" was read above. The caller reads the keys in "others".
        foreach (var (key, value) in node.Entries)
            switch (key.Text)
            {
                case "start": break;
                case "variables": ReadVariables(graph, value); break;
                case "states": ReadStates(graph, value); break;
                case "any": ReadTransitions(value, (sent, state) => graph.Any(sent, state)); break;
                case var other when !others.Contains(other): throw key.Error($"a graph has no \"{other}\"");
            }
        CheckNames(graph, node);
        Check(graph);
        return graph;
    }

    /// <summary>
    /// Adds the variables of a map to the graph. A variable that the graph already has gets the new value, and keeps its kind unless a new
    /// kind is written.
    /// </summary>
    public static void ReadVariables(Graph graph, YamlNode map)
    {
        foreach (var (key, value) in map.Entries)
        {
            var name = key.Text!;
            try
            {
                var make = MakerOf(graph, name, value);
                // This variable is thrown away. Making it reports faults now, and not only when a machine starts.
                make(AuthoredReader.ForCheck());
                graph.Variables[name] = make;
            }
            catch (AuthoringException e) { AuthoredReader.Report(e); }
        }
    }

    /// <summary>Returns the function that makes the variable for each machine.</summary>
    private static Func<AuthoredReader, Variable> MakerOf(Graph graph, string name, YamlNode value)
    {
        // A variable with its kind is written as a map: { kind: float, value: 1 }.
        var hasKind = value.IsMap;
        if (hasKind || !graph.Variables.TryGetValue(name, out var makeEarlier))
            return reader => VariableNotation.Declare(name, value, reader);
        // The graph already has this variable. It is made here only to learn its kind, which the new value keeps.
        var earlier = makeEarlier(AuthoredReader.ForCheck());
        return reader => VariableNotation.Override(earlier, value, reader);
    }

    /// <summary>
    /// Makes every action once without running it, so that faults are reported at loading. <paramref name="inspect"/> is called with each
    /// action. If <paramref name="home"/> is given, it belongs to a complete scene, and the paths to other objects are checked too.
    /// </summary>
    public static void Check(Graph graph, Action<MachineAction, WrittenAction>? inspect = null, SceneObject? home = null)
    {
        var variables = graph.MakeVariables(home ? AuthoredReader.For(home) : AuthoredReader.ForCheck());
        var reader = home ? AuthoredReader.For(home, variables) : AuthoredReader.ForCheck(variables);
        foreach (var written in graph.States.SelectMany(s => s.Written))
        {
            try
            {
                var action = written.Make(reader);
                inspect?.Invoke(action, written);
            }
            catch (Exception e) { AuthoredReader.Report(e, written.Name); }
        }
    }

    private static void ReadStates(Graph graph, YamlNode map)
    {
        if (!map.IsMap) throw map.Error("states are written as a map, { Name: { do: […], on: {…} } }");
        foreach (var (key, state) in map.Entries)
        {
            if (state["do"] is { IsList: false, IsEmpty: false } one) throw one.Error("\"do\" is a list of actions");
            var written = state["do"]?.Items.Select(WrittenAction.From).ToArray() ?? [];
            var makers = written.Select(w => (Func<StateMachine, MachineAction>)w.MakeFor).ToArray();
            graph.State(key.Text!, makers);
            graph.States[^1].Written = written;
            // Graph.On adds each transition to the state that was added last, which is this one.
            foreach (var (part, value) in state.Entries)
                if (part.Text == "on") ReadTransitions(value, (sent, next) => graph.On(sent, next));
                else if (part.Text != "do") throw part.Error($"a state has \"do\" and \"on\", no \"{part}\"");
        }
    }

    private static void ReadTransitions(YamlNode map, Action<string, string> add)
    {
        if (!map.IsMap && !map.IsEmpty) throw map.Error("transitions are written as a map, { EVENT: State }");
        foreach (var (sent, state) in map.Entries)
        {
            // When all files are checked, WrittenNames also checks the names of events. During a game this call does nothing.
            WrittenNames.NoteForCheck(typeof(Graph), "on", sent);
            var name = state.Text ?? throw state.Error("a state's name is wanted");
            add(sent.Text!, name);
        }
    }

    private static void CheckNames(Graph graph, YamlNode node)
    {
        if (graph.States.Count == 0) throw node.Error("a graph needs \"states\"");
        if (graph.Start is { } start && graph.Find(start) == null) throw node["start"]!.Error($"there is no state \"{start}\"");
        var transitions = node["states"]!.Entries.Select(s => s.Value["on"]).Append(node["any"]);
        foreach (var (_, state) in transitions.SelectMany(on => on?.Entries ?? []))
            if (graph.Find(state.Text!) == null) throw state.Error($"there is no state \"{state}\"");
    }
}

/// <summary>An action as it stands in a file: <c>Name: { field: value }</c>, or the name alone.</summary>
internal sealed record WrittenAction(YamlNode Name, YamlNode? Fields)
{
    public static WrittenAction From(YamlNode node) => node switch
    {
        { Text: not null } => new(node, null),
        { Entries: [var (name, fields)] } => new(name, fields),
        _ => throw node.Error("an action is written as \"Name: { field: value }\""),
    };

    public MachineAction Make(AuthoredReader reader)
    {
        var action = (MachineAction)reader.Make(Name, Fields, typeof(MachineAction));
        ActionFields.Complete(action);
        return action;
    }

    /// <summary>
    /// Makes the action for a machine. If that fails, the fault was already reported at loading, and an action that does nothing takes its
    /// place.
    /// </summary>
    public MachineAction MakeFor(StateMachine machine)
    {
        try { return Make(machine.Reader); }
        catch (AuthoringException) { return new Missing(); }
    }

    private sealed class Missing : MachineAction
    {
        public override void Enter() => Finish();
    }
}

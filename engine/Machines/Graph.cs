namespace Kelvo.Engine;

/// <summary>States, transitions and variables that any number of machines can run.</summary>
public sealed class Graph : EngineObject
{
    private readonly List<GraphState> states;

    /// <summary>The transitions that hold in every state.</summary>
    private readonly Dictionary<string, string> everywhere;

    /// <summary>True while the results of <see cref="Link"/> are up to date.</summary>
    private bool linked;

    public Graph()
    {
        states = [];
        everywhere = [];
        Variables = [];
    }

    /// <summary>
    /// The copy shares the states and transitions of its source, and has variables of its own. Afterwards, neither graph may get further
    /// states or transitions.
    /// </summary>
    internal Graph(Graph source)
    {
        states = source.states;
        everywhere = source.everywhere;
        linked = source.linked;
        Variables = new(source.Variables);
        Name = source.Name;
        Start = source.Start;
    }

    /// <summary>For each name, a function that makes the variable. It is called once for each machine.</summary>
    internal Dictionary<string, Func<AuthoredReader, Variable>> Variables { get; }

    /// <summary>The name of the state in which machines begin; null means the first state of the graph.</summary>
    public string? Start { get; set; }
    public IReadOnlyList<GraphState> States => states;

    public GraphState? Find(string name) => states.Find(s => s.Name == name);

    public Graph Variable<T>(string name, T value)
    {
        Variables[name] = _ => new Var<T>(value) { Name = name };
        return this;
    }

    /// <summary>
    /// Adds a state. Each function makes one of its actions, and is called once for each machine. It can put a variable of the machine into
    /// a field of the action, as in <c>machine => new Delay { seconds = machine.Variable&lt;float&gt;("time") }</c>.
    /// </summary>
    public Graph State(string name, params Func<StateMachine, MachineAction>[] actions)
    {
        states.Add(new(name, actions));
        linked = false;
        return this;
    }

    /// <summary>Adds a transition to the state that was added last.</summary>
    public Graph On(string sentEvent, string state)
    {
        states[^1].Transitions[sentEvent] = state;
        linked = false;
        return this;
    }

    /// <summary>Adds a transition to every state that has no transition of its own for the event.</summary>
    public Graph Any(string sentEvent, string state)
    {
        everywhere[sentEvent] = state;
        linked = false;
        return this;
    }

    internal Dictionary<string, Variable> MakeVariables(AuthoredReader reader)
    {
        Dictionary<string, Variable> made = [];
        foreach (var (name, make) in Variables)
        {
            try { made[name] = make(reader); }
            catch (AuthoringException e)
            {
                AuthoredReader.Report(e);
                // The graph still has the variable, only without its value. Otherwise each action that names it would bring a further
                // fault.
                made[name] = make(AuthoredReader.ForCheck());
            }
        }
        return made;
    }

    /// <summary>Whether any state has a transition for the event.</summary>
    internal bool Takes(string sentEvent) => everywhere.ContainsKey(sentEvent) || states.Exists(s => s.Transitions.ContainsKey(sentEvent));

    internal GraphState? First => Start == null ? states.FirstOrDefault() : Find(Start);

    /// <summary>
    /// Finds the target state of every transition once, so that an event needs a single look-up. Scenes and templates are loaded on several
    /// threads, and their machines may share a graph.
    /// </summary>
    internal void Link()
    {
        lock (states)
        {
            if (linked) return;
            for (var i = 0; i < states.Count; i++) states[i].Index = i;
            foreach (var state in states) Link(state);
            linked = true;
        }
    }

    private void Link(GraphState state)
    {
        Dictionary<string, GraphState> next = [];
        // The state's own transitions come last, so that they replace the transitions that hold everywhere.
        foreach (var (sentEvent, name) in everywhere.Concat(state.Transitions))
            next[sentEvent] = Find(name)
                ?? throw new InvalidDataException($"State {state.Name} leads to \"{name}\", which does not exist");
        // A machine of another copy of the graph may be running, so the table is replaced as a whole.
        state.Next = next;
        state.Finished = next.GetValueOrDefault(GraphState.FinishedEvent);
    }
}

/// <summary>A state of a graph. Each machine makes its own action objects for the state.</summary>
public sealed class GraphState(string name, Func<StateMachine, MachineAction>[] actions)
{
    public const string FinishedEvent = "FINISHED";

    public string Name => name;
    public Dictionary<string, string> Transitions { get; } = [];
    internal Func<StateMachine, MachineAction>[] Actions => actions;

    /// <summary>The actions as they are written in the graph's file, for checking the file. A graph that code builds has none.</summary>
    internal WrittenAction[] Written = [];

    /// <summary>The state to which each event leads from here.</summary>
    internal Dictionary<string, GraphState> Next = [];

    /// <summary>The state that follows when all actions have finished; null when there is none.</summary>
    internal GraphState? Finished;

    /// <summary>The place of this state in the graph's list.</summary>
    internal int Index;
}

namespace Kelvo.Engine;

/// <summary>Runs the graph. Each call of an action is a step, and the state changes only when no step is running.</summary>
public sealed partial class StateMachine
{
    private const int MostChangesInFrame = 1000;

    private static readonly List<StateMachine> Machines = [];

    private State[]? states;
    private State? current;

    /// <summary>The state that an event has chosen but that is not entered yet. While it is set, other events are ignored.</summary>
    private GraphState? next;

    /// <summary>The event that was sent last since the machine began.</summary>
    private string? cause;
    private bool begun;

    /// <summary>How many steps are running inside each other. The state changes only when this is 0.</summary>
    private int stepping;

    /// <summary>Grows whenever a state is entered or left, so a loop over a state's actions can tell that the visit is over.</summary>
    private int visit;
    private int enteredFrame;

    /// <summary>How many of the state's actions have finished in this visit.</summary>
    private int finished;

    /// <summary>How often the state has changed in the frame with the number <see cref="changesFrame"/>.</summary>
    private int changes;
    private int changesFrame;

    static StateMachine() => Statics.OnReset(Machines.Clear);

    /// <summary>
    /// Raised with the machine, the state that it leaves, the state that it enters, and the event. At the start of the machine there is
    /// neither an old state nor an event.
    /// </summary>
    internal static event Action<StateMachine, GraphState?, GraphState, string?>? Changing;

    /// <summary>
    /// Raised with the machine and an event for which the present state has no transition. The flag is true when the event came during a
    /// step of the same machine.
    /// </summary>
    internal static event Action<StateMachine, string, bool>? Dropped;

    /// <summary>The actions of all states, once the machine has started.</summary>
    internal IEnumerable<MachineAction> AllActions => states?.SelectMany(s => s.Actions) ?? [];

    /// <summary>The state changes before this method returns. During a step of this machine, it changes when the step is over.</summary>
    [Message]
    public void RaiseEvent(string? sentEvent)
    {
        // The property Steps is false while the component is switched off.
        if (string.IsNullOrEmpty(sentEvent) || !Steps) return;
        // An event may come before OnStart. The machine then enters its first state now, so that the event is not lost.
        Begin();
        // An earlier event of this step has already chosen the next state.
        if (next != null) return;
        // While the actions are being prepared, and without a graph, the machine is in no state that could react.
        if (current == null) return;
        cause = sentEvent;
        next = current.Definition.Next.GetValueOrDefault(sentEvent);
        if (next == null) Dropped?.Invoke(this, sentEvent, stepping > 0);
        else if (stepping == 0) Settle();
    }

    /// <summary>
    /// The scene is complete now, so the objects that variables name can be found. The graph makes all its variables once more, and those
    /// that lacked their objects get the new values.
    /// </summary>
    protected override void OnWake()
    {
        if (graph == null || !variables.Values.Any(v => v.LacksObjects)) return;
        foreach (var (name, value) in graph.MakeVariables(AuthoredReader.For(SceneObject)))
            if (variables[name] is { LacksObjects: true } variable) variable.Boxed = value.Boxed;
    }

    protected override void OnEnable() => Machines.Add(this);
    protected override void OnStart() => Begin();

    protected override void OnDisable()
    {
        Machines.Remove(this);
        Stop();
        // Clearing Started makes the engine call OnStart again when the machine is enabled again.
        Started = false;
    }

    protected override void OnUpdate() => Step(Moment.Update);
    protected override void OnLateUpdate() => Step(Moment.LateUpdate);
    protected override void OnFixedUpdate() => Step(Moment.FixedUpdate);
    protected override void OnDebugWindows() => Step(Moment.DebugWindows);

    internal void BeginStep() => stepping++;

    internal void EndStep()
    {
        stepping--;
        if (stepping == 0) GoOn();
    }

    internal void ActionFinished()
    {
        finished++;
        if (stepping == 0) GoOn();
    }

    private void GoOn()
    {
        CheckFinished();
        if (next != null) Settle();
    }

    private void Begin()
    {
        if (begun || graph?.First is not { } first) return;
        begun = true;
        Prepare(graph);
        cause = null;
        next = first;
        if (stepping == 0) Settle();
    }

    private void Stop()
    {
        // Leaving the state counts as a step, so that an event sent meanwhile does not make the machine enter another state.
        stepping++;
        Leave();
        stepping--;
        // The stopped machine must not enter the next state later.
        next = null;
        begun = false;
    }

    private void Prepare(Graph graph)
    {
        if (states != null) return;
        states = [.. graph.States.Select(s => new State(this, s))];
        foreach (var state in states)
            foreach (var action in state.Actions) Guard(action, Moment.Prepare);
    }

    /// <summary>Enters the next state. While the entered state chooses a further state at once, that state is entered too.</summary>
    private void Settle()
    {
        // Leaving and entering states counts as a step, so that an event sent meanwhile does not start another change inside this one.
        stepping++;
        while (next != null)
        {
            if (RunsInCircles()) break;
            Changing?.Invoke(this, current?.Definition, next, cause);
            // The next state stays set while the old state is left, so events that its actions send now are ignored.
            Leave();
            // One of those actions may have disabled the machine, which clears the next state.
            if (next is not { } state) break;
            next = null;
            Enter(states![state.Index]);
        }
        stepping--;
    }

    private void Enter(State state)
    {
        visit++;
        var thisVisit = visit;
        current = state;
        finished = 0;
        enteredFrame = Time.FrameCount;
        foreach (var action in state.Actions)
        {
            action.BeginVisit();
            Guard(action, Moment.Enter);
            // The action may have sent an event or disabled the machine. The actions after it are then not entered.
            if (visit != thisVisit || next != null) return;
        }
        CheckFinished();
    }

    private void Leave()
    {
        if (current is not { } state) return;
        visit++;
        foreach (var action in state.Actions)
        {
            if (!action.Entered) continue;
            action.EndVisit();
            Guard(action, Moment.Exit);
        }
        current = null;
    }

    private void Step(Moment moment)
    {
        // In the frame in which a state is entered, only Enter is called on its actions.
        if (current is not { } state || enteredFrame == Time.FrameCount) return;
        var thisVisit = visit;
        foreach (var action in state.For(moment))
        {
            if (action.Finished) continue;
            BeginStep();
            Guard(action, moment);
            EndStep();
            if (visit != thisVisit) return;
        }
    }

    /// <summary>
    /// When every action has finished, the machine gets the event FINISHED, unless another event has chosen the next state.
    /// </summary>
    private void CheckFinished()
    {
        if (next != null || current is not { } state || finished != state.Actions.Length) return;
        next = state.Definition.Finished;
        cause = GraphState.FinishedEvent;
    }

    /// <summary>Calls an action. If the action throws, that is logged once in each visit, and the action stays unfinished.</summary>
    private void Guard(MachineAction action, Moment moment)
    {
        try
        {
            switch (moment)
            {
                case Moment.Prepare: action.Prepare(); break;
                case Moment.Enter: action.Enter(); break;
                case Moment.Update: action.Update(); break;
                case Moment.LateUpdate: action.LateUpdate(); break;
                case Moment.FixedUpdate: action.FixedUpdate(); break;
                case Moment.DebugWindows: action.DebugWindows(); break;
                case Moment.Exit: action.Exit(); break;
            }
        }
        catch (Exception e)
        {
            if (action.Failed) return;
            action.Failed = true;
            action.Log.Exception(e);
        }
    }

    /// <summary>Counts the changes of a frame. After too many changes, the machine is disabled, and the method returns true.</summary>
    private bool RunsInCircles()
    {
        if (changesFrame != Time.FrameCount)
        {
            changesFrame = Time.FrameCount;
            changes = 0;
        }
        changes++;
        if (changes <= MostChangesInFrame) return false;
        EngineConsole.Error($"{SceneObject.Name}: {Name}: stopped after {MostChangesInFrame} changes in one frame, the last from "
            + $"{ActiveState} to {next!.Name}");
        next = null;
        Enabled = false;
        return true;
    }

    /// <summary>The first four must have the order of <see cref="State.FrameMoments"/>, because they are used as indexes.</summary>
    private enum Moment { Update, LateUpdate, FixedUpdate, DebugWindows, Prepare, Enter, Exit }

    /// <summary>A state with this machine's own actions.</summary>
    private sealed class State
    {
        public static readonly string[] FrameMoments = ["Update", "LateUpdate", "FixedUpdate", "DebugWindows"];

        /// <summary>For each moment of a frame, the actions that do something at that moment.</summary>
        private readonly MachineAction[][] byMoment = new MachineAction[FrameMoments.Length][];

        public readonly GraphState Definition;
        public readonly MachineAction[] Actions;

        public State(StateMachine machine, GraphState definition)
        {
            Definition = definition;
            Actions = [.. definition.Actions.Select(make => Make(machine, make))];
            for (var i = 0; i < FrameMoments.Length; i++)
                byMoment[i] = [.. Actions.Where(action => Overrides(action, FrameMoments[i]))];
        }

        private static bool Overrides(MachineAction action, string method) =>
            action.GetType().GetMethod(method, [])!.DeclaringType != typeof(MachineAction);

        public MachineAction[] For(Moment moment) => byMoment[(int)moment];

        private static MachineAction Make(StateMachine machine, Func<StateMachine, MachineAction> make)
        {
            var action = make(machine);
            action.Machine = machine;
            action.InGraph = true;
            action.Owner = machine.SceneObject;
            return action;
        }
    }
}

namespace Kelvo.Engine;

/// <summary>Runs a machine: a step is one call of one action; the state changes when the step is over.</summary>
public sealed partial class StateMachine
{
    private const int MostChangesInFrame = 1000;

    private static readonly List<StateMachine> Machines = [];

    private State[]? states;
    private State? current;

    /// <summary>The state that an event has chosen, from that moment until it is entered. Meanwhile other events are ignored.</summary>
    private GraphState? next;

    /// <summary>The event that was sent last.</summary>
    private string? cause;
    private bool begun;

    /// <summary>How many steps run, one inside the other. The state changes only when it is 0.</summary>
    private int stepping;

    /// <summary>Grows whenever a state is entered or left, so a loop over a state's actions can tell that the visit is over.</summary>
    private int visit;
    private int enteredFrame;

    /// <summary>How many of the state's actions have finished in this visit.</summary>
    private int finished;
    private int changes, changesFrame;

    static StateMachine() => Statics.OnReset(Machines.Clear);

    /// <summary>A machine goes from one state, null at its start, to another because of an event.</summary>
    internal static event Action<StateMachine, GraphState?, GraphState, string?>? Changing;

    /// <summary>An event had no transition; the flag says that it came during one of the machine's own steps.</summary>
    internal static event Action<StateMachine, string, bool>? Dropped;

    /// <summary>The actions of all states, once the machine has started.</summary>
    internal IEnumerable<MachineAction> AllActions => states?.SelectMany(s => s.Actions) ?? [];

    /// <summary>Handled before this returns, or, in the middle of a step, when that step is over.</summary>
    [Message]
    public void RaiseEvent(string? sentEvent)
    {
        if (string.IsNullOrEmpty(sentEvent) || !IsActiveAndEnabled || IsMarked) return;
        Begin();
        // The first event that leads out of the state has won this step.
        if (next != null || current == null) return;
        cause = sentEvent;
        next = current.Definition.Next.GetValueOrDefault(sentEvent);
        if (next == null) Dropped?.Invoke(this, sentEvent, stepping > 0);
        else if (stepping == 0) Settle();
    }

    /// <summary>Objects of the scene that variables name can be looked up from now on; what code has set stays.</summary>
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
        // It starts again when it is switched on again.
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
        next = first;
        if (stepping == 0) Settle();
    }

    private void Stop()
    {
        next = null;
        stepping++;
        Leave();
        stepping--;
        // An event that the actions sent on leaving leads nowhere any more.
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

    /// <summary>Changes states until one lasts.</summary>
    private void Settle()
    {
        stepping++;
        while (next != null)
        {
            if (RunsInCircles()) break;
            Changing?.Invoke(this, current?.Definition, next, cause);
            // The next state stays set while the old state is left, so events that its actions send now are ignored.
            Leave();
            // One of those actions may have switched the machine off.
            if (next is not { } state) break;
            next = null;
            Enter(states![state.Index]);
        }
        stepping--;
    }

    private void Enter(State state)
    {
        visit++;
        var mine = visit;
        current = state;
        finished = 0;
        enteredFrame = Time.FrameCount;
        foreach (var action in state.Actions)
        {
            action.BeginVisit();
            Guard(action, Moment.Enter);
            if (visit != mine || next != null) return;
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
        // In the frame in which a state is entered, its actions get only their Enter.
        if (current is not { } state || enteredFrame == Time.FrameCount) return;
        var mine = visit;
        foreach (var action in state.For(moment))
        {
            if (action.Finished) continue;
            BeginStep();
            Guard(action, moment);
            EndStep();
            if (visit != mine) return;
        }
    }

    /// <summary>When every action has finished, that counts as an event, unless another one has won.</summary>
    private void CheckFinished()
    {
        if (next != null || current is not { } state || finished != state.Actions.Length) return;
        next = state.Definition.Finished;
        cause = GraphState.FinishedEvent;
    }

    /// <summary>An action that fails is logged once a visit and stays unfinished.</summary>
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

    /// <summary>The moments of a frame come first, since <see cref="State.For"/> counts on their places.</summary>
    private enum Moment { Update, LateUpdate, FixedUpdate, DebugWindows, Prepare, Enter, Exit }

    /// <summary>A state with this machine's own actions.</summary>
    private sealed class State
    {
        private static readonly string[] FrameMoments = ["Update", "LateUpdate", "FixedUpdate", "DebugWindows"];

        /// <summary>For each moment only the actions that do something then.</summary>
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

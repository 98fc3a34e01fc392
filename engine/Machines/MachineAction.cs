using System.Collections;

namespace Kelvo.Engine;

/// <summary>
/// One piece of work in a state. An action is a public class with public fields and, mostly, one method:
/// <code>
/// public sealed class ShowFor : MachineAction
/// {
///     public OwnerVar target = new();             // the machine's own object unless the graph names another
///     public Var&lt;float&gt; seconds = 1f;             // a value; a graph may bind a variable instead
///     public Var&lt;int&gt; storeCount = new();         // bound to nothing unless the graph says more; writing is always safe
///     public string? finishEvent;                 // events are texts; an unset one is never sent
///
///     private float time;                         // private fields stay from visit to visit
///
///     public override void Enter() { time = 0; target.Value?.SetActive(true); }
///
///     public override void Update()
///     {
///         time += Time.Delta;
///         if (time &lt; seconds.Value) return;
///         Send(finishEvent);
///         Finish();
///     }
/// }
/// </code>
/// Work that is done at once, or each frame when the graph says so, goes into <see cref="RepeatableAction"/>. Plain code may also make an
/// action, set its <see cref="Owner"/> if the action needs one, and call <see cref="Enter"/>.
/// </summary>
public abstract class MachineAction
{
    private SceneObject owner = null!;

    /// <summary>True for an action of a state, false for an action that plain code has made.</summary>
    internal bool InGraph;

    /// <summary>True from the call of <see cref="Enter"/> until the state is left.</summary>
    internal bool Entered;

    /// <summary>True when an error was logged in this visit of the state. Further errors of the visit are not logged.</summary>
    internal bool Failed;

    /// <summary>True while a routine from an earlier visit of the state runs a step.</summary>
    private bool inOldRoutine;

    /// <summary>The machine that runs the action; null when plain code does.</summary>
    public StateMachine? Machine { get; internal set; }

    /// <summary>The object of the machine.</summary>
    public SceneObject Owner
    {
        get => owner;
        set
        {
            owner = value;
            ActionFields.Adopt(this, value);
        }
    }

    public bool Finished { get; private set; }
    public ActionLog Log => new(this);

    /// <summary>Called once, before the machine enters its first state.</summary>
    public virtual void Prepare() { }

    /// <summary>Called on each visit of the state.</summary>
    public virtual void Enter() { }

    /// <summary>Called once a frame until the action has finished, for the first time in the frame after <see cref="Enter"/>.</summary>
    public virtual void Update() { }
    public virtual void LateUpdate() { }
    public virtual void FixedUpdate() { }

    /// <summary>Called when the state is left, even if the action has finished.</summary>
    public virtual void Exit() { }

    /// <summary>Called once a frame to build debug windows.</summary>
    public virtual void DebugWindows() { }

    /// <summary>Returns what is wrong with the action's fields, for the test that loads all files; null when nothing is wrong.</summary>
    public virtual string? Check() => null;

    /// <summary>
    /// Tells the machine that the action's work is done. A call does nothing after the first one, or after the state was left.
    /// </summary>
    public void Finish()
    {
        var isOutsideVisit = InGraph && !Entered;
        if (Finished || inOldRoutine || isOutsideVisit) return;
        Finished = true;
        if (InGraph) Machine!.ActionFinished();
    }

    /// <summary>Sends an event to the action's own machine. The calling method still runs to its end before the state changes.</summary>
    protected void Send(string? sendEvent) => Machine?.RaiseEvent(sendEvent);

    protected void Send(EventTarget? target, string? sendEvent)
    {
        if (target == null || target.IsOwnMachine) Send(sendEvent);
        else if (target.Everywhere) StateMachine.Broadcast(sendEvent);
        else StateMachine.Send(target.Object.ValueFor(Owner), sendEvent, target.Machine);
    }

    /// <summary>Sends the event after some game seconds, even if the state was left meanwhile.</summary>
    protected DelayedEvent SendLater(EventTarget? target, string? sendEvent, float seconds)
    {
        // By the time the event is sent, the graph may use its variable for another object.
        if (target?.Object.Other?.Value is { } present) target = EventTarget.On(present, target.Machine);
        var delayed = new DelayedEvent();
        // Without a machine, the call belongs to the transform, which lives as long as the object.
        Component caller = Machine != null ? Machine : Owner.Transform;
        caller.CallLater(() =>
        {
            if (delayed.Cancelled) return;
            delayed.WasSent = true;
            Send(target, sendEvent);
        }, seconds);
        return delayed;
    }

    /// <summary>
    /// Starts a routine on the machine's object. The routine goes on when the state is left. Through <see cref="MachineSteps"/> it
    /// remembers its visit, so that it cannot finish the action in a later visit.
    /// </summary>
    protected Routine? StartRoutine(IEnumerator steps) =>
        Owner.StartRoutine(Machine == null ? steps : new MachineSteps(this, steps, Visit), Machine);

    /// <summary>
    /// Starts a routine that changes an object over some time. The routine of an earlier state may still change the same object in the same
    /// way. That one ends, so that the two do not work against each other.
    /// </summary>
    protected Routine? StartRoutineFor(EngineObject changed, IEnumerator steps)
    {
        var changes = changed.Remembered<Changes>();
        // A routine that another machine still waits for goes on, because that machine would wait for ever.
        if (changes.TryGetValue(GetType(), out var older) && !older.IsAwaited) older.Routine?.Stop();
        var routine = StartRoutine(steps);
        changes[GetType()] = new(this, Visit, routine);
        return routine;
    }

    /// <summary>Gives the own machine and owner to an action that this action has made: <c>Adopt(new Other { … }).Enter()</c>.</summary>
    protected T Adopt<T>(T action) where T : MachineAction
    {
        action.Machine = Machine;
        action.Owner = Owner;
        return action;
    }

    /// <summary>Returns a fault for <see cref="Check"/> when none of the events is set, and null otherwise.</summary>
    protected static string? SendsNothing(params ReadOnlySpan<string?> events)
    {
        foreach (var e in events)
            if (!string.IsNullOrEmpty(e)) return null;
        return "Action sends no events!";
    }

    /// <summary>Counts the visits of the state.</summary>
    internal int Visit { get; private set; }
    internal void BeginVisit()
    {
        Entered = true;
        Finished = false;
        Failed = false;
        Visit++;
    }
    internal void EndVisit() => Entered = false;

    /// <summary>Runs a step of a routine. If the routine began in an earlier visit, it can no longer finish the action.</summary>
    internal bool Step(IEnumerator steps, int routineVisit)
    {
        // A step may start another routine, whose first step runs at once. The outer step then goes on, and must find the flag as it was.
        var wasInOldRoutine = inOldRoutine;
        inOldRoutine = routineVisit != Visit;
        Machine!.BeginStep();
        try { return steps.MoveNext(); }
        finally
        {
            inOldRoutine = wasInOldRoutine;
            Machine.EndStep();
        }
    }

    /// <summary>The latest routines that change an object over some time, by the class of the action that started them.</summary>
    private sealed class Changes : Dictionary<Type, Change>;

    /// <summary>A routine that changes an object, and the visit of the state in which it began.</summary>
    private sealed record Change(MachineAction Action, int Visit, Routine? Routine)
    {
        public bool IsAwaited => Action.Entered && !Action.Finished && Action.Visit == Visit;
    }
}

/// <summary>An event that is sent after some time, unless it is cancelled.</summary>
public sealed class DelayedEvent
{
    internal bool Cancelled;
    public bool WasSent { get; internal set; }
    public void Cancel() => Cancelled = true;
}

/// <summary>Writes lines to the console that name the machine, the state and the action.</summary>
public readonly struct ActionLog(MachineAction action)
{
    public void Info(string text) => Write(LineKind.Log, text);
    public void Warning(string text) => Write(LineKind.Warning, text);
    public void Error(string text) => Write(LineKind.Error, text);

    public void Write(LineKind kind, string text, string stack = "")
    {
        var machine = action.Machine;
        var where = machine ? $"{machine.SceneObject.Name}: {machine.Name}: {machine.ActiveState}: " : "";
        EngineConsole.Write(kind, $"{where}{action.GetType().Name}: {text}", stack);
    }

    internal void Exception(Exception e) => Write(LineKind.Exception, $"{e.GetType().Name}: {e.Message}", e.StackTrace ?? "");
}

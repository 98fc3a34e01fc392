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
/// Work that is done at once, or each frame when the graph says so, goes into <see cref="RepeatableAction"/>.
/// Plain code may also build one, set <see cref="Owner"/> where it matters, and call <see cref="Enter"/>.
/// </summary>
public abstract class MachineAction
{
    private SceneObject owner = null!;

    /// <summary>Part of a state, not built by plain code.</summary>
    internal bool InGraph;

    /// <summary>The state is being visited, and this action has had its turn to begin.</summary>
    internal bool Entered;

    /// <summary>An error of this visit is logged already.</summary>
    internal bool Failed;

    /// <summary>A routine that began in an earlier visit is running a step.</summary>
    private bool late;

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

    /// <summary>It is called once, before the machine's first state.</summary>
    public virtual void Prepare() { }

    /// <summary>It is called on each visit of the state.</summary>
    public virtual void Enter() { }

    /// <summary>It is called in each frame after that of <see cref="Enter"/>, until the action has finished.</summary>
    public virtual void Update() { }
    public virtual void LateUpdate() { }
    public virtual void FixedUpdate() { }

    /// <summary>It is called when the state is left, also for finished actions.</summary>
    public virtual void Exit() { }

    /// <summary>The moment to build debug windows.</summary>
    public virtual void DebugWindows() { }

    /// <summary>An authoring fault, for the test that loads all files.</summary>
    public virtual string? Check() => null;

    /// <summary>The work is done. Repeated and late calls do nothing.</summary>
    public void Finish()
    {
        var isOutsideVisit = InGraph && !Entered;
        if (Finished || late || isOutsideVisit) return;
        Finished = true;
        if (InGraph) Machine!.ActionFinished();
    }

    /// <summary>Sends an event to the own machine. The code after it still runs.</summary>
    protected void Send(string? sendEvent) => Machine?.RaiseEvent(sendEvent);

    protected void Send(EventTarget? target, string? sendEvent)
    {
        if (target == null || target.IsOwnMachine) Send(sendEvent);
        else if (target.Everywhere) StateMachine.Broadcast(sendEvent);
        else StateMachine.Send(target.Object.IsOwner ? Owner : target.Object.Value, sendEvent, target.Machine);
    }

    /// <summary>The event comes after game seconds, even if the state was left meanwhile.</summary>
    protected DelayedEvent SendLater(EventTarget? target, string? sendEvent, float seconds)
    {
        var delayed = new DelayedEvent();
        Component caller = Machine != null ? Machine : Owner.Transform;
        caller.CallLater(() =>
        {
            if (delayed.Cancelled) return;
            delayed.WasSent = true;
            Send(target, sendEvent);
        }, seconds);
        return delayed;
    }

    /// <summary>Runs on the machine's object and outlives the state.</summary>
    protected Routine? StartRoutine(IEnumerator steps) =>
        Owner.StartRoutine(Machine == null ? steps : new MachineSteps(this, steps), Machine);

    /// <summary>An action built here gets this one's owner and machine: <c>Adopt(new Other { … }).Enter()</c>.</summary>
    protected T Adopt<T>(T action) where T : MachineAction
    {
        action.Machine = Machine;
        action.Owner = Owner;
        return action;
    }

    /// <summary>The fault for <see cref="Check"/> to return when none of the events is set; else null.</summary>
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
    internal bool Step(IEnumerator steps, int begunIn)
    {
        var before = late;
        late = begunIn != Visit;
        Machine!.BeginStep();
        try { return steps.MoveNext(); }
        finally
        {
            late = before;
            Machine.EndStep();
        }
    }
}

/// <summary>An event on its way.</summary>
public sealed class DelayedEvent
{
    internal bool Cancelled;
    public bool WasSent { get; internal set; }
    public void Cancel() => Cancelled = true;
}

/// <summary>Lines that name machine, state and action.</summary>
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

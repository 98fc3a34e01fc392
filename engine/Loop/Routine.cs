using System.Collections;

namespace Kelvo.Engine;

/// <summary>
/// Runs an iterator across frames. The iterator may yield null to wait for the next frame, or a <see cref="Wait"/>, another routine,
/// another iterator, a task, or any object with <see cref="IKeepsWaiting"/>.
/// </summary>
public sealed class Routine
{
    private readonly SceneObject home;
    private readonly Component? owner;
    private readonly string method;
    private readonly Stack<IEnumerator> steps = new();

    /// <summary>What the innermost iterator yielded last.</summary>
    private object? waitsFor;

    /// <summary>The frame number or the time in seconds at which the present <see cref="Wait"/> ends.</summary>
    private double until;

    /// <summary>The first frame in which <see cref="Poll"/> looks whether the present wait is over.</summary>
    private int firstPolledFrame;

    /// <summary>
    /// True while an iterator of this routine runs. An iterator that stops its own routine is disposed of when it has returned.
    /// </summary>
    private bool inside;

    internal Routine(SceneObject home, Component? owner, IEnumerator first)
    {
        this.home = home;
        this.owner = owner;
        // An iterator's class is called "<Method>d__1".
        method = first.GetType().Name;
        steps.Push(first);
    }

    public bool Done { get; private set; }

    internal bool IsOf(string name) => method.StartsWith($"<{name}>", StringComparison.Ordinal);

    public void Stop()
    {
        if (Done) return;
        Done = true;
        home.Forget(this);
        owner?.Forget(this);
        Routines.NoteEnd();
        if (!inside) Dispose();
    }

    internal void Begin()
    {
        Routines.Add(this);
        Advance(isWaitOver: true);
    }

    /// <summary>True when the routine's object or component is about to be destroyed.</summary>
    private bool IsMarked => home.IsMarked || owner is { IsMarked: true };

    internal bool WaitsFor(WaitKind kind) => !Done && !IsMarked && (waitsFor as Wait)?.Kind == kind;

    /// <summary>Called once a frame. Continues the routine when its wait is over.</summary>
    internal void Poll()
    {
        if (!Done && !IsMarked && !inside && Time.FrameCount >= firstPolledFrame) Advance(isWaitOver: false);
    }

    internal void Advance(bool isWaitOver)
    {
        inside = true;
        try
        {
            // The iterators run until one of them has to wait, or until all have ended.
            var waits = !isWaitOver && StillWaits();
            while (!waits && !Done && MoveOn()) waits = BeginWait();
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e, (EngineObject?)owner ?? home);
            Stop();
        }
        inside = false;
        if (Done) Dispose();
    }

    /// <summary>
    /// Runs the innermost iterator until it yields. If it ends without yielding, the iterator around it goes on. Returns whether any of
    /// them has yielded.
    /// </summary>
    private bool MoveOn()
    {
        while (!Done && steps.TryPeek(out var top))
        {
            if (top.MoveNext())
            {
                waitsFor = top.Current;
                return true;
            }
            steps.Pop();
            (top as IDisposable)?.Dispose();
        }
        Stop();
        return false;
    }

    /// <summary>Begins to wait for what the iterator has yielded. Returns false when the routine can go on at once.</summary>
    private bool BeginWait()
    {
        firstPolledFrame = Time.FrameCount + 1;
        switch (waitsFor)
        {
            case IEnumerator inner:
                steps.Push(inner);
                return false;
            case Wait { Kind: WaitKind.Frames } w:
                until = Time.FrameCount + w.Amount;
                return w.Amount > 0;
            case Wait { Kind: WaitKind.Seconds } w:
                until = Time.Now + w.Amount;
                return true;
            case Wait { Kind: WaitKind.RealSeconds } w:
                until = Time.Real + w.Amount;
                return true;
            case Routine r:
                return !r.Done;
            // All other waits last until the next frame at least, even for a task that has already ended.
            default:
                return true;
        }
    }

    private bool StillWaits() => waitsFor switch
    {
        null => false,
        Wait w => w.Kind switch
        {
            WaitKind.Frames => Time.FrameCount < until,
            WaitKind.Seconds => Time.Now < until - Time.RoundingError,
            WaitKind.RealSeconds => Time.Real < until - Time.RoundingError,
            WaitKind.Until => !w.Test!(),
            WaitKind.While => w.Test!(),
            // Routines.Resume ends the waits of all other kinds.
            _ => true,
        },
        Routine r => !r.Done,
        Task t => !t.IsCompleted,
        IKeepsWaiting k => k.KeepWaiting,
        _ => false,
    };

    private void Dispose()
    {
        while (steps.TryPop(out var top))
        {
            try { (top as IDisposable)?.Dispose(); }
            catch (Exception e) { EngineConsole.Exception(e, (EngineObject?)owner ?? home); }
        }
    }
}

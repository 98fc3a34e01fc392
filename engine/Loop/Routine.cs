using System.Collections;

namespace Kelvo.Engine;

/// <summary>
/// An iterator that runs across frames. It may yield: nothing (next frame), a <see cref="Wait"/>, another routine,
/// an iterator, a task, or anything with <see cref="IKeepsWaiting"/>.
/// </summary>
public sealed class Routine
{
    private readonly SceneObject home;
    private readonly Component? owner;
    private readonly string method;
    private readonly Stack<IEnumerator> steps = new();

    /// <summary>What the innermost iterator yielded last.</summary>
    private object? waitsFor;

    /// <summary>The frame or second at which a <see cref="Wait"/> ends, on the clock of its kind.</summary>
    private double until;
    private int earliestFrame;

    /// <summary>An iterator is running. It can only be disposed of afterwards, also when it stops its own routine.</summary>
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
        Advance();
    }

    /// <summary>It belongs to something that is about to be destroyed.</summary>
    private bool IsMarked => home.IsMarked || owner is { IsMarked: true };

    internal bool WaitsFor(WaitKind kind) => !Done && !IsMarked && (waitsFor as Wait)?.Kind == kind;

    /// <summary>It is called once a frame, and goes on when the wait is over.</summary>
    internal void Poll()
    {
        if (!Done && !IsMarked && !inside && Time.FrameCount >= earliestFrame) Advance(mayStillWait: true);
    }

    internal void Advance(bool mayStillWait = false)
    {
        inside = true;
        try
        {
            var waits = mayStillWait && StillWaits();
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

    /// <summary>Runs the innermost iterator to its next wait; false when all are over.</summary>
    private bool MoveOn()
    {
        while (steps.TryPeek(out var top))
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

    /// <summary>Returns false when there is nothing to wait for.</summary>
    private bool BeginWait()
    {
        // A routine started early in a frame is polled in that same frame, which must not count as the next one.
        earliestFrame = Time.FrameCount + 1;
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
            // Anything else is asked from the next frame on, even a task that is over.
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
            WaitKind.Seconds => Time.Now < until - Time.Epsilon,
            WaitKind.RealSeconds => Time.Real < until - Time.Epsilon,
            WaitKind.Until => !w.Test!(),
            WaitKind.While => w.Test!(),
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

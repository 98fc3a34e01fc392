using System.Collections.Concurrent;

namespace Kelvo.Engine;

/// <summary>Runs work from other threads, and the code after an <c>await</c>, on the main thread once a frame.</summary>
public sealed class MainThread : SynchronizationContext
{
    private static readonly ConcurrentQueue<Job> Posted = new();
    private static readonly List<(double time, bool real, TaskCompletionSource done)> Delays = [];
    private static int thread = Environment.CurrentManagedThreadId;

    static MainThread() => Statics.OnReset(() =>
    {
        // The jobs are dropped, but a thread that waits in Send must go on.
        while (Posted.TryDequeue(out var job)) job.Done?.Set();
        lock (Delays) Delays.Clear();
    });

    private readonly record struct Job(SendOrPostCallback Call, object? State, ManualResetEventSlim? Done = null);

    public static bool IsCurrent => Environment.CurrentManagedThreadId == thread;

    public static void Run(Action action) => Posted.Enqueue(new(CallAction, action));

    /// <summary>Waits for game seconds or real seconds. Both come from <see cref="Time"/>, so a test can let them pass at once.</summary>
    public static Task Delay(float seconds, bool real = false)
    {
        // Without this option, the code after the await could run inside SetResult, in the middle of the method Work.
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        var end = Now(real) + seconds;
        lock (Delays) Delays.Add((end, real, done));
        return done.Task;
    }

    public override void Post(SendOrPostCallback call, object? state) => Posted.Enqueue(new(call, state));

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (IsCurrent)
        {
            call(state);
            return;
        }
        using var done = new ManualResetEventSlim();
        Posted.Enqueue(new(call, state, done));
        done.Wait();
    }

    /// <summary>Makes the calling thread the main thread.</summary>
    internal static void Adopt()
    {
        thread = Environment.CurrentManagedThreadId;
        if (Current is not MainThread) SetSynchronizationContext(new MainThread());
    }

    private static void CallAction(object? action) => ((Action)action!)();

    private static double Now(bool real) => real ? Time.Real : Time.Now;

    /// <summary>Removes and returns a delay that has ended; null when there is none.</summary>
    private static TaskCompletionSource? NextDelay()
    {
        lock (Delays)
        {
            var place = Delays.FindIndex(static d => Now(d.real) >= d.time - Time.RoundingError);
            if (place < 0) return null;
            var over = Delays[place].done;
            Delays.RemoveAt(place);
            return over;
        }
    }

    internal static void Work()
    {
        while (NextDelay() is { } over) over.SetResult();
        // Only the work that is waiting now is done. Whatever it posts waits for the next frame.
        var count = Posted.Count;
        for (var i = 0; i < count && Posted.TryDequeue(out var job); i++)
        {
            try { job.Call(job.State); }
            catch (Exception e) { EngineConsole.Exception(e); }
            finally { job.Done?.Set(); }
        }
    }
}

namespace Kelvo.Engine;

/// <summary>
/// Saves data soon after it has changed. Another thread writes the file, so that no frame is late. When the game pauses or ends, the data
/// is saved at once. Only the main thread may use this class.
/// </summary>
/// <param name="snapshot">Copies the data and returns an action that writes the copy. That action runs on another thread.</param>
/// <param name="failed">Called when a save fails, but not again for each failed retry.</param>
public sealed class AutoSave(Func<Action> snapshot, Action<Exception>? failed = null)
{
    private const double GatherSeconds = 0.5, RetrySeconds = 1;

    private static readonly List<AutoSave> Savers = [];

    private Task<Exception?>? writing;

    /// <summary>The real time at which the changes are to be written; null when there are none.</summary>
    private double? due;
    private bool isFailing;

    static AutoSave() => Statics.OnReset(() =>
    {
        // A reset ends a test. Changes that no thread is writing yet are no longer needed then.
        foreach (var saver in Savers) saver.writing?.Wait();
        Savers.Clear();
    });

    /// <summary>For data that needs no copy, because the other thread may read it at any time.</summary>
    public AutoSave(Action write) : this(() => write) { }

    public void Changed()
    {
        due ??= Time.Real + GatherSeconds;
        if (!Savers.Contains(this)) Savers.Add(this);
    }

    /// <summary>Saves all changes before it returns. Returns false when they cannot be saved.</summary>
    public bool Now()
    {
        // If the write that ends here has failed, EndWriting sets "due" again.
        EndWriting();
        if (due == null) return true;
        due = null;
        Conclude(Try(snapshot()));
        return !isFailing;
    }

    // A save runs code of its owner, which may add another saver to the list. A foreach would then throw.
    internal static void All()
    {
        for (var i = 0; i < Savers.Count; i++) Savers[i].Now();
    }

    internal static void NextFrame()
    {
        for (var i = 0; i < Savers.Count; i++) Savers[i].WriteWhenDue();
    }

    private void WriteWhenDue()
    {
        if (writing is { IsCompleted: false }) return;
        EndWriting();
        if (Time.Real >= due) BeginWriting();
    }

    private void BeginWriting()
    {
        due = null;
        var write = snapshot();
        // Writing gets a thread of its own, because the thread pool may be busy with loading a scene.
        writing = Task.Factory.StartNew(() => Try(write), default, TaskCreationOptions.LongRunning, TaskScheduler.Default);
    }

    /// <summary>Waits for the thread that writes, if there is one.</summary>
    private void EndWriting()
    {
        if (writing is not { } task) return;
        writing = null;
        Conclude(task.Result);
    }

    private void Conclude(Exception? error)
    {
        var wasFailing = isFailing;
        isFailing = error != null;
        if (error == null) return;
        due ??= Time.Real + RetrySeconds;
        if (!wasFailing) failed?.Invoke(error);
    }

    private static Exception? Try(Action write)
    {
        try { write(); }
        catch (Exception e) { return e; }
        return null;
    }
}

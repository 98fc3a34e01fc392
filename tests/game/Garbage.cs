namespace JollyDish.Tests;

internal static class Garbage
{
    /// <summary>The bytes that this thread allocates for some work, which may run twice.</summary>
    public static long Of(Action work)
    {
        try { return Measure(work); }
        // Now and then the runtime collects of its own accord, which spoils the count; work that collects fails again.
        catch (InvalidOperationException e) when (e.Message.Contains("NoGCRegion")) { return Measure(work); }
    }

    private static long Measure(Action work)
    {
        // A collection in the background counts the free rest of this thread's buffer as used.
        Assert.True(GC.TryStartNoGCRegion(50_000_000));
        var before = GC.GetAllocatedBytesForCurrentThread();
        work();
        var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        GC.EndNoGCRegion();
        return bytes;
    }
}

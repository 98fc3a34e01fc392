namespace JollyDish.Tests;

internal static class Garbage
{
    /// <summary>The bytes that this thread allocates for some work.</summary>
    public static long Of(Action work)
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

namespace JollyDish.Tests;

/// <summary>Garbage makes a frame stutter now and then, and what a scene leaves behind ends a long afternoon early.</summary>
public sealed class SteadyFrameTests : GameTest
{
    [Fact]
    public void A_steady_frame_makes_no_garbage()
    {
        Host.Load("MEADOW");
        Host.Step(300);
        var before = GC.GetAllocatedBytesForCurrentThread();
        Host.Step(600);
        var bytes = GC.GetAllocatedBytesForCurrentThread() - before;
        Assert.True(bytes < 2000, $"{bytes} bytes in 600 frames");
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Changing_scenes_leaves_nothing_behind()
    {
        for (var i = 0; i < 20; i++) Host.Load("MEADOW");
        var before = GC.GetTotalMemory(forceFullCollection: true);
        for (var i = 0; i < 200; i++) Host.Load("MEADOW");
        var growth = GC.GetTotalMemory(forceFullCollection: true) - before;
        Assert.True(growth < 200_000, $"{growth} bytes after 200 scenes");
    }
}

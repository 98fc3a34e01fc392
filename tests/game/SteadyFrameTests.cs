using Kelvo.Engine;

namespace JollyDish.Tests;

/// <summary>Garbage makes a frame stutter now and then, and what a scene leaves behind ends a long afternoon early.</summary>
public class SteadyFrameTests
{
    public SteadyFrameTests() => TypeRegistry.Register(System.Reflection.Assembly.Load("JollyDish"));

    [Fact]
    public void A_steady_frame_makes_no_garbage()
    {
        using var host = new HeadlessHost();
        host.Load("MEADOW");
        host.Step(300);
        // What an earlier test left behind may still arrive once, but not three times.
        var bytes = Enumerable.Range(0, 3).Min(_ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            host.Step(200);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        });
        Assert.True(bytes < 700, $"{bytes} bytes in 200 frames");
        Assert.Empty(host.Errors);
    }

    [Fact]
    public void Changing_scenes_leaves_nothing_behind()
    {
        using var host = new HeadlessHost();
        for (var i = 0; i < 20; i++) host.Load("MEADOW");
        var before = GC.GetTotalMemory(forceFullCollection: true);
        for (var i = 0; i < 200; i++) host.Load("MEADOW");
        var growth = GC.GetTotalMemory(forceFullCollection: true) - before;
        Assert.True(growth < 200_000, $"{growth} bytes after 200 scenes");
    }
}

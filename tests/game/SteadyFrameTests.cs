using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace JollyDish.Tests;

/// <summary>Garbage makes a frame stutter now and then, and what a scene leaves behind ends a long afternoon early.</summary>
public sealed class SteadyFrameTests : GameTest
{
    [Fact]
    public void A_steady_frame_makes_no_garbage()
    {
        Host.Load("MEADOW");
        var frame = new SceneObject("Frame");
        frame.AddComponent<RoundRectMesh>(r => r.roundRect.fitToChildren = true);
        EngineObject.Clone(Search.First<Picture>()!.SceneObject, frame);
        new SceneObject("Pipes").AddComponent<Kelvo.ToolKit.Pipes.PipeFigure>(figure => figure.letter = "A");
        Effects.EffectTests.Plane(50, Effects.EffectTests.Square(10, 10, parent: Effects.EffectTests.Glow().SceneObject), 2);
        Host.Step(300);
        Assert.Equal(0, Garbage.Of(() => Host.Step(600)));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Changing_scenes_leaves_nothing_behind()
    {
        for (var i = 0; i < 20; i++) Host.Load("MEADOW");
        // A table that earlier tests have filled may double once; a leak shows in both rounds.
        var growth = Math.Min(Growth(), Growth());
        Assert.True(growth < 200_000, $"{growth} bytes after 200 scenes");

        long Growth()
        {
            var before = GC.GetTotalMemory(forceFullCollection: true);
            for (var i = 0; i < 200; i++) Host.Load("MEADOW");
            return GC.GetTotalMemory(forceFullCollection: true) - before;
        }
    }
}

/*
 * Measures what running scenes allocate and what changing scenes leaves in memory. The garbage
 * tests set up a scene, run it long enough for first-time allocations to be over, and then expect
 * Garbage.Of to count zero bytes for further frames. The work they hand over may run twice, so it
 * must bear repetition. The last test compares the whole heap before and after many scene changes.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.Meshes;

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
        new SceneObject("Pond").AddComponent<Water>();
        Effects.EffectTests.Plane(50, Effects.EffectTests.Square(10, 10, parent: Effects.EffectTests.Glow().SceneObject), 2);
        Host.Step(300);
        Assert.Equal(0, Garbage.Of(() => Host.Step(600)));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void A_resting_finger_makes_no_garbage()
    {
        Host.Load("MEADOW");
        new SceneObject("Input").AddComponent<InputMT>();
        InputMT.trackingMode = TrackingMode.Last;
        Host.TouchDown(1, new(300, 300));
        Host.Step(300);
        // Without a held finger the measurement below would pass and prove nothing.
        Assert.True(InputMT.GetMouseButton(0));
        Assert.Equal(0, Garbage.Of(() => Host.Step(60)));
    }

    [Fact]
    public void A_tapped_thing_makes_no_garbage_while_it_moves()
    {
        var bell = new SceneObject("Bell").Transform;
        var ball = new SceneObject("Ball").Transform;
        // Earlier taps take the first-time allocations. The last is followed by only five frames,
        // so that the measured ones fall within the movement.
        for (var tap = 0; tap < 3; tap++)
        {
            Host.StepSeconds(1);
            bell.Wobble();
            ball.Bounce();
            Host.Step(5);
        }
        Assert.Equal(0, Garbage.Of(() => Host.Step(10)));
    }

    /// <summary>
    /// One case moves food with a body at constant size, the other food without a body whose size
    /// changes: 0.2 * 0.2 gives a scale from 0.96 to 1.04.
    /// </summary>
    [Theory]
    [InlineData(false, 0.2f)]
    [InlineData(true, 0)]
    public void A_trigger_makes_no_garbage(bool withBody, float swell)
    {
        var trigger = new SceneObject("Mouth").AddComponent<BoxCollider2D>(box =>
        {
            box.Size = new(200, 200);
            box.IsTrigger = true;
        });
        var food = new SceneObject("Food");
        food.AddComponent<BoxCollider2D>(box => box.Size = new(50, 50));
        food.AddComponent<CircleCollider2D>(circle => circle.Radius = 30);
        if (withBody) food.AddComponent<Body>(body =>
        {
            body.GravityScale = 0;
            body.AngularVelocity = 90;
        });
        var stays = 0;
        trigger.Stays += _ => stays++;
        void Play()
        {
            // Play runs two or three times, and the range below holds for a single run.
            stays = 0;
            for (var frame = 0; frame < 120; frame++)
            {
                // In 120 frames the angle reaches about 12 radians, nearly two full swings.
                var wave = MathF.Sin(frame * 0.1f);
                food.Transform.Position = new(40 * wave, 0, 0);
                food.Transform.EulerAngles = new(0, 0, 20 * wave);
                food.Transform.LocalScale = Vector3.One * (1 + 0.2f * swell * wave);
                Host.Step();
            }
        }
        // The first run is not measured, as it may allocate what later runs reuse.
        Play();
        Assert.Equal(0, Garbage.Of(Play));
        // This shows that the trigger kept reporting during the measured run.
        Assert.InRange(stays, 198, 202);
    }

    [Fact]
    public void Changing_scenes_leaves_nothing_behind()
    {
        // Spread over the 200 scenes of a round, this allows 1,000 bytes a scene.
        const int limit = 200_000;
        // These loads fill caches before the first measurement.
        for (var i = 0; i < 20; i++) Host.Load("MEADOW");
        // Starting at the maximum lets the first round run. The smallest growth counts: 900,000
        // bytes and then 50,000 end the loop after two rounds and pass.
        var growth = long.MaxValue;
        // A table that earlier tests have filled may double, and a thread of theirs may still load something. A leak shows in every round.
        for (var round = 0; round < 6 && growth >= limit; round++) growth = Math.Min(growth, Growth());
        Assert.True(growth < limit, $"{growth} bytes after 200 scenes");

        // Collecting fully at both ends leaves only memory that is still referenced in the
        // difference, which can be negative.
        long Growth()
        {
            var before = GC.GetTotalMemory(forceFullCollection: true);
            for (var i = 0; i < 200; i++) Host.Load("MEADOW");
            return GC.GetTotalMemory(forceFullCollection: true) - before;
        }
    }
}

/*
 * Plays at random with keys and up to five fingers, then checks that the game still responds and
 * has logged nothing unwanted. One test drums and then presses the back key until AtStart holds;
 * the other presses and releases fingers independently, then reloads the start screen and starts
 * the game.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.Shell;

/// <summary>A child drums on glass and keys with all fingers. Nothing breaks, and a parent finds back to the start.</summary>
public sealed class DrummingTests() : GameTest(1280, 800)
{
    private static readonly Keys[] Keyboard = [Keys.Escape, Keys.Enter, Keys.Left, Keys.Right, Keys.Up, Keys.Down];
    /// <summary>
    /// The fixed seed repeats the same sequence in each run, so a failure can be reproduced. Adding
    /// or removing a call to random changes all later input.
    /// </summary>
    private readonly Random random = new(5);

    [Fact]
    public void Whatever_is_touched_the_back_key_leads_to_the_start_screen()
    {
        StartGame(Scenes.PathOf(0));
        Host.StepSeconds(1);
        for (var i = 0; i < 400; i++)
        {
            if (random.Next(4) == 0) Host.Tap(Keyboard[random.Next(Keyboard.Length)]);
            else Drum(fingers: random.Next(1, 6));
            Host.Step(random.Next(1, 50));
        }

        // Stops as soon as the start screen is reached and allows at most eight presses, 1.5
        // seconds apart.
        for (var i = 0; i < 8 && !AtStart; i++)
        {
            Host.Tap(Keys.Escape);
            Host.StepSeconds(1.5f);
        }
        Assert.True(AtStart);
        AssertSilent();
    }

    [Fact]
    public void Five_fingers_at_once_break_nothing_and_play_still_plays()
    {
        var held = new bool[5];
        StartGame("Platform_MainScreen");
        for (var i = 0; i < 1000; i++)
        {
            var finger = random.Next(held.Length);
            var things = Search.All<Collider>();
            // Two of three touches aim at a collider, and the rest, or all if there is none, at
            // any pixel.
            var at = random.Next(3) > 0 && things.Length > 0
                ? Host.PixelOf(things[random.Next(things.Length)].SceneObject)
                : new(random.Next(Screen.Width), random.Next(Screen.Height));
            if (held[finger]) Host.TouchUp(finger, at);
            else Host.TouchDown(finger, at);
            held[finger] ^= true;
            // May be zero frames, so several fingers can change within one frame.
            Host.Step(random.Next(12));
        }
        // Fingers still down would otherwise reach into the check that follows.
        for (var finger = 0; finger < held.Length; finger++)
            if (held[finger]) Host.TouchUp(finger, default);

        Host.Load("Platform_MainScreen");
        Host.StepSeconds(1);
        Host.Tap(640, 400);
        Host.StepUntil(() => Scenes.Active!.Name != "Platform_MainScreen", limit: 80);
        AssertSilent();
    }

    private static bool AtStart => Scenes.Active!.Name == "Platform_MainScreen" && Context.Resolve<IViewState>().CurrentView == null;

    /// <summary>
    /// Fingers are lifted at new random places, so most touches are drags rather than taps.
    /// </summary>
    private void Drum(int fingers)
    {
        for (var finger = 1; finger <= fingers; finger++)
            Host.TouchDown(finger, new(random.Next(Screen.Width), random.Next(Screen.Height)));
        Host.Step(random.Next(1, 8));
        for (var finger = 1; finger <= fingers; finger++) Host.TouchUp(finger, new(random.Next(Screen.Width), random.Next(Screen.Height)));
    }
}

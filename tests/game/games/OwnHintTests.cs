/*
 * Checks the hints that games give by themselves: a hand, a repeated line or a hero who shows the
 * move. The tests start a game, set the parents' switch through HelpHandState, play to a state
 * where the child should act, and then let time pass. TimesHeard turns that time into a number of
 * repeats.
 */
using Kelvo.ToolKit.FoodMap;

namespace JollyDish.Tests.Games;

/// <summary>Some games show the child what to do in a way of their own, and not with the hint hand.</summary>
public sealed class OwnHintTests : GameTest
{
    private const string CutPizza = "repeat until Pizza in Ask\n include shared/pizza.play\n end";

    [Theory]
    [InlineData("PICCA", CutPizza, true)]
    [InlineData("PICCA", CutPizza, false)]
    [InlineData("CAKE", "wait Game in Ready|Wait", true)]
    [InlineData("CAKE", "wait Game in Ready|Wait", false)]
    public void The_hand_comes_only_while_the_parents_allow_hints(string scene, string untilStroke, bool allowed)
    {
        StartGame(scene);
        HelpHandState.Set(allowed);
        // The hand is judged by the alpha of its material, so it has to be fully opaque or fully
        // clear 0.6 seconds after the state is reached.
        var alpha = allowed ? 1 : 0;
        PlayToEnd($"{untilStroke}\n wait 0.6\n expect Guide.MeshRenderer.SharedMaterial.Color.a = {alpha}");
    }

    /// <summary>No hand comes when the parents have switched hints off, nor in some games while the child holds a thing.</summary>
    [Theory]
    [InlineData("COUNT_TO_5", false, "wait Game in Few", "GIVE")]
    [InlineData("TRACING", false, "wait Game in Trace", "WRITE")]
    [InlineData("COUNT_TO_5", true, "wait Game in Few\n wait 4\n press Game$next\n move @0,0", "GIVE")]
    [InlineData("SANDWICH", true, "wait Game in Ask\n wait 4\n press Game$wanted\n move @0,300", "FIND")]
    public void The_voice_repeats_the_task_to_a_child_who_waits_without_the_hand(string scene, bool allowed, string start, string line)
    {
        StartGame(scene);
        HelpHandState.Set(allowed);
        PlayToEnd($"{start}\n wait 6");
        // Counting starts after the 6 seconds of the script, so the first telling of the task is
        // left out and only the reminders count.
        Assert.InRange(TimesHeard(line, seconds: 40), 2, 3);
    }

    /// <summary>
    /// After three minutes without a touch a whole minute must pass without the line. One tap on
    /// the teapot, which is no answer, is enough to bring the reminders back.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void The_voice_falls_silent_while_nobody_plays(bool allowed)
    {
        StartGame("COUNT_TO_5");
        HelpHandState.Set(allowed);
        PlayToEnd("wait Game in Few\n wait 180");
        Assert.Equal(0, TimesHeard("GIVE", seconds: 60));
        PlayToEnd("tap Teapot");
        Assert.InRange(TimesHeard("GIVE", seconds: 60), 2, 5);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void The_hero_demonstrates_shots_only_while_the_parents_allow_hints(bool allowed)
    {
        StartGame("SUPERHERO");
        HelpHandState.Set(allowed);
        PlayToEnd("wait Hero in Aim\n wait 5");
        // The demonstration is seen by the hero's tilt, which stays at zero without it.
        Assert.Equal(allowed, Host.Find("Hero").Transform.EulerAngles.z > 0);
    }

    /// <summary>
    /// Counts the frames in which the line begins, over 60 steps a second. A line that already
    /// sounds at the start is not counted, and one that goes on for many frames counts once.
    /// </summary>
    private int TimesHeard(string line, int seconds)
    {
        var times = 0;
        var wasHeard = Host.Hears(line);
        for (var i = 0; i < seconds * 60; i++)
        {
            Host.Step();
            var isHeard = Host.Hears(line);
            if (isHeard && !wasHeard) times++;
            wasHeard = isHeard;
        }
        return times;
    }
}

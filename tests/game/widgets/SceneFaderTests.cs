/*
 * Checks that SceneFader covers the screen, loads the scene asked for once and takes the sounds
 * down with it. The tests call LoadScene in awkward moments, such as during a pause, before the
 * fader has started or twice in a row, and step the host until the scene is active. One more test
 * covers the timing of VnRoutineHelper's waits.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.App;

public sealed class SceneFaderTests : GameTest
{
    /// <summary>
    /// LoadScene takes an index into this list, so 0 is MEADOW and 1 is TEXT.
    /// </summary>
    public SceneFaderTests() => Scenes.SetBuildList(["MEADOW", "TEXT"]);

    [Fact]
    public void A_fade_out_loads_once_also_when_asked_twice_and_time_stands_still()
    {
        var loads = 0;
        Scenes.Loaded += (_, _) => loads++;
        var fader = new SceneObject("Fader").AddComponent<SceneFader>();
        Host.Step(20);
        Assert.Equal(0, fader.direction);
        Time.Scale = 0;
        fader.LoadScene(1);
        Host.Step(3);
        // Comes while the first fade is running and must neither change its target nor cause a
        // second load; the 30 frames further down give such a load time to show.
        fader.LoadScene(-1);
        Host.StepUntil(() => Scenes.Active?.Name == "TEXT");
        Host.Step(30);
        Assert.Equal(1, loads);
    }

    [Fact]
    public void A_fade_that_begins_in_a_pause_runs_on_after_it()
    {
        var fader = new SceneObject("Fader").AddComponent<SceneFader>();
        Time.Scale = 0;
        Host.StepSeconds(5);
        fader.LoadScene(1);
        Host.Step(3);
        Time.Scale = 1;
        Host.StepUntil(() => Scenes.Active?.Name == "TEXT", limit: 15);
    }

    [Fact]
    public void A_fader_that_is_called_before_its_start_loads_the_scene_that_was_asked_for()
    {
        // No frame passes between adding the fader and the call, so its start must not overwrite
        // the request.
        new SceneObject("Fader").AddComponent<SceneFader>().LoadScene(0);
        Host.StepUntil(() => Scenes.Active?.Name == "MEADOW", limit: 20);
    }

    [Fact]
    public void After_a_clean_up_the_fader_still_covers_the_scene()
    {
        var fader = new SceneObject("Fader").AddComponent<SceneFader>();
        Host.Step(20);
        // The clean-up may drop assets that nothing uses, and the material must exist again or
        // still when the fade begins.
        RuntimeAssets.GCCollect();
        Host.Step();
        fader.LoadScene(1);
        Host.Step();
        Assert.True(fader.flash_material);
    }

    [Fact]
    public void All_sounds_fade_out_with_the_scene_also_those_that_begin_meanwhile()
    {
        var fader = new SceneObject("Fader").AddComponent<SceneFader>(f => f.flash_duration = 1);
        Host.StepSeconds(2);
        var early = Audio.PlaySound(Clip(9))!;
        fader.LoadScene(1);
        Host.StepSeconds(0.5f);
        Assert.Equal(0.5f, early.volume, 0.05f);
        // Begins halfway through the one-second fade, and must reach silence together with the
        // early sound.
        var late = Audio.PlaySound(Clip(9))!;
        Host.StepUntil(() => Scenes.Active?.Name == "TEXT");
        Assert.Equal(0, early.volume, 0.05f);
        Assert.Equal(0, late.volume, 0.05f);
    }

    [Fact]
    public void Waits_call_back_at_once_or_a_frame_later()
    {
        List<int> called = [];
        VnRoutineHelper.StartRoutine(VnRoutineHelper.WaitThenCallback(0, () => called.Add(0)));
        Assert.Equal([0], called);
        VnRoutineHelper.StartRoutine(VnRoutineHelper.WaitThenCallback(1, () => called.Add(1)));
        // A wait of 0 has called back inside StartRoutine, while a wait of 1 needs the next frame.
        Assert.Equal([0], called);
        Host.Step();
        Assert.Equal([0, 1], called);
    }
}

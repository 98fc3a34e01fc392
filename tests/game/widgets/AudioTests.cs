/*
 * Checks how sounds are started, found and ended, through Audio for plain sounds and through
 * VnAudioHelper for the click and for single clips under the camera. Each test starts a sound,
 * moves the host's clock on and looks at what remains. An ended sound is a destroyed object, so
 * Assert.True(sound) and Assert.False(sound) ask whether it still exists.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class AudioTests : GameTest
{
    [Theory]
    [InlineData(4, true, 0.5f)]
    [InlineData(-1, true, -2)]
    [InlineData(0, true, 1)]
    [InlineData(3, false, 3)]
    public void A_speed_or_a_duration_sets_the_pitch(float speed, bool isTime, float pitch)
    {
        var sound = Audio.PlaySound(Clip(2), speed: speed, speed_is_time: isTime)!;
        Assert.Equal(pitch, sound.pitch);
        Assert.Equal(pitch < 0 ? 1.999f : 0, sound.time, 0.0001f);
        // The two-second clip lasts 2 / |pitch| seconds, so with pitch 0.5 the sound must exist at
        // 3.9 s and be gone at 4.1 s.
        Host.StepSeconds(2 / Math.Abs(pitch) - 0.1f);
        Assert.True(sound);
        Host.StepSeconds(0.2f);
        Assert.False(sound);
    }

    [Fact]
    public void Sounds_are_found_by_path_started_anywhere_and_ended_by_name()
    {
        var cheer = Audio.PlaySound("en/CHEER_1", time_start: 0.25f, group_name: "voice_main")!;
        Assert.Equal(("CHEER_1", "voice_main"), (cheer.name, cheer.group.name));
        Assert.Equal(0.25f, cheer.time, 0.001f);
        Assert.Equal("sfx", Audio.PlaySound("en/CHEER_1", group_name: "")!.group.name);
        Assert.Null(Audio.PlaySound("no such clip"));
        Assert.Null(Audio.PlaySound((AudioClip?)null));

        Audio.AbortSound("CHEER_1");
        Assert.Null(Audio.FindSound("CHEER_1"));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void There_is_one_click_that_outlives_scenes_and_starts_anew_each_time()
    {
        VnAudioHelper.Click();
        var click = Search.Find("_auto_AudioClick")!.GetComponent<AudioSource>()!;
        Assert.Equal("SingleClick", click.Clip!.Name);
        Host.Step(2);
        VnAudioHelper.Click(0.5f);
        Assert.Equal((true, 0, 0.5f), (click.Playing, click.Sample, click.Volume));
        Assert.Single(Search.All<AudioSource>());
        Assert.True(Scenes.IsKept(click.SceneObject));

        // With the kept object gone, the next click must play through a source found under the
        // same name, here one made by the test.
        EngineObject.DestroyNow(click.SceneObject);
        var own = new SceneObject("_auto_AudioClick").AddComponent<AudioSource>();
        own.Clip = Clip(1);
        VnAudioHelper.Click();
        Assert.True(own.Playing);
    }

    [Theory]
    [InlineData(2, 0.7f)]
    [InlineData(-2, 0.7f)]
    [InlineData(0, 1.2f)]
    public void A_single_clip_goes_when_it_has_played(float speed, float seconds)
    {
        // No camera exists yet, and Play then gives null instead of a source.
        Assert.Null(VnAudioHelper.Play(Clip(1)));
        AddCamera();
        var source = VnAudioHelper.Play(Clip(1), speed: speed)!;
        Assert.Equal(("_auto_audio_clip", "Camera", "menus"), (source.Name, source.Transform.Parent!.Name, source.Group?.Name));
        // At speed 2 or -2 the one-second clip needs 0.5 s; its source is still there at 0.6 s and
        // gone at 0.8 s.
        Host.StepSeconds(seconds - 0.1f);
        Assert.True(source);
        Host.StepSeconds(0.2f);
        Assert.False(source);
    }
}

/*
 * Checks the sound services above the engine's AudioSource: one-off, looping and delayed sounds of
 * AudioService, sounds tied to animator states, the user's volumes in SoundState, and music bound
 * to a scene. Most checks look at which sources play after Host has moved the time on. SoundState
 * links three places, the stored settings, the Audio volumes and the mixer levels, and applies the
 * stored values a moment after it is created, so tests wait before they read them.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class AudioServiceTests : GameTest
{
    /// <summary>
    /// Names of the playing sources. The service names its objects "audio:" and the last part of
    /// the clip's path.
    /// </summary>
    private static string[] Playing => [.. Search.All<AudioSource>().Where(s => s.Playing).Select(s => s.Name)];

    /// <summary>
    /// The 2-second clip lasts 2 / 0.5 = 4 seconds at half speed and 1 second backwards at double
    /// speed. Speed 0 plays as speed 1 and does not hang on forever.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 4)]
    [InlineData(-2, 1)]
    [InlineData(0, 2)]
    public void A_shell_sound_has_an_object_for_as_long_as_it_plays(float speed, float seconds)
    {
        var source = AudioService.PlayAudio(Clip(2, "hello"), speed)!;
        Assert.Equal("audio:hello", source.Name);
        Host.StepSeconds(seconds - 0.1f);
        Assert.True(source);
        Host.StepSeconds(0.2f);
        Assert.False(source);
    }

    [Fact]
    public void A_registered_loop_plays_on_until_it_is_stopped_by_its_path()
    {
        const string path = "Sounds/Music/START";
        var music = AudioService.PlayAudio(path, loop: true)!;
        AudioService.RegisterAudioSource(path, music);
        Host.StepSeconds(60);
        Assert.True(music.Playing);
        Assert.Equal("music", music.Group!.Name);

        AudioService.StopAudio(path);
        // Stopping a path that is no longer registered must do nothing.
        AudioService.StopAudio(path);
        Host.Step();
        Assert.False(music);
        // Stopping removes the source but leaves the object that carried it.
        Assert.NotNull(Search.Find("audio:START"));
        Assert.Null(AudioService.PlayAudio("no such sound"));
    }

    [Fact]
    public void A_delayed_sound_comes_from_the_sounds_folder()
    {
        // The bare name is looked up under Sounds. The unknown name beside it must not keep this
        // one from playing.
        AudioService.DelayedPlayAudio(1.5f, "POP");
        AudioService.DelayedPlayAudio(1.5f, "no such sound");
        Host.StepSeconds(1.4f);
        Assert.Empty(Playing);
        Host.StepSeconds(0.15f);
        Assert.Equal(["audio:POP"], Playing);
    }

    [Fact]
    public void An_animator_sounds_when_it_enters_and_leaves_a_state()
    {
        var sounds = new AudioPlayerStateBehaviour { EnterClipPaths = ["Sounds/POP", "", "Sounds/OPEN"], ExitClipPaths = ["Sounds/CLOSE"] };
        var animator = new SceneObject("Hero").AddComponent<Animator>(a => a.Plan = new()
        {
            States = { ["Idle"] = new(), ["Wave"] = new() { Behaviours = [sounds] } },
        });
        // The animator starts in Idle, so the sounds of Wave wait until that state is entered.
        Assert.Empty(Playing);
        animator.Play("Wave");
        Assert.Equal(["audio:POP", "audio:OPEN"], Playing);
        animator.Play("Idle");
        // The sounds from entering may still be running, so the list is searched for this one and
        // not compared as a whole.
        Assert.Contains("audio:CLOSE", Playing);
    }

    [Fact]
    public void The_users_volumes_reach_groups_and_mixer_and_outlast_the_run()
    {
        var state = new SoundState();
        // This level is overwritten shortly after creation, when the volumes are applied: at
        // volume 1 both mixer values are back at 0.
        state.MusicMixerValue = -7;
        Host.StepSeconds(0.15f);
        Assert.Equal((1, 1, 0, 0), (state.MusicVolume, Audio.MusicVolume, state.MusicMixerValue, state.SoundMixerValue));

        List<float> heard = [];
        // The handler notes the volumes as it finds them, which proves that the group and the
        // mixer are already up to date when the event is raised.
        state.OnMusicVolumeChange += (sender, volume) => heard.AddRange([volume, Audio.MusicVolume, ((SoundState)sender!).MusicMixerValue]);
        state.MusicVolume = 0.25f;
        state.SoundVolume = 0.5f;
        // The level runs evenly from -80 at volume 0 to 0 at volume 1: 0.25 * 80 - 80 = -60, and
        // 0.5 gives -40.
        Assert.Equal([0.25f, 0.25f, -60], heard);
        Assert.Equal(-40, state.SoundMixerValue);
        Settings.Save();

        Host.Restart();
        // Creating the state is enough to bring the saved volumes back into Audio.
        _ = new SoundState();
        Assert.Equal((0.25f, 0.5f), (Audio.MusicVolume, Audio.SoundVolume));
    }

    [Fact]
    public void Ten_steps_down_lead_to_silence()
    {
        var state = new SoundState();
        // A float cannot hold 0.1 exactly, so ten subtractions may leave a tiny remainder. The
        // volumes must still end at exactly 0 and the levels at -80.
        for (var step = 0; step < 10; step++)
        {
            state.MusicVolume -= 0.1f;
            state.SoundVolume -= 0.1f;
        }
        Assert.Equal((0, 0, -80, -80), (Audio.MusicVolume, Audio.SoundVolume, state.MusicMixerValue, state.SoundMixerValue));
    }

    [Fact]
    public void The_switch_for_effects_leaves_only_the_spoken_lines_on()
    {
        new SoundState().SoundVolume = 0;
        Assert.Equal(["voice_main"], new[] { "sfx", "voice_main", "voice_back" }.Where(CanBeHeard));

        static bool CanBeHeard(string name)
        {
            // A group is silent if it or any group above it is at -80 or lower, so the walk goes
            // up to the root.
            for (var group = VornAudioMixer.GetGroup(name); group != null; group = group.Parent)
                if (group.Decibels <= -80) return false;
            return true;
        }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Background_music_pauses_while_another_scene_is_active(bool played)
    {
        Author("scenes/Away.yaml", "- name: Thing");
        Scenes.SetBuildList(["Away"]);
        var home = Scenes.Create("Home");
        Scenes.Load("Away", LoadMode.Additive);
        Host.Step(2);

        var music = new SceneObject("Music");
        var source = music.AddComponent<AudioSource>();
        source.Clip = Clip(9);
        // The music belongs to Home by its build index and must pause while Away is the active
        // scene.
        music.AddComponent<RestartFonAudio>().foneAudioLevel = home.BuildIndex;
        if (played)
            source.Play();
        Host.StepSeconds(1);
        Scenes.SetActive(Scenes.ByName("Away")!);
        Host.StepSeconds(1);
        Assert.False(source.Playing);
        Scenes.SetActive(home);
        Host.StepSeconds(1);
        Assert.Equal(played, source.Playing);
        // One second before the switch and one after it make 2; the second spent away does not
        // count, and the music does not restart from 0. Music that was never played must not be
        // started by the return.
        Assert.Equal(played ? 2 : 0, source.Seconds, 0.1f);
    }

    /// <summary>
    /// NaN passes through ordinary comparisons, so it needs a case of its own and becomes full
    /// volume.
    /// </summary>
    [Theory]
    [InlineData(1000, 1)]
    [InlineData(-1, 0)]
    [InlineData(float.NaN, 1)]
    public void A_stored_volume_outside_its_range_is_moved_into_it(float stored, float volume)
    {
        // The values must be stored before the state is created, since it reads them then.
        Settings.SetFloat("SoundState MusicVolume", stored);
        Settings.SetFloat("SoundState SoundVolume", stored);
        var state = new SoundState();
        Host.StepSeconds(0.2f);
        Assert.Equal((volume, volume), (state.MusicVolume, state.SoundVolume));
    }
}

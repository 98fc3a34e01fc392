/*
 * Checks AudioController, its groups and sounds, the Audio front end and the mixer behind them. A
 * sound is played into a group; its source gets the product of both volumes, and the sound turns
 * false once it has ended or been destroyed. Host advances the time by which clips, fades and
 * scene changes are judged, so a test must step before such effects can be seen. Groups, settings
 * and the mixer are reached through static members.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class AudioControllerTests : GameTest
{
    [Fact]
    public void Group_and_sound_volumes_multiply_at_once_and_a_group_that_is_off_runs_on_silently()
    {
        var group = AudioController.GetGroup("sfx");
        group.volume = 0.5f;
        var sound = Audio.PlaySound(Clip(1), volume: 0.5f)!;
        // No step lies between the change and this check: 0.5 * 0.5 has to be in the source right
        // away.
        Assert.Equal(0.25f, sound.source!.Volume);

        group.volume = 1;
        // A disabled group mutes its sources and leaves volume and playback alone, so the sound is
        // at 0.5 seconds after half a second.
        group.enabled = false;
        Assert.Equal((0.5f, true), (sound.source.Volume, sound.source.Mute));
        Host.StepSeconds(0.5f);
        Assert.True(sound);
        Assert.Equal(0.5f, sound.time, 0.05f);
    }

    /// <summary>
    /// A negative target means fade to 0 and then end, not a volume below 0: halfway through 2
    /// seconds the volume is 0.5. A duration of 0 acts at once, and a negative duration leaves the
    /// volume as it is.
    /// </summary>
    [Theory]
    [InlineData(2, -1, 1, 0.5f, true)]
    [InlineData(2, -1, 2.1f, 0, false)]
    [InlineData(2, 0.5f, 3, 0.5f, true)]
    [InlineData(0, 0.3f, 0.1f, 0.3f, true)]
    [InlineData(0, -1, 0.1f, 0, false)]
    [InlineData(-1, 0.3f, 1, 1, true)]
    public void A_fade_leads_straight_to_its_volume_and_a_negative_one_ends_the_sound(float duration, float target, float wait,
        float volume, bool lives)
    {
        var sound = Audio.PlaySound(Clip(10))!;
        sound.Fade(duration, target);
        // Fades follow the scaled time. If this second counted, the first case would already be
        // over when it is checked.
        Time.Scale = 0;
        Host.StepSeconds(1);
        Time.Scale = 1;
        Host.StepSeconds(wait);
        Assert.Equal(volume, sound.volume, 0.02f);
        Assert.Equal(lives, (bool)sound);
        Assert.Equal(lives ? 1 : 0, AudioController.SoundsCount);
    }

    [Fact]
    public void A_sound_lives_until_its_clip_is_over_and_a_pause_does_not_end_it()
    {
        var clip = Clip(0.5f);
        var sound = Audio.PlaySound(clip)!;
        // The pause lasts four times as long as the clip, so the end of a sound cannot be judged
        // by elapsed time alone.
        sound.paused = true;
        Host.StepSeconds(2);
        Assert.True(sound);
        Assert.Same(sound, Audio.FindSound(clip));

        sound.paused = false;
        Host.StepSeconds(0.6f);
        Assert.False(sound);
        Assert.Null(Audio.FindSound(clip));
        Assert.Null(sound.source);
        // The sources sit on the controller's own object, so an ended sound must remove its
        // component or they would pile up there.
        Assert.Empty(AudioController.Instance!.GetComponents<AudioSource>());
    }

    [Fact]
    public void A_scene_takes_its_sounds_with_it_except_those_that_stay()
    {
        Camera();
        Host.Step();
        var group = AudioController.GetGroup("sfx");
        var ends = group.Play(Clip(9))!;
        var stays = group.Play(Clip(9), dontDestroy: true)!;
        var exempt = group.Play(Clip(9))!;
        var fades = group.Play(Clip(9))!;
        // A negative unloadFade keeps the sound through the change of scene, and a positive one
        // fades it out over that many seconds.
        exempt.unloadFade = -1;
        fades.unloadFade = 1;
        Host.Step();
        Assert.Equal(4, AudioController.SoundsCount);

        // Replacing the camera that carries the AudioListener is what counts as a change of scene
        // here; no scene is loaded.
        EngineObject.Destroy(Search.Find("Camera"));
        Host.Step();
        Camera();
        Host.Step();
        Assert.Equal((false, true, true, true), ((bool)ends, (bool)stays, (bool)exempt, (bool)fades));
        Host.StepSeconds(1.1f);
        Assert.False(fades);

        AudioController.StopAll();
        // StopAll spares a sound played with dontDestroy, but not one that merely has a negative
        // unloadFade.
        Assert.Equal((true, false), ((bool)stays, (bool)exempt));

        static void Camera() => AddCamera().SceneObject.AddComponent<AudioListener>();
    }

    /// <summary>
    /// Plays one sound on waking and one on starting, the two earliest moments of a new scene. The
    /// list is static so that the test can read it, and must be emptied before use.
    /// </summary>
    private sealed class Greeter : Script
    {
        public static List<AudioController.Sound> Greetings = [];
        protected override void OnWake() => Greet();
        protected override void OnStart() => Greet();
        private static void Greet() => Greetings.Add(Audio.PlaySound(Clip(1, "greeting"))!);
    }

    [Fact]
    public void The_first_sounds_of_the_next_scene_outlive_the_change()
    {
        new SceneObject("Ear", typeof(AudioListener));
        var old = Audio.PlaySound(Clip(9))!;
        Host.Step();
        // A second controller does nothing. Its end must not keep the first one from noticing the change.
        EngineObject.Destroy(new SceneObject("Second", typeof(AudioController)));
        Host.Step();
        Greeter.Greetings = [];
        // The listener arrives with the greeter, so its first sound is played before the
        // controller can have seen a step with the new listener. Both greetings must still count
        // as the new scene's, while the old sound ends.
        Scenes.Loaded += (_, _) => new SceneObject("Greeter", typeof(AudioListener), typeof(Greeter));
        Scenes.Load("TEXT");
        Host.StepSeconds(0.2f);
        Assert.Equal([true, true], Greeter.Greetings.Select(sound => (bool)sound));
        Assert.False(old);
    }

    [Fact]
    public void Sounds_and_groups_may_come_and_go_during_a_search()
    {
        var clip = Clip(1, "song");
        Audio.PlaySound(clip);
        Audio.PlaySound(clip, group_name: "other");
        var found = 0;
        // The body adds a new group and removes the sound just found. The search must neither
        // throw nor skip the second song; the two replacements are what remains.
        foreach (var sound in AudioController.Find("song"))
        {
            Audio.PlaySound(Clip(1), group_name: "new" + found++);
            sound.Destroy();
        }
        Assert.Equal(2, found);
        Host.Step();
        Assert.Equal(2, AudioController.SoundsCount);
    }

    [Fact]
    public void A_listed_clip_has_its_own_mixer_group_and_the_volume_of_the_group_it_is_played_in()
    {
        var first = Clip(1);
        var second = Clip(1);
        // The first clip is listed twice and goes to the group listed first. A null clip and a
        // group without clips must be tolerated.
        AudioMixerGroupSettings.instance.audioGroups =
        [
            new() { groupName = "voice_back", clips = [first, null] },
            new() { groupName = "music", clips = [first, second] },
            new() { groupName = "voice_main" },
        ];
        ((IStoreHooks)AudioMixerGroupSettings.instance).AfterLoading();
        Audio.SoundVolume = 0.5f;

        var groups = new[] { first, second, Clip(1) }.Select(clip => Audio.PlaySound(clip)!.source!).ToArray();
        Assert.Equal(["voice_back", "music", "sfx"], groups.Select(source => source.Group!.Name));
        // The mixer group follows the clip, but the volume follows the group it is played in: even
        // the clip listed under music has the 0.5 of SoundVolume.
        Assert.All(groups, source => Assert.Equal(0.5f, source.Volume));
        Assert.Null(Audio.PlaySound(Clip(1), group_name: "unheard of")!.source!.Group);
    }

    [Fact]
    public void The_mixer_has_its_groups_and_levels_and_a_missing_one_does_no_harm()
    {
        Assert.All(["sfx", "voice_main", "voice_back", "music"], name => Assert.Equal(name, VornAudioMixer.GetGroup(name)!.Name));
        Assert.True(VornAudioMixer.SetFloat("MusicVolume", 0.5f, convert_dB: true));
        Assert.True(VornAudioMixer.GetFloat("MusicVolume", out var level));
        // Converted as 20 * log10(0.5) = -6.02. A linear 0 has no logarithm and is given as -144.
        Assert.Equal(-6.02f, level, 0.01f);
        Assert.True(VornAudioMixer.GetFloat("MusicVolume", out level, convert_dB: true));
        Assert.Equal(0.5f, level, 0.001f);
        Assert.Equal((-144, 0.1f), (VornAudioMixer.lin_to_dB(0), VornAudioMixer.dB_to_lin(-20)));
        Assert.False(VornAudioMixer.SetFloat("NoSuchVolume", 0));

        Host.Restart();
        // No mixer is found in this folder. Its calls then return false, and a sound still plays
        // without an error.
        Assets.Folder = Folders.Persistent;
        Assert.False(VornAudioMixer.SetFloat("MusicVolume", 0) || VornAudioMixer.GetFloat("MusicVolume", out _)
            || VornAudioMixer.ClearFloat("MusicVolume"));
        Assert.True(Audio.PlaySound(Clip(1)));
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Of_two_mixer_groups_with_one_name_the_first_counts_and_the_other_is_reported()
    {
        Author("resources/AudioMixers/VornAudioMixer.mixer.yaml", """
            Master:
              sfx: {}
              quiet:
                sfx: {}
            """);
        // The search finds the sfx directly under Master before the one nested in quiet.
        Assert.Equal("Master/sfx", VornAudioMixer.GetGroup("sfx")!.Path);
        Assert.EndsWith("Audio mixer groups must have unique names", Assert.Single(Host.Errors));
    }

    [Fact]
    public void A_group_fades_with_all_its_sounds()
    {
        var sound = Audio.PlaySound(Clip(10), volume: 0.5f)!;
        AudioController.GetGroup("sfx").Fade(2, 0.2f);
        Host.StepSeconds(1);
        // The group is halfway from 1 to 0.2, at 0.6, and the sound's own 0.5 makes it 0.3. At the
        // end it is 0.2 * 0.5 = 0.1.
        Assert.Equal(0.3f, sound.source!.Volume, 0.01f);
        Host.StepSeconds(2);
        Assert.Equal(0.1f, sound.source.Volume, 0.001f);
    }
}

/*
 * Checks the actions that look up, play, await and silence sounds. Most tests go through Run,
 * which writes clips and a character prefab, clones it, lets a StateMachine on its HEAD perform
 * one action and reports the state reached and the frames taken. Sounds can outlive a Run, so a
 * test may look at what is playing afterwards or start a second Run to mute it. The remaining
 * tests call the action or the audio code directly.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Actions;

public sealed class SoundActionTests : GameTest
{
    /// <summary>
    /// Both are YAML fragments to be put into an action. Run writes the carrot clip but none for
    /// the other, which serves as the missing sound.
    /// </summary>
    private const string Carrot = "clipName: en/CARROT", Nothing = "clipName: en/NOTHING";

    public SoundActionTests() => RemoteFile.StartServices();

    /// <summary>Runs one action on the head of a character, and tells how and after how many frames its state ends.</summary>
    private (string end, int frames) Run(string action, string character = "CARROT_big", string tag = "Untagged")
    {
        // The lines share the bytes of one clip and so its length, which lets tests expect the
        // same duration whichever line is chosen. PEAR is written only as HEPEAR, so a request for
        // en/PEAR must find the prefixed name.
        var carrot = File.ReadAllBytes(Path.Combine(Assets.Folder, "resources/Sounds/en/CARROT.ogg"));
        string[] lines = [.. Narrator.PraiseLines, "CARROT", "HEPEAR", "_INSTRUCTIONS/Advice_tort"];
        foreach (var line in lines) Author($"resources/Sounds/en/{line}.ogg", carrot);
        // Each event leads to a state of its own, so the final state tells which event the action
        // sent.
        Author("resources/Speaker.yaml", $$"""
            name: {{character}}
            tag: {{tag}}
            children:
              - name: BODY
                tag: {{tag}}
                children:
                  - name: HEAD
                    with:
                      StateMachine:
                        states:
                          Run: { do: [ {{action}} ], on: { FINISHED: Finished, DONE: Done, NONE: None } }
                          Finished: {}
                          Done: {}
                          None: {}
            """);
        var speaker = EngineObject.Clone(Assets.Load<SceneObject>("Speaker")!);
        speaker.Name = character;
        var herd = new SceneObject("Herd") { Tag = tag };
        speaker.Transform.SetParent(Child(herd, "Animal").Transform);
        var machine = speaker.GetComponentInChildren<StateMachine>()!;
        // An empty state means that the machine has not started yet, so it does not count as an
        // end.
        var frames = Host.StepUntil(() => machine.ActiveState is not ("" or "Run"));
        return (machine.ActiveState, frames);
    }

    /// <summary>
    /// With afterTheClip the state must last as long as the clip; otherwise it ends at once.
    /// Missing clips end without waiting, with noClipEvent where one is given, and so does a speed
    /// of 0. A speed of 4 does not shorten the wait of JD1_WJ_GoodBadSound.
    /// </summary>
    [Theory]
    [InlineData($"PlayClipByName: {{ {Carrot}, finishEvent: DONE }}", "Done", true)]
    [InlineData($"PlayClipByName: {{ {Carrot} }}", "Finished", false)]
    [InlineData($"PlayClipByName: {{ {Nothing}, finishEvent: DONE, noClipEvent: NONE }}", "None", false)]
    [InlineData($"WJ_PlaySoundByName: {{ {Carrot}, waitForEnd: true }}", "Finished", true)]
    [InlineData($"WJ_PlaySoundByName: {{ {Carrot}, waitForEnd: true, dontDestroy: true }}", "Finished", true)]
    [InlineData($"WJ_PlaySoundByName: {{ {Nothing}, waitForEnd: true }}", "Finished", false)]
    [InlineData($"WJ_PlaySoundByName: {{ {Carrot}, waitForEnd: true, speed: 0 }}", "Finished", false)]
    [InlineData($"JD2_PlayAudioClip: {{ {Carrot}, startEvent: NONE, finishEvent: DONE }}", "None", false)]
    [InlineData($"JD2_WJ_PlayClipByName: {{ {Nothing}, finishEvent: DONE }}", "Done", false)]
    [InlineData("JD2_WJ_PlayClipByName: { clipName: en/PEAR, finishEvent: DONE }", "Done", true)]
    [InlineData($"JD3_WJ_PlayClipByName: {{ {Carrot} }}", "Finished", true)]
    [InlineData("JD4_WJ_PlaySoundByName: { tag: ja, clipName: /CARROT, waitForEnd: true }", "Finished", true)]
    [InlineData("JD1_WJ_GoodBadSound: { Language: en, finishEvent: DONE, speed: 4 }", "Done", true)]
    [InlineData("JD1_WJ_GoodBadSound: { Language: en, GoodOrBadValue: mute, finishEvent: DONE }", "Finished", false)]
    [InlineData("JD3_WJ_GoodBadSound: { finishEvent: DONE }", "Done", false)]
    [InlineData("JD1_WJ_PlayFoodName: { finishEvent: DONE }", "Done", true)]
    [InlineData("JD3_WJ_PlayFoodName: { finishEvent: DONE }", "Done", false)]
    [InlineData("WJ_PlayFoodName: { MuteType: PersName, finishEvent: DONE }", "Finished", false)]
    [InlineData("JD2_IsAudioPlaying: {}", "Finished", false)]
    public void A_sound_action_ends_its_state(string action, string end, bool afterTheClip)
    {
        // Length is in seconds and 60 frames make a second. Up to 4 further frames are allowed.
        var clipFrames = Assets.Load<AudioClip>("Sounds/en/CARROT")!.Length * 60;
        var (reached, frames) = Run(action);
        Assert.Equal(end, reached);
        if (afterTheClip) Assert.InRange(frames, clipFrames, clipFrames + 4);
        else Assert.InRange(frames, 0, 2);
        Assert.Empty(Host.Errors);
    }

    [Theory]
    [InlineData("JD3_WJ_GoodBadSound: { finishEvent: DONE }")]
    [InlineData("JD1_WJ_GoodBadSound: { ClearGoodBadSounds: true, finishEvent: DONE }")]
    [InlineData("JD3_WJ_PlayFoodName: { finishEvent: DONE }")]
    public void A_sound_that_is_not_awaited_ends_its_state_while_time_stands_still(string action)
    {
        // Timers on scaled time would never run out now, so the event has to come without one.
        Time.Scale = 0;
        var (reached, frames) = Run(action);
        Assert.Equal("Done", reached);
        Assert.InRange(frames, 0, 2);
    }

    [Theory]
    [InlineData($"WJ_PlaySoundByName: {{ {Carrot} }}")]
    [InlineData("JD4_WJ_PlaySoundByName: { tag: en, clipName: /CARROT }")]
    [InlineData("JD1_WJ_GoodBadSound: {}")]
    [InlineData("JD3_WJ_GoodBadSound: {}")]
    [InlineData("WJ_PlayFoodName: {}")]
    [InlineData("QX_PathToIntrodactionSound: { sound: Advice_tort }")]
    public void What_is_spoken_is_heard_without_effects(string action)
    {
        Globals.Set("Omnix/GameLang", "en");
        // Effects are silenced, so a voice played as an effect would not have volume 1. Single
        // also demands that exactly one sound plays.
        new SoundState().SoundVolume = 0;
        Run(action);
        Assert.Equal(1, Assert.Single(PlayingSounds.All).Volume);
    }

    /// <summary>
    /// BANANA_2 is cut to the food name BANANA, which must then match exactly: a search by prefix
    /// would also stop the clip called BANANA_2.
    /// </summary>
    [Fact]
    public void A_character_stops_its_own_name_only()
    {
        var own = Audio.PlaySound(Clip(5, "BANANA"));
        var other = Audio.PlaySound(Clip(5, "BANANA_2"));
        Run("JD2_WJ_MuteSound: {}", character: "BANANA_2");
        Assert.Equal((false, true), ((bool)own, (bool)other));
    }

    /// <summary>
    /// The suffix must be dropped and the old name translated, as SINIY to EGGPLANT, before a
    /// playing sound can match.
    /// </summary>
    [Theory]
    [InlineData("BANAN", "BANANA")]
    [InlineData("SINIY", "EGGPLANT")]
    public void A_food_of_an_old_template_stops_the_name_that_it_has_now(string template, string name)
    {
        var spoken = Audio.PlaySound(Clip(5, name));
        Run("WJ_MuteSound: {}", character: $"{template}_PERS_CONTROL");
        Assert.False(spoken);
    }

    [Theory]
    [InlineData("JD1_WJ_PlayFoodName: {}", "WJ_MuteSound: {}", "CARROT(Clone)", "Untagged")]
    [InlineData("JD3_WJ_PlayFoodName: { MuteType: PersName }", "WJ_MuteSound: { MuteType: PersName }", "CARROT_big", "_ANIMALS/CARROT")]
    public void Copied_foods_and_animals_say_their_names_and_can_be_silenced(string say, string mute, string character, string tag)
    {
        Run(say, character, tag);
        Assert.True(Host.Hears("CARROT"));
        // This Run makes a new character, so the sound must be found by name and not through the
        // object that started it.
        Run(mute, character, tag);
        Assert.False(Host.Hears("CARROT"));
    }

    /// <summary>
    /// The whole tag serves as the clip name, so CARROT is found and _ANIMALS/CARROT is not,
    /// whereas JD3_WJ_PlayFoodName speaks for the latter.
    /// </summary>
    [Theory, InlineData("CARROT", true), InlineData("_ANIMALS/CARROT", false)]
    public void The_first_edition_takes_the_tag_of_an_animal_as_it_is(string tag, bool speaks)
    {
        Run("JD1_WJ_PlayFoodName: { MuteType: PersName }", tag: tag);
        Assert.Equal(speaks, Host.Hears("CARROT"));
    }

    [Fact]
    public void A_line_that_its_state_cuts_short_keeps_no_other_waiting()
    {
        // Without waitForEnd the state ends at once and muteOnExit cuts the line off. The next
        // line must then be heard.
        Run("JD4_WJ_PlaySoundByName: { tag: en, clipName: /CARROT, mixerGroup: voice_main, muteOnExit: true }");
        Narrator.SayNext("R_011");
        Host.StepUntil(() => Host.Hears("R_011"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_clip_that_the_language_lacks_comes_in_English(bool second)
    {
        AppState.instance.currentLang = VornAppUILang.de;
        var getter = second ? new JD2_WJ_GetAudioClip() : new WJ_GetAudioClip();
        getter.clipName = "de/CARROT";
        getter.storeClip = new(null);
        getter.Enter();
        Assert.Same(Assets.Load<AudioClip>("Sounds/en/CARROT"), getter.storeClip.Value);
    }

    [Theory]
    [InlineData("JD2_WJ_PlayClipByName: { clipName: de/CARROT }")]
    [InlineData("JD2_WJ_PlayFoodName: {}")]
    public void A_name_with_its_gender_comes_before_the_English_name(string action)
    {
        AppState.instance.currentLang = VornAppUILang.de;
        Globals.Set("JD2/GameLang", "de");
        // Both the English clip and the prefixed German one exist, so hearing HECARROT proves the
        // order of the search.
        Author("resources/Sounds/en/CARROT.ogg", GameSound("en/CARROT"));
        Author("resources/Sounds/de/HECARROT.ogg", GameSound("en/CARROT"));
        Run(action);
        Assert.True(Host.Hears("HECARROT"));
    }

    [Fact]
    public void Code_stops_the_oldest_matching_sound_with_each_call()
    {
        var first = Audio.PlaySound(Clip(5, "shot_1"));
        var second = Audio.PlaySound(Clip(5, "big_shot"));
        // Each call stops one sound, the oldest first, and shot may stand anywhere in the clip's
        // name, as in big_shot.
        var mute = new QY_Mute_Sound { oneSoundOff = true };
        mute.SoundName("shot");
        Assert.Equal((false, true), ((bool)first, (bool)second));
        mute.SoundName("shot");
        Assert.False(second);
    }

    /// <summary>
    /// The lower bound belongs to a range: 8 falls into 8&lt;&lt;10, not 5&lt;&lt;8.
    /// </summary>
    [Theory]
    [InlineData(0.02, "0<<1")]
    [InlineData(7.5, "5<<8")]
    [InlineData(8, "8<<10")]
    [InlineData(30, "30>>")]
    public void Load_times_fall_into_ranges(double seconds, string range) =>
        Assert.Equal(range, JD2_Omnix_LoadSoundBandle.LoadTime(seconds));
}

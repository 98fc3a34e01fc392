/*
 * Checks the path from a name to a spoken line: which clip and sound group a name gives, which
 * languages have which lines, and how foods are called under their old names. Most of the tests
 * are about the Narrator, which is static and keeps its queue between calls. They ask it for
 * wishes, remarks and numbers in a certain order, step the host, and compare what is heard, mostly
 * through HearOut, with the order that the queue should keep.
 */
using Kelvo.Engine;
using Kelvo.Sounds;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;

namespace JollyDish.Tests.Content;

public sealed class VoiceTests : GameTest
{
    /// <summary>
    /// A line that German or Brazilian Portuguese lacks is taken from English, but not one under
    /// PARENTS. The group follows from the name even when no clip is found: PERS_ gives voice_back,
    /// and Lollipop differs from lollipop by its capital alone, which makes it music and not sfx.
    /// </summary>
    [Theory]
    [InlineData(VornAppUILang.ru, "ru/CARROT", "ru/CARROT", "voice_main")]
    [InlineData(VornAppUILang.en, "EN/CARROT", "en/CARROT", "voice_main")]
    [InlineData(VornAppUILang.de, "de/CARROT", "en/CARROT", "voice_main")]
    [InlineData(VornAppUILang.ptBR, "PTBR/CARROT", "en/CARROT", "voice_main")]
    [InlineData(VornAppUILang.de, "de/PARENTS/CARROT", null, "voice_main")]
    [InlineData(VornAppUILang.en, "PERS_RADOST", "PERS_RADOST", "voice_back")]
    [InlineData(VornAppUILang.en, "Lollipop", null, "music")]
    [InlineData(VornAppUILang.en, "lollipop", null, "sfx")]
    [InlineData(VornAppUILang.en, "", null, "sfx")]
    public void A_name_gives_a_clip_and_its_group(VornAppUILang language, string name, string? found, string group)
    {
        AppState.instance.currentLang = language;
        Assert.Same(found == null ? null : Assets.Load<AudioClip>($"Sounds/{found}"), JW_SoundLoader.GetAudioclip(name, out var chosen));
        Assert.Equal(group, chosen);
        AssertSilent();
    }

    [Fact]
    public void Every_language_with_a_voice_says_every_line()
    {
        var said = SoundBook.Read(Assets.Folder).Recipes.Select(line => line.Name).ToHashSet();
        // Cutting two characters turns en/CARROT into /CARROT, so that another language can be put
        // in front. The letters are left out, as they need not exist in each language.
        var lines = said.Where(name => name.StartsWith("en/") && !name.StartsWith("en/_LETTERS")).Select(name => name[2..]).ToArray();

        Assert.All(GameLanguage.Voiced, language => Assert.Empty(lines.Select(line => $"{language}{line}").Except(said)));
    }

    [Fact]
    public void The_resources_come_first_then_the_bundle_of_the_current_language_then_the_shared_one()
    {
        // The files share the same bytes, so only the identity of the loaded clip tells where it
        // came from.
        var ogg = File.ReadAllBytes(Path.Combine(Assets.Folder, "resources/Sounds/POP.ogg"));
        Author("resources/Sounds/ru/A.ogg", ogg);
        // A is in the resources and the ru bundle, B in the ru bundle and the shared one, C in the
        // shared one alone and D nowhere, so each lookup goes one place further. The files must
        // exist before Initialize runs.
        foreach (var file in (string[])["ru/sounds/ru/a", "ru/sounds/ru/b", "sounds/ru/b", "sounds/ru/c"])
            Author($"streaming/AssetBundles/{file}.ogg", ogg);
        AudioAssetBundleDishOne.Initialize();
        AppState.instance.currentLang = VornAppUILang.ru;

        Assert.Same(Assets.Load<AudioClip>("Sounds/ru/A"), JW_SoundLoader.GetAudioclip("ru/A"));
        Assert.Same(AudioAssetBundleDishOne.AudioBundle!.Load<AudioClip>("b"), JW_SoundLoader.GetAudioclip("ru/B"));
        Assert.NotNull(JW_SoundLoader.GetAudioclip("ru/C"));
        Assert.Null(JW_SoundLoader.GetAudioclip("ru/D"));
    }

    [Fact]
    public void A_sentence_that_is_being_said_is_not_begun_again()
    {
        Narrator.Say("CARROT", "APPLE");
        // Counts the frames from the start of the sentence to its second word. Ten frames later
        // about frames - 10 should be left; a sentence begun again would need the full number.
        var frames = Host.StepUntil(() => Host.Hears("APPLE"));
        Narrator.Say("CARROT", "APPLE");
        Host.Step(10);
        Narrator.Say("CARROT", "APPLE");
        Assert.InRange(Host.StepUntil(() => Host.Hears("APPLE")), frames - 12, frames - 8);
    }

    [Fact]
    public void The_narrator_says_one_line_at_a_time_and_a_new_sentence_cuts_the_old_one_short()
    {
        Narrator.Say("CARROT", "APPLE", "LEMON");
        Assert.True(Host.Hears("CARROT"));
        Host.StepUntil(() => Host.Hears("APPLE"));
        Assert.False(Host.Hears("CARROT"));

        Narrator.Say("PEAR");
        Host.Step();
        Assert.Equal((true, false), (Host.Hears("PEAR"), Host.Hears("APPLE")));
        // LEMON belongs to the sentence that was cut short, so it is checked in each frame until
        // the voice is silent, not just once.
        Host.StepUntil(() =>
        {
            Assert.False(Host.Hears("LEMON"));
            return !Narrator.IsSpeaking;
        });
    }

    [Fact]
    public void A_remark_cuts_nothing_short_and_only_the_newest_is_said()
    {
        Narrator.Say("CARROT", "3");
        Narrator.Remark("1");
        // Takes the place of the waiting remark 1, which is therefore never heard.
        Narrator.Remark("2");
        Assert.Equal(["CARROT", "3", "2"], HearOut("CARROT", "1", "2", "3"));
    }

    [Fact]
    public void A_remark_that_is_being_said_is_not_repeated_but_the_end_of_a_wish_is()
    {
        Narrator.Say("3");
        Host.Step();
        // The 3 being said belongs to a wish, so this remark is kept and said after it. The same
        // call during the second 3 is dropped, because that one is itself a remark.
        Narrator.Remark("3");
        Host.StepUntil(() => !Host.Hears("3"));
        Host.StepUntil(() => Host.Hears("3"));
        Narrator.Remark("3");
        Host.StepUntil(() => !Host.Hears("3"));
        Assert.False(Narrator.IsSpeaking);
    }

    [Fact]
    public void A_remark_of_two_lines_does_not_repeat_the_one_that_is_being_said()
    {
        Narrator.Remark("CARROT", "APPLE");
        Host.StepUntil(() => Host.Hears("CARROT"));
        var start = Time.Seconds;
        // CARROT is already being said, so only PEAR is added. It should begin after about 0.7
        // seconds; saying CARROT twice would take 1.4.
        Narrator.Remark("CARROT", "PEAR");
        Host.StepUntil(() => Host.Hears("PEAR"));
        // "Carrot" takes 0.7 seconds.
        Assert.InRange(Time.Seconds - start, 0.5f, 1);
    }

    [Fact]
    public void A_number_waits_for_the_pause_after_an_instruction()
    {
        Narrator.Instruct("CARROT", covered: () => false);
        Host.StepUntil(() => !Narrator.IsSpeaking);
        // The voice is already silent, yet the number is held back until the pause after the
        // instruction is over.
        Narrator.Count("1");
        Host.Step();
        Assert.False(Host.Hears("1"));
        Host.StepUntil(() => Host.Hears("1"));
    }

    [Fact]
    public void Counting_aloud_leaves_no_number_out()
    {
        Narrator.Say("CARROT");
        Narrator.Count("1");
        // The later remark PEAR replaces this one, while the numbers around it stay in the queue
        // and keep their order.
        Narrator.Remark("APPLE");
        Narrator.Count("2");
        Narrator.Remark("PEAR");
        Narrator.Count("3");
        Assert.Equal(["CARROT", "1", "2", "PEAR", "3"], HearOut("CARROT", "APPLE", "PEAR", "1", "2", "3"));
    }

    [Fact]
    public void A_count_that_goes_to_and_fro_does_not_lag_behind()
    {
        Narrator.Say("CARROT");
        // Going back to a number drops the higher ones still waiting: after 1 2 3 4, the second 3
        // leaves 1 2 3, the second 2 leaves 1 2, and then 5 follows.
        foreach (var number in (string[])["1", "2", "3", "4", "3", "2", "5"]) Narrator.Count(number);
        Assert.Equal(["CARROT", "1", "2", "5"], HearOut("CARROT", "1", "2", "3", "4", "5"));
    }

    [Fact]
    public void Half_a_sentence_gets_no_remark_to_end_with()
    {
        Narrator.Say("CARROT", "APPLE");
        Host.Step();
        // After a sentence is taken back, a remark is refused and there is silence. The next
        // sentence, PEAR, lets remarks in again.
        Narrator.TakeBack();
        Narrator.Remark("1");
        Host.Step();
        Assert.False(Narrator.IsSpeaking);

        Narrator.SayNext("PEAR");
        Narrator.Remark("2");
        Assert.Equal(["PEAR", "2"], HearOut("CARROT", "APPLE", "PEAR", "1", "2"));
    }

    [Fact]
    public void A_move_that_takes_a_sentence_back_leaves_no_number_out()
    {
        Narrator.Say("CARROT", "APPLE");
        Host.Step();
        Narrator.TakeBack();
        Narrator.Count("1");
        Host.StepUntil(() => Host.Hears("1"));
        Narrator.SayNext("PEAR");
        // Removes the waiting PEAR but must neither cut off the 1 that is being said nor keep 2
        // from following it.
        Narrator.TakeBack();
        Narrator.Count("2");
        Assert.True(Host.Hears("1"));
        Assert.Equal(["1", "2"], HearOut("CARROT", "APPLE", "PEAR", "1", "2"));
    }

    [Fact]
    public void Only_a_sentence_that_has_begun_is_said_to_its_end()
    {
        Narrator.Say("CARROT", "APPLE");
        Host.Step();
        // APPLE is unsaid as a word, but its sentence has begun with CARROT, so the whole sentence
        // stays. In the second half APPLE is a sentence of its own that has not begun, and it
        // goes, while the number stays.
        Narrator.TakeBack(onlyUnsaid: true);
        Assert.Equal(["CARROT", "APPLE"], HearOut("CARROT", "APPLE"));

        Narrator.Instruct("CARROT", covered: () => false);
        Narrator.SayNext("APPLE");
        Narrator.Count("1");
        Narrator.TakeBack(onlyUnsaid: true);
        Assert.Equal(["CARROT", "1"], HearOut("CARROT", "APPLE", "1"));
    }

    [Fact]
    public void Who_answers_before_the_question_still_hears_the_word_before_it()
    {
        Narrator.Say("CARROT");
        Narrator.SayNext("APPLE", "PEAR");
        Host.Step();
        // Names the sentence to take back. While it waits behind CARROT, it goes and CARROT is
        // said to its end; once it is being said itself, as in the second half, it stops at once.
        Narrator.TakeBack(["APPLE", "PEAR"]);
        Assert.Equal(["CARROT"], HearOut("CARROT", "APPLE", "PEAR"));

        Narrator.Say("APPLE", "PEAR");
        Host.Step();
        Narrator.TakeBack(["APPLE", "PEAR"]);
        Assert.False(Narrator.IsSpeaking);
    }

    /// <summary>
    /// The language of the game and that of the texts are separate globals: zhTW keeps its own name
    /// for the game but gets English texts.
    /// </summary>
    [Theory]
    [InlineData(VornAppUILang.zhTW, "zhTW", "en")]
    [InlineData(VornAppUILang.de, "de", "de")]
    public void The_language_reaches_the_globals(VornAppUILang language, string game, string texts)
    {
        AppState.instance.currentLang = language;
        new SceneObject().AddComponent<Omnix_SetStartLanguage>();
        Assert.Equal((game, texts), (Globals.Get<string>("Omnix/GameLang"), Globals.Get<string>("JD2/AppLangForTextOnly")));
    }

    /// <summary>
    /// A food without an old name gives an empty string but still has its colour tag, as
    /// APPLE_YELLOW shows.
    /// </summary>
    [Theory]
    [InlineData("EGG", true, "EGG_PERS_CONTROL", "WHI")]
    [InlineData("EGGPLANT", true, "SINIY_PERS_CONTROL", "VIO")]
    [InlineData("EGGPLANT_WHITE", false, "SINIJ_PERS_CONTROL", "WHI")]
    [InlineData("PEPPER", false, "PERCHIK_PERS_CONTROL", "RED")]
    [InlineData("APPLE_YELLOW", true, "", "YEL")]
    public void A_food_has_its_old_name_and_tag(string id, bool firstEdition, string name, string tag) =>
        Assert.Equal((name, tag), (JW_OldNameComparer.ConvertToOld(id, firstEdition, out var found), found));

    /// <summary>
    /// A name that is not known comes back unchanged, as korn does.
    /// </summary>
    [Theory]
    [InlineData("BANAN", "BANANA")]
    [InlineData("SHAMPINJON", "MUSHROOM_WHITE")]
    [InlineData("CABBAGE", "CABBAGE_PURPLE")]
    [InlineData("korn", "korn")]
    public void An_old_name_has_its_food(string old, string id) => Assert.Equal(id, JW_OldNameComparer.ConvertToNew(old));

    /// <summary>Which of the lines are heard until the voice is silent.</summary>
    private List<string> HearOut(params string[] lines)
    {
        List<string> heard = [];
        Host.StepUntil(() =>
        {
            // Adds a line when it is first heard, so the result is in order of hearing and a
            // repeated line appears once. A line that the caller does not list goes unnoticed,
            // which is why the tests also list those that must stay unsaid.
            heard.AddRange(lines.Where(Host.Hears).Except(heard));
            return !Narrator.IsSpeaking;
        });
        return heard;
    }
}

/*
 * Checks how the lessons choose the letter to ask and the wrong letters beside it, and how answers
 * change and store the ratings. The constructor fixes the random numbers and opens a game scene in
 * English; Teach then replaces the English lessons by a small alphabet with its own rude words,
 * and Ask requests a letter. A right or wrong answer goes to the letter that was asked last, so a
 * request has to come before each answer. Some tests restart the host to see what was saved.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;
using static Kelvo.ToolKit.Content.LSSettings;
using static Kelvo.ToolKit.Enums.VornAppUILang;

namespace JollyDish.Tests;

public sealed class LearningTests : GameTest
{
    private const string Game = "TONGUE_FOOD";

    public LearningTests()
    {
        // With a fixed seed the draws repeat, so tests that count them give the same result each
        // time.
        Rng.Seed(1);
        OpenGame();
    }

    private static LSSettings Lessons => LSController.lsSettings;

    [Theory]
    [InlineData(en, 26)]
    [InlineData(ru, 30)]
    [InlineData(de, 26)]
    public void A_child_learns_the_whole_alphabet_group_by_group(VornAppUILang language, int letters)
    {
        AppState.instance.currentLang = language;
        var asked = new List<string>();
        // Ten right answers for each letter are just enough to learn them all, so a single turn
        // spent on a learned letter would leave another one short.
        for (var turn = 0; turn < letters * 10; turn++)
        {
            var ask = new LS_RequestChars { maxCharsOnScreen = 4, falseCharsCountRequested = 3, trueChar = "", falseChars = new([]) };
            ask.Enter();
            // One right and three wrong letters fill the four places on the screen, and none may
            // appear twice.
            Assert.Equal(4, ask.falseChars.Append(ask.trueChar.Value).Distinct().Count());
            asked.Add(ask.trueChar.Value);
            new LS_SendTrueHit().Enter();
        }

        var groups = Lessons.langCharGroups[Lessons.currentLang];
        // Each asked letter is replaced by the number of its group. If these numbers are already
        // sorted, no group was begun before the one ahead of it was finished, and none was
        // returned to.
        var order = asked.Select(letter => Array.FindIndex(groups, group => group.chars.Contains(letter))).ToArray();
        Assert.Equal(order.Order(), order);
        // Every rating starts at 1 and gains 1 for each right answer. A letter at 10 is still
        // asked, one at 11 no more.
        Assert.Equal(Enumerable.Repeat(11f, letters), Lessons.CurrentRatings.Select(letter => letter.rating));
        Assert.Empty(Host.Console);
    }

    // A letter weighs ten times the sum of all ratings over its own, rounded up: with the first ratings A has 25 and B has 20.
    [Theory]
    [InlineData(2, 25 / 45.0)]
    [InlineData(-100, 0.5)]
    public void Repeating_prefers_the_weaker_of_the_learned_letters(float unlearned, double shareOfA)
    {
        Teach("ABC");
        Lessons.sceneTypes[Game] = SceneType.Repeating;
        // With C at 2 the sum is 29: 290 / 12 rounds up to 25 and 290 / 15 to 20, so A gets 25 of
        // 45 draws. With C at -100 the sum is -73 and both weights would be negative; then A and B
        // are asked equally often.
        Lessons.charsRating[en] = [new("A", 12), new("B", 15), new("C", unlearned)];
        var asked = Enumerable.Range(0, 4000).Select(_ => Ask().trueChar).ToArray();

        Assert.DoesNotContain("C", asked);
        // In 4000 draws the share strays by about 0.008 as a rule, so 0.025 is wide enough for
        // chance and still tells 0.556 from 0.5.
        Assert.Equal(shareOfA, asked.Count(letter => letter == "A") / 4000.0, 0.025);
    }

    /// <summary>
    /// With C on the screen and words of up to 3 letters counting, both A and T are refused for the
    /// sake of CAT, which leaves B. With a limit of 2 the word is too long to matter.
    /// </summary>
    [Theory]
    [InlineData("", 0, "ABCT")]
    [InlineData("B", 0, "ACT")]
    [InlineData("C", 3, "B")]
    [InlineData("C", 2, "ABT")]
    public void Letters_on_the_screen_their_rude_words_and_foods_that_the_scene_lacks_are_not_asked(string shown, int longest, string left)
    {
        Teach("ABCTL", "CAT");
        // L drops out because its food is the lemon. The dog belongs to no letter taught here and
        // must not disturb the others.
        Lessons.sceneFoodExceptions[Game] = [FoodName.LEMON, FoodName.DOG];
        var asked = Enumerable.Range(0, 100).Select(_ => LSController.RequestChars([shown], longest, 0, 0, 0, 0).trueChar);

        Assert.Equal(left, string.Concat(asked.Distinct().Order()));
    }

    [Fact]
    public void Recent_letters_rest_until_none_is_left()
    {
        Teach("KMA");
        // Resting letters are counted from the end of this list: with 2 only K and M rest and A is
        // asked, with 3 nothing is left, and the answer is an empty string with one message.
        LSController.lastUsedTrueChars.AddRange(["A", "K", "M"]);

        Assert.Equal(["A", ""], [Ask(rest: 2).trueChar, Ask(rest: 3).trueChar]);
        Assert.Contains("Не можем найти подходящую правильную букву!", Assert.Single(Host.Console).Text);
    }

    /// <summary>
    /// A count of -1 asks for as many wrong letters as there are, and 5 gives null because only
    /// four others exist. When BCAD is rude and A is asked, B and C are left out.
    /// </summary>
    [Theory]
    [InlineData("ABCDE", "", -1, "BCDE")]
    [InlineData("ABCDE", "", 0, "")]
    [InlineData("ABCDE", "", 5, null)]
    [InlineData("ABCADE", "", -1, "BCDE")]
    [InlineData("ABCDE", "BCAD", -1, "DE")]
    [InlineData("ABCDE", "BCAD", 2, "DE")]
    [InlineData("ABCDE", "BCDX", 4, "BCDE")]
    public void False_letters_are_never_the_true_one_nor_the_start_of_a_rude_word(string alphabet, string word, int count, string? given)
    {
        Teach(alphabet, word);
        // Every letter but A counts as learned, so A is sure to be the one asked.
        Lessons.charsRating[en] = [.. "BCDE".Select(letter => new CharRating($"{letter}", 11))];
        var answer = Ask(wrong: count);

        Assert.Equal("A", answer.trueChar);
        Assert.Equal(given, answer.falseChars is { } wrong ? string.Concat(wrong) : null);
    }

    [Theory]
    [InlineData(en, 4)]
    [InlineData(en, 12)]
    [InlineData(ru, 12)]
    [InlineData(fr, 12)]
    [InlineData(es, 12)]
    public void The_letters_of_a_turn_spell_nothing_rude_however_often_each_is_shown(VornAppUILang language, int count)
    {
        AppState.instance.currentLang = language;
        for (var turn = 0; turn < 300; turn++)
        {
            var answer = Ask(wrong: count);
            var shown = answer.trueChar + string.Concat(answer.falseChars!);
            Assert.Equal(count + 1, shown.Distinct().Count());
            // A word counts as spelled when each of its letters is shown at least once. ABBA, for
            // example, would need only A and B, since the child may use a letter again.
            Assert.DoesNotContain(Lessons.langsBadWords[language], word => word.All(shown.Contains));
            LSController.TrueCharHit("");
        }
    }

    /// <summary>A word that is on the screen already refuses no letter.</summary>
    [Theory]
    [InlineData("B", "BC BD BE CE DE")]
    [InlineData("BCD", "BC BD BE CD CE DE")]
    public void Wrong_letters_complete_no_rude_word_on_the_screen(string shown, string given)
    {
        Teach("ABCDE", "BCD");
        Lessons.charsRating[en] = [.. "BCDE".Select(letter => new CharRating($"{letter}", 11))];
        string[] onScreen = [.. shown.Select(char.ToString)];
        // B, C, D and E give six pairs, and 200 draws are enough to meet each allowed one. With B
        // on the screen only CD would complete BCD; when all three letters are there already, no
        // pair is refused.
        var pairs = Enumerable.Range(0, 200).Select(_ => string.Concat(LSController.RequestChars(onScreen, 0, 2, 0, 0, 0).falseChars!));

        Assert.Equal(given, string.Join(" ", pairs.Distinct().Order()));
    }

    [Fact]
    public void A_letter_that_the_child_gets_wrong_comes_more_often_also_after_a_restart()
    {
        Dictionary<string, int> Play(int turns, int slipsAtT)
        {
            var asked = new List<string>();
            for (var turn = 0; turn < turns; turn++)
            {
                var letter = Ask().trueChar;
                asked.Add(letter);
                var slips = letter == "T" ? slipsAtT : 0;
                // The slips come before the right answer, while T is still the letter being asked.
                // Ten of them at 0.1 take away the 1 that the right answer then gives back.
                for (var slip = 0; slip < slips; slip++) new LS_SendFalseHit().Enter();
                new LS_SendTrueHit().Enter();
            }
            return asked.CountBy(letter => letter).ToDictionary();
        }

        // Ten slips undo a right answer, so the first group ends with T alone.
        var before = Play(turns: 100, slipsAtT: 10);
        // The other five letters of the group are learned after 10 turns each. The remaining 50
        // turns all go to T, whose rating stays at 1, so the next group is never reached.
        Assert.Equal((50, 10, 6), (before["T"], before["S"], before.Count));
        // Losing the focus is what saves the ratings here; a restart without it would not show
        // whether they were kept.
        Host.Focus(false);
        Host.Restart();
        OpenGame();
        // Nine right answers take T from 1 to 10, still short of learned, so every turn must ask
        // for T. A tenth would finish the group.
        Assert.Equal(9, Play(turns: 9, slipsAtT: 0)["T"]);
    }

    [Fact]
    public void Answers_count_by_the_rating_of_the_scene_which_grows_to_one()
    {
        Teach("A");
        PlayerPrefs.SetFloat(Game, 0.4f);
        Omnix_RatingScene.Instance.UpSceneRating(0.5f);
        LSController.RequestChars([], 0, 0, 4, 0, 0);
        new LS_SendTrueHit().Enter();
        new LS_SendFalseHit().Enter();
        // The scene's rating of 0.5 halves both steps: the right answer, set to 4 in the request,
        // adds 2, and the wrong one takes 0.05, which gives 2.95.
        Assert.Equal(1 + 0.5 * 4 - 0.5 * 0.1, Lessons.CurrentRatings[0].rating, 0.0001);

        // Seven steps of 0.1 would lead from 0.5 to 1.2, so the result shows the limit of 1. It
        // reaches PlayerPrefs only through the save below.
        for (var i = 0; i < 7; i++) Omnix_RatingScene.Instance.UpSceneRating(0.1f);
        Omnix_RatingScene.Instance.SaveScenesRating();
        Assert.Equal(1, PlayerPrefs.GetFloat(Game));
        Omnix_RatingScene.Instance.ResetAllSceneRating();
        Assert.StartsWith("TONGUE_FOOD : 0\nWINTER_CANNON : 0\n", Omnix_RatingScene.Instance.DebugAllSceneRating());
        Scenes.SetActive(Scenes.Create("TRACING"));
        // TRACING gives 1 right after all ratings were reset to 0, so answers there count in full.
        Assert.Equal(1, Omnix_RatingScene.Instance.GetSceneRating());
    }

    [Fact]
    public void What_was_learned_outlives_the_run_and_letters_that_the_file_lacks_are_asked()
    {
        // N is missing from what is saved, yet it must be asked first after the restart.
        Lessons.charsRating[en] = [.. "SATPI".Select(letter => new CharRating($"{letter}", 10.5f))];
        Lessons.charsRating[ru] = [new("Ж", -2)];
        Host.Focus(false);
        Host.Restart();
        OpenGame();

        // The Russian list must come back with its one entry, a rating below zero included.
        Assert.Equal(["Ж:-2"], Lessons.charsRating[ru].Select(letter => letter.Serialize()));
        Assert.Equal("N", Ask().trueChar);
        AssertSilent();
    }

    [Fact]
    public void A_damaged_or_foreign_rating_file_leaves_the_ratings()
    {
        var file = Path.Combine(Folders.Persistent, "LSCharRating.dat");
        LSController.SaveCharRating();
        var whole = File.ReadAllBytes(file);
        // This answer comes after the save, so memory holds 2 for S and the file 1. If either load
        // below took anything from the file, S would fall back.
        LSController.TrueCharHit("S");
        File.WriteAllBytes(file, whole[..(whole.Length / 2)]);
        LSController.LoadCharRating();
        // The second file is well formed but holds an object of a foreign type. It has to be
        // refused with a warning, as the half file was.
        BinaryRecords.Write(file, new BinaryObject("System.Diagnostics.Process"));
        LSController.LoadCharRating();

        Assert.Equal("S:2", Lessons.CurrentRatings[0].Serialize());
        Assert.Equal(2, Host.Warnings.Length);
    }

    [Fact]
    public void An_unknown_name_costs_only_its_own_entry()
    {
        var settings = Lessons;
        // "a b" has to become the letters A and B. The unknown language, the B without a number
        // and the broken text for the scene types are the entries that cannot be read.
        DataStorage.langCharGroups = """{ "elvish": ["Q"], "en": ["a b", "C"] }""";
        DataStorage.charsRating = """{ "en": ["A:1.5", "B"] }""";
        DataStorage.sceneTypes = "[";
        settings.Load();
        // Load takes over what can be read; the letters that then have no rating, B and C here,
        // start at 1.
        settings.InitializeAll();

        Assert.Equal(["A:1.5", "B:1", "C:1"], settings.CurrentRatings.Select(letter => letter.Serialize()));
        Assert.Equal(3, Host.Errors.Length);
    }

    private void OpenGame()
    {
        AppState.instance.currentLang = en;
        // The scene is made active before the lesson object is cloned, so that the object starts
        // in the right game. Tests call this again after a restart, which leaves neither.
        Scenes.SetActive(Scenes.Create(Game));
        EngineObject.Clone(Assets.Load<SceneObject>("Prefabs/Letters/Learning")!);
        Host.Step();
    }

    private static void Teach(string letters, params string[] rudeWords)
    {
        // All letters form one group, so no letter has to wait for another group. The ratings are
        // emptied so that those of the shipped alphabet do not take part.
        Lessons.langCharGroups[en] = [new(letters)];
        Lessons.charsRating[en] = [];
        Lessons.langsBadWords[en] = rudeWords;
    }

    private static LSController.ReturnedData Ask(int wrong = 0, int rest = 0) => LSController.RequestChars([], 0, wrong, 0, 0, rest);
}

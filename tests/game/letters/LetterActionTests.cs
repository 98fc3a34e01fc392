/*
 * Drives the letter-speaking action and the strip-reset action directly, without a state machine
 * around them. Each test builds scene objects, sets the action's fields, calls Enter and advances
 * the host, because sounds end only as simulated time passes. Results are read from the list of
 * playing sounds, or from the positions and alphas of the pieces. The current language and the
 * speaker's isPlaying flag are static state that outlives a single action.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Enums;
using static Kelvo.ToolKit.Actions.ZJ_PlayLetter.TypeSound;

namespace JollyDish.Tests;

public sealed class LetterActionTests : GameTest
{
    public LetterActionTests() => RemoteFile.StartServices();

    /// <summary>
    /// With no letter set, the action takes it from the child's text. The rows cover a letter with
    /// a Latin clip name, a Japanese setting that uses the English clip, a phrase followed by its
    /// letter, and a sign that expects no clip yet must still finish.
    /// </summary>
    [Theory]
    [InlineData(VornAppUILang.ru, "ш", _LETTERS_LOVE, "ru/_LETTERS_LOVE/SH")]
    [InlineData(VornAppUILang.ja, "a", _LETTERS, "en/_LETTERS/A")]
    [InlineData(VornAppUILang.tr, "B", Show_letter, "en/Show_letter", "en/_LETTERS/B")]
    [InlineData(VornAppUILang.en, "?", _LETTERS)]
    public void The_letter_shown_is_said_to_its_end(VornAppUILang language, string shown, ZJ_PlayLetter.TypeSound type,
        params string[] clips)
    {
        AppState.instance.currentLang = language;
        var board = new SceneObject("Board");
        Child(board, "Text", active: false).AddComponent<RichText>().Text = shown;
        var say = new ZJ_PlayLetter { inChildren = true, waitForEnd = true, type = type, Owner = board };
        var heard = new List<AudioClip?>();
        say.Enter();
        // Sounds are noted before Update, so a clip is recorded before the action can move on.
        // Distinct then folds the frames of one clip into one entry and leaves the phrase ahead of
        // the letter.
        Host.StepUntil(() =>
        {
            heard.AddRange(PlayingSounds.All.Where(source => source.Playing).Select(source => source.Clip));
            say.Update();
            return say.Finished;
        });

        Assert.Equal(clips.Select(clip => Assets.Load<AudioClip>($"Sounds/{clip}")), heard.Distinct());
        Assert.DoesNotContain(PlayingSounds.All, source => source.Playing);
        AssertSilent();
    }

    [Fact]
    public void A_phrase_that_is_repeated_still_comes_to_its_letter()
    {
        new ZJ_PlayLetter { letter = "A", type = Show_letter, loop = true, Owner = new("Board") }.Enter();
        Host.StepSeconds(3);
        Assert.Single(PlayingSounds.Named("A"));
    }

    [Fact]
    public void Others_are_silent_only_while_a_waiting_speaker_is_heard()
    {
        var first = new ZJ_PlayLetter { letter = "A", type = Show_letter, waitForEnd = true, Owner = new("First") };
        var second = new ZJ_PlayLetter { letter = "B", Owner = new("Second") };
        first.Enter();
        second.Enter();
        Assert.True(second.Finished);
        Assert.Empty(PlayingSounds.Named("B"));

        // Switching the owner off and on within one frame interrupts the waiting speaker, which
        // must not leave the others muted.
        first.Owner.SetActive(false);
        first.Owner.SetActive(true);
        Host.StepSeconds(3);
        second.Enter();
        Assert.Single(PlayingSounds.Named("B"));
        Assert.False(ZJ_PlayLetter.isPlaying);
    }

    /// <summary>
    /// Whole steps of 500 are counted with a small tolerance: 499.9999 is one step, but 1499 is
    /// only two, which puts the third piece at 0.
    /// </summary>
    [Theory]
    [InlineData(0, 0, -500, 500)]
    [InlineData(500, 500, 0, -500)]
    [InlineData(499.9999f, 500, 0, -500)]
    [InlineData(1499, -500, 500, 0)]
    public void A_strip_snaps_back_with_only_its_middle_piece_seen(float x, params int[] places)
    {
        var strip = new SceneObject("Strip") { Transform = { Position = new(x, 0, 0) } };
        var looks = places.Select(_ => Child(Child(strip, "Piece"), "Look").AddComponent<MeshRenderer>()).ToArray();
        foreach (var look in looks) look.SharedMaterial = new(Shaders.VectorAlpha);
        new QJ_ShuffleReset { owner = strip }.Enter();

        Assert.Equal(places, looks.Select(look => (int)MathF.Round(look.Transform.Position.x)));
        Assert.Equal(places.Select(place => place == 0 ? 1f : 0), looks.Select(look => look.Material!.Color.a));
    }

    [Fact]
    public void A_hidden_letter_appears_when_it_comes_to_the_middle()
    {
        var strip = new SceneObject("Strip");
        var letter = Child(Child(strip, "Piece"), "Letter").AddComponent<RichText>();
        letter.Alpha = 0;
        new QJ_ShuffleReset { owner = strip }.Enter();

        Assert.Equal(1, letter.Alpha);
    }
}

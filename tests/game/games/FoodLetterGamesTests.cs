/*
 * Checks that JELLY_ROPE and SANDWICH ask each letter of the alphabet, and that a waiting rope
 * hardly allocates memory. Short scripts drive the running game through Play, while Machine and
 * Rating give access to the asked letter and its rating. Each turn needs its order: read the
 * letter, answer, compare the rating, then reset it.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests.Games;

/// <summary>A new player meets only the first few letters, so these tests play as a child who has learned all but the next.</summary>
public sealed class FoodLetterGamesTests : GameTest
{
    private const string English = "ABCDEFGHIJKLMNOPQRSTUVWXYZ", Russian = "АБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЭЮЯ";
    private const float Learned = 20;
    private const int MostTurns = 200;

    [Theory]
    [InlineData("JELLY_ROPE", "Mount", "en-US", English)]
    [InlineData("JELLY_ROPE", "Mount", "ru-RU", Russian)]
    [InlineData("SANDWICH", "Found", "en-US", English)]
    [InlineData("SANDWICH", "Found", "ru-RU", Russian)]
    public void Every_letter_is_asked_and_can_be_answered(string scene, string rightState, string language, string alphabet)
    {
        Host.Language = language;
        StartGame(scene);
        Host.StepSeconds(1);
        var answered = new SortedSet<char>();
        for (var turn = 0; turn < MostTurns && answered.Count < alphabet.Length; turn++)
        {
            Play("wait Game in Ask or Frame in Won");
            // A won frame ends the game, so the scene is opened anew. The set of answered letters
            // lives outside the scene and carries on.
            if (Machine("Frame").ActiveState == "Won") Play($"open {scene}\nwait Game in Ask");
            var letter = Machine("Game").Get<string>("letter");
            var before = Rating(letter).rating;
            Play($"tap Game$wanted\nwait Game was {rightState}");
            Assert.True(Rating(letter).rating > before, $"{letter} did not count");
            answered.Add(letter[0]);
            // The answer has raised the rating. Putting all answered letters back to the learned
            // value lets the next one be asked.
            foreach (var known in answered) Rating($"{known}").rating = Learned;
        }
        // By character code Ё comes before А, so the alphabet must be sorted like the set.
        Assert.Equal(alphabet.Order(), answered);
        AssertSilent();
    }

    [Fact]
    public void A_rope_that_waits_among_moving_scenery_makes_next_to_no_garbage()
    {
        StartGame("JELLY_ROPE");
        Host.StepSeconds(1);
        Play("wait Game in Ask\ntap Game$wanted\nwait Game in Mount\nwait Game in Ask");
        // The quietest of several stretches, since a voice line or a hint allocates when it begins.
        var perFrame = Enumerable.Range(0, 10).Min(_ => Garbage.Of(() => Host.Step(30))) / 30;
        Assert.InRange(perFrame, 0, 100);
    }

    private static StateMachine Machine(string name) => Search.All<StateMachine>().First(machine => machine.SceneObject.Name == name);

    private static LSSettings.CharRating Rating(string letter) => LSController.lsSettings.CurrentRatings.Single(each => each.chr == letter);

    /// <summary>
    /// Advances the app by one frame for each frame of the script, in the scene that is already
    /// open, and fails with the script's own message.
    /// </summary>
    private void Play(string text)
    {
        using var script = new PlayScript(text, "letters");
        for (script.NextFrame(); !script.Done; script.NextFrame()) Host.Step();
        Assert.True(script.Failure == null, script.Failure);
    }
}

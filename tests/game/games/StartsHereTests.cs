/*
 * Plays three letter games up to the moment a line can be drawn, and checks that a touch at the
 * wrong end brings the spoken hint and then the sound for a mistake.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests.Games;

public sealed class StartsHereTests : GameTest
{
    /// <summary>Each letter begins above or on the left, so that the lower right corner is always wrong.</summary>
    [Theory]
    [InlineData("TRACING", "wait Game in Trace", "Paper", "Handle")]
    [InlineData("GAS_STATION", "wait Game in Choose\ntap Fuels/rainbow\nwait Game in Fill", "Letter", "Handle")]
    [InlineData("WASH_STATION", "wait Game in Fill", "Letter", "Handle")]
    public void A_line_that_is_begun_at_the_wrong_end_is_answered(string game, string begin, string drawing, string mark)
    {
        Rng.Seed(1);
        StartGame(game);
        PlayToEnd($"patience 30\n{begin}");
        Host.StepUntil(() => !Narrator.IsSpeaking);
        Host.StepSeconds(0.5f);
        Host.Tap(Host.Find(mark));
        Host.Step(20);
        // Tapping the mark itself must not bring the hint, or hearing it after the wrong tap would
        // prove little.
        Assert.False(Host.Hears("START_HERE"));

        PlayToEnd($"tap {drawing}@250,-220\nhear START_HERE\nhear WRONG");
        AssertSilent();
    }
}

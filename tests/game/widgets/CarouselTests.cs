/*
 * Turns the carousel by buttons and by dragging, and checks that the card in front stands at the
 * middle of the window.
 */
namespace JollyDish.Tests.Widgets;

public sealed class CarouselTests() : GameTest(1280, 960)
{
    [Fact]
    public void The_cards_go_round_and_the_one_in_front_says_its_name()
    {
        Host.Load("CAROUSEL");
        Host.StepSeconds(1);
        Host.Tap("Middle");
        Host.StepUntil(() => Host.Hears("LETTERS"), 60);
        Host.StepSeconds(1);
        // Nine steps make a full round: LETTERS is back at x 640, half of the 1280 pixels.
        for (var i = 0; i < 9; i++)
        {
            Host.Tap("Next");
            Host.StepSeconds(0.6f);
        }
        Assert.Equal(640, Host.PixelOf(Host.Find("LETTERS")).x, 0.1f);
        Host.Resize(2520, 1080);
        Host.Step();
        Host.Drag(new(1260, 540), new(960, 540), 60);
        Host.StepSeconds(1);
        Assert.Equal(1260, Host.PixelOf(Host.Find("NUMBERS")).x, 0.1f);
        Host.Tap("Back");
        Host.StepSeconds(0.6f);
        Assert.Equal(1260, Host.PixelOf(Host.Find("LETTERS")).x, 0.1f);
    }
}

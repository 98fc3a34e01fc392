using Kelvo.Engine;

namespace JollyDish.Tests.Widgets;

public sealed class CarouselTests : IDisposable
{
    private readonly HeadlessHost host = new(1280, 960);

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_cards_go_round_and_the_one_in_front_says_its_name()
    {
        host.Load("CAROUSEL");
        host.StepSeconds(1);
        host.Tap("Middle");
        host.StepUntil(() => host.Hears("LETTERS"), 60);
        host.StepSeconds(1);
        for (var i = 0; i < 9; i++)
        {
            host.Tap("Next");
            host.StepSeconds(0.6f);
        }
        Assert.Equal(640, host.PixelOf(host.Find("LETTERS")).x, 0.1f);
        host.Resize(2520, 1080);
        host.Step();
        host.Drag(new(1260, 540), new(960, 540), 60);
        host.StepSeconds(1);
        Assert.Equal(1260, host.PixelOf(host.Find("NUMBERS")).x, 0.1f);
        host.Tap("Back");
        host.StepSeconds(0.6f);
        Assert.Equal(1260, host.PixelOf(host.Find("LETTERS")).x, 0.1f);
    }
}

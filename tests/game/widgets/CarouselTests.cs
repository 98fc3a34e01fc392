using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Widgets;

public sealed class CarouselTests : IDisposable
{
    private readonly HeadlessHost host = new(1280, 960);

    public void Dispose() => host.Dispose();

    [Fact]
    public void The_card_in_front_says_its_name_and_the_ring_has_no_end()
    {
        host.Load("CAROUSEL");
        host.StepSeconds(1);
        var ring = Search.First<StripRing>()!;
        host.Tap(640, 480);
        host.StepUntil(() => host.Hears("LETTERS"), 10);
        for (var i = 1; i <= 10; i++)
        {
            host.Tap(Keys.Right);
            host.StepSeconds(0.6f);
            Assert.Equal(i % 9, ring.Front);
        }
        Assert.Equal(640, host.PixelOf(host.Find("NUMBERS")).x, 0.1f);
    }
}

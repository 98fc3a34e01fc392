/*
 * Checks frame timing at 60 per second: 4.5 frames late gives 4 to make up, 30 late still only 4,
 * with the next a full frame away.
 */
namespace Kelvo.Engine.Tests;

public sealed class FramePaceTests
{
    [Theory]
    [InlineData(0.5, 0, 0.5)]
    [InlineData(1.5, 1, 0.5)]
    [InlineData(4.5, 4, 0.5)]
    [InlineData(30, 4, 1)]
    public void Late_frames_are_made_up_for_and_very_late_ones_dropped(double lateFrames, int missed, double nextIn)
    {
        var pace = new FramePace(10);
        var now = 10 + lateFrames / 60;
        Assert.Equal(missed, pace.Begin(now));
        Assert.Equal(nextIn, pace.Until(now) * 60, 6);
    }
}

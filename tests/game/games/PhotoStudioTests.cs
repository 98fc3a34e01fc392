/*
 * Swipes a band of the portrait by more than 100 units, takes the focus away without lifting the
 * finger, and expects the band back in its place within a second.
 */
using Kelvo.Engine;

namespace JollyDish.Tests.Games;

public sealed class PhotoStudioTests : GameTest
{
    [Fact]
    public void Bands_roll_back_when_the_window_loses_the_focus_in_mid_swipe()
    {
        StartGame("PHOTOROBOT");
        PlayToEnd("wait Game$portrait/1 in Rest");
        var ears = Host.Find("/Stage/Portrait(Clone)/1").Transform;
        var before = ears.LocalPosition.x;
        PlayToEnd("press @300,250\nmove @0,250");
        Assert.NotEqual(before, ears.LocalPosition.x, 100f);
        Host.Focus(false);
        Host.StepSeconds(1);
        Assert.Equal(before, ears.LocalPosition.x, 1f);
    }
}

/*
 * Checks that the picture's shape stays between 5:4 and 12:5: 1080 / 1.25 = 864 high, 1080 * 2.4 =
 * 2592 wide.
 */
namespace Kelvo.Engine.Tests;

public sealed class LetterboxTests
{
    [Theory]
    [InlineData(1280, 1024, 1280, 1024)]
    [InlineData(3440, 1440, 3440, 1440)]
    [InlineData(1080, 1920, 1080, 864)]
    [InlineData(3840, 1080, 2592, 1080)]
    public void The_picture_keeps_a_shape_that_scenes_are_made_for_and_the_pointer_follows(int across, int high, int width, int height)
    {
        var box = new Letterbox(across, high);
        Assert.Equal((width, height, (across, high) != (width, height)), (box.Width, box.Height, box.HasBars));
        // Window y runs down and picture y up, so 10 above the middle becomes +10.
        Assert.Equal(new Vector2(width / 2, height / 2 + 10), box.ToPicture(across / 2, high / 2 - 10));
    }
}

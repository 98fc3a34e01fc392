/*
 * Shows a square clip on the 80 by 60 view: at full height it spans 30 each way, so 28 up is red
 * and 35 sideways black.
 */
namespace Kelvo.Engine.Tests;

public sealed class VideoDrawingTests : DrawingTest
{
    [SkippableFact]
    public void A_square_video_fills_the_height_of_a_cameras_view()
    {
        var player = new SceneObject("Screen").AddComponent<VideoPlayer>();
        player.Clip = AnimatedPicture.Read(VideoTests.RedThenBlue(), "a.gif");
        player.ShowOn(Camera);
        player.Prepare();
        WaitUntil(() => player.Prepared);
        Near(Color.Red, Shown(0, 0));
        Near(Color.Red, At(0, 28));
        Near(Color.Black, At(-35, 0));
        Near(Color.Black, At(35, 0));
    }
}

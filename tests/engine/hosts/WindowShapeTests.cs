/*
 * Checks that the window starts maximised and that full screen replaces only the remembered state,
 * so 900 × 700 outlives 1920 × 1080.
 */
namespace Kelvo.Engine.Tests;

public sealed class WindowShapeTests : HeadlessTest
{
    [Fact]
    public void The_window_opens_as_it_was_left_and_knows_its_size_after_full_screen()
    {
        Assert.Equal(WindowState.Maximised, WindowShape.Remembered.State);
        new WindowShape(900, 700, WindowState.Free).Remember();
        new WindowShape(1920, 1080, WindowState.FullScreen).Remember();
        Settings.Save();
        Host.Restart();
        Assert.Equal(new(900, 700, WindowState.FullScreen), WindowShape.Remembered);
    }
}

using Kelvo.Engine;

namespace JollyDish.Tests.Colouring;

public sealed class VisiblePaintTests() : PaintingTest(HeadlessHost.CanDraw)
{
    [SkippableFact]
    public void Paint_covers_the_zone_when_both_are_sorted_by_depth()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        Settings.SortByDepth = true;
        Settings.DrawingZoneMaterial = new("zone");
        Host.Draws = false;
        Open();
        PaintRows(0);
        Host.Draws = true;
        Host.Step();
        Assert.Equal(Color.Red, Graphics.Capture().GetPixel(512, 384));
    }
}

/*
 * Paints one row across the picture and compares single pixels of the captured screen, so it
 * covers what the camera shows and not just what the tiles hold. Each test changes its settings
 * first and then calls ScreenAfterPainting, which opens, paints and captures; without OpenGL the
 * tests are skipped.
 */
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
        var screen = ScreenAfterPainting(row: 0);
        Assert.Equal(Color.Red, screen.GetPixel(512, 384));
    }

    [SkippableFact]
    public void Paint_ends_at_the_edge_of_a_picture_that_takes_paint_up_to_there()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        // The stroke covers 150 to 230, so at the picture's edge, 200, it is the picture that ends
        // the paint and not the brush.
        var screen = ScreenAfterPainting(row: 190);
        Assert.Equal(Color.Red, screen.GetPixel(512, 384 + 198));
        Assert.Equal(screen.GetPixel(0, 0), screen.GetPixel(512, 384 + 202));
    }

    [SkippableFact]
    public void Paint_is_seen_by_a_camera_that_sees_only_the_layer_of_the_picture()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        Picture.SceneObject.Layer = 10;
        Camera.Main!.CullingMask = 1 << 10;
        var screen = ScreenAfterPainting(row: 0);
        Assert.Equal(Color.Red, screen.GetPixel(512, 384));
    }

    private Texture ScreenAfterPainting(int row)
    {
        // Drawing is off while the picture fades in and is painted; the one step after it is
        // turned on again makes the frame to capture.
        Host.Draws = false;
        Open();
        PaintRows(row);
        Host.Draws = true;
        Host.Step();
        return Graphics.Capture();
    }
}

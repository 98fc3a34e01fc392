/*
 * Draws strokes into a picture of 128 by 128 pixels and judges them by the red of single pixels.
 * ShowRibbon sets up a camera and puts one mesh into the scene; Draw refills that mesh, steps a
 * frame and captures it. White strokes on a black ground make red 1 where a pixel is fully covered
 * and less at a soft edge or a hole. Where the host cannot draw, the tests are skipped.
 */
using Kelvo.Engine;
using Kelvo.Engine.Tests;
using Kelvo.ToolKit.Calligraphy;

namespace JollyDish.Tests;

public sealed class SoftEdgeTests() : HeadlessTest(new HeadlessHost(128, 128, HeadlessHost.CanDraw))
{
    private readonly Mesh ribbon = new();

    [SkippableFact]
    public void A_ribbon_has_a_soft_edge_and_no_seam_where_it_crosses_itself()
    {
        ShowRibbon();
        // The last leg runs down x = 0 and crosses the first one in the middle of the picture.
        // Column 20 cuts the plain ribbon with its edges, while column 64 lies inside the last leg
        // over its whole height.
        var picture = Draw([new(-100, 0), new(100, 0), new(0, 200), new(0, -100)], width: 40);
        Assert.Contains(Column(picture, 20), red => red is > 0.1f and < 0.9f);
        Assert.All(Column(picture, 64), red => Assert.Equal(1, red));
    }

    [SkippableFact]
    public void A_ribbon_drawn_by_a_trembling_finger_has_no_holes()
    {
        ShowRibbon();
        // The turn shifts the points by up to 0.95 degrees, so the slices fall differently on the
        // pixels in each round. The remainder i % 3 makes the radius tremble between 300 and 302.
        for (var turn = 0f; turn < 20; turn++)
        {
            // A part of a circle that is wide enough to fill the whole picture.
            var line = Enumerable.Range(0, 80).Select(i => new Vector2(300 + i % 3, 0).Turned(i - 40 + turn / 20) - new Vector2(300, 0));
            var picture = Draw([.. line], width: 220);
            Assert.Equal(0, Enumerable.Range(0, 128).Sum(x => Column(picture, x).Count(red => red < 1)));
        }
    }

    [SkippableFact]
    public void A_stroke_that_has_faded_out_cuts_no_hole_into_the_next_one()
    {
        var faded = new Mesh();
        MeshFromPointsTools.SetLine(faded, [new(0, -100), new(0, 100)], 40);
        // This invisible stroke is shown before the ribbon and crosses it at the centre, the pixel
        // that is checked below.
        MeshGenerator.Show(new("Faded"), faded, MeshGenerator.GetColorMaterial(Color.White.WithAlpha(0)));
        ShowRibbon();
        var picture = Draw([new(-100, 0), new(100, 0)], width: 40);
        Assert.Equal(1, Column(picture, 64).ElementAt(64));
    }

    [SkippableFact]
    public void A_band_with_tiles_can_also_have_a_plain_colour()
    {
        AddCamera();
        var band = MeshGenerator.GenerateTiledMeshFromPoints(width: 40, tileLength: 10, accuracy: 3, [[new(-100, 0), new(100, 0)]]);
        MeshGenerator.Show(new("Band"), band, MeshGenerator.GetColorMaterial(Color.White));
        Host.Step();
        // One unit is one pixel here, so a band 40 wide covers exactly 40 pixels of the column.
        Assert.Equal(40, Column(Graphics.Capture(), 64).Count(red => red == 1));
    }

    private static void AddCamera()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        // Half the height in units: 128 units fall on 128 pixels.
        camera.Size = 64;
        camera.Background = Color.Black;
        camera.Transform.Position = new(0, 0, -1000);
    }

    private void ShowRibbon()
    {
        AddCamera();
        MeshGenerator.Show(new("Ribbon"), ribbon, MeshGenerator.GetColorMaterial(Color.White));
    }

    private Texture Draw(Vector2[] line, float width)
    {
        MeshFromPointsTools.SetLine(ribbon, line, width);
        Host.Step();
        return Graphics.Capture();
    }

    private static IEnumerable<float> Column(Texture picture, int x) =>
        Enumerable.Range(0, 128).Select(y => ((Color)picture.GetPixel(x, y)).r);
}

using Kelvo.Engine;
using Kelvo.Engine.Tests;
using Kelvo.ToolKit.Calligraphy;

namespace JollyDish.Tests;

public sealed class SoftEdgeTests() : HeadlessTest(new HeadlessHost(128, 128, HeadlessHost.CanDraw))
{
    [SkippableFact]
    public void A_ribbon_has_a_soft_edge_and_no_seam_where_it_crosses_itself()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var camera = new SceneObject("Camera").AddComponent<Camera>();
        camera.Size = 64;
        camera.Background = Color.Black;
        camera.Transform.Position = new(0, 0, -1000);
        var ribbon = new SceneObject("Ribbon");
        ribbon.AddComponent<MeshFilter>().SharedMesh =
            MeshFromPointsTools.GenerateMeshFromLine([new(-100, 0), new(100, 0), new(0, 200), new(0, -100)], 40, 10);
        ribbon.AddComponent<MeshRenderer>().SharedMaterial = MeshGenerator.GetColorMaterial(Color.White);
        Host.Step();
        var picture = Graphics.Capture();

        Assert.Contains(Column(20), red => red is > 0.1f and < 0.9f);
        Assert.All(Column(64), red => Assert.Equal(1, red));

        IEnumerable<float> Column(int x) => Enumerable.Range(0, 128).Select(y => ((Color)picture.GetPixel(x, y)).r);
    }
}

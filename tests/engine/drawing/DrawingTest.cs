/*
 * Provides tests that read pixels with a drawing host, a camera and helpers for quads and colours.
 * The host opens before the constructor body adds the camera. A test then builds its scene, calls
 * Shown to step a frame and At for further pixels of the same picture. On disposal, errors and
 * warnings left in the host fail the test.
 */
namespace Kelvo.Engine.Tests;

/// <summary>A small frame of 80 × 60 pixels, one world unit a pixel, seen by one camera.</summary>
public abstract class DrawingTest : HeadlessTest
{
    protected const int Width = 80, Height = 60;

    protected DrawingTest() : base(Open()) => Camera = AddCamera();

    protected Camera Camera { get; }

    private static HeadlessHost Open()
    {
        // Skips by throwing before a host exists, so derived tests need SkippableFact to count as
        // skipped and not as failed.
        Skip.IfNot(HeadlessHost.CanDraw, "this machine has no OpenGL 3.3");
        return new(Width, Height, draw: true);
    }

    protected static Camera AddCamera(Color? background = null)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        // Size is half the visible height: 30 units up and 30 down fill 60 pixels, one unit each.
        camera.Size = Height / 2f;
        camera.Background = background ?? Color.Black;
        camera.Transform.Position = new(0, 0, -100);
        return camera;
    }

    protected static MeshRenderer AddQuad(Rect r, Material material, float z = 0)
    {
        var o = new SceneObject("quad");
        o.Transform.Position = new(r.Center.x, r.Center.y, z);
        // The mesh is centred on its object, which is why the object stands at the middle of the
        // rectangle.
        o.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(r.width, r.height);
        var renderer = o.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = material;
        return renderer;
    }

    protected static Material Flat(Color color) => new("SVG/Color") { Color = color };

    /// <summary>Runs one frame; the pixel at a place of the world.</summary>
    protected Color32 Shown(float x, float y)
    {
        Host.Step();
        return At(x, y);
    }

    /// <summary>
    /// The world's origin is pixel (40, 30), and the cast cuts off fractions: x = -20 reads column
    /// 20. This fits a camera that looks at the origin and has not been moved.
    /// </summary>
    protected static Color32 At(float x, float y) => Graphics.Read(null, (int)(x + Width / 2f), (int)(y + Height / 2f), 1, 1)[0];

    protected static void Near(Color expected, Color32 actual, int tolerance = 3)
    {
        Color32 e = expected;
        Assert.True(Math.Abs(e.r - actual.r) <= tolerance && Math.Abs(e.g - actual.g) <= tolerance
            && Math.Abs(e.b - actual.b) <= tolerance && Math.Abs(e.a - actual.a) <= tolerance, $"expected {e}, got {actual}");
    }

    public override void Dispose()
    {
        // The messages are collected before the host closes and asserted after, so that a failure
        // here does not leave the host open.
        var faults = string.Join("\n", Host.Errors.Concat(Host.Warnings));
        base.Dispose();
        Assert.True(faults == "", faults);
    }
}

namespace Kelvo.Engine.Tests;

/// <summary>A small frame of 80 × 60 pixels, one world unit a pixel, seen by one camera.</summary>
public abstract class DrawingTest : IClassFixture<OffscreenContext>, IDisposable
{
    protected const int Width = 80, Height = 60;

    protected DrawingTest(OffscreenContext context)
    {
        Statics.ResetAll();
        MainThread.Adopt();
        GraphicsDevice.Resize(Width, Height);
        context.Attach();
        EngineConsole.Written += line => { if (line.Kind != LineKind.Log) Faults.Add(line.Text); };
        Scenes.Create("test");
        Camera = AddCamera();
    }

    protected List<string> Faults { get; } = [];
    protected Camera Camera { get; }

    protected static Camera AddCamera(Color? background = null)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        (camera.Size, camera.Background) = (Height / 2f, background ?? Color.Black);
        camera.Transform.Position = new(0, 0, -100);
        return camera;
    }

    protected static MeshRenderer AddQuad(Rect r, Material material, float z = 0)
    {
        var o = new SceneObject("quad");
        o.Transform.Position = new(r.Center.x, r.Center.y, z);
        o.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(r.width, r.height);
        var renderer = o.AddComponent<MeshRenderer>();
        renderer.SharedMaterial = material;
        return renderer;
    }

    protected static Material Flat(Color color) => new("SVG/Color") { Color = color };

    /// <summary>Runs one frame; the pixel at a place of the world.</summary>
    protected static Color32 Shown(float x, float y)
    {
        FrameLoop.Run(draw: true);
        return At(x, y);
    }

    protected static Color32 At(float x, float y) => Graphics.Read(null, (int)(x + Width / 2f), (int)(y + Height / 2f), 1, 1)[0];

    protected static void Near(Color expected, Color32 actual, int tolerance = 3)
    {
        Color32 e = expected;
        Assert.True(Math.Abs(e.r - actual.r) <= tolerance && Math.Abs(e.g - actual.g) <= tolerance
            && Math.Abs(e.b - actual.b) <= tolerance && Math.Abs(e.a - actual.a) <= tolerance, $"expected {e}, got {actual}");
    }

    public virtual void Dispose()
    {
        GraphicsDevice.Detach();
        Assert.True(Faults.Count == 0, string.Join("\n", Faults));
        GC.SuppressFinalize(this);
    }
}

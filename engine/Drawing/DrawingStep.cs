namespace Kelvo.Engine;

/// <summary>Draws a frame: interface layout, cameras and debug windows. At the very end the picture goes to the window.</summary>
internal static class DrawingStep
{
    private static int round;

    static DrawingStep() => Statics.OnReset(() =>
    {
        Number = 0;
        Finished = 0;
        Layout = null;
        Overlay = null;
        Graphics.FrameRests = false;
    });

    /// <summary>The number of this drawing, which grows with every frame.</summary>
    public static int Number { get; private set; }

    /// <summary>The last drawing that is over.</summary>
    public static int Finished { get; private set; }

    /// <summary>It comes before the first camera, for interface layout, fitters and texts.</summary>
    public static event Action? Layout;

    /// <summary>It comes after the last camera, and draws over everything but the debug windows.</summary>
    public static event Action? Overlay;

    /// <summary>Without <paramref name="draw"/> layout, culling and their callbacks still run; only the GPU's work is skipped.</summary>
    public static void Run(bool draw)
    {
        Number++;
        Graphics.FrameRests = !draw;
        Layout.Raise();
        DrawCameras();
        Overlay.Raise();
        // The debug windows are raised like an event, so that a fault in one is logged and the frame goes on.
        Action debugWindows = DebugWindows.Run;
        debugWindows.Raise();
        Finished = Number;
    }

    /// <summary>Cameras draw by rising depth.</summary>
    public static void DrawCameras()
    {
        round++;
        var thisRound = round;
        var toGpu = GraphicsDevice.Attached && !Graphics.FrameRests;
        var camera = Camera.Next(null, thisRound);
        while (camera is not null)
        {
            CameraPass.Run(camera, toGpu);
            camera = Camera.Next(camera, thisRound);
        }
    }

    /// <summary>A picture that code asks for is drawn even in a frame that draws nothing else.</summary>
    public static void Render(Camera camera) => CameraPass.Run(camera, GraphicsDevice.Attached);

    public static void EndFrame(bool draw)
    {
        Graphics.FrameRests = false;
        RenderTexture.TidyPool();
        if (!GraphicsDevice.Attached) return;
        if (draw) Targets.Show(GraphicsDevice.Frame, GraphicsDevice.Box);
        GraphicsDevice.EmptyTrash();
    }
}

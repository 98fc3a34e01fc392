using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>Draws a frame: interface layout, cameras and debug windows. At the very end the picture goes to the window.</summary>
internal static class DrawingStep
{
    /// <summary>
    /// The cameras that have had their turn in this frame. The callback of a camera may take a screenshot, which calls
    /// <see cref="DrawCameras"/> again. The inner call adds its own turns at the end of the list, and removes them when it is done.
    /// </summary>
    private static readonly List<Camera> Turns = [];

    static DrawingStep() => Statics.OnReset(() =>
    {
        Number = 0;
        Finished = 0;
        Graphics.FrameRests = false;
    });

    /// <summary>The number of the present drawing. It grows by one with every frame.</summary>
    public static int Number { get; private set; }

    /// <summary>The number of the last drawing that is complete.</summary>
    public static int Finished { get; private set; }

    /// <summary>Raised before the first camera draws. Interface elements then take their places and sizes.</summary>
    public static event Action? Layout;

    /// <summary>Raised after the last camera has drawn. Listeners may draw on top of the picture.</summary>
    public static event Action? Overlay;

    /// <summary>Without <paramref name="draw"/> layout and callbacks still run, but the GPU draws nothing for the window.</summary>
    public static void Run(bool draw)
    {
        Number++;
        Graphics.FrameRests = !draw;
        Layout.Raise();
        DrawCameras();
        Overlay.Raise();
        // When the debug windows throw an exception, Raise logs it, and the frame goes on.
        Action debugWindows = DebugWindows.Run;
        debugWindows.Raise();
        Finished = Number;
    }

    public static void DrawCameras()
    {
        var toGpu = GraphicsDevice.Attached && !Graphics.FrameRests;
        var firstTurn = Turns.Count;
        try
        {
            while (Camera.Next(CollectionsMarshal.AsSpan(Turns)[firstTurn..]) is { } camera)
            {
                Turns.Add(camera);
                CameraPass.Run(camera, toGpu);
            }
        }
        finally { Turns.RemoveRange(firstTurn, Turns.Count - firstTurn); }
    }

    /// <summary>Draws the picture of one camera at once, even in a frame that draws nothing for the window.</summary>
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

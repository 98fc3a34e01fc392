namespace Kelvo.Engine;

/// <summary>Interface layout, cameras, debug windows; at the very end the picture goes to the window.</summary>
internal static class DrawingStep
{
    static DrawingStep() => Statics.OnReset(() => (Number, Layout, Overlay) = (0, null, null));

    /// <summary>Which drawing this is: grows with every frame.</summary>
    public static int Number { get; private set; }

    /// <summary>Before the first camera: interface layout, fitters, texts.</summary>
    public static event Action? Layout;

    /// <summary>After the last camera, over everything: debug windows.</summary>
    public static event Action? Overlay;

    /// <summary>Without <paramref name="draw"/> layout, culling and its moments still run; only the GPU rests.</summary>
    public static void Run(bool draw)
    {
        Number++;
        Layout?.Invoke();
        Overlay?.Invoke();
    }

    public static void EndFrame(bool draw) { }

    public static void Render(Camera camera) { }
}

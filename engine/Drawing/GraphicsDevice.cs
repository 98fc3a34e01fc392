namespace Kelvo.Engine;

/// <summary>The OpenGL context, when there is one. Without it the whole frame still runs; only pixels are missing.</summary>
public static class GraphicsDevice
{
    /// <summary>Size of the picture in the window, in pixels.</summary>
    public static int Width { get; private set; } = 1024;
    public static int Height { get; private set; } = 768;

    public static bool Attached { get; private set; }

    /// <summary>Takes the OpenGL 3.3 core context that is current on this thread.</summary>
    public static void Attach(Func<string, nint> getProcAddress) => Attached = true;

    /// <summary>Before the context goes.</summary>
    public static void Detach() => Attached = false;

    /// <summary>The next camera already draws at the new size.</summary>
    public static void Resize(int width, int height) => (Width, Height) = (Math.Max(1, width), Math.Max(1, height));
}

namespace Kelvo.Engine;

/// <summary>Interface layout, cameras, debug windows; at the very end the picture goes to the window.</summary>
internal static class DrawingStep
{
    /// <summary>Without <paramref name="draw"/> layout, culling and its moments still run; only the GPU rests.</summary>
    public static void Run(bool draw) { }
    public static void EndFrame(bool draw) { }
}

namespace Kelvo.Engine;

internal enum WindowState { Free, Maximised, FullScreen }

/// <summary>
/// How a window lies on the desktop. Width and height are those of its inside while it is free, in units of the desktop.
/// </summary>
internal readonly record struct WindowShape(int Width, int Height, WindowState State)
{
    private const string WidthKey = "Window/Width", HeightKey = "Window/Height", StateKey = "Window/State";

    /// <summary>How the player left the window last time. The first time it is as large as the screen allows.</summary>
    public static WindowShape Remembered => new(
        Math.Max(GlWindow.SmallestWidth, Settings.GetInt(WidthKey, 1280)),
        Math.Max(GlWindow.SmallestHeight, Settings.GetInt(HeightKey, 800)),
        (WindowState)Settings.GetInt(StateKey, (int)WindowState.Maximised));

    public void Remember()
    {
        Settings.SetInt(StateKey, (int)State);
        // The next start also needs the size to which the player will return from full screen.
        if (State != WindowState.Free) return;
        Settings.SetInt(WidthKey, Width);
        Settings.SetInt(HeightKey, Height);
    }
}

namespace Kelvo.Engine;

public readonly record struct Resolution(int Width, int Height, int Hertz = 60);

public enum Orientation { Auto, Portrait, PortraitUpsideDown, Landscape, LandscapeLeft, LandscapeRight }

[Flags]
public enum ScreenTurns { None = 0, Landscape = 1, Portrait = 2 }

/// <summary>The window's inside, in pixels.</summary>
public static class Screen
{
    private const float UsualDpi = 96;
    private static (int width, int height) windowed = (1024, 768);
    private static bool neverSleeps;

    static Screen() => Statics.OnReset(() =>
    {
        Width = 1024;
        Height = 768;
        FullScreen = false;
        Dpi = UsualDpi;
        Orientation = Orientation.Auto;
        Turns = ScreenTurns.None;
        neverSleeps = false;
        FrameRate = 60;
        Resized = null;
        Refitted = null;
    });

    public static int Width { get; private set; } = 1024;
    public static int Height { get; private set; } = 768;
    public static Vector2 Size => new(Width, Height);
    public static bool FullScreen { get; private set; }

    /// <summary>Never 0: 96 when the desktop does not know.</summary>
    public static float Dpi { get; private set; } = UsualDpi;
    public static Rect SafeArea => new(0, 0, Width, Height);
    public static Resolution[] Resolutions => Desktop.Current.Resolutions;

    /// <summary>The value is stored and has no effect.</summary>
    public static Orientation Orientation { get; set; }

    /// <summary>The ways the picture may turn with the device; has no effect.</summary>
    public static ScreenTurns Turns { get; set; }

    /// <summary>The screen goes dark when the player's own settings say so, unless this is on.</summary>
    public static bool NeverSleeps
    {
        get => neverSleeps;
        set
        {
            neverSleeps = value;
            Desktop.Current.SetSleepless(value);
        }
    }

    /// <summary>Has no effect: the game always makes 60 frames a second.</summary>
    public static int FrameRate { get; set; } = 60;

    /// <summary>The size has changed, and what was fitted to it has to be fitted again.</summary>
    public static event Action? Resized;

    /// <summary>
    /// It comes after <see cref="Resized"/>: the cameras have their new size, so what is placed by a camera can be placed again.
    /// </summary>
    public static event Action? Refitted;

    public static void Set(int width, int height, bool fullScreen) =>
        Desktop.Current.SetScreen(Math.Max(1, width), Math.Max(1, height), fullScreen);

    /// <summary>Switches to the desktop's own resolution, and back to the window of before.</summary>
    public static void ToggleFullScreen()
    {
        if (!FullScreen) windowed = (Width, Height);
        // No display is that small, so full screen keeps the desktop's own resolution.
        var (width, height) = FullScreen ? windowed : (0, 0);
        Set(width, height, !FullScreen);
    }

    internal static void Changed(int width, int height, bool fullScreen, float dpi = 0)
    {
        FullScreen = fullScreen;
        if (dpi > 0) Dpi = dpi;
        if (width <= 0 || height <= 0) return;
        // The GPU is always told, since its frame may still have the size of an earlier host.
        GraphicsDevice.Resize(width, height);
        if ((width, height) == (Width, Height)) return;
        Width = width;
        Height = height;
        Resized.Raise();
        Refitted.Raise();
    }
}

namespace Kelvo.Engine;

public readonly record struct Resolution(int Width, int Height, int Hertz = 60);

public enum Orientation { Auto, Portrait, PortraitUpsideDown, Landscape, LandscapeLeft, LandscapeRight }

[Flags]
public enum ScreenTurns { None = 0, Landscape = 1, Portrait = 2 }

/// <summary>The window's inside, in pixels.</summary>
public static class Screen
{
    /// <summary>The dots per inch of a desktop that does not enlarge its windows.</summary>
    internal const float UsualDpi = 96;

    /// <summary>The size that the window gets when it leaves full screen.</summary>
    private static (int width, int height) windowed = (1024, 768);
    private static bool neverSleeps;

    static Screen() => Statics.OnReset(() =>
    {
        Width = 1024;
        Height = 768;
        FullScreen = false;
        windowed = (1024, 768);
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

    /// <summary>The dots per inch; 96 when the desktop does not tell them.</summary>
    public static float Dpi { get; private set; } = UsualDpi;
    public static Rect SafeArea => new(0, 0, Width, Height);
    public static Resolution[] Resolutions => Desktop.Current.Resolutions;

    /// <summary>Code may set this value, but it has no effect.</summary>
    public static Orientation Orientation { get; set; }

    /// <summary>The ways in which the picture may turn with the device. Code may set them, but they have no effect.</summary>
    public static ScreenTurns Turns { get; set; }

    /// <summary>True keeps the screen on. Otherwise it goes dark after the time that the player has set on the computer.</summary>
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

    /// <summary>Raised when the size has changed.</summary>
    public static event Action? Resized;

    /// <summary>
    /// Raised after <see cref="Resized"/>, when the cameras have their new size. Code that places objects by a camera can now place them
    /// again.
    /// </summary>
    public static event Action? Refitted;

    public static void Set(int width, int height, bool fullScreen)
    {
        if (fullScreen) RememberWindow();
        Desktop.Current.SetScreen(Math.Max(1, width), Math.Max(1, height), fullScreen);
    }

    /// <summary>Switches to full screen, or back to a window of the same size as before.</summary>
    public static void ToggleFullScreen()
    {
        if (FullScreen)
        {
            Set(windowed.width, windowed.height, fullScreen: false);
            return;
        }
        RememberWindow();
        Desktop.Current.FillScreen();
    }

    /// <summary>Sets the size of the window after full screen, for a game that starts in full screen.</summary>
    internal static void ReturnsTo(int width, int height) => windowed = (width, height);

    internal static void Changed(int width, int height, bool fullScreen, float dpi = 0)
    {
        FullScreen = fullScreen;
        if (dpi > 0) Dpi = dpi;
        if (width <= 0 || height <= 0) return;
        // GraphicsDevice gets the size even when Width and Height are right already. Between two tests, a reset changes Width and Height,
        // but not the size in GraphicsDevice.
        GraphicsDevice.Resize(width, height);
        if ((width, height) == (Width, Height)) return;
        Width = width;
        Height = height;
        Resized.Raise();
        Refitted.Raise();
    }

    private static void RememberWindow()
    {
        if (!FullScreen) windowed = (Width, Height);
    }
}

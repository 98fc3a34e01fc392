namespace Kelvo.Engine;

/// <summary>Knows what state the program is in, and ends it.</summary>
public static class Game
{
    /// <summary>Real seconds that a browser gets to come to the front.</summary>
    private const double BrowserSeconds = 3;

    /// <summary>The real time when it shows whether a browser came to the front; null when no link has just been opened.</summary>
    private static double? awayUntil;

    static Game() => Statics.OnReset(() =>
    {
        Quitting = false;
        SceneUnloading = false;
        SplashFinished = false;
        Focused = true;
        Paused = false;
        Scripted = false;
        ExitCode = 0;
        QuitAsked = false;
        QuitNotice = null;
        awayUntil = null;
    });

    public static bool Playing => true;
    public static bool DebugBuild { get; set; } =
#if DEBUG
        true;
#else
        false;
#endif
    public static bool Quitting { get; private set; }

    /// <summary>A script plays in place of a person.</summary>
    public static bool Scripted { get; internal set; }

    /// <summary>No singleton is made anew while this or <see cref="Quitting"/> is true.</summary>
    public static bool SceneUnloading { get; internal set; }

    /// <summary>This is true from the first frame on.</summary>
    public static bool SplashFinished { get; internal set; }
    public static bool Focused { get; private set; } = true;
    public static bool Paused { get; private set; }
    public static int ExitCode { get; private set; }
    internal static bool QuitAsked { get; private set; }

    public static event Action? QuitNotice;

    /// <summary>Acts at the frame's end.</summary>
    public static void Quit(int exitCode = 0)
    {
        QuitAsked = true;
        ExitCode = exitCode;
    }

    /// <summary>Losing the focus, minimising and closing all come here: progress is saved then.</summary>
    public static void SetFocus(bool focused)
    {
        if (focused) awayUntil = null;
        if (Focused == focused) return;
        Focused = focused;
        Tell(c => c.CallFocus(focused));
        Paused = !focused;
        Tell(c => c.CallPause(!focused));
        if (!focused) AutoSave.All();
    }

    /// <summary>
    /// Pauses the game for a moment because a link went to the browser. Callers wait for the pause and its end, so both come even if the
    /// browser stays in the background.
    /// </summary>
    internal static void LookAway() => awayUntil = Time.Real + BrowserSeconds;

    internal static void NextFrame()
    {
        if (awayUntil is not { } end) return;
        if (Time.Real < end) SetFocus(false);
        // The browser stayed in the background, so no returning focus will end the pause.
        else if (Desktop.Current.HasFocus) SetFocus(true);
        else awayUntil = null;
    }

    internal static void End()
    {
        SetFocus(false);
        Quitting = true;
        Tell(c => c.CallQuit());
        QuitNotice.Raise();
        Scenes.EndAll();
        AutoSave.All();
        EventLog.Flush();
        QuitAsked = false;
    }

    private static void Tell(Action<Component> notice)
    {
        foreach (var c in Search.Every<Component>(includeInactive: true))
            if (c is { Woken: true, IsMarked: false } && c.Callbacks.FocusPauseOrQuit) Activation.Guard(c, notice);
    }
}

namespace Kelvo.Engine;

/// <summary>Knows what state the program is in, and ends it.</summary>
public static class Game
{
    /// <summary>After so many real seconds, a browser that was opened should be in front of the game.</summary>
    private const double BrowserSeconds = 3;

    /// <summary>The real time at which the pause for a browser ends; null when no link was just opened.</summary>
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

    /// <summary>Always true, because there is no editor in which a scene could stand still.</summary>
    public static bool Playing => true;

    public static bool DebugBuild { get; set; } =
#if DEBUG
        true;
#else
        false;
#endif
    public static bool Quitting { get; private set; }

    /// <summary>True while a script plays instead of a person.</summary>
    public static bool Scripted { get; internal set; }

    /// <summary>While this or <see cref="Quitting"/> is true, a missing singleton is not created again.</summary>
    public static bool SceneUnloading { get; internal set; }

    /// <summary>True from the first frame on.</summary>
    public static bool SplashFinished { get; internal set; }
    public static bool Focused { get; private set; } = true;
    public static bool Paused { get; private set; }
    public static int ExitCode { get; private set; }
    internal static bool QuitAsked { get; private set; }

    public static event Action? QuitNotice;

    /// <summary>Ends the game at the end of the frame.</summary>
    public static void Quit(int exitCode = 0)
    {
        QuitAsked = true;
        ExitCode = exitCode;
    }

    /// <summary>
    /// Pauses the game when its window has lost the focus, and goes on when the focus is back. The player's progress is saved at each
    /// pause.
    /// </summary>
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
    /// Pauses the game for some seconds after a link was opened, even if the browser opens in the background and the game keeps the focus.
    /// Components learn from this pause that the player has left, and from its end that the player is back.
    /// </summary>
    internal static void LookAway() => awayUntil = Time.Real + BrowserSeconds;

    internal static void NextFrame()
    {
        if (awayUntil is not { } end) return;
        if (Time.Real < end)
        {
            if (Focused) SetFocus(false);
            return;
        }
        awayUntil = null;
        // If the game's window still has the focus, the browser stayed in the background, and nothing else would end the pause.
        if (Desktop.Current.HasFocus) SetFocus(true);
    }

    internal static void End()
    {
        // Many components store their work only when the game pauses, so the game pauses once more before it ends.
        SetFocus(false);
        Quitting = true;
        Tell(c => c.CallQuit());
        QuitNotice.Raise();
        Scenes.EndAll();
        // The pause has already saved the progress, but components may have changed the progress since then.
        AutoSave.All();
        EventLog.Flush();
        // The order to quit is carried out. If it stayed, a test that runs further frames would end the game after each of them.
        QuitAsked = false;
    }

    private static void Tell(Action<Component> notice)
    {
        foreach (var c in Search.Every<Component>(includeInactive: true))
            if (c is { Woken: true, IsMarked: false } && c.Callbacks.FocusPauseOrQuit) Activation.Guard(c, notice);
    }
}

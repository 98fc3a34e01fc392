namespace Kelvo.Engine;

/// <summary>What state the program is in, and its end.</summary>
public static class Game
{
    static Game() => Statics.OnReset(() => (Quitting, SceneUnloading, SplashFinished, Focused, Paused, ExitCode) = (false, false, false, true, false, 0));

    public static bool Playing => true;
    public static bool DebugBuild { get; set; } =
#if DEBUG
        true;
#else
        false;
#endif
    public static bool Quitting { get; private set; }

    /// <summary>No singleton is made anew while this or <see cref="Quitting"/> is true.</summary>
    public static bool SceneUnloading { get; internal set; }

    /// <summary>From the first frame on.</summary>
    public static bool SplashFinished { get; internal set; }
    public static bool Focused { get; private set; } = true;
    public static bool Paused { get; private set; }
    public static int ExitCode { get; private set; }
    internal static bool QuitAsked { get; private set; }

    public static event Action? QuitNotice;

    /// <summary>Acts at the frame's end.</summary>
    public static void Quit(int exitCode = 0) => (QuitAsked, ExitCode) = (true, exitCode);

    /// <summary>Losing the focus, minimising and closing all come here: progress is saved then.</summary>
    public static void SetFocus(bool focused)
    {
        if (Focused == focused) return;
        Focused = focused;
        Tell(c => c.CallFocus(focused));
        Paused = !focused;
        Tell(c => c.CallPause(!focused));
        if (!focused) Settings.Save();
    }

    internal static void End()
    {
        SetFocus(false);
        Quitting = true;
        Tell(c => c.CallQuit());
        QuitNotice?.Invoke();
        Scenes.EndAll();
        Settings.Save();
        EventLog.Flush();
        QuitAsked = false;
    }

    private static void Tell(Action<Component> notice)
    {
        foreach (var c in Search.All<Component>(includeInactive: true))
            if (c is { Woken: true, Doomed: false } && c.Callbacks.Notices) Activation.Guard(c, notice);
    }
}

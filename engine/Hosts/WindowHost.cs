using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kelvo.Engine;

/// <summary>Runs the game in a window of the desktop.</summary>
public sealed unsafe class WindowHost : IDisposable
{
    private const double NanosecondsPerSecond = 1e9;

    private static readonly Stopwatch Watch = Stopwatch.StartNew();
    private static WindowHost? current;

    private readonly GlWindow window;
    private readonly SdlInput input;
    private readonly FramePace pace = new(Watch.Elapsed.TotalSeconds);
    private readonly PosixSignalRegistration[] signals =
    [
        PosixSignalRegistration.Create(PosixSignal.SIGTERM, Close),
        PosixSignalRegistration.Create(PosixSignal.SIGINT, Close),
        PosixSignalRegistration.Create(PosixSignal.SIGHUP, Close),
    ];
    private bool minimised, shown, insideFrame;

    /// <summary>Throws <see cref="PlatformNotSupportedException"/> on a computer without a display or without OpenGL 3.3.</summary>
    internal WindowHost(string title, WindowShape shape)
    {
        MainThread.Adopt();
        window = GlWindow.Open(title, shape);
        input = new(window);
        Desktop.Current = new SdlDesktop(window);
        Screen.ReturnsTo((int)(shape.Width * window.PixelDensity), (int)(shape.Height * window.PixelDensity));
        FollowSize();
        // Scenes fade in from white, so the window is white while the first scene loads.
        GpuState.Clear(new(0, 0, window.Box.WindowWidth, window.Box.WindowHeight), Color.White, depthToo: false);
        window.Present();
        // A new frame appears only between two refreshes of the monitor, so that no frame is torn.
        SDL_GL_SetSwapInterval(1);
        SoundDevice.Expect();
        current = this;
        SDL_AddEventWatch(&GoOnWhileHeld, 0);
    }

    /// <summary>Called before every frame. A script that plays the game takes its next step here.</summary>
    public Action? BeforeFrame { get; set; }

    /// <summary>Shows a message in a small window and in the console, for a game that ends before its own window opens.</summary>
    public static void Tell(string title, string message)
    {
        Console.Error.WriteLine(message);
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_INFORMATION, title, message, null);
    }

    /// <summary>Asks the main thread to bring the window to the front. Any thread may call it.</summary>
    public static void AskToShow() => Push(SDL_EventType.SDL_EVENT_USER);

    /// <summary>Runs the game until it ends and returns its exit code.</summary>
    public int Run()
    {
        while (!Game.Quitting)
        {
            TakeEvents();
            if (minimised)
            {
                StandStill();
                continue;
            }
            var wait = pace.Until(Watch.Elapsed.TotalSeconds);
            if (wait > 0) SDL_DelayPrecise((ulong)(wait * NanosecondsPerSecond));
            else RunFrames();
        }
        return Game.ExitCode;
    }

    public void Dispose()
    {
        SDL_RemoveEventWatch(&GoOnWhileHeld, 0);
        current = null;
        foreach (var signal in signals) signal.Dispose();
        SoundDevice.Close();
        window.Dispose();
        SDL_Quit();
    }

    /// <summary>
    /// On some desktops SDL_PollEvent does not return while the player drags the window or its edge. SDL still calls this method for each
    /// event, and sends WINDOW_EXPOSED whenever the window needs a new picture. So the frames run here. SDL ignores the returned value.
    /// </summary>
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool GoOnWhileHeld(nint data, SDL_Event* e)
    {
        if (e->Type != SDL_EventType.SDL_EVENT_WINDOW_EXPOSED || !MainThread.IsCurrent) return true;
        if (current is not { shown: true, minimised: false, insideFrame: false } host) return true;
        try
        {
            host.FollowSize();
            if (host.pace.Until(Watch.Elapsed.TotalSeconds) <= 0) host.RunFrames();
        }
        // An exception must not escape into native code.
        catch (Exception error) { EngineConsole.Exception(error); }
        return true;
    }

    /// <summary>
    /// The system sends a signal when the player logs out or presses Ctrl+C in a terminal. Cancel keeps the system from ending the game at
    /// once. The game then ends as with its close button, so that everything is saved.
    /// </summary>
    private static void Close(PosixSignalContext signal)
    {
        signal.Cancel = true;
        Push(SDL_EventType.SDL_EVENT_QUIT);
    }

    private static void Push(SDL_EventType type)
    {
        SDL_Event e = default;
        e.type = (uint)type;
        SDL_PushEvent(&e);
    }

    private void RunFrames()
    {
        insideFrame = true;
        try { RunDueFrames(); }
        finally { insideFrame = false; }
    }

    private void RunDueFrames()
    {
        var missed = pace.Begin(Watch.Elapsed.TotalSeconds);
        // A script moves its pointer again before each of these frames. A person has moved it already.
        if (!Game.Scripted) InputState.ShareAmong(missed + 1);
        for (var i = 0; i < missed && !Game.Quitting; i++) RunFrame(draw: false);
        if (Game.Quitting) return;
        // Until the first scene has loaded, frames run but there is nothing to draw.
        var hasScene = Scenes.Active != null;
        RunFrame(draw: hasScene);
        if (!hasScene) return;
        window.Present();
        if (shown) return;
        shown = true;
        WindowIcon.Show(window, Device.App.Icon);
        // Opening the sound device may take long, so it is opened after the first frame is on the screen.
        SoundDevice.Open();
    }

    private void RunFrame(bool draw)
    {
        BeforeFrame?.Invoke();
        FrameLoop.Run(draw);
    }

    /// <summary>Waits for the next event, but at most a quarter of a second. The event stays in the queue for TakeEvents.</summary>
    private void StandStill()
    {
        SDL_WaitEventTimeout(null, 250);
        pace.Restart(Watch.Elapsed.TotalSeconds);
    }

    private void TakeEvents()
    {
        SDL_Event e;
        while (SDL_PollEvent(&e))
        {
            if (TakeShortcut(e) || input.Take(e)) continue;
            TakeWindowEvent(e);
        }
    }

    /// <summary>F11 and Alt+Enter switch to full screen and back.</summary>
    private static bool TakeShortcut(in SDL_Event e)
    {
        if (e.Type != SDL_EventType.SDL_EVENT_KEY_DOWN || e.key.repeat) return false;
        var altEnter = e.key.key == SDL_Keycode.SDLK_RETURN && (e.key.mod & SDL_Keymod.SDL_KMOD_ALT) != 0;
        if (!altEnter && e.key.key != SDL_Keycode.SDLK_F11) return false;
        Screen.ToggleFullScreen();
        return true;
    }

    private void TakeWindowEvent(in SDL_Event e)
    {
        switch (e.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT or SDL_EventType.SDL_EVENT_WINDOW_CLOSE_REQUESTED:
                Game.Quit();
                // The game ends at the end of a frame. A minimised window runs no frames, so it must not count as minimised any more.
                minimised = false;
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED: Game.SetFocus(true); break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST: LoseFocus(); break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                LoseFocus();
                SetMinimised(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN
                or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED:
                SetMinimised(false);
                window.Shape.Remember();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED
                or SDL_EventType.SDL_EVENT_WINDOW_ENTER_FULLSCREEN or SDL_EventType.SDL_EVENT_WINDOW_LEAVE_FULLSCREEN:
                FollowSize();
                window.Shape.Remember();
                break;
            // When the game has started without a sound device, a new device is opened here. An open device stays as it is.
            case SDL_EventType.SDL_EVENT_AUDIO_DEVICE_ADDED: SoundDevice.Open(); break;
            case SDL_EventType.SDL_EVENT_USER: Show(); break;
        }
    }

    private void Show()
    {
        // Restoring a maximised window would make it smaller.
        if (minimised) SDL_RestoreWindow(window.Handle);
        SDL_RaiseWindow(window.Handle);
    }

    private static void LoseFocus()
    {
        InputState.Add(new(InputKind.FocusLost));
        Game.SetFocus(false);
    }

    private void SetMinimised(bool now)
    {
        minimised = now;
        SoundDevice.SetSilent(now);
        pace.Restart(Watch.Elapsed.TotalSeconds);
    }

    private void FollowSize()
    {
        var box = window.Box;
        GraphicsDevice.Box = box;
        var fullScreen = window.Shape.State == WindowState.FullScreen;
        Screen.Changed(box.Width, box.Height, fullScreen, dpi: Screen.UsualDpi * SDL_GetWindowDisplayScale(window.Handle));
    }
}

using static SDL.SDL3;
using SDL;

namespace Kelvo.Engine;

/// <summary>A window, or a place in memory, with an OpenGL 3.3 core context that is current on this thread.</summary>
internal sealed unsafe class GlWindow : IDisposable
{
    public const int SmallestWidth = 640, SmallestHeight = 480;
    private readonly SDL_GLContextState* context;

    private GlWindow(SDL_Window* window, SDL_GLContextState* context)
    {
        Handle = window;
        this.context = context;
        GraphicsDevice.Attach(static name => SDL_GL_GetProcAddress(name));
    }

    public SDL_Window* Handle { get; }

    /// <summary>The number of pixels in one unit of the desktop's coordinates.</summary>
    public float PixelDensity
    {
        get
        {
            var density = SDL_GetWindowPixelDensity(Handle);
            return density > 0 ? density : 1;
        }
    }

    public WindowShape Shape
    {
        get
        {
            int width, height;
            SDL_GetWindowSize(Handle, &width, &height);
            var flags = SDL_GetWindowFlags(Handle);
            if ((flags & SDL_WindowFlags.SDL_WINDOW_FULLSCREEN) != 0) return new(width, height, WindowState.FullScreen);
            var isMaximised = (flags & SDL_WindowFlags.SDL_WINDOW_MAXIMIZED) != 0;
            return new(width, height, isMaximised ? WindowState.Maximised : WindowState.Free);
        }
    }

    /// <summary>Throws with the reason when the machine cannot draw.</summary>
    public static GlWindow Open(string title, WindowShape shape)
    {
        // The game handles mouse, fingers and pens separately, so SDL must not also report a finger or a pen as a mouse, or a mouse as a
        // finger.
        string[] doubledEvents = ["SDL_TOUCH_MOUSE_EVENTS", "SDL_MOUSE_TOUCH_EVENTS", "SDL_PEN_MOUSE_EVENTS", "SDL_PEN_TOUCH_EVENTS"];
        foreach (var hint in doubledEvents) SDL_SetHint(hint, "0");
        // Wayland cannot work without this folder, and SDL would write an error to the console when it tries Wayland.
        if (OperatingSystem.IsLinux() && Environment.GetEnvironmentVariable("XDG_RUNTIME_DIR") is null or "")
            SDL_SetHint("SDL_VIDEO_DRIVER", "x11,kmsdrm");
        // A click that makes the window the active one also counts as a click in the game.
        SDL_SetHint("SDL_MOUSE_FOCUS_CLICKTHROUGH", "1");
        var flags = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        if (shape.State == WindowState.FullScreen) flags |= SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        if (shape.State == WindowState.Maximised) flags |= SDL_WindowFlags.SDL_WINDOW_MAXIMIZED;
        var window = Open(title, shape.Width, shape.Height, flags);
        SDL_SetWindowMinimumSize(window.Handle, SmallestWidth, SmallestHeight);
        // The 0 means that the window may be of any width. Bars fill what is too wide.
        SDL_SetWindowAspectRatio(window.Handle, Letterbox.NarrowestShape, 0);
        return window;
    }

    /// <summary>Draws into memory instead of a window. Linux needs no display for this. Other systems open a hidden window.</summary>
    public static GlWindow OpenOffscreen(int width, int height)
    {
        if (OperatingSystem.IsLinux()) SDL_SetHint("SDL_VIDEO_DRIVER", "offscreen");
        return Open("", width, height, SDL_WindowFlags.SDL_WINDOW_HIDDEN);
    }

    public Letterbox Box
    {
        get
        {
            int width, height;
            SDL_GetWindowSizeInPixels(Handle, &width, &height);
            return new(width, height);
        }
    }

    public void Present() => SDL_GL_SwapWindow(Handle);

    public void Dispose()
    {
        GraphicsDevice.Detach();
        SDL_GL_DestroyContext(context);
        SDL_DestroyWindow(Handle);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
    }

    private static GlWindow Open(string title, int width, int height, SDL_WindowFlags flags)
    {
        if (!SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO)) throw Failure("no display");
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_CORE);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_FLAGS, SDL_GL_CONTEXT_FORWARD_COMPATIBLE_FLAG);
        var window = SDL_CreateWindow(title, width, height, flags | SDL_WindowFlags.SDL_WINDOW_OPENGL);
        var context = window == null ? null : SDL_GL_CreateContext(window);
        if (context != null) return new(window, context);
        // Failure reads SDL's last error, which the next calls could replace.
        var failure = Failure(window == null ? "no window" : "no OpenGL 3.3");
        if (window != null) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_InitFlags.SDL_INIT_VIDEO);
        throw failure;
    }

    private static PlatformNotSupportedException Failure(string what) => new($"This computer offers {what}: {SDL_GetError()}");
}

/*
 * Opens a hidden OpenGL 3.3 core window through SDL's offscreen driver and hands its functions to
 * GraphicsDevice. A failure in the constructor is kept as text in Missing instead of being thrown,
 * and Attach turns it into a skipped test. So a test has to call Attach before it draws.
 */
using SDL;
using static SDL.SDL3;

namespace Kelvo.Engine.Tests;

/// <summary>An OpenGL context without a display, shared by all drawing tests.</summary>
public sealed unsafe class OffscreenContext : IDisposable
{
    private readonly SDL_Window* window;
    private readonly SDL_GLContextState* context;

    public OffscreenContext()
    {
        // SDL_Init picks the driver, so the hint has to be set before it.
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        if (!SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO)) { Missing = $"no video driver: {SDL_GetError()}"; return; }
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MAJOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_MINOR_VERSION, 3);
        SDL_GL_SetAttribute(SDL_GLAttr.SDL_GL_CONTEXT_PROFILE_MASK, (int)SDL_GLProfile.SDL_GL_CONTEXT_PROFILE_CORE);
        window = SDL_CreateWindow("tests"u8, 64, 64, SDL_WindowFlags.SDL_WINDOW_OPENGL | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        if (window != null) context = SDL_GL_CreateContext(window);
        // Also covers a window that failed, as context then stays null.
        if (context == null) Missing = $"no OpenGL: {SDL_GetError()}";
    }

    /// <summary>Why there is no context on this machine.</summary>
    public string? Missing { get; }

    public void Attach()
    {
        Skip.If(Missing != null, Missing);
        SDL_GL_MakeCurrent(window, context);
        GraphicsDevice.Attach(name => SDL_GL_GetProcAddress(name));
    }

    public void Dispose()
    {
        // The device lets go while its context still exists, and the context goes before its
        // window.
        GraphicsDevice.Detach();
        if (context != null) SDL_GL_DestroyContext(context);
        if (window != null) SDL_DestroyWindow(window);
    }
}

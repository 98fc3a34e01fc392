using System.Diagnostics;
using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Kelvo.Bench;

/// <summary>
/// Stands before the four OpenGL calls that fill pixels: a GPU does that beside the main thread, a software renderer holds it up.
/// All other calls, such as uploads and compiling shaders, reach the driver and cost what they cost.
/// </summary>
internal static unsafe class PixelWork
{
    private static delegate* unmanaged<uint, int, uint, void*, void> draw;
    private static delegate* unmanaged<uint, void> clear, makeMipmaps;
    private static delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void> blit;

    /// <summary>Off, drawing, clearing and copying do nothing.</summary>
    public static bool On { get; set; }

    /// <summary>All the time spent on mipmaps, which are always made, since they take memory.</summary>
    public static TimeSpan Aside { get; private set; }

    /// <summary>Before anything is drawn.</summary>
    public static void Intercept()
    {
        draw = (delegate* unmanaged<uint, int, uint, void*, void>)SDL_GL_GetProcAddress("glDrawElements");
        clear = (delegate* unmanaged<uint, void>)SDL_GL_GetProcAddress("glClear");
        makeMipmaps = (delegate* unmanaged<uint, void>)SDL_GL_GetProcAddress("glGenerateMipmap");
        blit = (delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)SDL_GL_GetProcAddress("glBlitFramebuffer");
        GraphicsDevice.Attach(static name => name switch
        {
            "glDrawElements" => (nint)(delegate* unmanaged<uint, int, uint, void*, void>)&Draw,
            "glClear" => (nint)(delegate* unmanaged<uint, void>)&Clear,
            "glGenerateMipmap" => (nint)(delegate* unmanaged<uint, void>)&MakeMipmaps,
            "glBlitFramebuffer" => (nint)(delegate* unmanaged<int, int, int, int, int, int, int, int, uint, uint, void>)&Blit,
            _ => SDL_GL_GetProcAddress(name),
        });
    }

    [UnmanagedCallersOnly]
    private static void Draw(uint kind, int count, uint type, void* first)
    {
        if (On) draw(kind, count, type, first);
    }

    [UnmanagedCallersOnly]
    private static void Clear(uint what)
    {
        if (On) clear(what);
    }

    [UnmanagedCallersOnly]
    private static void Blit(int x0, int y0, int x1, int y1, int toX0, int toY0, int toX1, int toY1, uint what, uint filter)
    {
        if (On) blit(x0, y0, x1, y1, toX0, toY0, toX1, toY1, what, filter);
    }

    [UnmanagedCallersOnly]
    private static void MakeMipmaps(uint target)
    {
        var begun = Stopwatch.GetTimestamp();
        makeMipmaps(target);
        GraphicsDevice.Gl.Finish();
        Aside += Stopwatch.GetElapsedTime(begun);
    }
}

using SDL;
using static SDL.SDL3;

namespace Kelvo.Engine;

/// <summary>The small picture in the window's title bar, in the task bar and in the dock.</summary>
internal static unsafe class WindowIcon
{
    public static void Show(GlWindow window, string? picture)
    {
        // Windows shows the icon that is built into the program file.
        if (picture == null || OperatingSystem.IsWindows()) return;
        if (Assets.Load<Texture>(picture) is not { } texture) return;
        // The first row of a texture is its lowest, the first row of an icon its highest.
        var flipped = new Color32[texture.Pixels.Length];
        Texture.FlipRows(texture.Pixels, flipped, texture.Width);
        fixed (Color32* first = flipped)
        {
            var surface = SDL_CreateSurfaceFrom(texture.Width, texture.Height, SDL_PIXELFORMAT_RGBA32, (nint)first,
                texture.Width * sizeof(Color32));
            SDL_SetWindowIcon(window.Handle, surface);
            SDL_DestroySurface(surface);
        }
    }
}

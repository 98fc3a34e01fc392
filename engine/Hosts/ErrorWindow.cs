using SDL;
using static SDL.SDL3;

namespace Kelvo.Engine;

/// <summary>Tells a player who started the game by its icon, and so sees no console, why it does not open.</summary>
internal static unsafe class ErrorWindow
{
    public static void Show(string title, string text) =>
        SDL_ShowSimpleMessageBox(SDL_MessageBoxFlags.SDL_MESSAGEBOX_ERROR, title, text, null);
}

using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Kelvo.Engine;

/// <summary>Performs the services of the operating system for the game's window.</summary>
internal sealed unsafe class SdlDesktop(GlWindow window) : Desktop
{
    private const int UsualHertz = 60;

    private string[]? languages;

    public override string Clipboard { get => SDL_GetClipboardText() ?? ""; set => SDL_SetClipboardText(value); }

    public override string[] Languages { get => languages ??= ReadLanguages(); set => languages = value; }

    public override Resolution[] Resolutions
    {
        get
        {
            using var modes = SDL_GetFullscreenDisplayModes(SDL_GetDisplayForWindow(window.Handle));
            List<Resolution> all = [];
            var count = modes?.Count ?? 0;
            for (var i = 0; i < count; i++)
            {
                var mode = modes![i];
                var hertz = mode.refresh_rate > 0 ? (int)MathF.Round(mode.refresh_rate) : UsualHertz;
                all.Add(new(mode.w, mode.h, hertz));
            }
            return all.Count > 0 ? [.. all.Distinct().OrderBy(r => (r.Width, r.Height, r.Hertz))] : base.Resolutions;
        }
    }

    public override bool HasFocus => (SDL_GetWindowFlags(window.Handle) & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;

    public override bool Open(Uri link) => SDL_OpenURL(link.AbsoluteUri);

    public override void SetScreen(int width, int height, bool fullScreen)
    {
        if (fullScreen)
        {
            SDL_DisplayMode mode;
            var display = SDL_GetDisplayForWindow(window.Handle);
            const float hertzOfDesktop = 0;
            const bool withHighDensity = true;
            var found = SDL_GetClosestFullscreenDisplayMode(display, width, height, hertzOfDesktop, withHighDensity, &mode);
            var fits = found && (mode.w, mode.h) == (width, height);
            // When the display has no mode of exactly this size, null keeps the desktop's own mode, which is the sharpest.
            SDL_SetWindowFullscreenMode(window.Handle, fits ? &mode : null);
        }
        SDL_SetWindowFullscreen(window.Handle, fullScreen);
        if (!fullScreen)
        {
            // SDL measures a window in units of the desktop. On a sharp screen, such a unit is longer than a pixel.
            var density = window.PixelDensity;
            SDL_SetWindowSize(window.Handle, (int)(width / density), (int)(height / density));
        }
    }

    public override void FillScreen()
    {
        // Null stands for the desktop's own mode.
        SDL_SetWindowFullscreenMode(window.Handle, null);
        SDL_SetWindowFullscreen(window.Handle, true);
    }

    public override void SetSleepless(bool on)
    {
        if (on) SDL_DisableScreenSaver();
        else SDL_EnableScreenSaver();
    }

    public override void SetTyping(bool on)
    {
        if (on) SDL_StartTextInput(window.Handle);
        else SDL_StopTextInput(window.Handle);
    }

    private static string[] ReadLanguages()
    {
        using var locales = SDL_GetPreferredLocales();
        List<string> tags = [];
        var count = locales?.Count ?? 0;
        for (var i = 0; i < count; i++)
        {
            var language = Marshal.PtrToStringUTF8((nint)locales![i].language);
            var country = Marshal.PtrToStringUTF8((nint)locales[i].country);
            // Linux calls the language "C" or "POSIX" when the player has chosen none.
            if (language is null or "" or "C" or "POSIX") continue;
            tags.Add(string.IsNullOrEmpty(country) ? language : $"{language}-{country}");
        }
        return tags.Count > 0 ? [.. tags] : ["en-US"];
    }
}

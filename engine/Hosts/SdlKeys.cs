/*
 * Finds the game's key for an SDL key code in two ways: letters, digits and F1 to F12 by their
 * distance from the start of their range, and other keys by a table. SdlInput asks Name at each
 * key press and release, and adds no event when the answer is Keys.None.
 */
using SDL;

namespace Kelvo.Engine;

/// <summary>Turns SDL's key codes into the game's <see cref="Keys"/>.</summary>
internal static class SdlKeys
{
    /// <summary>
    /// Two codes may give the same key, as both ways to Escape do. A code written twice would raise
    /// no error, because the later entry replaces the earlier one. Codes within the ranges of Name
    /// never reach this table.
    /// </summary>
    private static readonly Dictionary<SDL_Keycode, Keys> Named = new()
    {
        [SDL_Keycode.SDLK_ESCAPE] = Keys.Escape,
        // The back button of remote controls and tablets.
        [SDL_Keycode.SDLK_AC_BACK] = Keys.Escape,
        [SDL_Keycode.SDLK_RETURN] = Keys.Enter,
        [SDL_Keycode.SDLK_KP_ENTER] = Keys.KeypadEnter,
        [SDL_Keycode.SDLK_SPACE] = Keys.Space,
        [SDL_Keycode.SDLK_BACKSPACE] = Keys.Backspace,
        [SDL_Keycode.SDLK_DELETE] = Keys.Delete,
        [SDL_Keycode.SDLK_TAB] = Keys.Tab,
        [SDL_Keycode.SDLK_INSERT] = Keys.Insert,
        [SDL_Keycode.SDLK_LEFT] = Keys.Left,
        [SDL_Keycode.SDLK_RIGHT] = Keys.Right,
        [SDL_Keycode.SDLK_UP] = Keys.Up,
        [SDL_Keycode.SDLK_DOWN] = Keys.Down,
        [SDL_Keycode.SDLK_HOME] = Keys.Home,
        [SDL_Keycode.SDLK_END] = Keys.End,
        [SDL_Keycode.SDLK_PAGEUP] = Keys.PageUp,
        [SDL_Keycode.SDLK_PAGEDOWN] = Keys.PageDown,
        [SDL_Keycode.SDLK_LSHIFT] = Keys.LeftShift,
        [SDL_Keycode.SDLK_RSHIFT] = Keys.RightShift,
        [SDL_Keycode.SDLK_LCTRL] = Keys.LeftControl,
        [SDL_Keycode.SDLK_RCTRL] = Keys.RightControl,
        [SDL_Keycode.SDLK_LALT] = Keys.LeftAlt,
        [SDL_Keycode.SDLK_RALT] = Keys.RightAlt,
        [SDL_Keycode.SDLK_LGUI] = Keys.LeftCommand,
        [SDL_Keycode.SDLK_RGUI] = Keys.RightCommand,
        [SDL_Keycode.SDLK_APPLICATION] = Keys.Menu,
        [SDL_Keycode.SDLK_MINUS] = Keys.Minus,
        [SDL_Keycode.SDLK_EQUALS] = Keys.Equals,
        [SDL_Keycode.SDLK_COMMA] = Keys.Comma,
        [SDL_Keycode.SDLK_PERIOD] = Keys.Period,
        [SDL_Keycode.SDLK_SLASH] = Keys.Slash,
        [SDL_Keycode.SDLK_BACKSLASH] = Keys.Backslash,
        [SDL_Keycode.SDLK_SEMICOLON] = Keys.Semicolon,
        [SDL_Keycode.SDLK_APOSTROPHE] = Keys.Quote,
        [SDL_Keycode.SDLK_GRAVE] = Keys.Backquote,
        [SDL_Keycode.SDLK_LEFTBRACKET] = Keys.LeftBracket,
        [SDL_Keycode.SDLK_RIGHTBRACKET] = Keys.RightBracket,
    };

    /// <summary>
    /// The sums need Keys to list A to Z, Digit0 to Digit9 and F1 to F12 without gaps and in SDL's
    /// order: SDLK_C lies 2 after SDLK_A and so gives Keys.A + 2. A code outside the ranges and the
    /// table, such as F13, gives the default of Keys, whose number is 0.
    /// </summary>
    public static Keys Name(SDL_Keycode key) => key switch
    {
        >= SDL_Keycode.SDLK_A and <= SDL_Keycode.SDLK_Z => Keys.A + (int)(key - SDL_Keycode.SDLK_A),
        >= SDL_Keycode.SDLK_0 and <= SDL_Keycode.SDLK_9 => Keys.Digit0 + (int)(key - SDL_Keycode.SDLK_0),
        >= SDL_Keycode.SDLK_F1 and <= SDL_Keycode.SDLK_F12 => Keys.F1 + (int)(key - SDL_Keycode.SDLK_F1),
        _ => Named.GetValueOrDefault(key),
    };
}

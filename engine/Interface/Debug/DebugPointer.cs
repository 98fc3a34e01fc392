namespace Kelvo.Engine;

/// <summary>
/// Knows which debug control holds the pointer, and which one has the keyboard. A control is named by its window and its number in the
/// window.
/// </summary>
internal static class DebugPointer
{
    private const int LeftButton = 0;

    private static readonly List<(string id, Rect area, bool modal)> Windows = [], WindowsBefore = [];

    /// <summary>The control that the pointer has pressed and still holds.</summary>
    private static (string window, int number) active;

    /// <summary>The text field that has the keyboard.</summary>
    private static (string window, int number) focused;
    private static int caret;

    /// <summary>Whether the desktop was told that the player types.</summary>
    private static bool typing;

    static DebugPointer() => Statics.OnReset(() =>
    {
        Windows.Clear();
        WindowsBefore.Clear();
        active = default;
        focused = default;
        typing = false;
    });

    /// <summary>The place in pixels from the top left.</summary>
    public static Vector2 At => new(InputState.Mouse.x, Screen.Height - InputState.Mouse.y);
    public static bool Pressed => InputState.Buttons.Pressed(LeftButton);
    public static bool Released => InputState.Buttons.Released(LeftButton);
    public static bool Held => InputState.Buttons.Held(LeftButton);

    /// <summary>Whether a control took this frame's press. No other control feels it then.</summary>
    public static bool Taken { get; set; }

    public static void NextFrame()
    {
        WindowsBefore.Clear();
        WindowsBefore.AddRange(Windows);
        Windows.Clear();
        Taken = false;
        // Every press takes the keyboard away. A text field that was clicked gets it when the pointer is released.
        if (Pressed) focused = default;
    }

    public static void EndFrame()
    {
        if (!Held) active = default;
        TellDesktop();
    }

    /// <summary>Takes the keyboard from the text field that has it.</summary>
    public static void TakeKeyboard()
    {
        focused = default;
        TellDesktop();
    }

    private static void TellDesktop()
    {
        var hasFocus = focused.window != null;
        if (typing == hasFocus) return;
        typing = hasFocus;
        Desktop.Current.SetTyping(typing);
    }

    public static void Open(string id, Rect area, bool modal) => Windows.Add((id, area, modal));

    /// <summary>
    /// Whether the window is the topmost window under the pointer. The windows of the previous frame count, because this frame's windows
    /// are not complete yet. A modal window blocks all others.
    /// </summary>
    public static bool IsOver(string window)
    {
        var top = WindowsBefore.FindLastIndex(w => w.modal);
        if (top < 0) top = WindowsBefore.FindLastIndex(w => w.area.Contains(At));
        return top >= 0 && WindowsBefore[top].id == window && WindowsBefore[top].area.Contains(At);
    }

    public static bool IsHeld((string, int) control) => active == control;

    /// <summary>Returns true in the frame in which the pointer is released over the control that it had pressed.</summary>
    public static bool Click((string window, int) control, Rect area)
    {
        var over = area.Contains(At) && DebugPainter.Clip.Contains(At) && IsOver(control.window);
        if (over && Pressed && !Taken)
        {
            active = control;
            Taken = true;
        }
        return over && Released && active == control;
    }

    public static bool HasKeyboard((string, int) control) => focused == control;

    public static void GiveKeyboard((string, int) control, string text)
    {
        focused = control;
        caret = text.Length;
    }

    public static int Caret => caret;

    public static string Type(string text, int limit)
    {
        var keys = InputState.Keyboard;
        caret = Math.Clamp(caret, 0, text.Length);
        var typed = InputState.Text;
        if (keys.Held(Keys.LeftControl) && keys.Pressed(Keys.V)) typed += Device.Clipboard;
        if (text.Length + typed.Length <= limit)
        {
            text = text.Insert(caret, typed);
            caret += typed.Length;
        }
        text = Letters.Edit(text, ref caret, keys.Pressed);
        if (keys.Pressed(Keys.Home)) caret = 0;
        if (keys.Pressed(Keys.End)) caret = text.Length;
        if (keys.Pressed(Keys.Escape) || keys.Pressed(Keys.Enter)) focused = default;
        return text;
    }
}

namespace Kelvo.Engine;

/// <summary>
/// Tells which debug control has the pointer and which the keyboard. Controls are known by their window and their number in it.
/// </summary>
internal static class DebugPointer
{
    private static readonly List<(string id, Rect area, bool modal)> Windows = [], Before = [];

    private static (string window, int number) active, focused;
    private static int caret;
    private static bool typing;

    static DebugPointer() => Statics.OnReset(() =>
    {
        Windows.Clear();
        Before.Clear();
        active = default;
        focused = default;
        typing = false;
    });

    /// <summary>The place in pixels from the top left.</summary>
    public static Vector2 At => new(InputState.Mouse.x, Screen.Height - InputState.Mouse.y);
    public static bool Pressed => InputState.Buttons.Pressed(0);
    public static bool Released => InputState.Buttons.Released(0);
    public static bool Held => InputState.Buttons.Held(0);

    /// <summary>Whether a control took this frame's press.</summary>
    public static bool Taken { get; private set; }

    public static void NextFrame()
    {
        Before.Clear();
        Before.AddRange(Windows);
        Windows.Clear();
        Taken = false;
        // A text field that is pressed gets the keyboard again on the release.
        if (Pressed) focused = default;
    }

    public static void EndFrame()
    {
        if (!Held) active = default;
        var hasFocus = focused.window != null;
        if (typing == hasFocus) return;
        typing = hasFocus;
        Desktop.Current.SetTyping(typing);
    }

    public static void Open(string id, Rect area, bool modal) => Windows.Add((id, area, modal));

    /// <summary>Windows overlap as they did in the previous frame; a modal one blocks all others.</summary>
    public static bool IsOver(string window)
    {
        var top = Before.FindLastIndex(w => w.modal);
        if (top < 0) top = Before.FindLastIndex(w => w.area.Contains(At));
        return top >= 0 && Before[top].id == window && Before[top].area.Contains(At);
    }

    public static bool IsHeld((string, int) control) => active == control;

    /// <summary>Returns true in the frame of a release over the control on which the press was.</summary>
    public static bool Click((string window, int) control, Rect area)
    {
        var over = area.Contains(At) && DebugPainter.Clip.Contains(At) && IsOver(control.window);
        if (over && Pressed)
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
        if (keys.Pressed(Keys.Backspace) && caret > 0)
        {
            caret--;
            text = text.Remove(caret, 1);
        }
        if (keys.Pressed(Keys.Delete) && caret < text.Length) text = text.Remove(caret, 1);
        if (keys.Pressed(Keys.Left)) caret = Math.Max(0, caret - 1);
        if (keys.Pressed(Keys.Right)) caret = Math.Min(text.Length, caret + 1);
        if (keys.Pressed(Keys.Home)) caret = 0;
        if (keys.Pressed(Keys.End)) caret = text.Length;
        if (keys.Pressed(Keys.Escape) || keys.Pressed(Keys.Enter)) focused = default;
        return text;
    }
}

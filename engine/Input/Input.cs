namespace Kelvo.Engine;

/// <summary>Mouse, touches, keys and tilt as they stand in this frame. Positions are pixels from the bottom left.</summary>
public static class Input
{
    static Input() => Statics.OnReset(() =>
    {
        MultiTouch = true;
        TouchesActAsMouse = false;
    });

    private static bool Open => !InputState.Swallowed;

    public static Vector2 MousePosition => InputState.Mouse;
    public static Vector2 Wheel => Open ? InputState.Wheel : default;

    /// <summary>The buttons are 0 left, 1 right, 2 middle.</summary>
    public static bool MouseHeld(int button = 0) => Open && InputState.Buttons.Held(button);
    public static bool MousePressed(int button = 0) => Open && InputState.Buttons.Pressed(button);
    public static bool MouseReleased(int button = 0) => Open && InputState.Buttons.Released(button);

    /// <summary>A held mouse button counts as a touch. A touch that has just ended still counts in this frame.</summary>
    public static int TouchCount
    {
        get
        {
            if (!Open) return 0;
            var count = InputState.Touches.Count;
            return MultiTouch ? count : Math.Min(count, 1);
        }
    }

    public static Touch GetTouch(int index) =>
        index < TouchCount
            ? InputState.Touches[index]
            : throw new ArgumentOutOfRangeException(nameof(index), $"There are {TouchCount} touches");
    public static Touch[] Touches => TouchCount == 0 ? [] : [.. Enumerable.Range(0, TouchCount).Select(GetTouch)];

    /// <summary>While this is off, only the oldest touch is reported.</summary>
    public static bool MultiTouch { get; set; } = true;

    /// <summary>While this is on, the oldest finger also moves the mouse and holds its left button.</summary>
    public static bool TouchesActAsMouse { get; set; }

    public static bool KeyHeld(Keys key) => Open && InputState.Keyboard.Held(key);
    public static bool KeyPressed(Keys key) => Open && InputState.Keyboard.Pressed(key);
    public static bool KeyReleased(Keys key) => Open && InputState.Keyboard.Released(key);

    /// <summary>This is true while any key or mouse button is down.</summary>
    public static bool AnyHeld => Open && (InputState.Keyboard.AnyHeld || InputState.Buttons.AnyHeld);
    public static bool AnyPressed => Open && (InputState.Keyboard.AnyPressed || InputState.Buttons.AnyPressed);

    /// <summary>The text that was typed in this frame, for text fields.</summary>
    public static string TypedText => Open ? InputState.Text : "";

    /// <summary>The axes are "Horizontal" and "Vertical"; they go from −1 to 1 and follow the keys smoothly.</summary>
    public static float Axis(string name) => Open ? Axes.Smoothed(name) : 0;
    public static float AxisRaw(string name) => Open ? Axes.Raw(name) : 0;

    /// <summary>The buttons are "Submit", which is Enter or the space bar, and "Cancel", which is Escape.</summary>
    public static bool ButtonHeld(string name) => Axes.KeysOf(name).Any(KeyHeld);
    public static bool ButtonPressed(string name) => Axes.KeysOf(name).Any(KeyPressed);
    public static bool ButtonReleased(string name) => Axes.KeysOf(name).Any(KeyReleased);

    /// <summary>The direction of gravity, of length about 1. The arrow keys tilt it.</summary>
    public static Vector3 Acceleration => Tilt.Value;

    /// <summary>Hides presses, keys and touches for the rest of this frame.</summary>
    public static void Swallow() => InputState.Swallowed = true;
}

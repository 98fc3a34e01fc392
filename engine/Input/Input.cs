namespace Kelvo.Engine;

/// <summary>Mouse, touches, keys and tilt as they stand in this frame. Positions are pixels from the bottom left.</summary>
public static class Input
{
    private static Touch[] touches = [];

    static Input() => Statics.OnReset(() =>
    {
        MultiTouch = true;
        TouchesActAsMouse = false;
        IsForInterfaceOnly = false;
    });

    private static bool IsAvailable => !InputState.Swallowed;
    private static bool HasPointer => IsAvailable && !InputState.IsPointerHidden;

    public static Vector2 MousePosition => InputState.Mouse;
    public static Vector2 Wheel => HasPointer ? InputState.Wheel : default;

    /// <summary>The buttons are 0 left, 1 right, 2 middle. While any button is held, button 0 counts as held too.</summary>
    public static bool MouseHeld(int button = 0) => HasPointer && InputState.Buttons.Held(button);
    public static bool MousePressed(int button = 0) => HasPointer && InputState.Buttons.Pressed(button);
    public static bool MouseReleased(int button = 0) => HasPointer && InputState.Buttons.Released(button);
    public static bool IsOnlyRightHeld => HasPointer && InputState.Buttons.IsOnlyRightHeld;

    /// <summary>A held mouse button counts as a touch. A touch that has just ended still counts in this frame.</summary>
    public static int TouchCount => HasPointer ? InterfaceTouchCount : 0;

    /// <summary>The interface also feels the touches that are hidden from the game.</summary>
    internal static int InterfaceTouchCount
    {
        get
        {
            if (!IsAvailable) return 0;
            var count = InputState.Touches.Count;
            return MultiTouch ? count : Math.Min(count, 1);
        }
    }

    public static Touch GetTouch(int index) =>
        index < TouchCount
            ? InputState.Touches[index]
            : throw new ArgumentOutOfRangeException(nameof(index), $"There are {TouchCount} touches");

    /// <summary>Use the array at once. The next call may change it, because a new array in each frame would be garbage.</summary>
    public static Touch[] Touches
    {
        get
        {
            if (touches.Length != TouchCount) touches = new Touch[TouchCount];
            for (var i = 0; i < touches.Length; i++) touches[i] = GetTouch(i);
            return touches;
        }
    }

    /// <summary>False reports only the oldest touch.</summary>
    public static bool MultiTouch { get; set; } = true;

    /// <summary>True makes the oldest finger also move the mouse and hold its left button.</summary>
    public static bool TouchesActAsMouse { get; set; }

    /// <summary>
    /// True hides the pointer and the keys from the game, for a form in front of it. The controls of the interface still get them.
    /// </summary>
    public static bool IsForInterfaceOnly { get; set; }

    public static bool KeyHeld(Keys key) => IsAvailable && InputState.GameKeys.Held(key);
    public static bool KeyPressed(Keys key) => IsAvailable && InputState.GameKeys.Pressed(key);
    public static bool KeyReleased(Keys key) => IsAvailable && InputState.GameKeys.Released(key);

    /// <summary>True while any key or mouse button is down.</summary>
    public static bool AnyHeld => (IsAvailable && InputState.GameKeys.AnyHeld) || (HasPointer && InputState.Buttons.AnyHeld);
    public static bool AnyPressed => (IsAvailable && InputState.GameKeys.AnyPressed) || (HasPointer && InputState.Buttons.AnyPressed);
    public static bool AnyReleased => (IsAvailable && InputState.GameKeys.AnyReleased) || (HasPointer && InputState.Buttons.AnyReleased);

    /// <summary>
    /// True in the frame in which the window has lost the focus. All keys and buttons then count as released, but the player may still hold
    /// them.
    /// </summary>
    public static bool FocusLost => InputState.FocusLost;

    /// <summary>The text that was typed in this frame, for text fields.</summary>
    public static string TypedText => IsAvailable ? InputState.Text : "";

    /// <summary>The axes are "Horizontal" and "Vertical"; they go from −1 to 1 and follow the keys smoothly.</summary>
    public static float Axis(string name) => IsAvailable ? Axes.Smoothed(name) : 0;
    public static float AxisRaw(string name) => IsAvailable ? Axes.Raw(name) : 0;

    /// <summary>The buttons are "Submit", which is Enter or the space bar, and "Cancel", which is Escape.</summary>
    public static bool ButtonHeld(string name) => Axes.KeysOf(name).Any(KeyHeld);
    public static bool ButtonPressed(string name) => Axes.KeysOf(name).Any(KeyPressed);
    public static bool ButtonReleased(string name) => Axes.KeysOf(name).Any(KeyReleased);

    /// <summary>The direction of gravity, of length about 1. The arrow keys tilt it.</summary>
    public static Vector3 Acceleration => Tilt.Value;

    /// <summary>Hides presses, keys and touches for the rest of this frame.</summary>
    public static void Swallow() => InputState.Swallowed = true;
}

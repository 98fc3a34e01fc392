namespace Kelvo.Engine;

internal enum InputKind
{
    MouseMove, MouseDown, MouseUp, Wheel, TouchDown, TouchMove, TouchUp, TouchCancel, KeyDown, KeyUp, Text, FocusLost
}

/// <summary>
/// Holds what a host reports, in the order in which it happened. <c>Id</c> is the mouse button, the device's finger or the key.
/// </summary>
internal readonly record struct InputEvent(InputKind Kind, long Id = 0, Vector2 At = default)
{
    public string Text { get; init; } = "";
    public Touch Pen { get; init; }
    public TouchKind Touch { get; init; }
}

namespace Kelvo.Engine;

internal enum InputKind
{
    MouseMove, MouseDown, MouseUp, Wheel, TouchDown, TouchMove, TouchUp, TouchCancel, KeyDown, KeyUp, Text, FocusLost
}

/// <summary>One thing that a host reports. <c>Id</c> is the mouse button, the device's finger or the key.</summary>
internal readonly record struct InputEvent(InputKind Kind, long Id = 0, Vector2 At = default)
{
    public string Text { get; init; } = "";
    public TouchKind TouchKind { get; init; }

    /// <summary>Only its pressure and angles count.</summary>
    public Touch Pen { get; init; }
}

namespace Kelvo.Engine;

internal enum InputKind
{
    MouseMove, MouseDown, MouseUp, Wheel, TouchDown, TouchMove, TouchUp, TouchCancel, KeyDown, KeyUp, Text, FocusLost
}

/// <summary>One input that a host reports. <c>Id</c> is the number of the mouse button, of the finger or of the key.</summary>
internal readonly record struct InputEvent(InputKind Kind, long Id = 0, Vector2 At = default)
{
    /// <summary>The number of the frame that ran, or had run last, when the host reported the event.</summary>
    public int Frame { get; init; }

    public string Text { get; init; } = "";
    public TouchKind TouchKind { get; init; }

    /// <summary>Holds the pressure and the angles of a pen. The other values of this touch are not used.</summary>
    public Touch Pen { get; init; }
}

namespace Kelvo.Engine;

public enum TouchPhase { Began, Moved, Stationary, Ended, Cancelled }

public enum TouchKind { Finger, Pen, Mouse }

/// <summary>One finger, pen or held mouse button in this frame. Positions are pixels from the bottom left.</summary>
public readonly record struct Touch(int Finger, Vector2 Position, Vector2 Delta, TouchPhase Phase, TouchKind Kind = TouchKind.Finger)
{
    /// <summary>The pressure goes from 0 to 1.</summary>
    public float Pressure { get; init; } = 1;

    /// <summary>The angle in degrees between pen and surface: 90 stands upright.</summary>
    public float Altitude { get; init; } = 90;

    /// <summary>The direction into which the pen leans, in degrees from the x axis, counter-clockwise.</summary>
    public float Azimuth { get; init; }

    public bool Over => Phase is TouchPhase.Ended or TouchPhase.Cancelled;
}

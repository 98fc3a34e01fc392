namespace Kelvo.Engine;

/// <summary>Replaces the tilt sensor of a tablet. The arrow keys tilt the device.</summary>
public static class Tilt
{
    private const float FullTilt = 0.7f, SecondsToFullTilt = 0.3f;
    private static readonly Vector3 Flat = new(0, 0, -1);
    private static Vector2 swing;

    static Tilt() => Statics.OnReset(() =>
    {
        Rest = Flat;
        swing = default;
    });

    /// <summary>
    /// The value while no arrow key is held. By default the device lies flat. A scene in which things fall down the screen sets (0, −1, 0)
    /// and calls <see cref="LieFlat"/> at its end.
    /// </summary>
    public static Vector3 Rest { get; set; } = Flat;

    public static Vector3 Value => Rest + (Vector3)swing;

    public static void LieFlat() => Rest = Flat;

    internal static void NextFrame()
    {
        var step = FullTilt / SecondsToFullTilt * Time.FrameLength;
        swing.x = Mathf.MoveTowards(swing.x, Arrows(Keys.Right, Keys.Left), step);
        swing.y = Mathf.MoveTowards(swing.y, Arrows(Keys.Up, Keys.Down), step);
    }

    private static float Arrows(Keys plus, Keys minus)
    {
        var tilt = 0f;
        if (InputState.GameKeys.Held(plus)) tilt += FullTilt;
        if (InputState.GameKeys.Held(minus)) tilt -= FullTilt;
        return tilt;
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>The arithmetic that the helicopter's actions share.</summary>
public static class Flight
{
    /// <summary>The seconds after a tap during which a held finger does not steer yet.</summary>
    public const float TapSeconds = 0.1f;

    /// <summary>The helicopter slows down and levels out when it is nearer than this to its berth.</summary>
    public const float Arriving = 300;

    private static readonly Vector2 BerthGap = new(120, 500);

    /// <summary>
    /// The speed after this frame. The smoothing starts anew each time, so the change takes longer than smoothTime, for old scenes.
    /// </summary>
    public static float Smooth(float speed, float wanted, float smoothTime)
    {
        var velocity = 0f;
        return Mathf.SmoothDamp(speed, wanted, ref velocity, smoothTime, Time.Delta);
    }

    /// <summary>The angle of a direction from straight up in degrees; it is negative to the right.</summary>
    public static float AimAngle(Vector2 way)
    {
        var angle = Vector2.Angle(way, Vector2.Up);
        return way.x > 0 ? -angle : angle;
    }

    /// <summary>The present tilt, between -180 and 180 degrees.</summary>
    public static float Tilt(Transform body) => Mathf.DeltaAngle(0, body.EulerAngles.z);

    /// <summary>The tilt after this frame's turn towards the wanted tilt.</summary>
    public static float NextTilt(Transform body, float wanted, float degreesPerSecond) =>
        Mathf.MoveTowards(Tilt(body), wanted, degreesPerSecond * Time.Delta);

    /// <summary>The place above a group, and to its right, where the helicopter hovers while the group boards.</summary>
    public static Vector2 Berth(Transform group)
    {
        var halfWidth = group.GetComponent<BoxCollider>()?.Bounds.Size.x / 2 ?? 0;
        return (Vector2)group.Position + BerthGap + Vector2.Right * halfWidth;
    }

    /// <summary>
    /// The length of this frame's step in a movement that starts slowly and becomes faster and faster. The steps become one unit longer
    /// every <paramref name="secondsPerUnit"/> seconds. If this number is 0, the first step goes all the way.
    /// </summary>
    public static float GrowingStep(double since, float secondsPerUnit)
    {
        if (secondsPerUnit <= 0) return float.MaxValue;
        // The step is not multiplied by Time.Delta, for old scenes.
        return (float)(Time.Now - since) / secondsPerUnit;
    }
}

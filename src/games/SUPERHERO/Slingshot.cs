using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Calculates shots. The path of a shot is calculated with the 2D gravity. The real flight has a hundred times this gravity and ten times
/// the speed, so the hero flies along the same path, but ten times as fast.
/// </summary>
public static class Slingshot
{
    public const float ShortestPull = 40, LongestPull = 110, LowestAngle = -10, Gravity = 981, PathZ = -8;

    /// <summary>How far the finger has to be from the hero for each unit of strength.</summary>
    public const float DistancePerPull = 3;

    /// <summary>The speed of a shot on its path, for each unit of its strength.</summary>
    public const float SpeedPerPull = 2;

    /// <summary>
    /// The real flight's speed, divided by the speed on the path. It is a little more than ten, so the hero flies farther, for old scenes.
    /// </summary>
    private const float FlightPerPath = 10.05f;

    private static float PathGravity => Physics.Gravity.Magnitude;

    /// <summary>The strength of a shot. Steep shots are weaker, so that the hero does not stay out of sight for long.</summary>
    public static float Pull(float distance, float angle)
    {
        // The formula fails near 19 degrees, so it is only used above 30. Its limit is lower than LongestPull from about 39 degrees on, and
        // falls to 72 for the steepest shots.
        var longest = angle > 30 ? MathF.Min(1180 / (angle - 19) + 50, LongestPull) : LongestPull;
        return Math.Clamp(distance / DistancePerPull, ShortestPull, longest);
    }

    /// <summary>The angle of a shot. A weak shot can't be aimed as steeply as a strong shot.</summary>
    public static float Aim(Vector2 way, float pull)
    {
        // The limit rises from 62 degrees for the weakest shots to 73 degrees.
        var highest = pull < 60 ? -420 / (pull - 20) + 83 : 73;
        return Math.Clamp(Vector2.Heading(way), LowestAngle, highest);
    }

    /// <summary>The velocity of the real flight. It is never higher than with the longest pull, whatever shot is given.</summary>
    public static Vector3 Push(Vector3 shot)
    {
        const float fastest = SpeedPerPull * LongestPull;
        var limited = shot.Magnitude > fastest ? shot.Normalized * fastest : shot;
        return limited * FlightPerPath;
    }

    public static Vector3 PointAt(Vector3 start, Vector3 shot, float time) =>
        new(start.x + shot.x * time, start.y + shot.y * time - 0.5f * PathGravity * time * time, PathZ);

    /// <summary>The direction of the path at a time, in degrees.</summary>
    public static float HeadingAt(Vector3 shot, float time) => Vector2.Heading(new(shot.x, shot.y - PathGravity * time));

    public static void Face(Transform thing, float degrees) => thing.Rotation = Quaternion.Euler(0, 0, degrees);

    public static void FaceFlight(BallisticBody? body)
    {
        if (body && body.Velocity != Vector3.Zero) Face(body.Transform, Vector2.Heading(body.Velocity));
    }

    public static BallisticBody Launch(SceneObject hero, Vector3 velocity)
    {
        var body = hero.GetOrAddComponent<BallisticBody>();
        body.IsKinematic = false;
        body.FrozenPosition = new(0, 0, 1);
        body.FrozenRotation = new(1, 1, 0);
        body.ChangeVelocity(velocity);
        return body;
    }

    public static bool Cast(Vector3 from, Vector3 to, out RayHit hit) =>
        Physics.Raycast3D(new(from, to - from), out hit, (to - from).Magnitude);
}

/// <summary>Slingshots change the gravity. When the object is destroyed, this gives back the gravity that it has found.</summary>
public sealed class SlingshotGravity : Script
{
    private Vector3 before;

    protected override void OnWake() => before = Physics.BallisticGravity;

    protected override void OnDestroy() => Physics.BallisticGravity = before;
}

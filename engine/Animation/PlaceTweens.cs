using static Kelvo.Engine.Tweens;

namespace Kelvo.Engine;

/// <summary>Tweens that move, turn and scale a transform. The target of each tween is the Transform, not its SceneObject.</summary>
public static class PlaceTweens
{
    public static Tween<Vector3> MoveTo(this Transform t, Vector3 end, float seconds) =>
        On(t, () => t.Position, t.CarryTo, end, seconds);
    public static Tween<float> MoveXTo(this Transform t, float end, float seconds) =>
        On(t, () => t.Position.x, v => t.Position = t.Position with { x = v }, end, seconds);
    public static Tween<float> MoveYTo(this Transform t, float end, float seconds) =>
        On(t, () => t.Position.y, v => t.CarryTo(t.Position with { y = v }), end, seconds);
    public static Tween<float> MoveZTo(this Transform t, float end, float seconds) =>
        On(t, () => t.Position.z, v => t.Position = t.Position with { z = v }, end, seconds);

    public static Tween<Vector3> MoveLocalTo(this Transform t, Vector3 end, float seconds) =>
        On(t, () => t.LocalPosition, t.CarryLocallyTo, end, seconds);
    public static Tween<float> MoveLocalXTo(this Transform t, float end, float seconds) =>
        On(t, () => t.LocalPosition.x, v => t.LocalPosition = t.LocalPosition with { x = v }, end, seconds);
    public static Tween<float> MoveLocalYTo(this Transform t, float end, float seconds) =>
        On(t, () => t.LocalPosition.y, v => t.CarryLocallyTo(t.LocalPosition with { y = v }), end, seconds);
    public static Tween<float> MoveLocalZTo(this Transform t, float end, float seconds) =>
        On(t, () => t.LocalPosition.z, v => t.LocalPosition = t.LocalPosition with { z = v }, end, seconds);

    /// <summary>The object turns the shorter way round.</summary>
    public static Tween<Quaternion> TurnTo(this Transform t, Quaternion end, float seconds) =>
        On(t, () => t.Rotation, v => t.Rotation = v, end, seconds);
    public static Tween<Quaternion> TurnTo(this Transform t, Vector3 degrees, float seconds) =>
        t.TurnTo(Quaternion.Euler(degrees), seconds);
    public static Tween<Quaternion> TurnLocalTo(this Transform t, Quaternion end, float seconds) =>
        On(t, () => t.LocalRotation, v => t.LocalRotation = v, end, seconds);
    public static Tween<Quaternion> TurnLocalTo(this Transform t, Vector3 degrees, float seconds) =>
        t.TurnLocalTo(Quaternion.Euler(degrees), seconds);

    /// <summary>Turns by all the given degrees: 720 makes two full turns.</summary>
    public static Tween<Vector3> TurnBy(this Transform t, Vector3 degrees, float seconds)
    {
        var start = Quaternion.Identity;
        return On(t, RememberStart, turned => t.LocalRotation = start * Quaternion.Euler(turned), degrees, seconds);

        // The tween asks for its start value when it begins, and not when it is made.
        Vector3 RememberStart()
        {
            start = t.LocalRotation;
            return Vector3.Zero;
        }
    }

    public static Tween<Vector3> ScaleTo(this Transform t, Vector3 end, float seconds) =>
        On(t, () => t.LocalScale, v => t.LocalScale = v, end, seconds);
    public static Tween<Vector3> ScaleTo(this Transform t, float end, float seconds) => t.ScaleTo(Vector3.One * end, seconds);
    public static Tween<float> ScaleXTo(this Transform t, float end, float seconds) =>
        On(t, () => t.LocalScale.x, v => t.LocalScale = t.LocalScale with { x = v }, end, seconds);
    public static Tween<float> ScaleYTo(this Transform t, float end, float seconds) =>
        On(t, () => t.LocalScale.y, v => t.LocalScale = t.LocalScale with { y = v }, end, seconds);

    /// <summary>
    /// The object swings to and fro around its place, less and less far. With elasticity 0 it swings only in the given direction. With
    /// elasticity 1 it swings just as far in the opposite direction.
    /// </summary>
    public static Tween PunchPosition(this Transform t, Vector3 strength, float seconds, int vibrations = 10, float elasticity = 1) =>
        Punch(t, () => t.LocalPosition, v => t.LocalPosition = v, strength, seconds, vibrations, elasticity);
    public static Tween PunchScale(this Transform t, Vector3 strength, float seconds, int vibrations = 10, float elasticity = 1) =>
        Punch(t, () => t.LocalScale, v => t.LocalScale = v, strength, seconds, vibrations, elasticity);
    public static Tween PunchTurn(this Transform t, Vector3 degrees, float seconds, int vibrations = 10, float elasticity = 1) =>
        Punch(t, () => t.LocalEulerAngles, v => t.LocalEulerAngles = v, degrees, seconds, vibrations, elasticity);

    /// <summary>The object goes to a place in several hops.</summary>
    public static Tween JumpTo(this Transform t, Vector3 end, float height, int count, float seconds) =>
        t.JumpToMoving(() => end, height, count, seconds);
    public static Tween JumpLocalTo(this Transform t, Vector3 end, float height, int count, float seconds) =>
        Jump(t, () => t.LocalPosition, t.CarryLocallyTo, () => end, height, count, seconds);

    /// <summary>The object goes in several hops to a place that may move meanwhile.</summary>
    public static Tween JumpToMoving(this Transform t, Func<Vector3> end, float height, int count, float seconds) =>
        Jump(t, () => t.Position, t.CarryTo, end, height, count, seconds);

    /// <summary>The object goes from its place through all points. The points are in world space.</summary>
    public static Tween MoveAlong(this Transform t, IReadOnlyList<Vector3> points, float seconds, PathKind kind = PathKind.CatmullRom)
    {
        WayPoints? way = null;
        return new Tween<Vector3>(() => t.Position, t.CarryTo, end: default, seconds, Along).For(t);

        // The last point is where the movement ends, so the end value of the tween is not used.
        Vector3 Along(Vector3 start, Vector3 _, float share)
        {
            way ??= new([start, .. points], kind);
            return way.At(share);
        }
    }

    /// <summary>
    /// How far something that swings is from its place: between 1 and −1, less and less, and 0 at the end. Each vibration is half a sine
    /// wave, and the vibrations go in the two directions by turns.
    /// </summary>
    public static float SwingAt(float share, int vibrations)
    {
        var wave = MathF.Sin(share * MathF.PI * Math.Max(1, vibrations));
        // Some eases give a share above 1.
        var strengthLeft = MathF.Max(0, 1 - share);
        return wave * strengthLeft;
    }

    private static Tween Punch(Transform t, Func<Vector3> get, Action<Vector3> set, Vector3 strength, float seconds, int vibrations,
        float elasticity)
    {
        return new Tween<Vector3>(get, set, strength, seconds, Swing).With(Ease.Linear).For(t);

        Vector3 Swing(Vector3 start, Vector3 furthest, float share)
        {
            var swing = SwingAt(share, vibrations);
            if (swing < 0) swing *= elasticity;
            return start + furthest * swing;
        }
    }

    private static Tween Jump(Transform t, Func<Vector3> get, Action<Vector3> set, Func<Vector3> end, float height, int count,
        float seconds)
    {
        return new Tween<Vector3>(get, set, end: default, seconds, Hop).With(Ease.Linear).For(t);

        Vector3 Hop(Vector3 start, Vector3 _, float share)
        {
            var to = end();
            if (share >= 1) return to;
            var hop = Mathf.Repeat(share * Math.Max(1, count), 1);
            // The height of a hop is a parabola: 0 at both ends and 1 in the middle.
            var rise = 4 * hop * (1 - hop);
            return Vector3.LerpUnclamped(start, to, share) + Vector3.Up * (height * rise);
        }
    }
}

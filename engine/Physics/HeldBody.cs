namespace Kelvo.Engine;

public static class HeldBody
{
    /// <summary>
    /// Keeps an object from falling while a finger holds it, or while an action or a tween moves it. Gravity goes on pulling its body,
    /// which would gather speed, never arrive, or shoot down when it is let go. The simulation cannot do this by itself, because a body
    /// that is only put elsewhere keeps its speed.
    /// </summary>
    public static void StopFalling(this Transform held)
    {
        if (held.GetComponent<Body>() is not { Kind: BodyKind.Dynamic } body) return;
        body.Velocity = Vector2.Zero;
        // The object also keeps a height that nobody has changed. Otherwise it would still move on the way of the latest physics step.
        body.WrittenPosition = Body.Nowhere;
        // A body without speed soon falls asleep, and would then stay in the air.
        body.Wake();
    }

    /// <summary>For movements that change the height. An object that only moves sideways can fall at the same time.</summary>
    public static void CarryTo(this Transform held, Vector3 place)
    {
        held.Position = place;
        held.StopFalling();
    }

    public static void CarryLocallyTo(this Transform held, Vector3 place)
    {
        held.LocalPosition = place;
        held.StopFalling();
    }
}

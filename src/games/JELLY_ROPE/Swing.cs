using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>How a rope is steered: by a value from −1 (left) over 0 (straight down) to 1 (right).</summary>
public static class Swing
{
    /// <summary>The value to which a tilt or a tap takes the rope.</summary>
    public const float Widest = 0.95f;

    /// <summary>The value of a swipe across the whole view.</summary>
    public const float PerView = 2 * Widest;

    public static float ViewWidth => Camera.Main is { } camera ? 2 * camera.HalfWidth : 1;

    /// <summary>The angle of the rope in radians, from −π to 0.</summary>
    public static float Angle(float steering) => -MathF.Acos(Math.Clamp(steering, -1, 1));

    /// <summary>The share of the view is rounded to two decimals, for old scenes.</summary>
    public static float BySwipe(float distance) => PerView * MathF.Round(distance / ViewWidth, 2);

    public static Vector2 End(Vector2 centre, float radius, float angle) =>
        centre + new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radius;
}

/// <summary>
/// Stores the swipe distance that keeps the rope's end under the finger. When the finger lifts after a long swipe, the rope swings all the
/// way to its side. After a short swipe, the rope hangs down again.
/// </summary>
public sealed class FollowSwipe : MachineAction
{
    private const float Fling = 0.35f;

    public Var<float> radius = 1f, store = new();

    private float start;

    public override void Enter() => start = Finger.Point.x;

    public override void Update()
    {
        Finger.Keep();
        var hasLifted = !Finger.IsDown;
        var steering = (Finger.Point.x - start) / radius.Value;
        var isFling = MathF.Abs(steering) > Fling && !Finger.IsBrokenOff;
        if (hasLifted) steering = isFling ? MathF.Sign(steering) : 0;
        // Swing.BySwipe turns the stored distance back into the steering value.
        store.Value = Math.Clamp(steering, -Swing.Widest, Swing.Widest) / Swing.PerView * Swing.ViewWidth;
        if (hasLifted) Finish();
    }
}

/// <summary>Sends an event when the left or the right arrow key is let go.</summary>
public sealed class WaitForArrowKey : MachineAction
{
    public string? left, right;

    public override void Update()
    {
        if (Input.KeyReleased(Keys.Left)) Send(left);
        if (Input.KeyReleased(Keys.Right)) Send(right);
    }
}

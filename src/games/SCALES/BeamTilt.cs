using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Turns the beam of the scales, and keeps what hangs on it upright. Clips swing the beam, and the more the bowls differ, the farther it
/// goes.
/// </summary>
public sealed class BeamTilt : Script
{
    private const float Widest = 6, NeedlePerBeam = 8, ReachPerSecond = 1.5f;

    /// <summary>From −1, where the right bowl is down, to 1.</summary>
    public float swing;

    /// <summary>By how many foods the bowls differ. From four on the tilt is the widest.</summary>
    public int difference = 4;
    public Transform beam = null!, left = null!, right = null!, needle = null!;

    private float reached = 1;

    protected override void OnLateUpdate()
    {
        // When the bowls become even, the beam still swings out as far as it did before.
        if (difference != 0) reached = Mathf.MoveTowards(reached, ReachOf(difference), ReachPerSecond * Time.Delta);
        var degrees = Widest * swing * reached;
        Turn(beam, degrees);
        Turn(left, -degrees);
        Turn(right, -degrees);
        Turn(needle, NeedlePerBeam * degrees);
    }

    private static float ReachOf(int difference) => MathF.Min(0.2f + 0.2f * Math.Abs(difference), 1);

    private static void Turn(Transform thing, float degrees) => thing.LocalRotation = Quaternion.Euler(0, 0, degrees);
}

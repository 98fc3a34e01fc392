using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Turns the beam of the scales, and keeps the bowls upright. Animation clips swing the beam. The more the bowls differ, the farther the
/// beam turns.
/// </summary>
public sealed class BeamTilt : Script
{
    private const float Widest = 6, NeedlePerBeam = 8, ReachPerSecond = 1.5f;

    /// <summary>Set by the clips. It goes from −1, where the right bowl is down, to 1, where the left bowl is down.</summary>
    public float swing;

    /// <summary>By how many foods the bowls differ. If they differ by four or more, the beam turns as far as it can.</summary>
    public int difference = 4;
    public Transform beam = null!, left = null!, right = null!, needle = null!;

    /// <summary>The beam now swings up to this share of its widest turn.</summary>
    private float reached = 1;

    protected override void OnLateUpdate()
    {
        // When difference is 0, a clip takes swing back to 0, which brings the beam to the middle by itself.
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

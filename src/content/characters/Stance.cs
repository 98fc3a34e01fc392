using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>What a movement does to a character of any build. All zero is the character as it is drawn.</summary>
public struct Stance
{
    /// <summary>Units to the right and up.</summary>
    public float shift, hop;

    /// <summary>Makes the figure taller and thinner by this share. A negative share squashes the figure.</summary>
    public float stretch;

    /// <summary>Makes the whole figure larger by this share.</summary>
    public float grow;

    /// <summary>Degrees counterclockwise. The body leans over the legs, and the whole figure spins about its middle.</summary>
    public float lean, spin;

    /// <summary>1 raises an arm high up, -1 lets the arm hang down, and 0 leaves the arm as it is drawn.</summary>
    public float armL, armR;

    /// <summary>The legs turn outwards by so many degrees.</summary>
    public float legL, legR;

    /// <summary>Makes eyes and mouth larger by this share.</summary>
    public float eyes, mouth;

    /// <summary>How far the pupils look to the right and up, from about -1 to about 1.</summary>
    public float gazeX, gazeY;

    public static Stance Lerp(in Stance a, in Stance b, float t) => new()
    {
        shift = Mathf.Lerp(a.shift, b.shift, t),
        hop = Mathf.Lerp(a.hop, b.hop, t),
        stretch = Mathf.Lerp(a.stretch, b.stretch, t),
        grow = Mathf.Lerp(a.grow, b.grow, t),
        lean = Mathf.Lerp(a.lean, b.lean, t),
        // 360 degrees and 0 degrees look the same, so the figure does not turn from one to the other.
        spin = Mathf.LerpAngle(a.spin, b.spin, t),
        armL = Mathf.Lerp(a.armL, b.armL, t),
        armR = Mathf.Lerp(a.armR, b.armR, t),
        legL = Mathf.Lerp(a.legL, b.legL, t),
        legR = Mathf.Lerp(a.legR, b.legR, t),
        eyes = Mathf.Lerp(a.eyes, b.eyes, t),
        mouth = Mathf.Lerp(a.mouth, b.mouth, t),
        gazeX = Mathf.Lerp(a.gazeX, b.gazeX, t),
        gazeY = Mathf.Lerp(a.gazeY, b.gazeY, t),
    };
}

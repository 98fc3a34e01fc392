/*
 * Recomputes the whole line in each late update from the two end positions and the scene time, so
 * no wave state carries over between frames.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Draws the tongue from this object to its tip, with a wave that runs outwards and leaves both ends in place.</summary>
[Needs(typeof(LineRenderer))]
public sealed class TongueWave : Script
{
    private const int Steps = 48;
    private const float WaveLength = 620, WavesPerSecond = 3, HeightPerLength = 0.06f, Highest = 55;

    public Transform? tip;

    private readonly Vector3[] points = new Vector3[Steps + 1];

    private LineRenderer Line => field ??= GetComponent<LineRenderer>()!;

    protected override void OnLateUpdate()
    {
        if (!tip) return;
        var root = Transform.Position;
        Vector2 way = tip.Position - root;
        // A length of 500 gives a height of 30, and from about 917 on it stays at 55.
        var side = new Vector2(-way.y, way.x).Normalized * MathF.Min(Highest, way.Magnitude * HeightPerLength);
        for (var i = 0; i <= Steps; i++)
        {
            var share = (float)i / Steps;
            // Subtracting the time moves the crests towards the tip.
            var wave = MathF.Sin(MathF.Tau * (share * way.Magnitude / WaveLength - Time.SinceSceneLoad * WavesPerSecond));
            // The second sine is 0 at both ends and 1 halfway, which pins the ends.
            points[i] = root + (Vector3)(way * share + side * (wave * MathF.Sin(MathF.PI * share)));
        }
        Line.SetPoints(points);
    }
}

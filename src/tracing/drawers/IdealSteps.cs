using Kelvo.Engine;
// In this folder, Curve is a stroke. The engine's Curve is a look-up table, so it is called Table here.
using Table = Kelvo.Engine.Curve;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Divides the ideal stroke into steps, and tells the perfect drawers which steps a touch has just passed.</summary>
internal sealed class IdealSteps(Curve curve, float minSpawnDistance, Action<Vector2, float> lay)
{
    private const float Step = DrawingConstants.DrawingAccuracyStep;

    private readonly Table lengthToProgress = LengthProgressCurveCounter.GetLengthToUnnormalizedCurve(curve);
    private readonly float curveLength = curve.length;

    /// <summary>The next steps are counted from this progress.</summary>
    public float PreviousSpawnProgress { get; set; }

    public float RangeByProgress(float progress) => (progress - PreviousSpawnProgress) * curveLength;

    /// <summary>
    /// Calls lay with a point and its progress for each whole step up to the given progress. The result tells whether a point was laid.
    /// For example, a step is 10 long, and the touch moves from 0 to 25. Then points are laid at 10 and 20. The next steps are counted from
    /// the touch at 25, so the next point lies at 35. Nothing is laid until the touch has moved farther than minSpawnDistance.
    /// </summary>
    public bool Advance(float progress)
    {
        var range = RangeByProgress(progress);
        if (range < Step || range <= minSpawnDistance) return false;
        for (var ahead = Step; ahead <= range; ahead += Step)
        {
            var point = BezierMath.PointAtLength(curve, lengthToProgress, PreviousSpawnProgress * curveLength + ahead);
            lay(point, PreviousSpawnProgress + ahead / curveLength);
        }
        PreviousSpawnProgress = progress;
        return true;
    }
}

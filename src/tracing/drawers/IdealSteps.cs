using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Tells the perfect drawers which points of the ideal stroke a touch has newly passed.</summary>
internal sealed class IdealSteps(Curve curve, float minSpawnDistance, Action<Vector2, float> lay)
{
    private const float Step = DrawingConstants.DrawingAccuracyStep;

    private readonly Engine.Curve lengthToProgress = LengthProgressCurveCounter.GetLengthToUnnormalizedCurve(curve);
    private readonly float curveLength = curve.length;

    /// <summary>The progress up to which points are laid.</summary>
    public float PreviousSpawnProgress { get; set; }

    public float RangeByProgress(float progress) => (progress - PreviousSpawnProgress) * curveLength;

    /// <summary>
    /// Lays a point, with its progress, at each whole step up to the given progress, and skips the rest. Answers whether any was laid.
    /// </summary>
    public bool Advance(float progress)
    {
        var range = RangeByProgress(progress);
        if (range <= MathF.Max(0, minSpawnDistance)) return false;
        for (var ahead = Step; ahead <= range; ahead += Step)
        {
            var point = BezierMath.PointAtLength(curve, lengthToProgress, PreviousSpawnProgress * curveLength + ahead);
            lay(point, PreviousSpawnProgress + ahead / curveLength);
        }
        PreviousSpawnProgress = progress;
        return range >= Step;
    }
}

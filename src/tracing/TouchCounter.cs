using Kelvo.Engine;
// In this folder, Curve is a stroke. The engine's Curve is a look-up table, so it is called Table here.
using Table = Kelvo.Engine.Curve;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Judges whether a finger follows a stroke. The part of the stroke within the finger's reach is called the window.</summary>
public sealed class TouchCounter(float drawingZoneHalfWidth, Curve curve, float curveLength, Table lengthToProgress)
{
    /// <summary>The distance between two places of the stroke that are tested.</summary>
    public const float Step = 10;

    /// <summary>How far from its end a stroke can be finished, as a share of the zone's width.</summary>
    public const float HardDistance = 0.6f, EasyDistance = 1;

    /// <summary>The greatest distance between two tested points of a finger's movement.</summary>
    private const float SwipeStep = 5;

    /// <summary>While more than this is left to draw, a stroke cannot be finished. The unit is half the zone's width.</summary>
    private const float GreatestRest = 3;

    /// <summary>
    /// The window, as lengths along the stroke. It begins at the first place in reach, and ends just after the last one. Near a sharp
    /// corner, the finger can reach both sides of the corner, but not the corner itself. The window then spans both sides, because a shaky
    /// finger may still go on along either of them.
    /// </summary>
    private float minAvailableRange, maxAvailableRange;
    private Vector2 previousTouchPosition;

    /// <summary>The middle of the window, as a fraction of the stroke's length.</summary>
    public float PositionOnCurve => curveLength > 0 ? (minAvailableRange + maxAvailableRange) / 2 / curveLength : 0;

    private Vector2 PointBeyondEnd => BezierMath.GetEndCurvePoint(curve, drawingZoneHalfWidth);

    /// <summary>Moves the window to a point. The first point of a stroke always has a window that begins at the stroke's start.</summary>
    public void CountRange(Vector2 point, bool first)
    {
        if (first)
        {
            SetProgress(0, point);
            return;
        }
        previousTouchPosition = point;
        maxAvailableRange = FirstOkProgressToDown(maxAvailableRange, point);
        minAvailableRange = FirstOkProgressToUp(minAvailableRange, point);
        var later = MinProgressToDown(maxAvailableRange, point);
        if (LiesOnEarlierWay(later)) minAvailableRange = later;
    }

    /// <summary>
    /// Whether the finger stayed near the stroke all the way from its previous point. A short cut across a gap is not good.
    /// </summary>
    public bool CountIsSwipeGood(Vector2 point, out bool moved)
    {
        var from = previousTouchPosition;
        // These two places lie just outside the finger's reach, or at the ends of the stroke.
        var min = MathF.Max(FirstOutsideBelow(minAvailableRange, from, point), 0);
        var max = MaxProgressToUp(maxAvailableRange, from, point);
        var good = MoveIsOk(min, max, from, point);
        moved = from != point;
        // CountRange searches between the window's ends. After a good movement they may lie further apart.
        if (good)
        {
            minAvailableRange = min;
            maxAvailableRange = max;
        }
        CountRange(point, first: false);
        return good;
    }

    /// <summary>
    /// Puts the window around a drawn point, which lies at this length along the stroke. Inside a sharp corner, the corner itself can be
    /// out of the point's reach. The window then spans the places in reach on both sides of the corner.
    /// </summary>
    public void SetProgress(float length, Vector2 point)
    {
        maxAvailableRange = MaxProgressToUp(NearestReached(length, Step, point), point, point);
        minAvailableRange = MinProgressToDown(NearestReached(length, -Step, point), point);
        previousTouchPosition = point;
    }

    public bool DrawingBack(float progress, float allowedDistance) => (progress - PositionOnCurve) * curveLength > allowedDistance;

    /// <summary>
    /// Around the middle of the stroke lies a band of the width <paramref name="calmWidth"/>, in which there is no warning. The result is
    /// negative within this band, 0 at its edge, and 1 at the edge of the zone.
    /// </summary>
    public float HowCloseToFail(float calmWidth) =>
        (BezierMath.GetRangeFromPointToCurve(curve, previousTouchPosition) - calmWidth / 2)
        / MathF.Max(drawingZoneHalfWidth - calmWidth / 2, Mathf.TinyLength);

    /// <summary>Whether the finger has drawn enough, and is near enough to the end, to finish the stroke.</summary>
    public bool CheckCloseDrawing(float progress, Vector2 point)
    {
        // If the finger is beyond the end of the stroke, progress can be a little greater than 1.
        var distanceToEnd = MathF.Abs((1 - progress) * curveLength);
        if (distanceToEnd >= GreatestRest * drawingZoneHalfWidth) return false;
        var share = curve.CurveQuality == CurveQuality.Easy ? EasyDistance : HardDistance;
        var reach = share * 2 * drawingZoneHalfWidth;
        // The finger comes near the second point a little later. This keeps the stroke from finishing too early.
        return IsNear(curve.endPoint) && IsNear(PointBeyondEnd);

        bool IsNear(Vector2 place) => BezierMath.Range(point, place) < reach;
    }

    /// <summary>A length beyond the end of the stroke gives the end point.</summary>
    private Vector2 At(float length) => BezierMath.PointAtLength(curve, lengthToProgress, length);

    private bool Reaches(float length, Vector2 point) => BezierMath.Range(At(length), point) < drawingZoneHalfWidth;

    /// <summary>Goes along the stroke to the first place in reach. The result is the start if there is none.</summary>
    private float NearestReached(float start, float step, Vector2 point)
    {
        for (var length = start; length >= 0 && length <= curveLength; length += step)
            if (Reaches(length, point)) return length;
        return start;
    }

    private bool Outside(float length, Vector2 from, Vector2 to) =>
        BezierMath.DistancePointToSegment(At(length), from, to) > drawingZoneHalfWidth;

    /// <summary>
    /// Goes forward along the stroke to the first length that is out of reach. The result is the length of the stroke if there is none.
    /// </summary>
    private float MaxProgressToUp(float start, Vector2 from, Vector2 to)
    {
        var length = start + Step;
        while (length < curveLength && !Outside(length, from, to)) length += Step;
        return MathF.Min(length, curveLength);
    }

    /// <summary>Goes back along the stroke to the first length that is out of reach. The result is 0 or less if there is none.</summary>
    private float FirstOutsideBelow(float start, Vector2 from, Vector2 to)
    {
        var length = start - Step;
        while (length > 0 && !Outside(length, from, to)) length -= Step;
        return length;
    }

    private float MinProgressToDown(float start, Vector2 point)
    {
        var length = FirstOutsideBelow(start, point, point);
        return length > 0 ? length + Step : 0;
    }

    /// <summary>
    /// Goes back along the stroke to the first place in reach, and returns the next place after it. The result is 0 if none is in reach.
    /// </summary>
    private float FirstOkProgressToDown(float start, Vector2 point)
    {
        for (var length = start; length > 0; length -= Step)
            if (Reaches(length, point)) return length + Step;
        return 0;
    }

    /// <summary>Goes forward through the window to the first place in reach. The result is the window's end if none is in reach.</summary>
    private float FirstOkProgressToUp(float start, Vector2 point)
    {
        var length = start;
        while (length < maxAvailableRange && !Reaches(length, point)) length += Step;
        return MathF.Min(length, maxAvailableRange);
    }

    /// <summary>
    /// Whether the last piece of the window, which begins at this length, lies on an earlier piece. In "n", for example, the pen goes up
    /// the stem again. The earlier piece would then stay in reach, and hold the window back.
    /// </summary>
    private bool LiesOnEarlierWay(float later)
    {
        var middle = At((later + maxAvailableRange) / 2);
        for (var length = minAvailableRange; length < later; length += Step)
            if (BezierMath.Range(At(length), middle) < Step) return true;
        return false;
    }

    private bool PointIsOk(float min, float max, Vector2 point)
    {
        for (var length = min; length < max; length += Step)
            if (Reaches(length, point)) return true;
        return Reaches(max, point);
    }

    private bool MoveIsOk(float min, float max, Vector2 from, Vector2 to)
    {
        var count = (int)(BezierMath.Range(from, to) / SwipeStep) + 1;
        for (var i = 1; i <= count; i++)
        {
            var point = Vector2.Lerp(from, to, (float)i / count);
            if (!PointIsOk(min, max, point)) return false;
        }
        return true;
    }
}

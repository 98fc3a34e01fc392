using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

public static partial class MeshGenerator
{
    /// <summary>
    /// If the first part of a stroke is shorter than this many dots, it gets a single dot, which lies at the end of the part.
    /// </summary>
    private const float LongestForOneDot = 2.4f;

    /// <summary>Gives the length at the start of a part that stays free of dots, or 0 if the part has no indent.</summary>
    public static int GetIndent(Vector3i[]? indents, int curveNum, int partNum) =>
        Array.Find(indents ?? [], indent => indent.x == curveNum && indent.y == partNum).z;

    /// <summary>
    /// Gives the lengths along a part at which its dots begin and end. <paramref name="stepLength"/> holds the length of the part up to
    /// each of its points. If <paramref name="spaceLength"/> is −1, dots and gaps are both half as long as <paramref name="dotLength"/>.
    /// </summary>
    public static void InitDotParameters(bool firstPartInCurve, float[] stepLength, out float[] startLengthValues,
        out float[] endLengthValues, bool round, float firstIndent, float halfWidth, float dotLength, float spaceLength)
    {
        var room = stepLength[^1] - firstIndent;
        // A round dot begins behind its first cap. A part as short as the dot above a letter has no room for two whole caps, so its round
        // dot lies in the middle.
        var cap = round ? MathF.Min(halfWidth, 0.49f * room) : 0;
        var firstStart = firstIndent + cap;
        if (spaceLength == -1)
        {
            // On purpose, no room is kept for the caps of round dots here. The last round dot is cut off at the end of the part.
            dotLength /= 2;
            spaceLength = dotLength;
        }
        else if (round)
        {
            // Room is kept for the caps at both ends of a round dot. Each cap makes the dot longer by halfWidth.
            dotLength = MathF.Max(1, dotLength - 2 * halfWidth);
            spaceLength += 2 * halfWidth;
            room -= 2 * cap;
        }
        GetBestDotParameters(firstPartInCurve, room, dotLength, spaceLength, out var length, out var count, out var gap,
            out var startsWithGap);
        if (startsWithGap) firstStart += gap;
        startLengthValues = [.. Enumerable.Range(0, count).Select(i => firstStart + i * (length + gap))];
        endLengthValues = [.. startLengthValues.Select(start => start + length)];
    }

    public static void GetBestDotParameters(bool firstPartInCurve, float allLength, float targetLength,
        out float dotLength, out int dotsCount, out float spaceLength, out bool firstSpace) => GetBestDotParameters(
        firstPartInCurve, allLength, targetLength / 2, targetLength / 2, out dotLength, out dotsCount, out spaceLength, out firstSpace);

    /// <summary>
    /// Makes the gaps shorter or longer, so that the last dot ends where the part ends. If the gaps become less than 0, the dots overlap.
    /// Only the first part of a stroke can begin with a dot; the others begin with a gap. If the first part is shorter than a dot,
    /// a short dot fills it, and <paramref name="spaceLength"/> is −1. In another part that is so short, the dot begins before the part.
    /// </summary>
    public static void GetBestDotParameters(bool firstPartInCurve, float allLength, float targetDotLength, float targetSpaceLength,
        out float dotLength, out int dotsCount, out float spaceLength, out bool firstSpace)
    {
        dotLength = 0;
        dotsCount = 0;
        spaceLength = 0;
        firstSpace = false;
        var period = targetDotLength + targetSpaceLength;
        if (period <= 0 || allLength <= 0) return;

        dotLength = targetDotLength;
        if (firstPartInCurve && allLength < targetDotLength)
        {
            dotLength = allLength;
            dotsCount = 1;
            spaceLength = -1;
            return;
        }
        var hasOneDot = firstPartInCurve && allLength < LongestForOneDot * targetDotLength;
        dotsCount = hasOneDot ? 1 : (int)(allLength / period) + 1;
        firstSpace = hasOneDot || !firstPartInCurve;
        var gaps = firstSpace ? dotsCount : dotsCount - 1;
        spaceLength = (allLength - dotLength * dotsCount) / Math.Max(1, gaps);
    }

    /// <summary>
    /// Gives the point at a length along a polyline. <paramref name="nextIndex"/> is the index of the polyline's next point, or of its last
    /// point if the length lies beyond the end.
    /// </summary>
    public static Vector2 GetPointByLength(IReadOnlyList<Vector2> points, float[] lengths, float targetLength, out int nextIndex)
    {
        for (nextIndex = 1; nextIndex < points.Count; nextIndex++)
        {
            var from = lengths[nextIndex - 1];
            var to = lengths[nextIndex];
            if (targetLength < to && from < to)
                return ClampV2(points[nextIndex - 1], points[nextIndex], (targetLength - from) / (to - from));
        }
        nextIndex--;
        return points[nextIndex];
    }

    /// <summary>The piece of a polyline between two lengths. No piece reaches beyond the polyline.</summary>
    public static List<Vector2> GetPartPoints(IReadOnlyList<Vector2> points, float[] lengths, float from, float to)
    {
        List<Vector2> piece = [GetPointByLength(points, lengths, from, out var next)];
        for (var i = next; i < points.Count; i++)
        {
            if (lengths[i] >= to)
            {
                piece.Add(GetPointByLength(points, lengths, to, out _));
                return piece;
            }
            piece.Add(points[i]);
        }
        return piece;
    }
}

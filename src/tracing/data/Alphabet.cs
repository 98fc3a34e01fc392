using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Makes letters to trace from <see cref="LetterStrokes"/>.</summary>
public static class Alphabet
{
    /// <summary>A stroke has a corner where it turns by more than this angle.</summary>
    private const float CornerDegrees = 60;

    public static Character CharacterOf(string letter, float width)
    {
        Curve[] curves = [.. LetterStrokes.Of(letter).Select(CurveOf)];
        Vector2i[] corners = [.. curves.SelectMany(Corners)];
        // While a child pauses, the line that she has drawn is erased from its end. The additionalEnds are points where this erasing stops.
        return new(curves, width) { additionalEnds = corners };
    }

    private static Curve CurveOf(Stroke stroke) =>
        new([.. stroke.Segments.Select(s => new CurvePart(s.Start, s.StartHandle, s.EndHandle, s.End))])
        {
            CurveQuality = CurveQuality.Easy
        };

    private static IEnumerable<Vector2i> Corners(Curve curve, int curveIndex) =>
        from part in Enumerable.Range(0, curve.parts.Length - 1)
        let before = curve.parts[part]
        let after = curve.parts[part + 1]
        let arriving = before.endPoint - before.endTangent
        let leaving = after.startTangent - after.startPoint
        where Vector2.Angle(arriving, leaving) > CornerDegrees
        select new Vector2i(curveIndex, part);
}

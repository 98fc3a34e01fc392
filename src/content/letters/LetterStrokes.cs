using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>How capitals and digits are written. The middle of each letter is the origin, and y runs up.</summary>
public static class LetterStrokes
{
    public const float Height = 800;

    private static Dictionary<string, Stroke[]>? table;

    static LetterStrokes() => Statics.OnReset(() => table = null);

    public static IEnumerable<string> Known => Table.Keys;

    private static Dictionary<string, Stroke[]> Table =>
        table ??= StrokeNotation.Read(Assets.Load<TextAsset>("Letters/strokes")?.Text ?? "");

    /// <summary>
    /// The strokes in writing order. The points of a stroke are about <paramref name="step"/> apart, and each corner of the stroke is one
    /// of the points.
    /// </summary>
    public static Vector2[][] CentreLines(string letter, float height = Height, float step = 20)
    {
        var scale = height / Height;
        return [.. Of(letter).Select(stroke => stroke.Points(step / scale).Select(point => point * scale).ToArray())];
    }

    /// <summary>The strokes as curves. The letter may be in upper or lower case. An unknown letter has no strokes.</summary>
    public static IReadOnlyList<Stroke> Of(string letter) => Table.GetValueOrDefault(letter.ToUpperInvariant(), []);
}

/// <summary>What is written without lifting the pen.</summary>
public sealed record Stroke(IReadOnlyList<StrokeSegment> Segments)
{
    public IEnumerable<Vector2> Points(float step) =>
        Segments.SelectMany(segment => segment.PointsAfterStart(step)).Prepend(Segments[0].Start);
}

/// <summary>A cubic Bezier curve.</summary>
public readonly record struct StrokeSegment(Vector2 Start, Vector2 StartHandle, Vector2 EndHandle, Vector2 End)
{
    public static StrokeSegment Line(Vector2 from, Vector2 to) => new(from, from + (to - from) / 3, to + (from - to) / 3, to);

    public Vector2 At(float t) => Vector3.Bezier(Start, StartHandle, EndHandle, End, t);

    public StrokeSegment Moved(Vector2 by) => new(Start + by, StartHandle + by, EndHandle + by, End + by);

    internal IEnumerable<Vector2> PointsAfterStart(float step)
    {
        var segment = this;
        // The length of the curve is measured in 16 straight pieces.
        var length = Enumerable.Range(0, 16).Sum(i => Vector2.Distance(segment.At(i / 16f), segment.At((i + 1) / 16f)));
        var count = Math.Max(1, (int)MathF.Round(length / step));
        return Enumerable.Range(1, count).Select(i => segment.At((float)i / count));
    }
}

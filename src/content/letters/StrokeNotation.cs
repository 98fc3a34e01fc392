using System.Globalization;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Reads the lines of "Letters/strokes", as docs/letters.md describes them.</summary>
public sealed class StrokeNotation
{
    private readonly Queue<string> words;
    private readonly List<StrokeSegment> segments = [];
    private Vector2? pen;

    private StrokeNotation(string stroke) => words = new(stroke.Split(' ', StringSplitOptions.RemoveEmptyEntries));

    /// <summary>A letter whose line cannot be read is left out, with an error.</summary>
    public static Dictionary<string, Stroke[]> Read(string text)
    {
        var lines = new Dictionary<string, string>();
        foreach (var line in text.Split('\n', StringSplitOptions.TrimEntries))
            if (!line.StartsWith('#') && line.Split(':', 2) is [var letter, var strokes]) lines[letter] = strokes;

        var table = new Dictionary<string, Stroke[]>();
        foreach (var letter in lines.Keys)
        {
            try
            {
                table[letter] = Centred([.. StrokesOf(letter, lines, depth: 0)]);
            }
            catch (FormatException e)
            {
                EngineConsole.Error($"The strokes of {letter} cannot be read: {e.Message}");
            }
        }
        return table;
    }

    private static IEnumerable<Stroke> StrokesOf(string letter, Dictionary<string, string> lines, int depth)
    {
        var runsInCircles = depth > lines.Count;
        if (runsInCircles || !lines.TryGetValue(letter, out var line)) throw new FormatException($"\"like {letter}\" leads nowhere");
        return line.Split('|', StringSplitOptions.TrimEntries).SelectMany(OwnOrBorrowed);

        IEnumerable<Stroke> OwnOrBorrowed(string stroke) =>
            stroke.StartsWith("like ") ? StrokesOf(stroke[5..].Trim(), lines, depth + 1) : [new StrokeNotation(stroke).ReadStroke()];
    }

    private static Stroke[] Centred(Stroke[] strokes)
    {
        var xs = strokes.SelectMany(stroke => stroke.Points(step: 20)).Select(point => point.x).ToArray();
        var by = new Vector2(-(xs.Min() + xs.Max()) / 2, -LetterStrokes.Height / 2);
        return [.. strokes.Select(stroke => new Stroke([.. stroke.Segments.Select(segment => segment.Moved(by))]))];
    }

    private Stroke ReadStroke()
    {
        while (words.TryDequeue(out var word))
        {
            if (word == "arc") Arc(Point(Next()), Point(Next()), Number(Next()), Number(Next()));
            else if (word == "curve") Curve(Point(Next()), Point(Next()), Point(Next()));
            else LineTo(Point(word));
        }
        return segments.Count > 0 ? new(segments) : throw new FormatException("a stroke needs two points");
    }

    /// <summary>
    /// Draws a line from the pen to the point. The first point of a stroke only sets the pen down. No line is drawn when the pen is already
    /// there, as it often is before an arc.
    /// </summary>
    private void LineTo(Vector2 point)
    {
        if (pen is not { } from) pen = point;
        else if (Vector2.Distance(from, point) > 1) Add(StrokeSegment.Line(from, point));
    }

    private void Curve(Vector2 startHandle, Vector2 endHandle, Vector2 end) =>
        Add(new(pen ?? throw new FormatException("a curve needs a point before it"), startHandle, endHandle, end));

    /// <summary>Draws the arc as several Bezier curves, because one curve can follow an ellipse only for about a quarter turn.</summary>
    private void Arc(Vector2 centre, Vector2 radii, float fromDegrees, float toDegrees)
    {
        var count = (int)MathF.Ceiling(MathF.Abs(toDegrees - fromDegrees) / 90);
        var from = fromDegrees * Mathf.Deg2Rad;
        var turn = (toDegrees - fromDegrees) * Mathf.Deg2Rad / count;
        // With handles of this length, a Bezier curve lies almost exactly on the arc.
        var handleLength = 4f / 3 * MathF.Tan(turn / 4);
        LineTo(On(from));
        for (var i = 0; i < count; i++)
        {
            var to = from + turn;
            Curve(On(from) + Handle(from), On(to) - Handle(to), On(to));
            from = to;
        }

        Vector2 On(float angle) => centre + Vector2.Scale(radii, new(MathF.Cos(angle), MathF.Sin(angle)));
        Vector2 Handle(float angle) => Vector2.Scale(radii, new(-MathF.Sin(angle), MathF.Cos(angle))) * handleLength;
    }

    private void Add(StrokeSegment segment)
    {
        segments.Add(segment);
        pen = segment.End;
    }

    private string Next() => words.TryDequeue(out var word) ? word : throw new FormatException("a stroke ends too early");

    private static float Number(string word) => float.Parse(word, CultureInfo.InvariantCulture);

    private static Vector2 Point(string word) =>
        word.Split(',') is [var x, var y] ? new(Number(x), Number(y)) : throw new FormatException($"\"{word}\" is no point");
}

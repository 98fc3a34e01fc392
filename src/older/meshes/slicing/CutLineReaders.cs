using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Reads the only line of a material. The shader for plain pictures shows no line.</summary>
public sealed class JD1_Tovan_MeshSliser_GetShaderProp : CutLineReader
{
    protected override void Work()
    {
        if (owner.Get<Renderer>()?.SharedMaterial?.Shader == Shaders.Picture) return;
        if (Read("") is { } line) (point1.Value, point2.Value) = line;
    }

    protected override Chord LineThrough(Vector2 point, float slope, float angle) => Chord.Through(point, slope, flipsFalling: true);
}

/// <summary>Reads a numbered line.</summary>
public sealed class JD2_Tovan_MeshSliser_GetShaderProp : NumberedCutLineReader
{
    /// <summary>All these steps are meant, even where one undoes another.</summary>
    protected override Chord LineThrough(Vector2 point, float slope, float angle)
    {
        // The steps only fit positive angles. They would read a line at -60 degrees as one at 60 degrees.
        if (angle < 0) return base.LineThrough(point, slope, angle);
        var line = Chord.Through(point, slope, flipsFalling: true);
        if (angle > 90) line = UpsideDown(line);
        if (angle > 135) line = LeftToRight(line);
        return line;
    }

    private static Chord UpsideDown(Chord line) => new(new(line.From.x, 1 - line.From.y), new(line.To.x, 1 - line.To.y));

    private static Chord LeftToRight(Chord line) => new(new(1 - line.From.x, line.From.y), new(1 - line.To.x, line.To.y));
}

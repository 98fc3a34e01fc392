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

/// <summary>Reads a numbered line where it is drawn.</summary>
public sealed class JD2_Tovan_MeshSliser_GetShaderProp : NumberedCutLineReader
{
    protected override Chord LineThrough(Vector2 point, float slope, float angle)
    {
        var line = base.LineThrough(point, slope, angle);
        // Old scenes expect that an upright line begins at the top, and a flat falling line on the right.
        return angle is 90 or > 135 ? new(line.To, line.From) : line;
    }
}

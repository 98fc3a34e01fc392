using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Reads where a cut line in a material ends: in the unit square (point1, point2) and in the world (p1, p2).</summary>
public abstract class CutLineReader : InstantAction
{
    public OwnerVar owner = new();
    public Var<Vector2> point1 = new(), point2 = new();
    public Var<Vector3> p1 = new(), p2 = new();

    /// <summary>Gets the angle of the line in degrees.</summary>
    public Var<float> alpha = new();

    /// <param name="suffix">The ending of the names of the line's shader properties.</param>
    protected Chord? Read(string suffix)
    {
        if (owner.Get<Renderer>()?.SharedMaterial is not { } look || owner.Get<MeshFilter>()?.SharedMesh is not { } mesh) return null;
        var place = look.GetVector("_PosScale" + suffix);
        var size = mesh.Bounds.Size.To2D();
        var angle = look.GetFloat("_Angle" + suffix) % 180;
        alpha.Value = angle;
        // The material counts from the middle of the mesh, and the unit square counts from its lower left corner.
        var point = new Vector2(place.x, place.y).Div(size) + Vector2.One / 2;
        var slope = MathF.Tan(angle / 180 * MathF.PI) * size.x / size.y;
        var line = LineThrough(point, slope, angle);
        p1.Value = InWorld(line.From, mesh.Bounds);
        p2.Value = InWorld(line.To, mesh.Bounds);
        return line;
    }

    /// <summary>Returns the line through a point of the unit square.</summary>
    protected virtual Chord LineThrough(Vector2 point, float slope, float angle) => Chord.Through(point, slope, flipsFalling: false);

    private Vector3 InWorld(Vector2 end, Bounds box)
    {
        var shape = owner.Value!.Transform;
        var inMesh = end.Mul(box.Size.To2D()) + box.Min.To2D();
        return shape.Position + (Vector3)inMesh.Mul(shape.WorldScale.To2D());
    }
}

/// <summary>Reads line 0, 1 or 2 of a material into its pair of points.</summary>
public abstract class NumberedCutLineReader : CutLineReader
{
    public Var<Vector2> point3 = new(), point4 = new(), point5 = new(), point6 = new();
    public Var<int> Iteration = 0;

    /// <summary>
    /// The suffix for the line. With an unknown line number, the line of the run before is read again, but only into p1, p2 and alpha.
    /// </summary>
    private string counter = "";

    protected override void Work()
    {
        if (AlphaCut.Suffix(Iteration.Value) is { } suffix) counter = suffix;
        if (Read(counter) is not { } line) return;
        if (Iteration.Value == 0) (point1.Value, point2.Value) = line;
        if (Iteration.Value == 1) (point3.Value, point4.Value) = line;
        if (Iteration.Value == 2) (point5.Value, point6.Value) = line;
    }
}

/// <summary>Reads a numbered line as it is drawn, without flipping it.</summary>
[AlsoNamed("ReadCutLine")]
public sealed class JD3_Tovan_MeshSliser_GetShaderProp : NumberedCutLineReader
{
    /// <summary>Has no effect, but old scenes set it.</summary>
    public Var<Vector2> center = new();
}

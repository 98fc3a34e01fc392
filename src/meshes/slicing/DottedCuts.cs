using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Lines from a pizza's centre to its edge, and the sectors between them. Angles run clockwise from up.</summary>
public static class DottedCuts
{
    public static readonly Vector2 Middle = new(0.5f, 0.5f);

    public static Vector2 SizeOf(Material? look) => look?.MainTexture is { } picture ? new(picture.Width, picture.Height) : Vector2.One;

    public static SceneObject Line(SceneObject pizza, Vector2 size, float angle, Vector2 dotSize)
    {
        // On a turned, mirrored or stretched pizza, the line turns with the picture.
        var way = pizza.Transform.TransformVector(ZQ_MeshGen.RotateV2(Vector2.Up, angle));
        var heading = Vector2.Heading(way);
        var sizeInWorld = size.Mul(pizza.Transform.WorldScale);
        // The mesh always points to the right. It is as long as a line with this heading has to be.
        var line = Shape("Line",
            ZQ_MeshGen.instance.GenerateDottedLine(pizza, sizeInWorld, Middle, 90 - heading, dotSize.x, dotSize.y, percentHeight: 0.2f));
        line.Transform.Position = pizza.Transform.Position + Vector3.Back;
        line.Transform.EulerAngles = new(0, 0, heading);
        // Without this stretch, the line would be too thin to see.
        line.Transform.LocalScale = new(1, 3, 1);
        return line;
    }

    public static SceneObject Sector(string name, Vector2 size, float from, float to, float notch) =>
        Shape(name, ZQ_MeshGen.instance.AngleMesh(Middle, size, from, to, notch));

    /// <summary>The inner end of a line lies at the pizza's centre, the outer end at the pizza's edge.</summary>
    public static (Vector2 Inner, Vector2 Outer) Ends(SceneObject line) =>
        (line.Transform.Position, line.Transform.TransformPoint(new(line.GetComponent<MeshFilter>()?.SharedMesh?.Bounds.Size.x ?? 0, 0)));

    private static SceneObject Shape(string name, Mesh mesh)
    {
        var shape = new SceneObject(name);
        shape.AddComponent<MeshFilter>().SharedMesh = OwnedAssets.Keep(shape, "mesh", mesh);
        shape.AddComponent<MeshRenderer>();
        return shape;
    }
}

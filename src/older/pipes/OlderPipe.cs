using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

/// <summary>
/// The pipe of the two older editions. Their shaders swell a tube around the middle of each row of vertices, so every vertex needs this
/// middle.
/// </summary>
public abstract class OlderPipe : SplinePipe
{
    protected OlderPipe() => WaterZOffset = 1;

    protected override bool ShowsBakedMesh => true;

    /// <summary>
    /// For each vertex, returns the texture coordinate in the middle of its row. The row leads across the tube from one edge to the other,
    /// so the middle is halfway between its first and its last vertex.
    /// </summary>
    protected override Vector2[] SwellingOf(Mesh mesh)
    {
        var uv = mesh.Uv;
        return [.. uv.Chunk(RowSize).SelectMany(row => Enumerable.Repeat((row[0] + row[^1]) / 2, row.Length))];
    }
}

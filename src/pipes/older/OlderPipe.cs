using Kelvo.Engine;

namespace Kelvo.ToolKit.Pipes;

/// <summary>
/// The pipe of the two older editions. Their shaders swell a tube around the middle of each ring, so every vertex needs this middle.
/// </summary>
public abstract class OlderPipe : SplinePipe
{
    // In these editions the water of a balloon lies behind the balloon, not in front of it.
    protected OlderPipe() => WaterZOffset = 1;

    protected override bool ShowsBakedMesh => true;

    /// <summary>
    /// For each vertex, returns the texture coordinate in the middle of its ring. The first and the last vertex of a ring lie on the two
    /// edges of the tube, so the middle is halfway between these two.
    /// </summary>
    protected override Vector2[] SwellingOf(Mesh mesh)
    {
        var uv = mesh.Uv;
        return [.. uv.Chunk(RingSize).SelectMany(ring => Enumerable.Repeat((ring[0] + ring[^1]) / 2, ring.Length))];
    }
}

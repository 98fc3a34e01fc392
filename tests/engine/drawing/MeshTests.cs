/*
 * Checks that normals are rebuilt to the new length after a quad's vertex array is cut to three.
 */
namespace Kelvo.Engine.Tests;

public sealed class MeshTests
{
    [Fact]
    public void Normals_are_calculated_after_vertices_were_taken_away()
    {
        var mesh = Mesh.Quad(20, 10);
        mesh.Vertices = mesh.Vertices[..3];
        mesh.RecalculateNormals();
        Assert.Equal([Vector3.Back, Vector3.Back, Vector3.Back], mesh.Normals);
    }
}

/*
 * Loads a skinned mesh and its bones from authored files, prepares it for a camera and compares
 * the bent vertices.
 */
namespace Kelvo.Engine.Tests;

public sealed class MeshFileTests : HeadlessTest
{
    [Fact]
    public void Bones_bend_a_mesh_from_a_file_by_its_weights()
    {
        Author("resources/Hose.mesh.yaml", """
            vertices: [[0, 0], [50, 10], [100, 0]]
            triangles: [0, 1, 2]
            bones: [[0, 0], [100, 0]]
            weights: [[0, 1], [0, 0.5, 1, 0.5], [1, 1]]
            """);
        Author("scenes/A.yaml", """
            - { name: Camera, at: [0, 0, -1000], with: { Camera: {} } }
            - name: Hose
              with: { SkinnedMeshRenderer: { sharedMesh: Hose, bones: [self, End] } }
              children: [{ name: End, at: [100, 40] }]
            """);
        Host.Load("A");
        var hose = Search.First<SkinnedMeshRenderer>()!;
        hose.Prepare(Search.First<Camera>()!);
        // The middle vertex hangs half on each bone: the first leaves it at (50, 10), the second
        // lifts it by 40 to (50, 50), which averages to (50, 30).
        Assert.Equal([new(0, 0), new(50, 30), new(100, 40)], hose.DrawnMesh!.Vertices);
    }
}

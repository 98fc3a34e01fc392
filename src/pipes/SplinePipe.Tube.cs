using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Pipes;

// A tube is a flat strip. Its mesh consists of rows of vertices, and each row leads across the tube from one edge to the other.
public abstract partial class SplinePipe
{
    /// <summary>The number of vertices in a row.</summary>
    public const int RowSize = 7;

    /// <summary>When false, the renderer of a baked tube is disabled at first, and the scene has to enable it.</summary>
    protected virtual bool ShowsBakedMesh => false;

    /// <summary>Returns at least the given number of colours. Colours that the mesh doesn't have are transparent black.</summary>
    public static Color[] GetMeshColors(Mesh mesh, int vcount = -1)
    {
        var colors = mesh.Colors;
        var wanted = vcount < 0 ? mesh.VertexCount : vcount;
        Array.Resize(ref colors, Math.Max(colors.Length, wanted));
        return colors;
    }

    /// <summary>The third texture coordinates, along which the shader swells the tube.</summary>
    protected virtual Vector2[] SwellingOf(Mesh mesh) => Array.ConvertAll(mesh.Normals, normal => (Vector2)normal);

    private string? TubeFault()
    {
        if (GetComponent<SkinnedMeshRenderer>() is not { SharedMesh: { } mesh, SharedMaterial: not null } skin)
            return "it needs a skinned mesh renderer with a mesh and a material";
        if (mesh.VertexCount < 2 * RowSize || mesh.VertexCount % RowSize != 0) return $"its mesh needs rows of {RowSize} vertices";
        return skin.Bones.Length == 0 ? "it has no bones" : null;
    }

    private void ReadTube()
    {
        var skin = GetComponent<SkinnedMeshRenderer>()!;
        // Only the first two bones of a vertex count here, for old scenes.
        var world = MeshUtils.SkinnedVertices(skin, toWorld: true, max_bones: 2)!;
        var distances = ReadRows(world);
        var colors = GetMeshColors(skin.SharedMesh!, world.Length);
        for (var i = 0; i < world.Length; i++)
        {
            var along = final_distance > 0 ? distances[i / RowSize] / final_distance : 0;
            var alongFlow = flow_direction < 0 ? 1 - along : along;

            // The shader reads this number from red, green and blue. The alpha stays as it is in the mesh.
            Color encoded = MathUtils.EncodeFloatRGBA(alongFlow);
            colors[i] = encoded.WithAlpha(colors[i].a);
        }
        builtMesh = MeshUtils.CopyMesh(skin.SharedMesh!);
        builtMesh.Colors = colors;
        builtMesh.Uv3 = SwellingOf(skin.SharedMesh!);
        activeMaterial = new(skin.SharedMaterial!);
        activeMaterial.SetFloat("_InflationScale", InflationScale);
        activeMaterial.SetFloat("_InflateEnd0", flowEnd0!.inflation);
        activeMaterial.SetFloat("_InflateEnd1", flowEnd1!.inflation);
        if (BakeVertices) Bake(skin, world, builtMesh);
        else
        {
            skin.SharedMesh = builtMesh;
            skin.SharedMaterial = activeMaterial;
        }
    }

    /// <summary>
    /// Fills drops_data, which gives the path of the water: for each row its centre in x and y, and half its width in z. Returns the rows'
    /// distances along the tube.
    /// </summary>
    private float[] ReadRows(Vector3[] world)
    {
        var distances = new float[world.Length / RowSize];
        drops_data = new Vector3[distances.Length];
        final_distance = 0;
        for (var k = 0; k < distances.Length; k++)
        {
            if (k > 0) final_distance += Vector3.Distance(Centre(k - 1), Centre(k));
            distances[k] = final_distance;
            var centre = Transform.InverseTransformPoint(Centre(k));
            drops_data[k] = centre with { z = Vector3.Distance(Transform.InverseTransformPoint(world[k * RowSize]), centre) };
        }
        return distances;

        Vector3 Centre(int row) => (world[row * RowSize] + world[(row + 1) * RowSize - 1]) / 2;
    }

    private void Bake(SkinnedMeshRenderer skin, Vector3[] world, Mesh mesh)
    {
        mesh.Vertices = Array.ConvertAll(world, Transform.InverseTransformPoint);
        mesh.RecalculateBounds();
        Destroy(skin);
        SceneObject.GetOrAddComponent<MeshFilter>().SharedMesh = mesh;
        var renderer = SceneObject.GetOrAddComponent<MeshRenderer>();
        renderer.SharedMaterial = activeMaterial;
        renderer.Enabled = ShowsBakedMesh;
    }
}

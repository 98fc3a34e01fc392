using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Pipes;

// The mesh of a tube is a row of rings. The first and the last vertex of a ring lie opposite each other, with the centre of the ring
// between them.
public abstract partial class SplinePipe
{
    public const int RingSize = 7;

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
        if (mesh.VertexCount < 2 * RingSize || mesh.VertexCount % RingSize != 0) return $"its mesh needs rings of {RingSize} vertices";
        return skin.Bones.Length == 0 ? "it has no bones" : null;
    }

    private void ReadTube()
    {
        var skin = GetComponent<SkinnedMeshRenderer>()!;
        // Kept for old scenes: only the first two bones of a vertex count here.
        var world = MeshUtils.SkinnedVertices(skin, toWorld: true, max_bones: 2)!;
        var distances = ReadRings(world);
        var colors = GetMeshColors(skin.SharedMesh!, world.Length);
        for (var i = 0; i < world.Length; i++)
        {
            var along = final_distance > 0 ? distances[i / RingSize] / final_distance : 0;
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
    /// Makes a drop of each ring, and returns the rings' distances along the tube. A drop holds the centre of the ring in x and y, and the
    /// radius in z.
    /// </summary>
    private float[] ReadRings(Vector3[] world)
    {
        var distances = new float[world.Length / RingSize];
        drops_data = new Vector3[distances.Length];
        final_distance = 0;
        for (var k = 0; k < distances.Length; k++)
        {
            if (k > 0) final_distance += Vector3.Distance(Centre(k - 1), Centre(k));
            distances[k] = final_distance;
            var centre = Transform.InverseTransformPoint(Centre(k));
            drops_data[k] = centre with { z = Vector3.Distance(Transform.InverseTransformPoint(world[k * RingSize]), centre) };
        }
        return distances;

        Vector3 Centre(int ring) => (world[ring * RingSize] + world[(ring + 1) * RingSize - 1]) / 2;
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

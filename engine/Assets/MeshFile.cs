namespace Kelvo.Engine;

/// <summary>
/// Reads a mesh, which is written as <c>quad: [width, height]</c>, or as <c>vertices</c>, <c>triangles</c>, <c>uv</c>, <c>colors</c>,
/// <c>bones</c> and <c>weights</c>.
/// </summary>
internal static class MeshFile
{
    private sealed class Written
    {
        public Vector2? Quad;
        public Vector3[] Vertices = [];
        public int[] Triangles = [];
        public Vector2[] Uv = [];
        public Color[] Colors = [];

        /// <summary>The positions of the bones in the unbent mesh. The bones have no rotation there.</summary>
        public Vector3[] Bones = [];
    }

    public static Mesh Read(AssetFile file)
    {
        var written = new Written();
        var node = file.Yaml();
        // FillFields leaves out the weights, because ReadWeight reads them below.
        AuthoredReader.ForAsset().FillFields(written, node, "weights");
        if (written.Quad is { } size) return Mesh.Quad(size.x, size.y, file.Name);
        var mesh = new Mesh(file.Name);
        mesh.SetVertices(written.Vertices);
        if (written.Uv.Length > 0) mesh.SetUv(0, written.Uv);
        if (written.Colors.Length > 0) mesh.SetColors(written.Colors);
        mesh.SetTriangles(written.Triangles);
        if (node["weights"] is not { } weights) return mesh;
        if (weights.Items.Count != written.Vertices.Length) throw weights.Error("each vertex needs its weights");
        mesh.BindPoses = Array.ConvertAll(written.Bones, at => Matrix4.Translate(-at));
        mesh.BoneWeights = [.. weights.Items.Select(item => ReadWeight(item, written.Bones.Length))];
        return mesh;
    }

    /// <summary>A weight is written as [bone, share, bone, share, …], with up to four bones.</summary>
    private static BoneWeight ReadWeight(YamlNode node, int bones)
    {
        var n = ValueReaders.Vector(node, 8, 6, 4, 2);
        // Missing pairs become bone 0 with a share of 0.
        Array.Resize(ref n, 8);
        return new(Bone(n[0]), n[1], Bone(n[2]), n[3], Bone(n[4]), n[5], Bone(n[6]), n[7]);

        int Bone(float number)
        {
            var exists = number >= 0 && number < bones && number % 1 == 0;
            return exists ? (int)number : throw node.Error($"there is no bone {number}");
        }
    }
}

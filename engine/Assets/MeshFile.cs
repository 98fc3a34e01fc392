namespace Kelvo.Engine;

/// <summary><c>quad: [width, height]</c>, or <c>vertices</c>, <c>triangles</c>, <c>uv</c>, <c>colors</c>.</summary>
internal static class MeshFile
{
    private sealed class Written
    {
        public Vector2? Quad;
        public Vector3[] Vertices = [];
        public int[] Triangles = [];
        public Vector2[] Uv = [];
        public Color[] Colors = [];
    }

    public static Mesh Read(AssetFile file)
    {
        var written = new Written();
        AuthoredReader.ForAsset().Fill(written, file.Yaml());
        if (written.Quad is { } size) return Mesh.Quad(size.x, size.y, file.Name);
        var mesh = new Mesh(file.Name);
        mesh.SetVertices(written.Vertices);
        if (written.Uv.Length > 0) mesh.SetUv(0, written.Uv);
        if (written.Colors.Length > 0) mesh.SetColors(written.Colors);
        mesh.SetTriangles(written.Triangles);
        return mesh;
    }
}

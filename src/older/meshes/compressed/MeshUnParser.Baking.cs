using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.SvgComponentsAndCompressor;

public static partial class MeshUnParser
{
    public static Vector2 RotateV2(Vector2 p, float sin, float cos) => new(p.x * cos - p.y * sin, p.x * sin + p.y * cos);
    public static Vector3 RotateV3(Vector3 p, float sin, float cos) => RotateV2(p, sin, cos).To3D(p.z);

    /// <summary>
    /// Draws the mesh into a texture with one texel for each unit. Slanted art is turned by <paramref name="angle"/>, so that it fits into
    /// a smaller texture.
    /// </summary>
    public static Material RenderMeshToTex(Mesh m, Renderer r, out Mesh newM, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * Mathf.Deg2Rad);
        var first = m.VertexCount > 0 ? RotateV3(m.VertexSpan[0], sin, cos) : default;
        var box = new Bounds(first, default);
        foreach (var vertex in m.VertexSpan) box.Encapsulate(RotateV3(vertex, sin, cos));
        var texture = new RenderTexture(Snapshot.Side(box.Size.x), Snapshot.Side(box.Size.y), 0, m.Name);
        DrawMesh(m, r, box, texture, angle);

        newM = Snapshot.Quad(box.Size, box.center with { z = 0 }, m.Name);
        // The picture is turned, so the quad is turned back by the same angle.
        newM.Vertices = Array.ConvertAll(newM.Vertices, corner => RotateV3(corner, -sin, cos));
        newM.RecalculateBounds();
        return new("KelvoUber/RGBA/T/Blend: Alpha") { MainTexture = texture };
    }

    public static void DrawMesh(Mesh mesh, Renderer rndr, Bounds bounds, RenderTexture rt, float angle)
    {
        // The depth only decides which shape covers another. All depths are pressed together around 0, so that no shape is cut off.
        var depthScale = 1 / MathF.Max(bounds.Size.z, 1);
        var toDepthZero = new Vector3(0, 0, -bounds.center.z * depthScale);
        var matrix = Matrix4.TRS(toDepthZero, Quaternion.Euler(0, 0, angle), new(1, 1, depthScale));
        var before = RenderTexture.Active;
        RenderTexture.Active = rt;
        try
        {
            Engine.Graphics.Clear(Color.Clear);
            DrawMesh(mesh, matrix, rndr.SharedMaterials, DrawSpace.Frame(bounds.Min.x, bounds.Max.x, bounds.Min.y, bounds.Max.y));
        }
        finally { RenderTexture.Active = before; }
    }

    public static void DrawMesh(Mesh mesh, Matrix4 matrix, Material?[] materials, DrawSpace space = default)
    {
        if (materials.Length == 0) return;
        for (var i = 0; i < mesh.SubMeshCount; i++)
        {
            if (materials[Math.Min(i, materials.Length - 1)] is not { } material) continue;
            for (var pass = 0; pass < material.Shader.PassCount; pass++)
                Engine.Graphics.DrawMesh(mesh, matrix, material, pass, i, space);
        }
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Commands with which an author inspects and repairs the mesh of an object.</summary>
public sealed class Mesh_Debugger : Script
{
    public Vector2[] uv = [], uv1 = [];
    public Vector3[] vert = [];
    public int[] tria = [];
    public Color[] colors = [];
    public Matrix4[] bp = [];
    public BoneWeight[] bw = [];

    // These settings have no effect.
    public bool saveMesh;
    public int HighlightIndex = -1;
    public string path = "";
    public Matrix4 debugM;
    public bool debugAll;
    public float debugSize = 3;

    /// <summary>Copies the mesh's data into the fields.</summary>
    public void StartRazbor()
    {
        if (ObjectUtils.GetMesh(SceneObject) is not { } mesh) return;
        vert = mesh.Vertices;
        tria = mesh.Triangles;
        uv = mesh.Uv;
        uv1 = mesh.Uv2;
        colors = mesh.Colors;
        bp = mesh.BindPoses;
        bw = mesh.BoneWeights;
    }

    public void RadianGradient() => Paint((vertex, box) => Vector2.Distance(vertex, box.center) / box.extents.To2D().Magnitude);

    public void LineGradient() => Paint((vertex, box) => (vertex.x - box.Min.x) / box.Size.x);

    /// <summary>Gives the renderer fresh materials that keep only the shader, the gradient table and the colour.</summary>
    public void FixMaterials()
    {
        if (GetComponent<Renderer>() is { } renderer) renderer.SharedMaterials = Array.ConvertAll(renderer.SharedMaterials, Fresh);
    }

    /// <summary>Mirrors the bind poses in x.</summary>
    public void debM()
    {
        if (GetComponent<SkinnedMeshRenderer>()?.SharedMesh is { } mesh)
            mesh.BindPoses = Array.ConvertAll(mesh.BindPoses, pose => pose * Matrix4.Scale(new(-1, 1, 1)));
    }

    private static Material? Fresh(Material? old)
    {
        if (!old) return null;
        var fresh = new Material(old.Shader);
        if (fresh.Has("_GradientColor")) fresh.SetTexture("_GradientColor", old.GetTexture("_GradientColor"));
        if (fresh.Has("_Color")) fresh.Color = old.Color;
        return fresh;
    }

    private void Paint(Func<Vector3, Bounds, float> blueShare)
    {
        if (GetComponent<MeshFilter>()?.SharedMesh is not { } mesh) return;
        mesh.RecalculateBounds();
        mesh.Colors = Array.ConvertAll(mesh.Vertices, vertex => Color.Lerp(Color.Red, Color.Blue, blueShare(vertex, mesh.Bounds)));
    }
}

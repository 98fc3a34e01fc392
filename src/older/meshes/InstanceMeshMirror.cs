using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.SvgComponentsAndCompressor;

/// <summary>Shows a mesh flipped left to right.</summary>
public sealed class InstanceMeshMirror : Script
{
    public Mesh? origMesh;

    public void MirrorMesh()
    {
        if (origMesh && GetComponent<MeshFilter>() is { } filter)
            filter.SharedMesh = OwnedAssets.Keep(SceneObject, "mirrored mesh", MeshUnParser.MirrorMesh(origMesh));
    }

    /// <summary>
    /// Flips both the mesh and the scale of the object. So the object itself looks as before, but its children are flipped. Call this only
    /// once: the mesh is always made from <see cref="origMesh"/>, so a second call would flip the scale back, but not the mesh.
    /// </summary>
    public void MirrorMeshTransform()
    {
        if (GetComponent<MeshFilter>() is not { } filter) return;
        if (!origMesh) origMesh = filter.SharedMesh;
        if (!origMesh) return;
        MirrorMesh();
        Transform.LocalScale = Transform.LocalScale with { x = -Transform.LocalScale.x };
    }

    protected override void OnWake()
    {
        // A copy of a mirrored object already has the mirrored mesh.
        if (!GetComponent<MeshFilter>()?.SharedMesh) MirrorMesh();
    }
}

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

    /// <summary>Flips the object's children. The object itself looks as before, because its mesh is flipped too.</summary>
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
        if (!GetComponent<MeshFilter>()?.SharedMesh) MirrorMesh();
    }
}

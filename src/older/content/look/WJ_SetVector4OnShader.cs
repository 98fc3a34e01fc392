using Kelvo.Engine;

namespace JollyDishes;

/// <summary>At its start scales the pattern of a cutting line, so that it looks equally wide on meshes of every size.</summary>
public sealed class WJ_SetVector4OnShader : Script
{
    protected override void OnStart()
    {
        var height = GetComponent<MeshFilter>()?.SharedMesh?.Bounds.Size.y ?? 0;
        if (Camera.Main is not { } camera || height <= 0) return;
        var scale = camera.Size / (height / 2);
        GetComponent<MeshRenderer>()?.Material?.SetVector("LineTexWidth", new(scale, scale, 0, 0));
    }
}

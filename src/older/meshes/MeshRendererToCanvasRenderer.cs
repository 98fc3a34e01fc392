using Kelvo.Engine;

namespace JollyDishes;

/// <summary>Lets the interface element on its object show the mesh and materials of the mesh renderer beside it.</summary>
public sealed class MeshRendererToCanvasRenderer : Script
{
    protected override void OnLateUpdate()
    {
        if (GetComponent<Graphic>() is not { } element || GetComponent<MeshRenderer>() is not { } source) return;
        element.ReplaceMesh(GetComponent<MeshFilter>()?.SharedMesh);
        if (!HaveSameMaterials(element, source)) element.SharedMaterials = source.SharedMaterials;
    }

    protected override void OnDisable() => GetComponent<Graphic>()?.ReplaceMesh(null);

    private static bool HaveSameMaterials(Renderer a, Renderer b)
    {
        if (a.MaterialCount != b.MaterialCount) return false;
        for (var slot = 0; slot < a.MaterialCount; slot++)
            if (a.SharedMaterialAt(slot) != b.SharedMaterialAt(slot)) return false;
        return true;
    }
}

using Kelvo.Engine;

namespace JollyDishes;

/// <summary>Lets the interface element on its object show the mesh and materials of the mesh renderer beside it.</summary>
public sealed class MeshRendererToCanvasRenderer : Script
{
    private Mesh? empty;

    protected override void OnLateUpdate()
    {
        if (GetComponent<Graphic>() is not { } element || GetComponent<MeshRenderer>() is not { } source) return;
        element.ReplaceMesh(GetComponent<MeshFilter>()?.SharedMesh);
        if (!HaveSameMaterials(element, source)) element.SharedMaterials = source.SharedMaterials;
    }

    // The empty mesh hides the interface element. Without any replacement the element would draw its own rectangle.
    protected override void OnDisable()
    {
        empty ??= new();
        GetComponent<Graphic>()?.ReplaceMesh(empty);
    }

    protected override void OnDestroy() => Destroy(empty);

    private static bool HaveSameMaterials(Renderer a, Renderer b)
    {
        if (a.MaterialCount != b.MaterialCount) return false;
        for (var slot = 0; slot < a.MaterialCount; slot++)
            if (a.SharedMaterialAt(slot) != b.SharedMaterialAt(slot)) return false;
        return true;
    }
}

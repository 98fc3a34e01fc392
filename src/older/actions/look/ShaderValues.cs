using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>Reads a numeric property of a material into a variable.</summary>
public sealed class GetMaterialFloat : RepeatableAction
{
    public OwnerVar sceneObject = new();
    public Var<int> materialIndex = 0;

    /// <summary>If this material is given, it is read instead of the object's material.</summary>
    public Var<Material?> material = new();
    public Var<string> namedFloat = "";
    public Var<float> floatValue = 0f;

    private string? lookedUp;
    private int property;

    protected override void Work()
    {
        if (namedFloat.Value != lookedUp)
        {
            lookedUp = namedFloat.Value;
            property = Shader.PropertyId(lookedUp);
        }
        if ((material.Value ?? OfObject()) is { } source) floatValue.Value = source.GetFloat(property);
    }

    private Material? OfObject()
    {
        if (sceneObject.Get<Renderer>() is not { } renderer) return null;
        if (renderer.SharedMaterial) return renderer.SharedMaterialAt(materialIndex.Value);
        Log.Error("Missing Material!");
        return null;
    }
}

/// <summary>Keeps the centre of a "puzzle" material at the pointer or at an object.</summary>
public sealed class Puzzle_QOV_Quest : MachineAction
{
    private static readonly int ScaleAndCenter = Shader.PropertyId("scale_Center");

    public OwnerVar go = new(), positioner = new();
    public Var<bool> useMousePosition = new();

    private Vector2 texSize;
    private Material? mat;
    private Transform? place;

    public override void Enter()
    {
        place = positioner.Value?.Transform;
        texSize = go.Get<MeshFilter>()?.SharedMesh?.Bounds.Size ?? default;
        mat = texSize.x > 0 && texSize.y > 0 ? go.Get<MeshRenderer>()?.Material : null;
    }

    public override void Update()
    {
        var point = useMousePosition.Value ? Camera.Main?.ScreenRay(InputMT.mousePosition).origin : place?.Position;
        if (!mat || point is not { } p) return;

        // The components z and w hold the centre in texture coordinates, as if the mesh stood at the world's origin.
        var scaleAndCenter = mat.GetVector(ScaleAndCenter);
        scaleAndCenter.z = 0.5f + p.x / texSize.x;
        scaleAndCenter.w = 0.5f + p.y / texSize.y;
        mat.SetVector(ScaleAndCenter, scaleAndCenter);
    }
}

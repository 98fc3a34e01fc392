using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Reads a number of a material, or of an object's material, by its name.</summary>
public sealed class GetMaterialFloat : RepeatableAction
{
    public OwnerVar sceneObject = new();
    public Var<int> materialIndex = 0;

    /// <summary>In place of the object's.</summary>
    public Var<Material?> material = new();
    public Var<string> namedFloat = "";
    public Var<float> floatValue = 0f;

    private string? lookedUp;
    private int property;

    protected override void Work()
    {
        if (namedFloat.Value != lookedUp) property = Shader.PropertyId(lookedUp = namedFloat.Value);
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

/// <summary>Sets the angle, width and strength of the dotted line that a cutting shader draws.</summary>
public sealed class Ebbot_CutAlpha : VariableRepeatAction
{
    private static readonly int Angle = Shader.PropertyId("_Angle"), PosScale = Shader.PropertyId("_PosScale");
    private static readonly int MaskedColor = Shader.PropertyId("_MaskedColor");

    public OwnerVar sceneObject = new();

    /// <summary>The angle, in degrees.</summary>
    public Var<float> alpha = new();
    public Var<float> Wscale = new(), RValue = new();

    /// <summary>Not read.</summary>
    public Var<Color> Color = new();

    /// <summary>Not read.</summary>
    public Var<bool> ClampU = new();

    protected override void Work()
    {
        if (Looks.RendererOf(sceneObject.Value)?.Material is not { } material) return;
        material.SetFloat(Angle, alpha.Value);
        material.SetVector(PosScale, new(0, 0, 1, Wscale.Value));
        material.SetVector(MaskedColor, new(0, RValue.Value, 0, 1));
    }
}

/// <summary>Keeps the centre of a "puzzle" material, whose mesh lies on the world's origin, at the pointer or at an object.</summary>
public sealed class Puzzle_QOV_Quest : MachineAction
{
    private static readonly int ScaleAndCenter = Shader.PropertyId("scale_Center");

    public OwnerVar go = new(), positioner = new();
    public Var<bool> useMousePosition = new();

    private Vector2 texSize;
    private Material? mat;

    public override void Enter()
    {
        texSize = go.Get<MeshFilter>()?.SharedMesh?.Bounds.Size ?? default;
        mat = texSize.x > 0 && texSize.y > 0 ? go.Get<MeshRenderer>()?.Material : null;
    }

    public override void Update()
    {
        var point = useMousePosition.Value ? Camera.Main?.ScreenRay(InputMT.mousePosition).origin : positioner.Value?.Transform.Position;
        if (!mat || point is not { } p) return;
        mat.SetVector(ScaleAndCenter, mat.GetVector(ScaleAndCenter) with { z = 0.5f + p.x / texSize.x, w = 0.5f + p.y / texSize.y });
    }
}

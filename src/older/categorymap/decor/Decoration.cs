using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Moves a background with the main object, but slower: <see cref="distance"/> is how many times slower. The background starts at x = 0,
/// wherever the scene has placed it, and keeps its height and depth.
/// </summary>
public sealed class ZJ_Paralax : Script
{
    public SceneObject? backObject, mainObject;
    public float distance;

    private float mainPosStart;
    private Vector3 backPosStart;

    public void Paralax()
    {
        if (!backObject || !mainObject || distance == 0) return;
        backObject.Transform.Position = backPosStart with { x = (mainObject.Transform.Position.x - mainPosStart) / distance };
    }

    protected override void OnStart()
    {
        mainPosStart = mainObject?.Transform.Position.x ?? 0;
        backPosStart = backObject?.Transform.Position ?? default;
    }

    protected override void OnUpdate() => Paralax();
}

/// <summary>Shifts the textures of backgrounds as its object scrolls.</summary>
public sealed class Omnix_MapParallax : Script
{
    /// <summary>The share of a texture's width by which the texture shifts when the object moves by one unit.</summary>
    private const float ShiftPerUnit = 0.0001f;

    public List<Material> lstMaterial = [];
    /// <summary>The backgrounds take their vertical offset from this image's material.</summary>
    public Image? mf;

    private float startX;

    protected override void OnStart() => startX = Transform.Position.x;

    protected override void OnUpdate()
    {
        var offset = new Vector2((startX - Transform.Position.x) * ShiftPerUnit, mf?.SharedMaterial?.MainTextureOffset.y ?? 0);
        foreach (var shown in lstMaterial.SelectMany(material => material.WithCopies)) shown.MainTextureOffset = offset;
    }
}

/// <summary>Colours a label by the name of a mesh.</summary>
public sealed class Omnix_MapSetTxtColor : Script
{
    public DiclionaryStringColor dicTextColors = [];
    public RichTextBase? txt;
    public MeshFilter? meshFilter;

    public void GetMeshAndLabel()
    {
        meshFilter = Transform.GetChild(0).GetComponent<MeshFilter>();
        txt = GetComponentInChildren<RichTextBase>();
    }

    public void SetColor()
    {
        if (meshFilter?.SharedMesh is { } mesh && dicTextColors.TryGetValue(mesh.Name, out var color)) txt?.Color = color;
    }

    public sealed class DiclionaryStringColor : SerializableDictionaryBase<string, Color>;
}

/// <summary>Colours the border of a rounded rectangle by the name of a mesh.</summary>
public sealed class Omnix_RoundRectSetColor : Script
{
    public DictionaryStringColor colors = [];
    public RoundRectMesh? roundRect;
    public MeshFilter? meshFilter;

    public void GetMeshAndRoundRect()
    {
        meshFilter = Transform.Parent?.Parent?.GetChild(0).GetComponent<MeshFilter>();
        roundRect = GetComponentInChildren<RoundRectMesh>();
    }

    public void SetColor()
    {
        if (meshFilter?.SharedMesh is { } mesh && colors.TryGetValue(mesh.Name, out var color)) roundRect?.roundRect.borderColor = color;
    }

    public sealed class DictionaryStringColor : SerializableDictionaryBase<string, Color>;
}

/// <summary>Reads or writes the size of a rectangle.</summary>
public sealed class Omnix_SetGetSizeDeltaUI : VariableRepeatAction
{
    public enum Mode { Get = 0, Set = 1 }

    public OwnerVar sceneObject = new();
    public Var<Vector2> sizeDelta = new();
    public Mode mode;

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not Rectangle rectangle) return;
        if (mode == Mode.Set) rectangle.SizeDelta = sizeDelta.Or(rectangle.SizeDelta);
        else sizeDelta.Value = rectangle.SizeDelta;
    }
}

/// <summary>Gives the vector from a rectangle's middle to its lower left corner. The action never finishes.</summary>
public sealed class Omnix_GetCanvasCenterPos : MachineAction
{
    public OwnerVar canvasGO = new();
    public Var<Vector3> centerPosition = new();

    public override void Enter()
    {
        if (canvasGO.Value?.Transform is Rectangle rectangle) centerPosition.Value = -rectangle.SizeDelta / 2;
    }
}

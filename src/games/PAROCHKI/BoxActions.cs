using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Scales a food to fit a box, and stands the food on the box's floor. The food's 3D box collider tells its size and is then destroyed.
/// </summary>
[AlsoNamed("StandFoodInBox")]
public sealed class QV_PAR_BoxControl : InstantAction
{
    private const float FloorHeight = 17.5f;

    /// <summary>
    /// The parts of a food lie one behind another. This z scale moves them close together, so that they all fit into the box.
    /// </summary>
    private const float ScaleZ = 0.1f;

    public Var<SceneObject?> food = new();

    /// <summary>The length that the food's longer side gets. Without a length the food keeps its scale.</summary>
    public Var<float> index = new();

    protected override void Work()
    {
        if (food.Value?.GetComponent<BoxCollider>() is not { } box) return;
        var longer = MathF.Max(box.Size.x, box.Size.y);
        if (longer > 0 && index.Bound) box.Transform.LocalScale = new(index.Value / longer, index.Value / longer, ScaleZ);
        var height = box.Size.y * box.Transform.LocalScale.y;
        box.Transform.LocalPosition = new(0, FloorHeight + height / 2, 0);
        EngineObject.Destroy(box);
    }
}

/// <summary>Stores the name of an object's default clip.</summary>
[AlsoNamed("GetDefaultClipName")]
public sealed class QV_PAR_Animation : InstantAction
{
    public Var<SceneObject?> sceneObject = new();
    public Var<string> animName = new();

    protected override void Work()
    {
        if (sceneObject.Value?.GetComponent<Animation>()?.Clip is { } clip) animName.Value = clip.Name;
    }
}

/// <summary>Gives an object a random mesh from a list.</summary>
[AlsoNamed("SetRandomMesh")]
public sealed class QV_PAR_BoxColor : InstantAction
{
    public OwnerVar sceneObject = new();
    public ArrayVar<Mesh?> arr = new();

    protected override void Work()
    {
        if (arr.Items.Count > 0 && sceneObject.Get<MeshFilter>() is { } filter) filter.SharedMesh = Rng.Pick(arr.Items);
    }
}

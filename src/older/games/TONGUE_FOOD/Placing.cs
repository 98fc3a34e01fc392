using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Gives an object a random material. <see cref="array"/> holds the indexes of the materials that are left, and loses the index of the
/// chosen material, so no material comes twice. Without the array, any material can be chosen.
/// </summary>
public sealed class QY_TEF_RandomMaterial : InstantAction
{
    public ArrayVar<int> array = new();
    public OwnerVar sceneObject = new();
    public List<Var<Material?>> mats = [];

    protected override void Work()
    {
        if (TakeMaterial() is { } look) sceneObject.Get<MeshRenderer>()?.Wear(look);
        else Log.Info("no material is left");
    }

    private Material? TakeMaterial()
    {
        if (!array.Bound && mats.Count > 0) return Rng.Pick(mats).Value;
        if (array.Length == 0) return null;
        var index = (int)QY_TEF_GetAndDeleteValueInArray.TakeAny(array)!;
        return mats.ElementAtOrDefault(index)?.Value;
    }
}

/// <summary>Scales <see cref="storeSceneObject"/> so that its mesh is as wide as the mesh of <see cref="sceneObject"/>.</summary>
public sealed class QY_TEF_SetRealScale : InstantAction
{
    public Var<SceneObject?> sceneObject = new(), storeSceneObject = new();
    public Var<float> scaleY = new();

    protected override void Work()
    {
        var wanted = UnscaledWidthOf(sceneObject.Value);
        var width = UnscaledWidthOf(storeSceneObject.Value);
        if (wanted == null || width is null or 0)
        {
            Log.Info("both objects need a mesh");
            return;
        }
        // A mesh that is half as wide as the mesh of sceneObject needs twice the scale of sceneObject.
        var stretch = wanted.Value / width.Value;
        var size = Vector3.Scale(sceneObject.Value!.Transform.LocalScale, new(stretch, stretch, 1));
        storeSceneObject.Value!.Transform.LocalScale = size;
        scaleY.Value = size.y;
    }

    private static float? UnscaledWidthOf(SceneObject? thing) => thing?.GetComponent<MeshFilter>()?.SharedMesh?.Bounds.Size.x;
}

/// <summary>
/// Puts two flies at the left and right end of a text. The flies are the second and third child of the text's grandparent, and
/// <see cref="coef"/> multiplies the distance between them.
/// </summary>
public sealed class QY_CHAMELEON_POSITION_FLY : InstantAction
{
    public Var<SceneObject?> LabelGO = new();
    public Var<float> coef = 1f;

    protected override void Work()
    {
        var text = LabelGO.Value?.GetComponent<RichTextBase>();
        var card = text?.Transform.Parent?.Parent;
        if (text == null || card is not { ChildCount: > 2 })
        {
            Log.Info("needs a text whose grandparent has the flies");
            return;
        }
        text.Rebuild();
        var half = text.TextBounds.Size.x / 2 * coef.Value;
        var left = card.GetChild(1);
        var right = card.GetChild(2);
        left.LocalPosition = left.LocalPosition with { x = -half };
        right.LocalPosition = right.LocalPosition with { x = half };
    }
}

/// <summary>Stores the position at which a character has its right eye at the height <see cref="y"/>.</summary>
public sealed class QY_CHAMELEON_POSITION_FOOD : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<float> y = new();
    public Var<Vector3> returnVec3 = new();

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is { } character && character.FindDescendant(Rig.EyeR) is { } eye)
            returnVec3.Value = character.Position + Vector3.Up * (y.Value - eye.Position.y);
        else Log.Info("there is no eye");
    }
}

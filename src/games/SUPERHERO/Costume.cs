using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Shrinks a food that is higher than <see cref="maxScale"/> units to that height.</summary>
[AlsoNamed("LimitFoodHeight")]
public sealed class QY_SUPERHERO_ScaleFood : InstantAction
{
    public Var<SceneObject?> food = new();
    public Var<float> maxScale = float.PositiveInfinity;

    protected override void Work()
    {
        if (food.Value?.GetComponent<PolygonCollider2D>() is not { } outline || outline.Bounds.Size.y <= maxScale.Value) return;
        var factor = maxScale.Value / outline.Bounds.Size.y;
        outline.Transform.LocalScale = Vector3.Scale(outline.Transform.LocalScale, new(factor, factor, 1));
    }
}

/// <summary>Puts the cloak at an offset from the left eye of the food below the owner.</summary>
[AlsoNamed("PutOnCloak")]
public sealed class QY_SUPERHERO_CLOAK_POSITION : InstantAction
{
    private const float CloakZ = -27;

    public Var<float> x = new(), y = new();
    public Var<SceneObject?> cloak = new();

    private Transform? eye;

    protected override void Work()
    {
        // An eye that is hidden now may have been found in an earlier visit of the state.
        eye = Array.Find(Owner.GetComponentsInChildren<Transform>(), static part => part.Name == Rig.EyeL) ?? eye;
        if (!eye) return;
        // Programs that read the log may look for this line.
        EngineConsole.Log(eye.Name);
        cloak.Value?.Transform.Position = new(eye.Position.x + x.Value, eye.Position.y + y.Value, CloakZ);
    }
}

/// <summary>Puts the mask on a food's body, at its recorded place if there is one.</summary>
[AlsoNamed("PutOnMask")]
public sealed class QY_SUPERHERO_Maskposition : InstantAction
{
    public QY_MASK_DATA? maskData;
    public Var<SceneObject?> food = new(), maska = new();

    protected override void Work()
    {
        if (food.Value.FirstChild() is not { } body || maska.Value?.Transform is not { } mask) return;
        mask.SetParent(body.Transform);
        if (maskData && maskData.dictionaryTransformMask.TryGetValue(food.Value!.Name, out var place))
        {
            mask.LocalPosition = place.positionMask;
            mask.LocalEulerAngles = place.rotationMask;
            mask.LocalScale = place.scaleMask;
        }
    }
}

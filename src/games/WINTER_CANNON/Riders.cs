using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Finds the food for <see cref="letterChar"/>, and a food for each letter of <see cref="lettersChar"/>. When two foods have the same
/// letter, the later food is stored.
/// </summary>
[AlsoNamed("FindFoodsByLetter")]
public sealed class QX_WRC_GetFoodByFirstLetter : InstantAction
{
    public ArrayVar<SceneObject?> foods = new(), strorefoods = new();
    public Var<string> letterChar = new();
    public ArrayVar<string> lettersChar = new();
    public Var<SceneObject?> storeFood = new();

    protected override void Work()
    {
        strorefoods.Length = lettersChar.Length;
        foreach (var food in foods.Items)
        {
            if (!food || food.GetComponent<FoodLangManager>()?.OriginalLetter is not { } letter) continue;
            if (letterChar.Bound && letterChar.Value == letter) storeFood.Value = food;
            // If a letter is listed twice, only its first slot gets a food.
            var slot = lettersChar.IndexOf(letter);
            if (strorefoods.Bound && slot >= 0) strorefoods[slot] = food;
        }
    }
}

/// <summary>
/// Shrinks a food that is larger than the 2D box of a place, and enlarges a food that is too small in both width and height.
/// </summary>
[AlsoNamed("FitFoodToPlace")]
public sealed class QX_SetFoodScale : CannonAction
{
    public Var<SceneObject?> currentFood = new(), currentPlace = new();

    /// <summary>The least share of the place that the food should fill.</summary>
    public Var<float> multip = new();

    /// <summary>Lowers the food from the middle of the place to its bottom, at a depth of 0.</summary>
    public Var<bool> fixYPos = new();

    protected override void Work()
    {
        if (currentFood.Value is not { } food || currentPlace.Value?.GetComponent<BoxCollider2D>() is not { } place)
            Complain("it needs a food, and a place with a 2D box");
        else if (FoodMeasure.Of(food) == null) EngineConsole.Log("Food dont have collider");
        else Fit(food.Transform, place.Size);
    }

    private void Fit(Transform food, Vector2 room)
    {
        // A food that still bounces would be measured at a passing size.
        food.StopWiggling();
        var scale = food.Remembered<Scale>();
        var own = scale.Before(food.LocalScale);
        // A food that was fitted before is measured at its own scale again.
        food.LocalScale = own;
        var factor = FactorFor(SizeOf(food), room);
        food.LocalScale = Vector3.Scale(own, new(factor, factor, 1));
        scale.Replace(own, food.LocalScale);
        if (fixYPos.Value) Lower(food, room.y - SizeOf(food).y);
    }

    private static void Lower(Transform food, float spare)
    {
        if (spare <= 0) return;
        var height = food.Remembered<Height>();
        var own = height.Before(food.LocalPosition.y);
        food.LocalPosition = new(food.LocalPosition.x, own - spare / 2, 0);
        height.Replace(own, food.LocalPosition.y);
    }

    private static Vector2 SizeOf(Transform food) => FoodMeasure.Of(food.SceneObject)!.Value;

    private float FactorFor(Vector2 size, Vector2 room)
    {
        var least = room * multip.Value;
        if (size.x < least.x && size.y < least.y) return FoodMeasure.Fit(size, room) * multip.Value;
        var isTooLarge = size.x > room.x || size.y > room.y;
        return isTooLarge ? FoodMeasure.Fit(size, room) : 1;
    }

    private sealed class Scale : OwnVector;
    private sealed class Height : OwnNumber;
}

/// <summary>Keeps a flying food between the middle of the view and a little below the top of the view. The action never finishes.</summary>
[AlsoNamed("KeepFlightInView")]
public sealed class QX_WRC_ClampFoodY : MachineAction
{
    private const float Margin = 100;

    public OwnerVar gos = new();

    private Transform? food;

    private static float Ceiling => MathF.Max((Camera.Main?.Size ?? 0) - Margin, 0);

    public override void Enter() => food = gos.Value?.Transform;

    // Tweens and clips move the food earlier in the frame, so the limits are applied after them.
    public override void LateUpdate()
    {
        if (!food) return;
        var height = Math.Clamp(food.Position.y, 0, Ceiling);
        if (height == food.Position.y) return;
        food.Position = food.Position with { y = height };
        // At a limit, gravity would go on speeding up a body that cannot fall. Its speed to the side is left as it is.
        if (food.GetComponent<Body>() is { Kind: BodyKind.Dynamic } body) body.Velocity = body.Velocity with { y = 0 };
    }
}

/// <summary>Scales an object by a factor. A negative factor also swaps left and right, but never top and bottom.</summary>
[AlsoNamed("ScaleOrMirror")]
public sealed class QX_WRC_SetScaleMoveObject : InstantAction
{
    public Var<float> getScale = 1f;
    public OwnerVar sceneObject = new();

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not { } thing) return;
        // A thing that still bounces would keep some of its passing size.
        thing.StopWiggling();
        thing.LocalScale = Vector3.Scale(thing.LocalScale, new(getScale.Value, MathF.Abs(getScale.Value), 1));
    }
}

/// <summary>Sets the hue of all meshes with the given tag, on and below an object.</summary>
[AlsoNamed("SetHueOfTaggedParts")]
public sealed class QX_PUS_HSVFromArray : InstantAction
{
    public OwnerVar sceneObject = new();

    /// <summary>When set, the action searches for the meshes only the first time.</summary>
    public Var<bool> oneFillArray = new();

    /// <summary>When set, each object gets a random hue, and <see cref="H"/> keeps the hue of the last object.</summary>
    public Var<bool> randomHSV = new();
    public Var<float> minHSV = 0f, maxHSV = 1f, H = 0f;
    public Var<string> tag = "";
    public ArrayVar<SceneObject?> objectWithTexture = new([]);

    private bool filled;

    protected override void Work()
    {
        if (string.IsNullOrEmpty(tag.Value)) tag.Value = "Untagged";
        if (!filled && sceneObject.Value is { } root)
        {
            objectWithTexture.Set(root.ShownParts<MeshRenderer>().Select(r => r.SceneObject).Where(o => o.Tag == tag.Value));
            filled = oneFillArray.Value;
        }
        foreach (var thing in objectWithTexture.Items)
            if (thing && thing.GetComponent<MeshRenderer>()?.Material is { } material) Tint(material);
    }

    private void Tint(Material material)
    {
        if (randomHSV.Value) H.Value = Rng.Range(minHSV.Value, maxHSV.Value);
        material.Shader = Shader.Find("KelvoUber/RGB+A/TC/Color: HSV")!;
        material.SetFloat("_H", H.Value);
    }
}

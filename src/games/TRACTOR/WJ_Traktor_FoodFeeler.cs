using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>Fills the slots of the tractor's two cars with a pattern of foods, and puts a question sign on one of them.</summary>
[AlsoNamed("LoadTractorPattern")]
public sealed class WJ_Traktor_FoodFeeler : InstantAction
{
    public const string MysteryTag = "MysteryPos";

    /// <summary>The foods are children of the keeper. They all move to the bucket, except for the food that the sign hides.</summary>
    public Var<SceneObject?> foodKeeper = new(), foodBucket = new();

    /// <summary>Holds the template of the question sign. If this is a variable, it gets the sign that was made from the template.</summary>
    public Var<SceneObject?> question = new();

    /// <summary>The pattern, with one digit for each slot. The digit 1 stands for the keeper's first child.</summary>
    public Var<string> code = "";

    /// <summary>The car that gets the sign, 1 or 2. It counts only without <see cref="randomMysteryVagon"/>.</summary>
    public Var<int> mysteryVagonNumber = 0;
    public bool randomMysteryVagon = true;

    /// <summary>Has no effect.</summary>
    public Var<SceneObject?> traktor = new();

    /// <summary>Has no effect.</summary>
    public Var<bool> enableTemplates = false;

    protected override void Work()
    {
        List<Transform> slots = [.. OpenSlots(1), .. OpenSlots(2)];
        if (slots.Count == 0 || foodKeeper.Value?.Transform is not { } keeper) return;
        var mystery = slots[DrawMystery(slots.Count)];
        // When the same cars are filled again, the slot of the last pattern may still have the tag.
        Search.ByTag(MysteryTag)?.Tag = "Untagged";
        mystery.SceneObject.Tag = MysteryTag;

        var foods = keeper.Children.ToList();
        string? mysteryName = null;
        foreach (var (slot, digit) in slots.Zip(code.Value))
        {
            if (foods.ElementAtOrDefault(digit - '1') is not { } food) continue;
            var copy = Seat(food.SceneObject, slot);
            // The food under the sign stays hidden until the child has found the answer.
            if (slot == mystery) mysteryName = food.Name;
            else Show(copy);
        }
        if (mysteryName != null) PutSignOn(mystery);

        // The last food in the bucket comes first, for old scenes.
        foreach (var food in keeper.Children.Reverse())
        {
            if (food.Name == mysteryName) food.Discard();
            else food.SetParent(foodBucket.Value?.Transform);
        }
    }

    /// <summary>
    /// Shows the car's slots for this pattern, and returns them. A pattern of six foods uses the group "6" of each car. This group has
    /// three slots, because three foods lie in each car.
    /// </summary>
    private IEnumerable<Transform> OpenSlots(int car)
    {
        var group = Search.Find($"CAR_0{car}_CONTROL")?.FindChild("EDA")?.FindChild($"{code.Value.Length}");
        group?.SetActive(true);
        return group?.Transform.Children ?? [];
    }

    private int DrawMystery(int count)
    {
        if (randomMysteryVagon) return Rng.Range(0, count);
        // The first half of the slots belongs to car 1, and the second half to car 2. For any other car, the first slot gets the sign.
        return mysteryVagonNumber.Value switch
        {
            1 => Rng.Range(0, count / 2),
            2 => Rng.Range(count / 2, count),
            _ => 0,
        };
    }

    private static SceneObject Seat(SceneObject food, Transform slot)
    {
        var copy = food.GetComponent<StateMachine>() is { } machine ? CopyAsleep(food, machine, slot) : Characters.Copy(food, slot);
        copy.Transform.LocalPosition = Vector3.Zero;
        copy.Transform.LocalScale = Vector3.One;
        return copy;
    }

    /// <summary>The copy's machine does not run, and the copy's box cannot be touched.</summary>
    private static SceneObject CopyAsleep(SceneObject food, StateMachine machine, Transform slot)
    {
        // The box of the food itself stays disabled too, for old scenes.
        food.GetComponent<BoxCollider>()?.Enabled = false;
        machine.Enabled = false;
        try { return Characters.Copy(food, slot); }
        finally { machine.Enabled = true; }
    }

    private void PutSignOn(Transform slot)
    {
        if (question.Value is not { } template) return;
        var sign = EngineObject.Clone(template, slot);
        sign.Transform.LocalPosition = Vector3.Zero;
        sign.Transform.LocalScale = new(2, 2, 1);
        Show(sign);
        question.SetIfNamed(sign);
    }

    private static void Show(SceneObject thing)
    {
        thing.Transform.LocalRotation = Quaternion.Identity;
        thing.SetActive(true);
    }
}

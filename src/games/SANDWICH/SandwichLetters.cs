using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Puts the letter of one of the foods on the sandwich. None comes again before all have come, also on a later visit.</summary>
public sealed class QJ_SDW_CreateLetter : InstantAction
{
    public static readonly List<string> letters = [];

    public OwnerVar lettersStack = new(), foodsStack = new(), cakeForPaste = new();

    /// <summary>Has no effect.</summary>
    public Var<int> numberFoodForLetter = new();

    static QJ_SDW_CreateLetter() => Statics.OnReset(letters.Clear);

    protected override void Work()
    {
        if (lettersStack.Value is not { } templates || cakeForPaste.Value is not { } cake) return;
        Refill();
        if (letters.Count == 0) return;
        var drawn = Rng.Pick(letters);
        var matching = templates.Transform.Children.Where(each => each.Name.Equals(drawn, StringComparison.OrdinalIgnoreCase)).ToList();
        foreach (var template in matching)
        {
            var copy = EngineObject.Clone(template.SceneObject, cake.Transform);
            copy.SetActive(true);
            copy.Name = template.Name;
        }
        if (matching.Count > 0) letters.Remove(drawn);
    }

    private void Refill()
    {
        var foods = foodsStack.Value?.Transform.Children ?? [];
        var present = foods.Select(food => food.GetComponent<FoodLangManager>()?.OriginalLetter).OfType<string>().ToList();
        // Letters left over from other foods, or from another language, could never be answered.
        letters.RemoveAll(letter => !present.Contains(letter));
        if (letters.Count == 0) letters.AddRange(present);
    }
}

/// <summary>Stores the food of a stack whose letter lies on a place. Of several, the last counts.</summary>
public sealed class QJ_SDW_SearchFood : InstantAction
{
    public OwnerVar place = new();
    public Var<SceneObject?> stack = new(), storeSceneObject = new();

    /// <summary>
    /// How many levels the letter lies below the place, and a food below a child of the stack. On each level, the last child is taken.
    /// </summary>
    public Var<int> levelNestingCake = 1, levelNestingFood = 1;

    /// <summary>Only so many children of the stack are searched.</summary>
    public Var<int> countFood = 1;

    protected override void Work()
    {
        if (Below(place.Value?.Transform, levelNestingCake.Value) is not { } letter || stack.Value is not { } foods) return;
        foreach (var holder in foods.Transform.Children.Take(countFood.Value))
        {
            if (Below(holder, levelNestingFood.Value)?.GetComponent<FoodLangManager>() is not { } label) continue;
            var fits = label.OriginalLetter.Equals(letter.Name, StringComparison.OrdinalIgnoreCase);
            if (fits) storeSceneObject.Value = label.SceneObject;
        }
    }

    private static Transform? Below(Transform? top, int levels) => levels <= 0 ? top : Below(top?.Children.LastOrDefault(), levels - 1);
}

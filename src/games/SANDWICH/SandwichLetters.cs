using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Puts the letter of one of the foods on the sandwich. No food has a second turn before all foods have had their turn, even if the child
/// leaves the game and comes back.
/// </summary>
[AlsoNamed("PutLetterOnSandwich")]
public sealed class QJ_SDW_CreateLetter : InstantAction
{
    /// <summary>
    /// The letters of the foods that have not had their turn yet. If two of these foods have the same letter, it stands here twice.
    /// </summary>
    public static readonly List<string> letters = [];

    public OwnerVar lettersStack = new(), foodsStack = new(), cakeForPaste = new();

    /// <summary>Has no effect.</summary>
    public Var<int> numberFoodForLetter = new();

    static QJ_SDW_CreateLetter() => Statics.OnReset(letters.Clear);

    protected override void Work()
    {
        if (lettersStack.Value is not { } stack || cakeForPaste.Value is not { } cake) return;
        var templates = stack.Transform.Children.ToLookup(template => template.Name, StringComparer.OrdinalIgnoreCase);
        if (Draw(templates.Contains) is not { } drawn) return;
        // A letter may consist of several objects that all have its name.
        foreach (var template in templates[drawn])
        {
            var copy = EngineObject.Clone(template.SceneObject, cake.Transform);
            copy.SetActive(true);
            copy.Name = template.Name;
        }
    }

    /// <summary>
    /// Takes a random letter out of <see cref="letters"/>. A letter without a template cannot be shown, so it stays in the list.
    /// </summary>
    private string? Draw(Predicate<string> hasTemplate)
    {
        var foods = foodsStack.Value?.Transform.Children ?? [];
        var lettersOfFoods = foods.Select(food => food.GetComponent<FoodLangManager>()?.OriginalLetter).OfType<string>().ToList();
        // The list may still hold letters of earlier foods or of another language. No food on the table has these letters.
        letters.RemoveAll(letter => !lettersOfFoods.Contains(letter));
        if (!letters.Exists(hasTemplate))
        {
            // All letters that can be shown have been used, so the list begins anew.
            letters.Clear();
            letters.AddRange(lettersOfFoods);
        }
        var drawable = letters.FindAll(hasTemplate);
        if (drawable.Count == 0) return null;
        var drawn = Rng.Pick(drawable);
        letters.Remove(drawn);
        return drawn;
    }
}

/// <summary>
/// Searches a stack for the food whose letter lies on a place, and stores the food. If several foods fit, the last one counts.
/// </summary>
[AlsoNamed("FindFoodForSandwich")]
public sealed class QJ_SDW_SearchFood : InstantAction
{
    public OwnerVar place = new();
    public Var<SceneObject?> stack = new(), storeSceneObject = new();

    /// <summary>The letter lies this many levels below the place. On each level, the last child is taken.</summary>
    public Var<int> levelNestingCake = 1;

    /// <summary>A food lies this many levels below a child of the stack. On each level, the last child is taken.</summary>
    public Var<int> levelNestingFood = 1;

    /// <summary>The number of children of the stack that are searched.</summary>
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

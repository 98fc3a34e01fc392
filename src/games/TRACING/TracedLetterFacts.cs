using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Looks up a letter's food, and the name of its voice lines.</summary>
public sealed class TracedLetterFacts : InstantAction
{
    public Var<string> letter = "", food = new(), voice = new();

    protected override void Work()
    {
        if (QX_LoadFoodByLang.foodCollection.Find(letter.Value) is { } row) (food.Value, voice.Value) = (row.FoodName, row.LetterTranslit);
        else Log.Error($"no food begins with \"{letter.Value}\"");
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Stores the id of a letter's food, the word for this food in the language of the game, and the name that the letter's voice lines have.
/// </summary>
public sealed class LookUpLetter : InstantAction
{
    public Var<string> letter = "";
    public Var<string> food = new(), word = new(), voice = new();

    protected override void Work()
    {
        var row = QX_LoadFoodByLang.foodCollection.Find(letter.Value);
        food.Value = row?.FoodName ?? "";
        word.Value = row?.FoodLangName ?? "";
        voice.Value = row?.LetterTranslit ?? "";
    }
}

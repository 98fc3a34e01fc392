using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Tells for which letter a food stands.</summary>
public sealed class FoodLangManager : Script
{
    public string OriginalLetter = "";
    public string TranslitLetter = "";
    public string FoodLangName = "";

    public FoodLangManager() { }

    /// <summary>Makes a component that is not on an object yet.</summary>
    public FoodLangManager(string letter, string translit, string foodLangName) => Initialize(letter, translit, foodLangName);

    public void Initialize(string letter, string translit, string foodLangName = "")
    {
        OriginalLetter = letter;
        TranslitLetter = translit;
        FoodLangName = foodLangName;
    }
}

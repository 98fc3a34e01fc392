namespace Kelvo.ToolKit.Content;

/// <summary>One row of a letter-food table.</summary>
public sealed class Letter
{
    /// <summary>The letter as the child sees it, in upper case.</summary>
    public string LetterName = "";

    /// <summary>The letter in Latin writing. The voice clips of the letter have this name.</summary>
    public string LetterTranslit = "";

    /// <summary>The id of the food character.</summary>
    public string FoodName = "";

    /// <summary>The name of the food in the language of the table.</summary>
    public string FoodLangName = "";

    public void SetValue(string letterName, string translit, string foodName, string foodLangName)
    {
        LetterName = letterName;
        LetterTranslit = translit;
        FoodName = foodName;
        FoodLangName = foodLangName;
    }
}

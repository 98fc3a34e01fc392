using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>The letter of each row of the current language's table.</summary>
public sealed class XJ_LoadAlphabetArray : InstantAction
{
    /// <summary>Has no effect.</summary>
    public Var<string> GameLang = "";
    public ArrayVar storeOriginalAlphabetArray = new(), storeTranslitAlphabetArray = new();

    protected override void Work()
    {
        var rows = QX_LoadFoodByLang.foodCollection.Letters;
        storeOriginalAlphabetArray.Set(rows.Select(row => row.LetterName));
        storeTranslitAlphabetArray.Set(rows.Select(row => row.LetterTranslit));
    }
}

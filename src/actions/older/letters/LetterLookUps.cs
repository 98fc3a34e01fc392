/*
 * Translates between template names, translits and letters on entering a state, then finishes at
 * once. The two template look-ups share Last, which settles the language and searches the letter
 * asset. Starting from a template name, the translit found there leads on to a row of
 * QX_LoadFoodByLang.foodCollection. The food action asks the foods' own labels instead.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Looks among the letter templates of a language; the last match wins, and without one the output stays.</summary>
public abstract class LetterTemplateLookUp : MachineAction
{
    public Var<string> language = new();
    public QX_LetterContainer? letterAsset;
    public string[] SupportedLanguaged = Enum.GetNames<LetterProp.LanguageEnum>();
    public string lang = "";

    /// <summary>
    /// The language must match a listed name exactly: "EN" falls back to "en" unless the list holds
    /// it. Without an asset the result is null, which callers treat as no match.
    /// </summary>
    protected LetterProp.Language? Last(Func<LetterProp.Language, bool> matches)
    {
        lang = SupportedLanguaged.Contains(language.Value) ? language.Value : "en";
        return letterAsset?.Of(lang).LastOrDefault(matches);
    }
}

public sealed class QX_LoadTemplateNameFromTranslit : LetterTemplateLookUp
{
    public Var<string> Translit = new();
    public Var<string> storeTemplateName = new();

    public override void Enter()
    {
        if (Last(entry => entry.letterTranslit == Translit.Value) is { } found) storeTemplateName.Value = found.templateName;
        Finish();
    }
}

public sealed class QX_LoadTranslitFromTemplateName : LetterTemplateLookUp
{
    public Var<string> templateName = new();
    public Var<string> storeTranslit = new();
    public Var<string> storeOrigin = new();
    public LetterContainer letterContainer = new();

    public override void Enter()
    {
        letterContainer = QX_LoadFoodByLang.foodCollection;
        // Without a match, the translit already in storeTranslit serves the second search, so
        // storeOrigin can still change.
        var translit = Last(entry => entry.templateName == templateName.Value)?.letterTranslit ?? storeTranslit.Value;
        storeTranslit.Value = translit;
        if (letterContainer.Letters.LastOrDefault(row => row.LetterTranslit == translit) is { } found) storeOrigin.Value = found.LetterName;
        Finish();
    }
}

/// <summary>Stores the letter of each food, in the same order; a food without a label gives an empty text.</summary>
public sealed class QX_GetAllFirstLettersFood : MachineAction
{
    public ArrayVar allFood = new();
    public ArrayVar storeFirstLetterFoods = new();

    public override void Enter()
    {
        storeFirstLetterFoods.Set(allFood.Select(LetterOf));
        Finish();
    }

    private static string LetterOf(object? food)
    {
        // A destroyed food also gives an empty text, which keeps the indexes of both arrays
        // aligned.
        if (food is not SceneObject { Alive: true } alive) return "";
        return alive.GetComponent<FoodLangManager>()?.OriginalLetter ?? "";
    }
}

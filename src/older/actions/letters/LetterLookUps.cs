using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Searches the letter templates of a language for the last match. Without a match the graph's variables keep their values.
/// </summary>
public abstract class LetterTemplateLookUp : InstantAction
{
    public Var<string> language = new();
    public QX_LetterContainer? letterAsset;
    public string[] SupportedLanguaged = Enum.GetNames<LetterProp.LanguageEnum>();
    public string lang = "";

    protected LetterProp.Language? Last(Func<LetterProp.Language, bool> matches)
    {
        lang = SupportedLanguaged.Contains(language.Value) ? language.Value : "en";
        return letterAsset?.Of(lang).LastOrDefault(matches);
    }
}

/// <summary>Stores the template of a letter that is given in Latin writing.</summary>
public sealed class QX_LoadTemplateNameFromTranslit : LetterTemplateLookUp
{
    public Var<string> Translit = new();
    public Var<string> storeTemplateName = new();

    protected override void Work()
    {
        if (Last(entry => entry.letterTranslit == Translit.Value) is { } found) storeTemplateName.Value = found.templateName;
    }
}

/// <summary>
/// Stores the letter of a template, in Latin writing and as the child sees it. If no template matches, the action looks for the letter with
/// the Latin writing that is already stored.
/// </summary>
public sealed class QX_LoadTranslitFromTemplateName : LetterTemplateLookUp
{
    public Var<string> templateName = new();
    public Var<string> storeTranslit = new();
    public Var<string> storeOrigin = new();

    /// <summary>
    /// The letters of the current language. Each run of the action fetches them anew from the food table, which has a letter in each row.
    /// </summary>
    public LetterContainer letterContainer = new();

    protected override void Work()
    {
        letterContainer = QX_LoadFoodByLang.foodCollection;
        var translit = Last(entry => entry.templateName == templateName.Value)?.letterTranslit ?? storeTranslit.Value;
        storeTranslit.Value = translit;
        if (letterContainer.Letters.LastOrDefault(row => row.LetterTranslit == translit) is { } found) storeOrigin.Value = found.LetterName;
    }
}

/// <summary>Stores the letter of each food, in the order of the foods. A food without a label gives an empty text.</summary>
public sealed class QX_GetAllFirstLettersFood : InstantAction
{
    public ArrayVar allFood = new();
    public ArrayVar storeFirstLetterFoods = new();

    protected override void Work() => storeFirstLetterFoods.Set(allFood.Select(LetterOf));

    private static string LetterOf(object? food)
    {
        if (food is not SceneObject { Alive: true } alive) return "";
        return alive.GetComponent<FoodLangManager>()?.OriginalLetter ?? "";
    }
}

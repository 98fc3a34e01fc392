using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

/// <summary>A table of genders for each of the seven languages that have them.</summary>
public abstract class GenderTables<TTable> where TTable : class, new()
{
    public TTable foodSexRU = new(), foodSexDE = new(), foodSexFR = new(), foodSexSP = new();
    public TTable foodSexPT = new(), foodSexIT = new(), foodSexUK = new();

    internal TTable[] All => [foodSexRU, foodSexDE, foodSexFR, foodSexSP, foodSexPT, foodSexIT, foodSexUK];

    internal TTable? Of(string code) => code switch
    {
        "ru" => foodSexRU,
        "de" => foodSexDE,
        "fr" => foodSexFR,
        "es" => foodSexSP,
        "pt" => foodSexPT,
        "it" => foodSexIT,
        "uk" => foodSexUK,
        _ => null,
    };
}

public sealed class JD1_FoodSexDictionary : SerializableDictionaryBase<JD1_GameElements, Sex>;

public sealed class JD1_LanguageDataContainer : GenderTables<JD1_FoodSexDictionary>;

/// <summary>The grammatical gender of foods and shapes. Spoken lines must agree with it. A word that is missing in a table is HE.</summary>
[AlsoNamed("WordGenders")]
public sealed class JD1_LanguageData : DataAsset
{
    internal const string Path = "LangData/JollyDishes.LanguageData";

    public JD1_LanguageDataContainer languageDataContainer = new();

    public static JD1_LanguageData Instance => LoadOrNew<JD1_LanguageData>(Path).InitializeDictionaries();

    /// <summary>Fills empty tables with HE.</summary>
    public JD1_LanguageData InitializeDictionaries()
    {
        // A file may name the container without a value.
        languageDataContainer ??= new();
        foreach (var table in languageDataContainer.All.Where(table => table.Count == 0))
            foreach (var element in Enum.GetValues<JD1_GameElements>()) table[element] = Sex.HE;
        return this;
    }

    /// <summary>Returns null for a language without genders.</summary>
    public JD1_FoodSexDictionary? GetFoodSex(string code) => languageDataContainer.Of(code);
}

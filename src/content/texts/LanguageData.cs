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
public sealed class JD2_FoodSexDictionary : SerializableDictionaryBase<JD2_GameElements, JD2_Sex>;
public sealed class JD1_LanguageDataContainer : GenderTables<JD1_FoodSexDictionary>;
public sealed class JD2_LanguageDataContainer : GenderTables<JD2_FoodSexDictionary>;

/// <summary>The grammatical gender of foods and shapes. Spoken lines must agree with it. A word that is missing in a table is HE.</summary>
public sealed class JD1_LanguageData : DataAsset
{
    internal const string Path = "LangData/JollyDishes.LanguageData";

    public JD1_LanguageDataContainer languageDataContainer = new();

    public static JD1_LanguageData Instance => LoadOrNew<JD1_LanguageData>(Path).InitializeDictionaries();

    /// <summary>Fills empty tables with HE.</summary>
    public JD1_LanguageData InitializeDictionaries()
    {
        foreach (var table in languageDataContainer.All.Where(table => table.Count == 0))
            foreach (var element in Enum.GetValues<JD1_GameElements>()) table[element] = Sex.HE;
        return this;
    }

    /// <summary>Returns null for a language without genders.</summary>
    public JD1_FoodSexDictionary? GetFoodSex(string code) => languageDataContainer.Of(code);
}

/// <summary>The genders of the second edition's foods.</summary>
public sealed class JD2_LanguageData : DataAsset
{
    public JD2_LanguageDataContainer languageDataContainer = new();

    /// <summary>
    /// Both editions read the same file, which holds the data of only one edition. If it holds the data of the first edition, LoadOrNew
    /// returns a new object with empty tables here, and InitializeDictionaries fills them.
    /// </summary>
    public static JD2_LanguageData Instance => LoadOrNew<JD2_LanguageData>(JD1_LanguageData.Path).InitializeDictionaries();

    /// <summary>Fills empty tables from the tables of the first edition, because a word has the same gender in both editions.</summary>
    public JD2_LanguageData InitializeDictionaries()
    {
        foreach (var (table, first) in languageDataContainer.All.Zip(JD1_LanguageData.Instance.languageDataContainer.All))
        {
            if (table.Count > 0) continue;
            foreach (var element in Enum.GetValues<JD2_GameElements>())
            {
                var gender = first.GetValueOrDefault(OfSameName<JD1_GameElements>(element));
                table[element] = OfSameName<JD2_Sex>(gender);
            }
        }
        return this;
    }

    public JD2_FoodSexDictionary? GetFoodSex(string code) => languageDataContainer.Of(code);

    private static T OfSameName<T>(Enum value) where T : struct, Enum => Enum.Parse<T>(value.ToString());
}

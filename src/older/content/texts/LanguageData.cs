using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Content;

public sealed class JD2_FoodSexDictionary : SerializableDictionaryBase<JD2_GameElements, JD2_Sex>;

public sealed class JD2_LanguageDataContainer : GenderTables<JD2_FoodSexDictionary>;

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
        languageDataContainer ??= new();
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

using System.Text.Json;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>A letter-food table: which food character stands for which letter in one language.</summary>
public sealed class LetterContainer
{
    public Letter[] Letters = [];

    /// <exception cref="JsonException">The text is no table.</exception>
    public static LetterContainer LoadFromText(string text) => RecordJson.Read<LetterContainer>(text) ?? new();

    public static LetterContainer Load(string path) => LoadFromText(File.ReadAllText(path));

    public void Save(string path) => Folders.Replace(path, RecordJson.Write(this));

    /// <summary>
    /// Loads the table for a language and an edition ("", "JD1", "JD2"). The language "" has a table with the letters of all languages. For
    /// a language without a table, the table of its base language or the English table is loaded. When the file is damaged, an error is
    /// logged and the result is null.
    /// </summary>
    public static LetterContainer? Shipped(string language, string edition = "")
    {
        var name = FileName(LanguageOfTable(language, edition), edition);
        try
        {
            if (Assets.StreamingFile(name) is { } file && Load(file) is { Letters.Length: > 0 } table) return table;
            EngineConsole.Error($"The letter table {name} is missing or empty");
        }
        catch (Exception e) when (e is IOException or JsonException)
        {
            EngineConsole.Error($"The letter table {name} cannot be read: {e.Message}");
        }
        return null;
    }

    /// <summary>Returns the language whose table is used for the given language.</summary>
    public static string LanguageOfTable(string language, string edition = "")
    {
        // The name of a regional variant such as "ptBR" begins with the two letters of its base language.
        var baseLanguage = language[..Math.Min(language.Length, 2)];
        string[] choices = [language, baseLanguage];
        return choices.FirstOrDefault(choice => Assets.StreamingFile(FileName(choice, edition)) != null) ?? "en";
    }

    /// <summary>The first row of a letter in upper or lower case.</summary>
    public Letter? Find(string letter) => Array.Find(Letters, row => row.LetterName == letter.ToUpperInvariant());

    private static string FileName(string language, string edition)
    {
        var prefix = language == "" ? "all" : language;
        return $"{prefix}_FoodAlphabet{edition}.json";
    }
}

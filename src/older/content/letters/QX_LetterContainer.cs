using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>The letters of one language.</summary>
public sealed class LetterProp
{
    public enum LanguageEnum { ru, en, es, de, tr, pt, fr, it }

    /// <summary>One letter of the language, in spite of the name.</summary>
    public sealed class Language
    {
        public string templateName = "";
        public string letterTranslit = "";
    }

    public LanguageEnum language;
    public List<Language> languages = [];
}

/// <summary>Tells which template shows which letter, by language and transliteration.</summary>
public sealed class QX_LetterContainer : DataAsset
{
    public const string PATH = "Assets/Scripts/GAMES/WENDRO_Q/letter3D.txt";

    public List<LetterProp> letterProps = [];

    /// <summary>The letters of the language, each with its template.</summary>
    public IEnumerable<LetterProp.Language> Of(string language) =>
        letterProps.Where(prop => prop.language.ToString() == language).SelectMany(prop => prop.languages);

    /// <summary>For authors: writes the entries below a project's folder.</summary>
    public void Save(string folder) => Folders.Replace(Path.Combine(folder, PATH), RecordJson.Write(this));

    public void Load(string folder)
    {
        var file = Path.Combine(folder, PATH);
        if (File.Exists(file)) RecordJson.ReadInto(File.ReadAllText(file), this);
    }
}

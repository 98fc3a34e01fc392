using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>Holds the letter-food table of the current language.</summary>
public static class QX_LoadFoodByLang
{
    private static Loaded loaded = new();

    static QX_LoadFoodByLang() => Statics.OnReset(() => loaded = new());

    /// <summary>All readers share this table. After a change of the language it is a new object.</summary>
    public static LetterContainer foodCollection { get => Current.Table; set => Current.Table = value; }

    /// <summary>The language of the table's letters, and so of the voice that says them.</summary>
    public static string gameLang { get => Current.GameLang; set => Current.GameLang = value; }

    // The language is checked at each use. The event bus also tells when it changes, but forgets its listeners at the end of a scene.
    private static Loaded Current
    {
        get
        {
            if (loaded.AppLanguage != GameLanguage.Current) LoadFoodByLang(GameLanguage.Current);
            return loaded;
        }
    }

    /// <summary>Loads the table for the app's current language, whatever <paramref name="newLanguage"/> says.</summary>
    public static void LoadFoodByLang(VornAppUILang newLanguage)
    {
        SetLang();
        LoadFood();
    }

    public static void SetLang()
    {
        loaded.AppLanguage = GameLanguage.Current;
        loaded.GameLang = LetterContainer.LanguageOfTable(CheckUnsupportedLangJD4.GetSupportLangDependOnGame.ToString());
    }

    /// <summary>
    /// When the file of the language is damaged, the old table stays. If there is no old table, the English table is loaded.
    /// </summary>
    public static void LoadFood()
    {
        TakeShipped(loaded.GameLang);
        if (loaded.Table.Letters.Length == 0 && loaded.GameLang != "en") TakeShipped("en");
        // The table may be in another language than the wanted one. The voice then has to speak the language of the table.
        loaded.GameLang = loaded.TableLanguage;
    }

    private static void TakeShipped(string language)
    {
        if (LetterContainer.Shipped(language) is not { } table) return;
        loaded.Table = table;
        loaded.TableLanguage = language;
    }

    private sealed class Loaded
    {
        /// <summary>The app's language that the table was chosen for. It is none until a table is loaded.</summary>
        public VornAppUILang AppLanguage = VornAppUILang.none;

        /// <summary>
        /// SetLang stores the wanted language here. LoadFood replaces it by the language of the table that it could load.
        /// </summary>
        public string GameLang = "";

        /// <summary>The language of the letters in Table.</summary>
        public string TableLanguage = "en";
        public LetterContainer Table = new();
    }
}

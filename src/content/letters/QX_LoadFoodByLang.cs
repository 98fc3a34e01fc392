using Kelvo.Engine;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.Content;

/// <summary>Holds the letter-food table of the current language.</summary>
public static class QX_LoadFoodByLang
{
    private static Loaded loaded = new();

    static QX_LoadFoodByLang() => Statics.OnReset(() => loaded = new());

    /// <summary>Shared by all readers; a change of the language replaces it with a new object.</summary>
    public static LetterContainer foodCollection { get => Current.Table; set => Current.Table = value; }

    /// <summary>The language of the table's letters, and so of the voice that says them.</summary>
    public static string gameLang { get => Current.Language; set => Current.Language = value; }

    // Asking at each use needs no listener, which the event bus would drop with the scene.
    private static Loaded Current
    {
        get
        {
            if (loaded.AppLanguage != GameLanguage.Current) LoadFoodByLang(GameLanguage.Current);
            return loaded;
        }
    }

    /// <summary>Follows the game's own language: the argument only makes it fit the event of a change.</summary>
    public static void LoadFoodByLang(VornAppUILang newLanguage)
    {
        SetLang();
        LoadFood();
    }

    public static void SetLang()
    {
        loaded.AppLanguage = GameLanguage.Current;
        loaded.Language = LetterContainer.LanguageOfTable(CheckUnsupportedLangJD4.GetSupportLangDependOnGame.ToString());
    }

    /// <summary>When the language's file is damaged, the present table stays; if there is none yet, the English one is taken.</summary>
    public static void LoadFood()
    {
        TakeShipped(loaded.Language);
        if (loaded.Table.Letters.Length == 0 && loaded.Language != "en") TakeShipped("en");
        // The voice has to say the letters that are really there.
        loaded.Language = loaded.TableLanguage;
    }

    private static void TakeShipped(string language)
    {
        if (LetterContainer.Shipped(language) is not { } table) return;
        loaded.Table = table;
        loaded.TableLanguage = language;
    }

    private sealed class Loaded
    {
        /// <summary>The app's language that the table was chosen for.</summary>
        public VornAppUILang AppLanguage;

        /// <summary>The language whose table is wanted. Loading sets it to the language of the table that was found.</summary>
        public string Language = "";
        public string TableLanguage = "en";
        public LetterContainer Table = new();
    }
}

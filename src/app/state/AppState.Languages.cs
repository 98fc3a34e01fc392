using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.App;

/// <summary>The languages of the interface.</summary>
public sealed partial class AppState
{
    /// <summary>The key of the stored language is also the name of an event.</summary>
    private const string LanguageKey = AMEvents.langUI;

    /// <summary>Each language is none until it is read for the first time.</summary>
    private VornAppUILang knownDefaultLang, knownCurrentLang;

    /// <summary>Raised when the interface has another language.</summary>
    public event LanguageChangedEventHandler? AppLanguageChanged;

    /// <summary>The enabled language that the device prefers. Without a preference, the build's default language.</summary>
    public VornAppUILang defaultLang
    {
        get
        {
            if (knownDefaultLang == VornAppUILang.none) knownDefaultLang = FindDefault();
            return knownDefaultLang;
        }
    }
    public VornAppUILang DefaultLang => defaultLang;

    public VornAppUILang currentLang
    {
        get
        {
            if (knownCurrentLang != VornAppUILang.none) return knownCurrentLang;
            knownCurrentLang = FindCurrent();
            Localization.Set(knownCurrentLang.ToLocalizerLanguageName() ?? "");
            return knownCurrentLang;
        }
        set
        {
            if (value == VornAppUILang.none) return;
            // Before the first read or assignment, knownCurrentLang is none, so the first assignment then always counts as a change.
            var previous = knownCurrentLang;
            var isChange = previous != value;
            knownCurrentLang = value;
            Localization.Set(value.ToLocalizerLanguageName() ?? "");
            // The choice is stored first, so that an exception in a listener cannot lose the choice.
            if (isChange) Store(value);
            // The event bus is told of every assignment, even if the language stays the same.
            Messenger.Dispatch(AMEvents.langUI, value);
            if (!isChange) return;
            // Listeners.Each also calls the other listeners when one of them throws an exception.
            var change = new LanguageChangedEventArgs(previous, value);
            Listeners.Each(AppLanguageChanged, static (listener, arguments) => listener(arguments), change);
        }
    }

    /// <exception cref="ArgumentException">The name is no language.</exception>
    public string currentLangStr
    {
        get => currentLang.ToString();
        set => currentLang = value.TryParseMember(out VornAppUILang language)
            ? language
            : throw new ArgumentException($"\"{value}\" is no language");
    }

    /// <summary>Puts the texts into the player's language before there is an application state.</summary>
    public static void PrepareTexts() => Localization.Set(FindCurrent().ToLocalizerLanguageName() ?? "");

    private static void Store(VornAppUILang language)
    {
        Settings.SetText(LanguageKey, language.ToString());
        Settings.Save();
    }

    private static VornAppUILang FindCurrent() => AppSettings.instance.ui.isMultiLang ? StoredLanguage() : FindDefault();

    private static VornAppUILang StoredLanguage()
    {
        var isKnown = Settings.GetText(LanguageKey).TryParseMember(out VornAppUILang stored);
        return isKnown && stored != VornAppUILang.none ? stored : FindDefault();
    }

    private static VornAppUILang FindDefault()
    {
        var ui = AppSettings.instance.ui;
        var configured = ui.defaultLang;
        // Old Russian builds have a single language and do not configure it.
        if (!ui.isMultiLang) return configured.Or(VornAppUILang.ru);
        VornAppUILang[] enabled = [.. ui.supportedLang.Where(l => l.Value).Select(l => l.Key)];
        return enabled.Length == 0
            ? configured.Or(VornAppUILang.en)
            : SysUtilsProxy.GetPreferredAppLanguage(enabled, configured.Or(enabled[0]));
    }
}

internal static class LanguageChoice
{
    public static VornAppUILang Or(this VornAppUILang language, VornAppUILang other) => language != VornAppUILang.none ? language : other;
}

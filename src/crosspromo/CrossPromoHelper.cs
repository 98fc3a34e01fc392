using JollyDishes;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>The grown-ups' switch for the icons of the maker's other apps.</summary>
public static class CrossPromoHelper
{
    public const string CrossPromoDisabler = "Omnix/CrossPromoDisable";

    public static bool Disable
    {
        get => PlayerPrefs.GetInt(CrossPromoDisabler) == 1;
        set => PlayerPrefs.SetInt(CrossPromoDisabler, value ? 1 : 0);
    }

    /// <summary>How many icons can be placed.</summary>
    public static int Count => Disable ? 0 : Manager?.CountIconsForCurrentLanguage() ?? 0;

    /// <summary>It is null until the game's start-up has reached cross-promotion.</summary>
    public static CrossManager? Manager => CrossPromoStateController.IfRunning ? CrossManager.instance : null;

    /// <summary>Without a catalogue no icon will come, and nobody waits for one.</summary>
    public static bool HasCatalogue => CrossPromoStateController.IfRunning is { HasCatalogue: true };

    /// <summary>Drops all placed icons and loads those of the current language.</summary>
    public static void RestartIcons()
    {
        Manager?.RemoveAllActiveIcons();
        Manager?.ChangedLanguage();
    }
}

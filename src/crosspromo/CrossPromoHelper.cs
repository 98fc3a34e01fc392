using JollyDishes;

namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Helps screens to show the icons of the maker's other apps. Grown-ups can disable these icons.</summary>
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

    /// <summary>Null until the game has started cross-promotion.</summary>
    public static CrossManager? Manager => CrossPromoStateController.IfRunning ? CrossManager.instance : null;

    /// <summary>When this is false, no icons will load, so screens do not wait for icons.</summary>
    public static bool HasCatalogue => CrossPromoStateController.IfRunning is { HasCatalogue: true };

    /// <summary>Removes all icons from the screen and loads the icons of the current language.</summary>
    public static void RestartIcons()
    {
        Manager?.RemoveAllActiveIcons();
        Manager?.ChangedLanguage();
    }
}

using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace JollyDish.Tests;

/// <summary>The two promoted apps of the sample object store.</summary>
internal static class SamplePromos
{
    /// <summary>Before the game starts; <paramref name="more"/> are further remote values, each after a comma.</summary>
    public static void SwitchOn(string more = "")
    {
        // A test's clock runs far ahead of the downloads on a busy machine. The first icon must not be unloaded before the last arrives.
        AppSettings.instance.promo.unloadUnusedPromoDelay = 100_000;
        RemoteFile.Write($$"""{ "vnk_cp_configVersion": 1{{more}} }""");
    }

    /// <summary>Asks for them once the catalogue is there, and tells when so many icons are ready.</summary>
    public static Func<bool> Loading(int icons = 2) => () =>
    {
        if (!CrossPromoStateController.instance.HasCatalogue) return false;
        CrossManager.instance.EnableMultipleIconCopies(true);
        CrossManager.instance.SetNumberOfPromosForLanguage(VornAppUILang.none, icons);
        CrossManager.instance.LoadPromoForCurrentLanguage();
        return CrossManager.instance.CountIconsForCurrentLanguage() == icons;
    };
}

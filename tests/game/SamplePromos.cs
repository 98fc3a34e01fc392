using Kelvo.Engine;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;

namespace JollyDish.Tests;

/// <summary>The two promoted apps of the sample object store.</summary>
internal static class SamplePromos
{
    /// <summary>Before the game starts; <paramref name="more"/> are further remote values, each after a comma.</summary>
    public static void SwitchOn(string more = "")
    {
        // Offline, nothing waits for the catalogue, and the first start would show no promos.
        Network.Setting = Reach.Local;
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

using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Remote;

namespace JollyDishes;

/// <summary>Starts loading the icons of the maker's other apps as soon as the remote values are there, then destroys itself.</summary>
public sealed class ZX_InitRemoteSettings : Script
{
    private const int UsualCount = 10;

    protected override void OnWake()
    {
        Scenes.Keep(SceneObject);
        StartRoutine(StartIcons());
    }

    private IEnumerator StartIcons()
    {
        yield return Wait.Until(() => RemoteConfig.IsInitialized);
        // In this frame, other classes take their settings from the remote values, such as the server from which the icons are loaded.
        yield return Wait.Frames(1);
        // The start-up of AppState also starts cross-promotion.
        AppState.Run();
        CrossManager.instance.EnableMultipleIconCopies(true);
        CrossManager.instance.SetNumberOfPromosForLanguage(VornAppUILang.none, PlayerPrefs.GetInt("app_cp_iconsCount", UsualCount));
        CrossManager.instance.LoadPromoForCurrentLanguage();
        Destroy(SceneObject);
    }
}

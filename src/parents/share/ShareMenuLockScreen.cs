using Kelvo.Engine;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Covers the game while the grown-up is in the store. A touch has the same effect as coming back from the store.</summary>
public sealed class ShareMenuLockScreen() : GrownUpMenu(VornAppUIViewMode.ShareMenuView, goneEvent: null)
{
    public const string ShareLockScreenTemplatePath = "UI/shareLockScreen";

    public static void Load() => MenuViews.Show(ShareLockScreenTemplatePath);
    public static void Remove() => Destroy(Search.First<ShareMenuLockScreen>()?.SceneObject);

    public override void Close() => Finish(SpawnShareMenu);

    protected override void OnWake()
    {
        base.OnWake();
        if (!lockScreen) lockScreen = GetComponent<ButtonWidget>();
    }

    /// <summary>The share menu opens when the game learns that the grown-up is back from the store. This call tells the game so.</summary>
    private static void SpawnShareMenu() => RateAppServiceLocator.RateApplicationLogic.ApplicationPaused(paused: false);
}

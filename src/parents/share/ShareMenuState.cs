using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Parents;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Waits until the grown-up is back from the store, then offers to tell others about the game.</summary>
public sealed class ShareMenuState(IReadOnlySettings settings, RateAppPreferences preferences) : TerminateState(settings, preferences)
{
    /// <summary>This key is stored when the rating flow has opened the store.</summary>
    public static readonly string ReadyToShareKey = ReviewSettingManager.CreateLocalPrefsKey("ReadyToShare");

    private Routine? openShareMenu;
    private bool readyToShare;

    public override void Execute(EventArgs args)
    {
        if (args is PauseStateEventArgs { Paused: false }) readyToShare = LocalPrefs.HasKey(ReadyToShareKey);
        if (args is not RateButtonEventArgs) return;
        // A new rating ends the waiting and starts the rating flow again.
        VnRoutineHelper.StopRoutine(openShareMenu);
        ShareMenuLockScreen.Remove();
        base.Execute(args);
    }

    protected override void Act() => openShareMenu = VnRoutineHelper.StartRoutine(TryOpenShareMenu());

    private IEnumerator TryOpenShareMenu()
    {
        while (!readyToShare) yield return null;
        LocalPrefs.DeleteKey(ReadyToShareKey);
        LocalPrefs.Save();
        ShareMenuLockScreen.Remove();
        // The click that brings the game's window back also reaches the game, and would close the menu at once.
        SecondClickShield.Raise();
        OpenShareMenu();
    }

    private void OpenShareMenu()
    {
        if (!Settings.ShouldUseShareMenu) RestoreInitialState();
        else if (!RateAppServiceLocator.SharingLinkMenu.Show(Settings.ShareMenuDesign, Shared, Closed))
            GiveUp("ShareMenu", Settings.ShareMenuDesign);
    }

    private void Shared(EventArgs told)
    {
        ShareEngine.SendAnalytics((ShareMenuEventArgs)told);
        BehindGate(ShareAndRestore);
    }

    private void Closed(EventArgs told) => RestoreInitialState(() => ShareEngine.SendAnalytics((ShareMenuEventArgs)told));

    private void ShareAndRestore()
    {
        ShareEngine.Share(RateAppServiceLocator.ShareAppLink);
        RestoreInitialState();
    }
}

using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Waits until no more promo icons arrive. Then raises an event, if there is an icon for the current language.</summary>
public sealed class CheckExistCrossPromoIcon : KeptInstance<CheckExistCrossPromoIcon>
{
    private const float LeastSeconds = 2;
    private const int FramesBetweenLooks = 25;

    public event Action? CrossPromoIconDownloaded;

    private static int LoadedIcons => CrossPromotionService.CrossManager?.Transform.ChildCount ?? 0;

    /// <summary>Starts to wait for the icons. If the script is already waiting, it starts again from the beginning.</summary>
    public void CheckDownloadedIcons()
    {
        StopAllRoutines();
        StartRoutine(CheckDownloadAllIcons());
    }

    protected override void OnWake()
    {
        if (Claim(destroyNow: true) && ApplicationManager.Instance is { } manager) Transform.SetParent(manager.Transform);
    }

    protected override void OnStart() => CheckDownloadedIcons();

    private IEnumerator CheckDownloadAllIcons()
    {
        var earliest = Time.Now + LeastSeconds;
        var iconsBefore = -1;
        while (iconsBefore < LoadedIcons || Time.Now < earliest)
        {
            iconsBefore = LoadedIcons;
            yield return new WaitFrames(FramesBetweenLooks);
        }
        if (CrossPromotionService.CountIconsForCurrentLanguage > 0) CrossPromoIconDownloaded.Raise();
    }
}

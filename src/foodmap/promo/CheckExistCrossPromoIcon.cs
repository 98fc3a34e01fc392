using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Waits until no more promo icons arrive. If there is one for the current language, it then raises an event.</summary>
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
        var last = -1;
        while (last < LoadedIcons || Time.Now < earliest)
        {
            last = LoadedIcons;
            yield return new WaitFrames(FramesBetweenLooks);
        }
        if (CrossPromotionService.CountIconsForCurrentLanguage > 0) CrossPromoIconDownloaded.Raise();
    }
}

using System.Collections;
using JollyDishes;
using JollyDishes.Remote;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.FoodMap;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Asks for the promo icons when the remote settings are available. With <see cref="waitLoadedCross"/>, the map opens only after the icons
/// have arrived.
/// </summary>
public sealed class CrossPromotionController : Script, IFinisher
{
    private const float LeastSeconds = 2;
    private const int FramesBetweenChecks = 50;

    public bool waitLoadedCross;

    private bool begun;

    static CrossPromotionController() => Statics.OnReset(() => Instance = null);

    public static CrossPromotionController? Instance { get; private set; }

    /// <summary>The icons that have arrived, in any language.</summary>
    public static int CrossPromoIconCountLoaded => CrossPromoHelper.Manager?.Transform.ChildCount ?? 0;

    public event Action? CrossPromoIconDownloaded, Finished;

    public void InitCrossPromotion()
    {
        if (begun) return;
        begun = true;
        BootstrapController.Instance?.RegisterFinisher(this);
        CrossPromoHelper.Manager?.EnableMultipleIconCopies(true);
        // The map deals the icons out to all its pages, so it needs many.
        LoadCrossPromo.Request(usualCount: 50);
        if (waitLoadedCross && CrossPromoHelper.HasCatalogue) StartRoutine(CheckDownloadedIcons());
        else Finished.Raise();
    }

    protected override void OnWake()
    {
        if (Instance)
        {
            Destroy(SceneObject);
            return;
        }
        Instance = this;
        RemoteSettingsFill.OnRemoteSettingsAvaiable += InitCrossPromotion;
    }

    protected override void OnStart()
    {
        // The remote settings may have become available before this scene was loaded.
        if (RemoteSettingsFill.RemoteSettingsAreAvailable) InitCrossPromotion();
    }

    protected override void OnDestroy() => RemoteSettingsFill.OnRemoteSettingsAvaiable -= InitCrossPromotion;

    private IEnumerator CheckDownloadedIcons()
    {
        var earliestEnd = Time.Now + LeastSeconds;
        var known = -1;
        // The wait ends when no new icon has arrived since the previous check, but not before LeastSeconds have passed.
        while (known < CrossPromoIconCountLoaded || Time.Now < earliestEnd)
        {
            known = CrossPromoIconCountLoaded;
            yield return Wait.Frames(FramesBetweenChecks);
        }
        if (CrossPromoHelper.Manager?.CountIconsForCurrentLanguage() > 0) CrossPromoIconDownloaded.Raise();
        Finished.Raise();
    }
}

/// <summary>Asks for the promo icons without waiting for them.</summary>
public sealed class LoadCrossPromo : Script
{
    /// <param name="usualCount">The number of icons to ask for if the settings hold no number.</param>
    internal static void Request(int usualCount)
    {
        CrossPromoHelper.Manager?.SetNumberOfPromosForLanguage(VornAppUILang.none, PlayerPrefs.GetInt("app_cp_iconsCount", usualCount));
        CrossPromoHelper.Manager?.LoadPromoForCurrentLanguage();
    }

    protected override void OnStart() => Request(usualCount: 8);
}

/// <summary>A tool with which testers report issues. Only the testers' builds contain it.</summary>
public interface IIssueReporter
{
    bool IsInitialized { get; }
}

/// <summary>Keeps the map waiting until the issue reporter is ready. In builds without a reporter, the map need not wait.</summary>
public sealed class EJEventInit : Script, IFinisher
{
    private IIssueReporter? reporter;
    private bool hasFinished;

    public event Action? Finished;

    protected override void OnWake()
    {
        reporter = Context.TryResolve<IIssueReporter>();
        BootstrapController.Instance?.RegisterFinisher(this);
    }

    protected override void OnUpdate()
    {
        if (hasFinished || reporter is { IsInitialized: false }) return;
        hasFinished = true;
        Finished.Raise();
    }
}

/// <summary>
/// Sits in the start-up scene, which loads the map. The app's fader covers the screen until <see cref="ActionBeforeSceneLoaded"/> ends, so
/// the child sees the map and never the start-up scene.
/// </summary>
public sealed class CoverUntilMap : Script, IActionBeforeSceneLoaded
{
    public IEnumerator ActionBeforeSceneLoaded()
    {
        while (Scenes.Active?.Name != QJ_SceneLoader.MapSceneName) yield return null;
        // The map needs one more frame to lay out its tiles.
        yield return null;
    }
}

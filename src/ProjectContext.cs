using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Parents;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Installs what all scenes share, before the first scene is loaded.</summary>
public static class ProjectContext
{
    private static IEnumerable<IInstaller> Installers =>
    [
        new ToolkitBootstrap(),
        new InfrastructureInstaller(),
        new ServicesInstaller(),
        new RatingInstaller(),
        new SoundInstaller(),
        new ViewContainerInstaller(),
        new PlumkinsInstaller(),
        new AnalyticsSegment(),
        new AspectRangesInstaller(),
        new StartScreenInstaller(),
        .. Game.DebugBuild ? [new DevelopmentBuildInstaller(), new DevTools.DeveloperTools()] : Array.Empty<IInstaller>(),
    ];

    /// <summary>Registers the steps of the launch. This runs before the window opens.</summary>
    public static void Prepare()
    {
        Launch.OnLoad(MainThreadQueue.Initialize);
        Launch.Project = Install;
        TrackedApp.Current = new TrackedGame();
        AppState.CreateParentalGate = ParentalGates.Create;
        Launch.OnFirstScene(AppsIdentifiersContoller.AddToInitialization);
        Launch.OnFirstScene(AppsCountriesController.AddToInitialization);
        Launch.OnFirstScene(CrossPromoStateController.AddToInitialization);
        Launch.OnFirstScene(StartTrackers);
        AppState.OnInited += LoadPromos;
        // The graphs of games can report that the game is finished.
        Call.Register("QJ_ParentZoneController.ListenerFinishGame", QJ_ParentZoneController.ListenerFinishGame);
        // The logo's sound needs these settings in the first frame, and they read dozens of sound files.
        Assets.Preload(AudioMixerGroupSettings.Path);
        // Until a grown-up has agreed, the privacy banner opens at every start. So its assets are loaded early.
        if (!PrivacyBannerPopUp.WasAlreadyShown) Assets.Preload(UIFactory.UIRootPath, StaticDataService.StaticDataWindowPath);
    }

    public static void Install() => Context.InstallProject([.. Installers]);

    /// <summary>The trackers count starts and visits, so they listen from the first scene on. They stay until the game ends.</summary>
    private static void StartTrackers()
    {
        var trackers = new SceneObject("Trackers");
        trackers.AddComponent<AnalyticsBootstrap>();
        trackers.AddComponent<JollyDishes.QX_Analytics>();
    }

    /// <summary>
    /// Loads the icons of the maker's other apps while the logo is shown, so that the start screen has them. ZX_InitRemoteSettings does
    /// this, in spite of its name.
    /// </summary>
    private static void LoadPromos() => new SceneObject("Promos").AddComponent<JollyDishes.ZX_InitRemoteSettings>();
}

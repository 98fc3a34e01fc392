using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>What the whole game shares, installed before the first scene.</summary>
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

    /// <summary>What a launch will do, and what can begin before there is a window.</summary>
    public static void Prepare()
    {
        Launch.OnLoad(MainThreadQueue.Initialize);
        Launch.Project = Install;
        TrackedApp.Current = new TrackedGame();
        AppState.CreateParentalGate = ParentalGates.Create;
        Launch.OnFirstScene(AppsIdentifiersContoller.AddToInitialization);
        Launch.OnFirstScene(AppsCountriesController.AddToInitialization);
        Launch.OnFirstScene(CrossPromoStateController.AddToInitialization);
        Launch.OnFirstScene(() => AppState.OnInited += LoadPromos);
        if (!PrivacyBannerPopUp.WasAlreadyShown) Assets.Preload(UIFactory.UIRootPath, StaticDataService.StaticDataWindowPath);
    }

    public static void Install() => Context.InstallProject([.. Installers]);

    /// <summary>The icons load while the logo plays, so that the start screen has them.</summary>
    private static void LoadPromos() => new SceneObject("Promos").AddComponent<JollyDishes.ZX_InitRemoteSettings>();
}

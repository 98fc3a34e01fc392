using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>What the whole game shares, installed before the first scene.</summary>
public static class ProjectContext
{
    private static IEnumerable<IInstaller> Installers =>
    [
        new ToolkitBootstrap(),
        new InfrastructureInstaller(),
        new ServicesInstaller(),
        new SoundInstaller(),
        new ViewContainerInstaller(),
        new AnalyticsSegment(),
        new AspectRangesInstaller(),
        new StartScreenInstaller(),
        .. Game.DebugBuild ? [new DevelopmentBuildInstaller()] : Array.Empty<IInstaller>(),
    ];

    /// <summary>What can begin before there is a window.</summary>
    public static void Prepare()
    {
        if (!PrivacyBannerPopUp.WasAlreadyShown) Assets.Preload(UIFactory.UIRootPath, StaticDataService.StaticDataWindowPath);
    }

    public static void Install() => Context.InstallProject([.. Installers]);
}

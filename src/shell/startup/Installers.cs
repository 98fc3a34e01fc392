using Autofac;
using Kelvo.Engine;
using Kelvo.Platform.ParentalQuiz;
using Kelvo.ToolKit.Parents;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Installs the services that open windows.</summary>
public sealed class InfrastructureInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Single<AssetProvider>();
        bindings.Single<StaticDataService>();
        bindings.Single<UIFactory>();
        bindings.Single<WindowService>();
    }
}

/// <summary>Installs the services that allow and show ads.</summary>
public sealed class ServicesInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Eager<AdsView>();
        bindings.Single<Logger<AdsView>>();
        bindings.Instance(new SceneObject(nameof(ShowAdsGate)).AddComponent<ShowAdsGate>());
    }
}

public sealed class RatingInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Single<RatePrompt>();
        bindings.Single<ReviewRequests>();
    }
}

public sealed class SoundInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Eager<SoundState>();
        // This service does nothing when a view opens. On the main screen, AudioOnViewMute mutes the effects instead.
        bindings.Single<NullViewAudioController>();
    }
}

/// <summary>Installs the stack of open views and the factories that make views.</summary>
public sealed class ViewContainerInstaller : IInstaller
{
    private static TemplateViewFactory[] Factories =>
    [
        new SettingsViewFactory(), new ChooseModeViewFactory(), new ChooseModeAdditionalViewFactory(), new ManualViewFactory(),
        new ParentsQuizViewFactory(), new CleanGalleryViewFactory(), new PlumkinsNewGamePopupViewFactory(),
        new DressUpPopUpViewFactory(), new MathPopUpViewFactory(), new KitchenPopUpViewFactory(),
        new PrivacyPolicyViewFactory(),
    ];

    public void Install(ContainerBuilder bindings)
    {
        bindings.Single<PlatformUIViewInstantiater>();
        bindings.Single<PlatformUIViewResolver>();
        bindings.Single<PlatformUIViewState>();
        bindings.Single<PlatformReadingModeService>();
        // ViewFactory is a delegate type. The cast turns the method Create into such a delegate and does not call the method.
        bindings.Instance<IReadOnlyDictionary<SViewType, ViewFactory>>(
            Factories.ToDictionary(factory => factory.Type, factory => (ViewFactory)factory.Create));
    }
}

/// <summary>Installs the services with which the shell reports what the user does.</summary>
public sealed class AnalyticsSegment : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Single<ToolkitAnalyticsService>();
        bindings.Single<SettingsSegment>();
        bindings.Single<StartScreenSegment>();
        bindings.Single<ManualSegment>();
        bindings.Single<PopupSegment>();
        bindings.Single<ParentQuizAnswersData>();
        bindings.Single<ParentsQuizSegment>();
        bindings.Single<AllSegmentsContainer>();
    }
}

public sealed class AspectRangesInstaller : IInstaller
{
    private const string DataPath = "Settings/AspectsRangesData";

    public void Install(ContainerBuilder bindings)
    {
        bindings.Register(_ => DataAsset.LoadOrNew<AspectsRangesData>(DataPath)).As<IAspectsRangesData>().SingleInstance();
        bindings.Single<CameraBasedAspectRatioCalculator>();
    }
}

/// <summary>Installs the debug console and the log history that the console shows.</summary>
public sealed class DevelopmentBuildInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        var history = new LogHistory();
        bindings.Instance<ILogHistory>(history);
        ConsoleLogHistoryTargetBootstrap.Configure(history);
        DebugConsole.Register(typeof(DevelopmentBuildInstaller).Assembly);
        DebugConsole.CommandsCreated += () =>
        {
            foreach (var command in DebugConsole.Commands) Context.Inject(command);
        };
    }
}

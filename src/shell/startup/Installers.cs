using Autofac;
using Kelvo.Engine;
using Kelvo.Platform.ParentalQuiz;
using Kelvo.ToolKit.Parents;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Windows.</summary>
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

/// <summary>Ads: who allows them and who shows them.</summary>
public sealed class ServicesInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Eager<AdsView>();
        bindings.RegisterType<Logger<AdsView>>().As<ILogger<AdsView>>().SingleInstance();
        bindings.Instance(new SceneObject(nameof(ShowAdsGate)).AddComponent<ShowAdsGate>());
    }
}

/// <summary>The two ways of asking grown-ups for a rating.</summary>
public sealed class RatingInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Single<RatePrompt>();
        bindings.Single<ReviewRequests>();
    }
}

/// <summary>The user's volumes.</summary>
public sealed class SoundInstaller : IInstaller
{
    public void Install(ContainerBuilder bindings)
    {
        bindings.Eager<SoundState>();
        bindings.Single<NullViewAudioController>();
    }
}

/// <summary>The stack of views and the factories of all of them.</summary>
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
        bindings.Instance<IReadOnlyDictionary<SViewType, ViewFactory>>(
            Factories.ToDictionary(factory => factory.Type, factory => (ViewFactory)factory.Create));
    }
}

/// <summary>How the shell's screens report what the user does.</summary>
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
        bindings.RegisterType<AllSegmentsContainer>().SingleInstance();
    }
}

/// <summary>The shapes of screens.</summary>
public sealed class AspectRangesInstaller : IInstaller
{
    private const string DataPath = "Settings/AspectsRangesData";

    public void Install(ContainerBuilder bindings)
    {
        bindings.Register(_ => DataAsset.LoadOrNew<AspectsRangesData>(DataPath)).As<IAspectsRangesData>().SingleInstance();
        bindings.Single<CameraBasedAspectRatioCalculator>();
    }
}

/// <summary>The developers' console with the history of the log.</summary>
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

using System.Collections;
using Autofac;
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.AdvertisementService;
using Kelvo.ToolKit.AdvertisementService.Network;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Starts the whole system before the first scene: first logging, then cloud services, remote values and analytics. Services that can wait
/// start within the first second, while the logo plays.
/// </summary>
public sealed class ToolkitBootstrap : IInstaller
{
    private const int FramesASecond = 60;
    private const float Pause = 0.5f;

    public void Install(ContainerBuilder bindings)
    {
        ConfigureLogTargets();
        ConfigureCloud();
        var remoteConfig = ConfigureRemotes();
        bindings.Instance(remoteConfig);
        // Events contain a child's answers, so they are not written to the console. The local event log has them all.
        CloudAnalyticsBootstrap.Configure(logging: false);
        AnalyticsServiceBootstrap.Configure();
        bindings.Instance<IAdService>(ConfigureAdvertisementService(remoteConfig));
        AppState.PrepareTexts();
        VnRoutineHelper.StartRoutine(InitLegacyToolkit());
        RateAppBootstrap.Configure();
        InitRemoteData();
    }

    private static void ConfigureLogTargets()
    {
        TargetBootstrap<ConsoleFormatLogTarget>.Configure();
        LoggerKernel.SetLoggerFilter(new AllowAllFilter());
    }

    private static void ConfigureCloud()
    {
        EventLog.LogFile = Path.Combine(Folders.Persistent, "events.log");
        CloudBootstrap.Configure();
        CloudBootstrap.RegisterCallback(_ => AddCloudDebugParameter());
        CrashReportBootstrap.Configure(new(EnableCrashReportLoggerTarget: true));
    }

    private static void AddCloudDebugParameter() =>
        EventLog.Write(CloudAnalyticsClient.ServiceName, "user property",
            new Dictionary<string, object?> { ["Debug"] = Game.DebugBuild.ToString() });

    private static CloudRemoteConfig ConfigureRemotes()
    {
        // A second call of Configure returns null.
        var remoteConfig = CloudRemoteConfigBootstrap.Configure() ?? throw new InvalidOperationException("The toolkit starts once");
        EngineRemoteConfigBootstrap.Configure();
        RemoteConfigBootstrap.Configure();
        return remoteConfig;
    }

    /// <summary>The only ad network is a simulated one for testers. Families must never see its ads.</summary>
    private static IAdService ConfigureAdvertisementService(CloudRemoteConfig remoteConfig)
    {
        var service = Game.DebugBuild && AppConfig.SimulatedAds ? RegisterAdNetwork() : WithoutAds();
        service.Construct(remoteConfig);
        return service;
    }

    private static IAdService RegisterAdNetwork()
    {
        AdNetworkAdapterBootstrap.Configure(new CountryAnalyzer(), new PlumkinsNetworkSettings());
        AdvertisimentServiceAnalyticsBootstrap.Configure();
        return AdService.Instance;
    }

    private static FakeAdService WithoutAds()
    {
        var service = new SceneObject(nameof(FakeAdService)).AddComponent<FakeAdService>();
        Scenes.Keep(service.SceneObject);
        return service;
    }

    /// <summary>
    /// Sets the frame rate at once. Later it creates two services, one after the other. Each is created when its instance is first read.
    /// </summary>
    private static IEnumerator InitLegacyToolkit()
    {
        Screen.FrameRate = FramesASecond;
        yield return Wait.Seconds(Pause);
        _ = InputMT.Instance;
        yield return Wait.Seconds(Pause);
        _ = AppState.instance;
    }

    private static void InitRemoteData() => RemoteConfig.Initialized += () => MainThreadQueue.Dispatch(UseRemoteData);

    private static void UseRemoteData()
    {
        // The request to rate the game is set up again, so that it uses the remote values.
        RateAppBootstrap.Configure();
        RemoteData.Initialize(RemoteDataDefaultValues.CrossPromoDefault);
    }
}

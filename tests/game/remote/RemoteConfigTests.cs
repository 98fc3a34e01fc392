/*
 * Checks how RemoteConfig chooses among the registered providers and how it tells listeners that
 * they are ready. Two hand-driven providers hold a few texts and complete when a test calls
 * Finish, which gives the test control over the order of events. They are registered with
 * RemoteConfigServiceLocator before Configure or Initialize is called, and the one registered
 * first is asked first.
 */
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace JollyDish.Tests.Remote;

public sealed class RemoteConfigTests : GameTest
{
    /// <summary>Knows some texts by their cloud name.</summary>
    private sealed class Provider(Source source) : Dictionary<string, string>, IRemoteConfig
    {
        public bool IsInitialized { get; private set; }
        public event Action<IRemoteConfig>? Updated;
        public Source Source => source;
        public int Updates;

        /// <summary>
        /// Counting without completing lets a test look at the state between the request and its
        /// end.
        /// </summary>
        public void Update() => Updates++;

        /// <summary>
        /// The flag is set before the event is raised, so a listener that asks sees a ready
        /// provider.
        /// </summary>
        public void Finish()
        {
            IsInitialized = true;
            Updated?.Invoke(this);
        }

        /// <summary>
        /// The text is looked up under the name without the store, "vnk_a_x" for the key of a and
        /// x. The second value tells "not there" apart from a text that happens to equal the
        /// default, and sends the search on to the next provider.
        /// </summary>
        public (string value, bool available) GetString(AnalyticsKey key, string defaultValue, bool cache) =>
            TryGetValue(key.ToStringWithoutStore(), out var value) ? (value, true) : (defaultValue, false);

        /// <summary>
        /// Numbers and flags are reported as missing throughout, which makes RemoteConfig fall back
        /// to its own defaults.
        /// </summary>
        public (int value, bool available) GetInteger(AnalyticsKey key, int defaultValue, bool cache) => (defaultValue, false);
        public (float value, bool available) GetFloat(AnalyticsKey key, float defaultValue, bool cache) => (defaultValue, false);
        public (bool value, bool available) GetBool(AnalyticsKey key, bool defaultValue, bool cache) => (defaultValue, false);
        public string[] GetKeys() => [.. Keys];
    }

    /// <summary>
    /// The key x is known to both providers, y to the engine alone and z to neither.
    /// </summary>
    private readonly Provider cloud = new(Source.CloudRemoteConfig) { ["vnk_a_x"] = "cloud" };
    private readonly Provider engine = new(Source.EngineConfig) { ["vnk_a_x"] = "engine", ["vnk_a_y"] = "engine" };
    private static readonly AnalyticsKey x = new VnkAnalyticsKey("a", "x"), y = new VnkAnalyticsKey("a", "y"),
        z = new VnkAnalyticsKey("a", "z");

    [Fact]
    public void The_first_provider_that_has_the_key_answers()
    {
        // Before the providers are configured the default is returned, and a console line names
        // the call that is missing.
        Assert.Equal("d", RemoteConfig.GetString(x, "d"));
        Assert.Contains("RemoteConfigBootstrap.Configure", Assert.Single(Host.Console).Text);
        RemoteConfigServiceLocator.Register(cloud);
        RemoteConfigServiceLocator.Register(engine);
        RemoteConfigBootstrap.Configure();

        Assert.Equal(("cloud", "engine", "d"), (RemoteConfig.GetString(x), RemoteConfig.GetString(y), RemoteConfig.GetString(z, "d")));
        // A target source skips the usual order: the engine's text is returned although the cloud
        // has one too.
        Assert.Equal("engine", RemoteConfig.GetString(x, out var source, targetSource: Source.EngineConfig));
        Assert.Equal(Source.EngineConfig, source);
        // With no default given, the two ways to read a float differ: GetFloat yields 1 and
        // AsRemoteFloat yields 0.
        Assert.Equal((1f, 0f), (RemoteConfig.GetFloat(z), z.AsRemoteFloat()));
        Assert.Equal(["vnk_a_x"], RemoteConfig.GetKeys(Source.CloudRemoteConfig)!);
        Assert.Null(RemoteConfig.GetKeys(Source.EngineRemoteSettings));
    }

    [Fact]
    public void Everyone_hears_of_the_first_completion_once()
    {
        List<string> heard = [];
        RemoteConfigServiceLocator.Register(cloud);
        RemoteConfigServiceLocator.Register(engine);
        // This listener comes first on purpose: its exception must not keep the next one from
        // hearing the event.
        RemoteConfig.Initialized += () => throw new InvalidOperationException("a listener's own trouble");
        RemoteConfig.Initialized += () => heard.Add("ready");
        RemoteConfig.ClientInitialized += source => heard.Add($"{source}");
        RemoteConfig.Initialize();
        Assert.Equal((1, 1), (cloud.Updates, engine.Updates));
        Assert.False(RemoteConfig.IsClientAvailableBy(Source.EngineConfig));
        engine.Finish();
        engine.Finish();
        cloud.Finish();
        // The engine finishes twice but is heard once. The general event follows the first
        // provider's own event and is not raised again when the cloud completes.
        Assert.Equal(["EngineConfig", "ready", "CloudRemoteConfig"], heard);
        Assert.True(RemoteConfig.IsClientAvailableBy(Source.EngineConfig));
    }

    [Fact]
    public void The_publishers_addresses_can_be_changed_from_afar()
    {
        SetAddresses();
        RemoteConfigServiceLocator.Register(cloud);
        RemoteConfig.Initialize();
        // An empty remote text counts as no value, so the address of the deployment holds. A
        // remote text that is not empty goes before it.
        cloud["vnk_apc_homeUrl"] = "";
        Deployment.homeUrl = "https://own/";
        Assert.Equal("https://own/", AppConfig.HomeUrl);
        cloud["vnk_apc_homeUrl"] = "https://other/";
        Assert.Equal("https://other/", AppConfig.HomeUrl);
        Assert.Null(AppConfig.GetCompanyName((Kelvo.ToolKit.Enums.VornAppBrand)9));
    }
}

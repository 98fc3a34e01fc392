/*
 * Runs the cross-promotion services against a local HTTP store. The constructor fills Objects with
 * the sample catalogue and the zipped bundles and then starts the services, so a test begins with
 * them running and changes Objects, Failures or the gates before the request it is about. Tests
 * then advance the host with WaitUntil and StepSeconds and look at the icons, at the paths in
 * Asked, at the errors and at told. Answer works on the server's thread and holds replies back
 * while a gate is closed. A test that restarts the host has to set the endpoint again before
 * StartServices.
 */
using System.IO.Compression;
using System.Net;
using System.Text;
using JollyDish.Tests.Remote;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.CrossPromo;
using Kelvo.ToolKit.Enums;

namespace JollyDish.Tests.CrossPromo;

/// <summary>The sample store served over HTTP, and what else a server may answer.</summary>
public sealed class PromoStoreTests : StoreTest
{
    /// <summary>
    /// Serves both as the file's path below the sample store and as its key in Objects.
    /// </summary>
    private const string Catalogue = "app-config/release/jollydish/google-crosspromostate-1.json";
    /// <summary>
    /// Name is what the bundle manager is asked for, and Dinos is the path under which the same
    /// bundle is then requested from the server.
    /// </summary>
    private const string Name = "google-prefab-dinos-ico-a-1-en", Dinos = $"app-communication/release/dinos/{Name}.bundle";

    /// <summary>
    /// Both gates begin open, so replies go out at once. Reset holds them back and Set lets them
    /// go.
    /// </summary>
    private readonly ManualResetEventSlim answersIcon = new(true), answersSea = new(true);
    /// <summary>
    /// Collects the outcomes of Request in the order of the callbacks. One caller can add two
    /// lines, first a failure and later a success.
    /// </summary>
    private readonly List<string> told = [];

    public PromoStoreTests()
    {
        var store = Path.Combine(Folders.Streaming, "object-store");
        Objects[Catalogue] = File.ReadAllBytes(Path.Combine(store, Catalogue));
        // The samples lie on disk as folders, but the server hands out a bundle as one object, so
        // each folder is zipped in memory.
        foreach (var folder in Directory.GetDirectories(store, "*.bundle", SearchOption.AllDirectories))
        {
            using var zip = new MemoryStream();
            ZipFile.CreateFromDirectory(folder, zip);
            // The keys need forward slashes to match the paths of requests, also where the system
            // separates folders with backslashes.
            Objects[Path.GetRelativePath(store, folder).Replace('\\', '/')] = zip.ToArray();
        }
        SamplePromos.SwitchOn();
        StartServices();
    }

    [Fact]
    public void A_slow_icon_keeps_its_place_in_the_order_and_the_next_run_downloads_nothing()
    {
        // Closed before loading begins, so that the reply with the first icon cannot slip through.
        answersIcon.Reset();
        var loaded = SamplePromos.Loading();
        WaitUntil(() => !loaded() && Search.First<CrossBundleLoader>() != null);
        // However long the first icon takes, no second loader may appear beside the waiting one.
        Host.StepSeconds(20);
        Assert.Single(Search.All<CrossBundleLoader>());
        answersIcon.Set();
        WaitUntil(() => loaded() && Search.First<PromoBannerOriginal>() != null);
        Assert.Equal(["dinos", "sea"], CrossManager.instance.GetIconCopiesForCurrentLanguage().Select(icon => icon.appTag));

        // After a crash, the next run would leave the icons alone, because they are new on the screen.
        Game.Quit();
        Host.Step();
        Host.Restart();
        Kelvo.ToolKit.Core.AppConfig.ObjectStore.endpoint = Address;
        Network.Setting = Reach.Local;
        // Forgets the requests of the first run, so that the check below counts those after the
        // restart, including one for the catalogue.
        Asked.Clear();
        StartServices();
        WaitUntil(SamplePromos.Loading());
        Assert.Empty(Asked);
        Assert.Contains(EventLog.Events, e => e.Parameters.GetValueOrDefault("successRate") is "100%");
    }

    /// <summary>
    /// Each case spoils the dinos bundle in another way: no object at all, bytes that are no zip,
    /// or a zip whose content is too big. With one icon wanted, sea must then stand at index 0
    /// instead of leaving a gap.
    /// </summary>
    [Theory]
    [InlineData("missing")]
    [InlineData("rubbish")]
    [InlineData("oversized")]
    public void The_next_app_takes_the_place_of_one_whose_icon_is_no_use(string answer)
    {
        // The filler is 9 << 20 = 9,437,184 characters behind a "#", which makes it a YAML
        // comment. The file stays well-formed, and its size is the reason for refusing it.
        if (answer == "missing") Objects.Remove(Dinos, out _);
        else Objects[Dinos] = answer == "rubbish" ? "<html>"u8.ToArray() : Zip("dinos.yaml", "name: dinos\n#" + new string('x', 9 << 20));
        WaitUntil(SamplePromos.Loading(1));
        Assert.Equal("sea", CrossManager.instance.GetIconCopyByIndex(0)!.appTag);
    }

    /// <summary>
    /// A null text removes the catalogue, which gives a 404. The last case is valid JSON whose
    /// _codeVersion is 2, where the catalogue written out further below has 1.
    /// </summary>
    [Theory]
    [InlineData(null, "404NotFound")]
    [InlineData("<html>", "parseError")]
    [InlineData("""{ "_codeVersion": 2, "_bundles": [{}] }""", "versionMismatch")]
    public void A_catalogue_that_is_no_use_is_reported_and_not_kept(string? text, string reason)
    {
        // The services are already running here, so this has an effect only because the catalogue
        // is requested after the constructor's first steps.
        if (text == null) Objects.Remove(Catalogue, out _);
        else Objects[Catalogue] = Encoding.UTF8.GetBytes(text);
        WaitUntil(() => CrossManager.instance.Initialized);
        Assert.Contains(EventLog.Events, e => Equals(e.Parameters.GetValueOrDefault("configFailureReason"), reason));
        // Both must be false: the catalogue may be neither in use nor stored on disk for the next
        // start.
        Assert.False(CrossPromoHelper.HasCatalogue || File.Exists(CrossPromoState.localUri));
    }

    [Fact]
    public void A_failed_download_is_repeated_after_five_minutes_and_then_serves_all_who_asked()
    {
        // The catalogue has to be through first, or it would use up the queued failure that is
        // meant for the bundle.
        WaitUntil(() => CrossManager.instance.Initialized);
        Failures.Enqueue(500);
        Request("first");
        WaitUntil(() => told.Count == 1);
        Request("second");
        // One second short of the five minutes. A second request for the same bundle must not have
        // brought the download forward.
        Host.StepSeconds(299);
        Assert.Equal(1, Asked.Count(path => path == Dinos));
        WaitUntil(() => told.Count == 4);
        // The first caller hears of the failure when it happens, the second while the repeat is
        // still pending, which is why its completed is False. The one repeated download then
        // serves both, in the order in which they asked.
        Assert.Equal(["first failed True", "second failed False", "first served", "second served"], told);
        Assert.Equal(2, CrossManager.instance.Transform.ChildCount);
    }

    [Fact]
    public void An_icon_whose_download_was_repeated_does_not_let_a_third_one_begin_beside_the_second()
    {
        Objects[Catalogue] = """
            {
              "_schemaVersion": "20170725", "_codeVersion": 1, "_priorities": [{ "_lang": 0, "_tags": ["dinos", "sea", "cats"] }],
              "_bundles": [
                { "_appTag": "dinos", "_icoBundleCode": "a-1", "_bannerBundleCode": "none", "_languages": [1] },
                { "_appTag": "sea", "_icoBundleCode": "a-2", "_bannerBundleCode": "none", "_languages": [1] },
                { "_appTag": "cats", "_icoBundleCode": "a-2", "_bannerBundleCode": "none", "_languages": [1] }
              ]
            }
            """u8.ToArray();
        WaitUntil(() => CrossManager.instance.Initialized);
        Failures.Enqueue(500);
        Request("first");
        WaitUntil(() => told.Count == 1);
        // Leaves the repeat of dinos one second away, so that it falls due after the loading of
        // three icons has begun.
        Host.StepSeconds(299);
        // Keeps the sea download under way while dinos arrives. The finished repeat must not be
        // taken for the end of that second download.
        answersSea.Reset();
        SamplePromos.Loading(3)();
        WaitUntil(() => CrossManager.instance.CountIconsForCurrentLanguage() == 1);
        Host.StepSeconds(1);
        // The server works in real time and not on the host's clock, so a wrong request for cats
        // needs a real moment to show up in Asked.
        Thread.Sleep(100);
        Assert.DoesNotContain(Asked, path => path.Contains("cats"));
        answersSea.Set();
        // Shows that cats does get its turn once sea is through, without which the check above
        // would prove nothing.
        WaitUntil(() => Asked.Any(path => path.Contains("cats")));
    }

    [Fact]
    public void An_icon_that_is_requested_again_while_its_download_is_repeated_comes_once()
    {
        WaitUntil(() => CrossManager.instance.Initialized);
        Failures.Enqueue(500);
        WaitUntil(SamplePromos.Loading(1));
        var loader = CrossManager.instance.CrossLoader;
        // Dinos has failed and waits for its repeat while sea fills the one place. Clearing and
        // running again asks for dinos a second time, so two requests now hang on one download,
        // and still one dinos icon may come, ahead of sea.
        loader.ClearLangData(VornAppUILang.en);
        loader.RunDownloader(VornAppUILang.en, 1);
        Host.StepSeconds(299);
        WaitUntil(() => CrossManager.instance.CountIconsForCurrentLanguage() > 1);
        Assert.Equal(["dinos", "sea"], CrossManager.instance.GetIconCopiesForCurrentLanguage().Select(icon => icon.appTag));
    }

    [Fact]
    public void A_refused_bundle_is_left_alone_at_the_next_start()
    {
        // The gradient refers to itself, so a reader that follows the reference without a limit
        // would not come to an end.
        const string endless = "<svg xmlns='http://www.w3.org/2000/svg'><linearGradient id='a' href='#a'/><rect fill='url(#a)'/></svg>";
        Objects[Dinos] = Zip("evil.svg", endless);
        Request("first");
        WaitUntil(() => told.Count > 0);
        Assert.Contains(Host.Errors, error => error.Contains("evil.svg"));

        // Taken before the restart. An equal count afterwards means that the refused bundle was
        // not unpacked and complained about again, just as Asked shows that it was not downloaded
        // again.
        var errors = Host.Errors.Count();

        Host.Restart();
        Kelvo.ToolKit.Core.AppConfig.ObjectStore.endpoint = Address;
        Asked.Clear();
        StartServices();
        Request("second");
        WaitUntil(() => told.Count > 1);
        Assert.Equal(["first failed True", "second failed True"], told);
        Assert.DoesNotContain(Dinos, Asked);
        Assert.Equal(errors, Host.Errors.Count());
    }

    [Fact]
    public void A_bundle_that_would_unpack_into_too_much_is_refused_unread()
    {
        // 60 << 20 zero characters shrink to a small zip, so the size shows only in what it would
        // unpack to.
        Objects[Dinos] = Zip("big.png", new string('\0', 60 << 20));
        // Measured after the test has built its own large string. The counter includes memory that
        // was freed again, so unpacking all 60 MiB would break the limit of 50 MiB even if nothing
        // was kept.
        var before = GC.GetTotalAllocatedBytes();
        Request("icon");
        WaitUntil(() => told.Count > 0);
        Assert.Contains(Host.Errors, error => error.Contains("it is too large"));
        Assert.InRange(GC.GetTotalAllocatedBytes() - before, 0, 50 << 20);
    }

    [Fact]
    public void A_huge_icon_is_neither_drawn_nor_touched_beside_its_place()
    {
        // The sizes multiply: a collider of 90000 under a scale of 90 would cover 8,100,000 units,
        // and the cover is enlarged 40 * 90 = 3600 times.
        Objects[Dinos] = Zip("dinos.yaml", """
            at: [5000, 0]
            scale: [90, 90, 1]
            children:
              - { name: button_open_app_link, with: { BoxCollider: { size: [90000, 90000, 1] } } }
              - { name: Cover, scale: [40, 40, 1], with: { Picture: { file: Pictures/Promo/DINOS } } }
            """);
        WaitUntil(SamplePromos.Loading(1));
        var icon = CrossManager.instance.GetIconCopyByIndex(0)!;
        icon.PositionForAnalytics = 1;
        icon.SetPosition(new(1000, 0, 0), positionIsLocal: false);
        Host.Step();

        // The bundle's own offset of 5000 and its huge collider must both give way to an area of
        // 800 by 800 around the place the icon was given.
        var area = Assert.Single(icon.GetComponentsInChildren<Collider>(includeInactive: true)).Bounds;
        Assert.Equal((new Vector3(1000, 0, 0), 800, 800), (area.center, area.Size.x, area.Size.y));
        Assert.All(icon.GetComponentsInChildren<Renderer>(includeInactive: true), renderer => Assert.NotNull(renderer.Place));
    }

    /// <summary>
    /// Each row puts one forbidden thing into a child named A and gives a part of the expected
    /// error. A BoxCollider is refused here, although the huge icon above may have one on
    /// button_open_app_link. The last three rows have a harmless child, and the trouble lies in the
    /// clip that it plays.
    /// </summary>
    [Theory]
    [InlineData("with: { StateMachine: {} }", "\"StateMachine\" is not allowed")]
    [InlineData("with: { BoxCollider: {} }", "\"BoxCollider\" is not allowed")]
    [InlineData("template: UI/exitFormUIView", "\"template\" is not allowed")]
    [InlineData("with: { ScenarioPlayer: { source_code: { objects: [self], text: 'send Touch @self' } } }", "script line")]
    [InlineData("with: { ScenarioPlayer: { source_code: 'components_add Camera' } }", "script line")]
    [InlineData("with: { ScenarioPlayer: { source_code: 'sound ../../secret' } }", "script line")]
    [InlineData("with: { ScenarioPlayer: { source_code: 'hide {camera}' } }", "script line")]
    [InlineData("with: { ScenarioPlayer: { source_code: { objects: [/Camera], text: 'hide @Camera' } } }", "leads out")]
    [InlineData("with: { ScenarioPlayer: { source_code: { objects: [UI/exitFormUIView] } } }", "not below")]
    [InlineData("with: { Animation: { clip: move } }", "calls methods", "events: [{ at: 0, call: Touch }]")]
    [InlineData("with: { Animation: { clip: move } }", "must not change", "tracks: { self ScenarioPlayer.PrintTrace: [[0, 1]] }")]
    [InlineData("with: { Animation: { clip: move } }", "must not change", "tracks: { ../.. active: [[0, 0]] }")]
    public void A_bundle_that_holds_more_than_data_is_refused(string child, string why, string clip = "length: 1")
    {
        // For the first row this gives "children: [{ name: A, with: { StateMachine: {} } }]". The
        // clip file is in each bundle, but only the Animation rows refer to it.
        Objects[Dinos] = Zip(("dinos.yaml", $"children: [{{ name: A, {child} }}]"), ("move.clip.yaml", clip));
        Request("icon");
        WaitUntil(() => told.Count > 0);
        Assert.Equal(["icon failed True"], told);
        Assert.Contains(Host.Errors, error => error.Contains(why));
    }

    protected override void Answer(HttpListenerRequest ask, HttpListenerResponse answer)
    {
        // Blocks the server's thread, so requests that come after this one wait as well. Patience
        // limits the wait, and the reply then goes out even if no test opened the gate.
        if (ask.Url!.AbsolutePath.EndsWith(Dinos)) answersIcon.Wait(Patience);
        if (answersSea.IsSet || !ask.Url.AbsolutePath.Contains("/sea/"))
        {
            base.Answer(ask, answer);
            return;
        }
        // The server has one thread, which goes on with the other answers.
        Task.Run(() =>
        {
            answersSea.Wait(Patience);
            base.Answer(ask, answer);
        });
    }

    /// <summary>
    /// Used for the first start and again after a restart.
    /// </summary>
    private void StartServices()
    {
        RemoteFile.StartServices();
        CloudAnalyticsBootstrap.Configure(logging: false);
        AnalyticsServiceBootstrap.Configure();
        Host.Step(4);
    }

    private void Request(string who) => CrossManager.instance.BundleManager.GetTemplateAsync(
        Name, _ => told.Add(who + " served"), failure => told.Add($"{who} failed {failure.completed}"));
}

/*
 * Tests the remote bundle manager against the local store of StoreTest, from choosing a
 * configuration file to downloading bundles and finding them again after a restart. A test fills
 * Objects, then calls Start, which sets the app version and the version list and runs
 * ShellManager.Init; from there on it waits for the outcome. Later configurations come in through
 * RemoteSettingsManager.ParseVersions without a new Init. The remaining tests need no download:
 * they check how BundleVersions judges a list of records.
 */
using System.IO.Compression;
using System.Text;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;
using Kelvo.ToolKit.Remote.Shell;

namespace JollyDish.Tests.Remote;

public sealed class ShellTests : StoreTest
{
    private const string Folder = "shell/google/jollydish/1.4.0/release/";

    private static string Names(IEnumerable<BundleVersion> bundles) => string.Join(' ', bundles.Select(bundle => bundle.Name));

    /// <summary>
    /// Both values must be in place before Init, because the entry is chosen during that call: the
    /// first theory reads the result without a step in between.
    /// </summary>
    private void Start(string versions)
    {
        AppSettings.instance.appInfo.bundleVersion = "1.5.2.1";
        LocalPrefs.SetBy("SHELLCONFIG", versions);
        ShellManager.Init();
    }

    [Theory]
    [InlineData("1.0.0 3;1.4.0 5;2.0.0 8", "1.4.0", 5)]
    [InlineData("1.0.0 3;1.4.0;5;1.5.2 x;1 2 3", "1.0.0", 3)]
    [InlineData("2.0.0 8", "", 0)]
    [InlineData("", "", 0)]
    public void The_newest_entry_up_to_this_app_is_chosen(string versions, string app, int file)
    {
        Start(versions);
        Assert.Equal((app, file), (RemoteSettingsManager.GetCompatibleAppVersionString, RemoteSettingsManager.GetConfigVersion));
        // No frame has passed since Init, so "updating" means that loading has begun, not that a
        // file has arrived.
        Assert.Equal(app == "" ? ConfigManager.Status.none : ConfigManager.Status.updating, ConfigManager.ConfigStatus);
    }

    [Fact]
    public void Bundles_are_listed_downloaded_and_remembered()
    {
        // "d" lies in the store from the start but is missing from configuration 4, so it must not
        // be listed until configuration 5 names it.
        foreach (var name in (string[])["a", "b", "c", "d"]) Objects[$"{Folder}ui/{name}"] = Zip("hello.txt", name);
        Objects[Folder + "config.json"] = Config(4, "a", "b", "c");
        // The first request after Start gets this 500, so the three bundles appear only if the
        // configuration is asked for again.
        Failures.Enqueue(500);
        Start("1.4.0 4");
        WaitUntil(() => ShellManager.All.Count == 3);
        Assert.Equal(("", "a b c", "a b c"), Lists());

        var download = ShellManager.DownloadBundle(ShellManager.All[0], attempts: 3)!;
        WaitUntil(() => download.isDone);
        Assert.Equal("a", download.result!.Load<TextAsset>("hello")!.Text);
        Assert.Equal(("a", "b c", "b c"), Lists());
        // The name and folder are those of the downloaded "a", but the hash and check sum differ
        // from the listed record: no download starts and null comes back.
        Assert.Null(ShellManager.DownloadBundle(new("a", "ui", "other", 1), attempts: 3));

        Objects[Folder + "config.json"] = Config(5, "a", "b", "d");
        // Configuration 5 drops "c" and brings in "d". "a" stays downloaded because Config gives
        // it the same hash and check sum as before.
        RemoteSettingsManager.ParseVersions("1.4.0 5");
        WaitUntil(() => ConfigManager.bundleVersions!.VersionOfFile == 5);
        Assert.Equal(("a", "b d", "b d"), Lists());

        // No call here asks for "b" and "d"; adding this component is what gets them fetched.
        new SceneObject("Tester").AddComponent<Tester>();
        WaitUntil(() => ShellManager.NotDownloaded.Count == 0);
        Assert.Contains(Host.Console, line => line.Text.StartsWith("Bundle Name: \"d\" is downloaded"));

        // An empty store answers 404 to everything, so after the restart both the list and the
        // state of the bundles must come from what was kept on this machine.
        Objects.Clear();
        Host.Restart();
        Start("1.4.0 5");
        Assert.Equal(("a b d", "", ""), Lists());

        static (string, string, string) Lists() =>
            (Names(ShellManager.Downloaded), Names(ShellManager.NotDownloaded), Names(ShellManager.New));
    }

    [Fact]
    public void A_new_configuration_keeps_moved_bundles_and_asks_for_changed_ones()
    {
        foreach (var path in (string[])["ui/moved", "ui/changed"]) Objects[Folder + path] = Zip("hello.txt", path);
        Objects[Folder + "config.json"] = Config(4, Bundle("moved", "ui", 1), Bundle("changed", "ui", 2));
        Start("1.4.0 4");
        WaitUntil(() => ShellManager.All.Count == 2);
        var moved = ShellManager.DownloadBundle(ShellManager.All[0], attempts: 1)!;
        WaitUntil(() => moved.isDone);
        // The failed first attempt leaves the download waiting for its second one, so that
        // configuration 5 arrives while it is still under way.
        Failures.Enqueue(500);
        var outdated = ShellManager.DownloadBundle(ShellManager.All[1], attempts: 2)!;
        WaitUntil(() => outdated.AttemptsPast == 1);

        // "moved" goes to another folder with its hash unchanged; "changed" keeps its folder but
        // goes from hash 2 to 3.
        Objects[Folder + "config.json"] = Config(5, Bundle("moved", "menu", 1), Bundle("changed", "ui", 3));
        RemoteSettingsManager.ParseVersions("1.4.0 5");
        WaitUntil(() => outdated.isDone);
        // The running download still ends with a bundle, yet it has the old hash 2, so "changed"
        // remains among those to be downloaded.
        Assert.True(outdated.result);
        Assert.Equal(("moved", "changed"), (Names(ShellManager.Downloaded), Names(ShellManager.NotDownloaded)));
        Assert.True(BundleCache.IsCached("moved", ShellManager.Downloaded[0].GetHash128()));

        static BundleVersion Bundle(string name, string subpath, uint hash) => new(name, subpath, new Hash128(hash, 1, 1, 1).ToString(), 0);
    }

    [Fact]
    public void A_configuration_that_could_lead_elsewhere_is_refused()
    {
        Objects["x"] = Zip("hello.txt", "a");
        // The untouched pair gives no message, so each message below is due to the one value that
        // was spoiled.
        Assert.Equal("", Check(_ => { }));
        Assert.StartsWith("\"../a\" Name must contain only", Check(bundle => bundle.Name = "../a"));
        Assert.Contains("must not contain '/' at start", Check(bundle => bundle.Subpath = "/ui"));
        Assert.Contains("length must be 32 symbols", Check(bundle => bundle.Hash = "abc"));
        Assert.Contains("is not correct", Check(bundle => bundle.CRC = 100_000_000));
        // This is the hash of the second record, so the two collide.
        Assert.Contains("has copy", Check(bundle => bundle.Hash = new Hash128(2, 2, 2, 2).ToString()));

        static string Check(Action<BundleVersion> spoil)
        {
            var first = Record("a", 1);
            var second = Record("b", 2);
            spoil(first);
            return new BundleVersions { VersionsInfo = [first, second] }.ErrorCheck();
        }

        static BundleVersion Record(string name, uint number) =>
            new(name, "ui", new Hash128(number, number, number, number).ToString(), 200_000_000 + number);
    }

    /// <summary>
    /// A missing list and a list without entries are different things: an object with no
    /// VersionsInfo is empty, while [] is a list that was really given.
    /// </summary>
    [Theory]
    [InlineData("{}", true)]
    [InlineData("""{ "VersionsInfo": [] }""", false)]
    public void Only_a_file_without_a_list_counts_as_empty(string text, bool isEmpty) =>
        Assert.Equal(isEmpty, RecordJson.Read<BundleVersions>(text)!.isEmpty);

    /// <summary>
    /// ErrorCheck reports more than Parse refuses. A check sum must be above 100,000,000, so the
    /// bound itself and 0 are reported, as is 200,000,000, which the second record has too. Parse
    /// still takes those files and returns null just for the name that leads out of its folder.
    /// </summary>
    [Theory]
    [InlineData("a", 100_000_001u, true, true)]
    [InlineData("a", 100_000_000u, false, true)]
    [InlineData("a", 0u, false, true)]
    [InlineData("a", 200_000_000u, false, true)]
    [InlineData("../a", 100_000_001u, false, false)]
    public void A_publisher_is_told_of_odd_entries_but_only_unsafe_names_refuse_the_file(string name, uint crc, bool sound, bool taken)
    {
        var file = new BundleVersions { VersionsInfo = [new(name, "ui", new('a', 32), crc), new("b", "ui", new('b', 32), 200_000_000)] };
        Assert.Equal((sound, taken), (file.ErrorCheck() == "", BundleVersions.Parse(RecordJson.Write(file)) != null));
    }

    /// <summary>
    /// The hash comes from the first letter, so names in one configuration need different first
    /// letters, and a bundle keeps its hash from one configuration to the next. Each zip must be in
    /// Objects beforehand, since the check sum is taken from its bytes.
    /// </summary>
    private byte[] Config(int version, params string[] names) => Config(version, [.. names.Select(name =>
        new BundleVersion(name, "ui", new Hash128(name[0], 1, 1, 1).ToString(), CheckSum(Objects[$"{Folder}ui/{name}"])))]);

    private static byte[] Config(int version, params BundleVersion[] bundles) =>
        Encoding.UTF8.GetBytes(RecordJson.Write(new BundleVersions { VersionOfFile = version, VersionsInfo = bundles }));

    /// <summary>A zip file states that of everything packed into it.</summary>
    private static uint CheckSum(byte[] bytes)
    {
        using var stream = new MemoryStream();
        // The archive writes its directory when it is disposed, so this block has to end before
        // the stream is read again; leaveOpen keeps the stream usable after that.
        using (var zip = new ZipArchive(stream, ZipArchiveMode.Create, leaveOpen: true))
        using (var entry = zip.CreateEntry("bytes").Open())
            entry.Write(bytes);
        return new ZipArchive(stream).Entries[0].Crc32;
    }
}

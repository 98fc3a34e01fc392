/*
 * Checks how AudioLoader learns bundle versions from a table in the store and how it loads, shares
 * and reloads the bundles themselves. StoreTest supplies the store: Objects maps a key to its
 * bytes and Asked records the keys that were requested. Announce publishes a table and a config
 * version, then starts the remote services; tests that need no table go straight to
 * GetAssetBundle. Loading goes on while the host steps, so results are awaited with WaitUntil
 * before they are checked.
 */
using System.Text;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;

namespace JollyDish.Tests.Remote;

public sealed class AudioLoaderTests : StoreTest
{
    private const string Folder = "app-files/release/jollydish/google/audio/";

    /// <summary>
    /// The table and the remote file are in place before the services start, and the loader is
    /// initialised before the config arrives. The method returns once the config is ready, which
    /// does not mean that the table has been read, so callers wait for its effect themselves. The
    /// leading byte order mark makes the loader cope with a table saved that way.
    /// </summary>
    private void Announce(int version, string table)
    {
        Objects[Folder + "versioncontrol.json"] = Encoding.UTF8.GetBytes("\ufeff" + table);
        RemoteFile.Write($$"""{ "vnk_al_configVersion": {{version}} }""");
        AudioLoader.Init();
        RemoteFile.StartServices();
        WaitUntil(() => RemoteConfig.IsInitialized);
    }

    /// <summary>
    /// The entries are pasted in as raw JSON, so the caller puts the commas between them.
    /// </summary>
    private static string Table(int version, string entries) => $$"""{"VersionOfFile":{{version}},"VersionsInfo":[{{entries}}]}""";
    private static string App(string version, string bundle, int number) =>
        $$"""{"AppVersion":"{{version}}","BundleVersions":[{"Name":"{{bundle}}","Version":{{number}}}]}""";

    [Fact]
    public void The_newest_lower_entry_that_lists_a_bundle_gives_its_version()
    {
        AppSettings.instance.appInfo.bundleVersion = "2.3.1.0";
        Announce(2, Table(2, $"{App("3.0", "en", 5)},{App("1.0", "en", 3)},{App("2.0", "ru", 4)},{App("2.3.1", "fr", 6)}"));
        WaitUntil(() => AudioLoader.GetBundleVersion("en") == 3);
        Assert.Equal((3, 4, 6, -1),
            (AudioLoader.GetBundleVersion("en"), AudioLoader.GetBundleVersion("ru"), AudioLoader.GetBundleVersion("fr"),
                AudioLoader.GetBundleVersion("de")));
        Assert.Null(AudioLoader.GetAssetBundle("de"));

        // The services are not started again after the restart, so the 3 can only come from what
        // the loader kept locally.
        Host.Restart();
        AudioLoader.Init();
        Assert.Equal(3, AudioLoader.GetBundleVersion("en"));
    }

    [Fact]
    public void A_table_with_odd_entries_is_taken()
    {
        AppSettings.instance.appInfo.bundleVersion = "2.3.1.0";
        // Two entries share the app version 0.9, and the first of them wins with 3. The entry 2.0
        // has no bundle list and is passed over instead of spoiling the table.
        Announce(2, Table(2, $$"""{{App("0.9", "en", 3)}},{{App("0.9", "en", 4)}},{"AppVersion":"2.0"}"""));
        WaitUntil(() => AudioLoader.GetBundleVersion("en") == 3);
    }

    /// <summary>
    /// In turn: no list of entries, an app version that is no number, a bundle name that leads out
    /// of the folder, a table version of 0 where 2 was announced, and a text that is not JSON.
    /// </summary>
    [Theory]
    [InlineData("""{"VersionOfFile":2}""")]
    [InlineData("""{"VersionOfFile":2,"VersionsInfo":[{"AppVersion":"one","BundleVersions":[{"Name":"en","Version":7}]}]}""")]
    [InlineData("""{"VersionOfFile":2,"VersionsInfo":[{"AppVersion":"1.0","BundleVersions":[{"Name":"../x","Version":7}]}]}""")]
    [InlineData("""{"VersionOfFile":0,"VersionsInfo":[{"AppVersion":"1.0","BundleVersions":[{"Name":"en","Version":7}]}]}""")]
    [InlineData("<html>")]
    public void An_unsound_table_changes_nothing(string table)
    {
        Announce(2, table);
        // Waiting for the request first and then stepping on gives the table time to arrive and be
        // refused; checked at once, the test would pass before anything had happened.
        WaitUntil(() => !Asked.IsEmpty);
        Host.Step(20);
        Assert.Equal((1, false), (AudioLoader.GetBundleVersion("en"), LocalPrefs.HasKey("_AL_VERSION")));
    }

    [Fact]
    public void A_bundle_is_downloaded_once_and_again_after_it_was_unloaded()
    {
        // The key is the bundle name, an underscore and the version, which is 1 as long as no
        // table has been taken.
        Objects[Folder + "en_1"] = Zip("sounds/en/hello.txt", "hello");
        var first = AudioLoader.GetAssetBundle("en", attempts: 3)!;
        // A request made while the first is still running gets the same loader, so the two share
        // one download.
        Assert.Same(first, AudioLoader.GetAssetBundle("en"));
        WaitUntil(() => first.isDone);
        Assert.Same(first.result, AudioLoader.GetAssetBundle("en")!.result);
        Assert.Equal("en", first.result!.Name);

        // Unloading makes the finished loader useless, so the next request must return a working
        // bundle again. Asked still holds a single key afterwards: the second load did not go to
        // the store.
        first.result!.Unload(withAssets: true);
        var second = AudioLoader.GetAssetBundle("en")!;
        WaitUntil(() => second.isDone);
        Assert.True(second.result);
        Assert.Equal(Folder + "en_1", Assert.Single(Asked));
    }

    [Fact]
    public void Being_offline_once_does_not_silence_the_voices_for_good()
    {
        Objects[Folder + "en_1"] = Zip("sounds/en/hello.txt", "hello");
        Network.Setting = Reach.None;
        var failed = AudioLoader.GetAssetBundle("en")!;
        WaitUntil(() => failed.isDone);
        Assert.False(failed.result);
        Network.Setting = Reach.Local;
        var second = AudioLoader.GetAssetBundle("en")!;
        WaitUntil(() => second.isDone);
        Assert.True(second.result);
    }

    [Fact]
    public void A_download_that_was_stopped_begins_anew_at_the_next_request()
    {
        Objects[Folder + "en_1"] = Zip("sounds/en/hello.txt", "hello");
        var stopped = AudioLoader.GetAssetBundle("en")!;
        // The stopped loader will not finish, so handing it out again would leave the caller
        // waiting for ever.
        stopped.StopAndDispose();
        var second = AudioLoader.GetAssetBundle("en")!;
        Assert.NotSame(stopped, second);
        WaitUntil(() => second.isDone);
        Assert.True(second.result);
    }

    [Fact]
    public void A_bundle_that_was_missing_is_asked_for_again_when_the_store_has_moved()
    {
        var missing = AudioLoader.GetAssetBundle("en")!;
        WaitUntil(() => missing.isDone);
        // A finished failure is handed out again while the store is unchanged. Only the new
        // account value in the remote config makes the loader ask once more.
        Assert.Same(missing, AudioLoader.GetAssetBundle("en"));

        Objects[Folder + "en_1"] = Zip("sounds/en/hello.txt", "hello");
        RemoteFile.Write("""{ "vnk_ss_ovhAcc": "eu" }""");
        RemoteFile.StartServices();
        WaitUntil(() => RemoteConfig.IsInitialized);
        var found = AudioLoader.GetAssetBundle("en")!;
        WaitUntil(() => found.isDone);
        Assert.True(found.result);
    }
}

/*
 * Tests how FileLoader fetches texts, JSON, bundles and sounds, and the helpers for tokens,
 * signatures and records around it. Small helpers start a request with a callback and step the
 * game until the callback has stored a response, so a test reads like a plain call. The store is
 * the local server of StoreTest, or a folder when the endpoint is empty. Download does the same
 * for DownloadingProgress and also counts its events, which makes the rules of repeating visible.
 */
using System.Net;
using Kelvo.Engine;
using Kelvo.Sounds;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Remote;
using static Kelvo.ToolKit.Remote.FileLoader;

namespace JollyDish.Tests.Remote;

public sealed class StorageTests : StoreTest
{
    private sealed class Record { public int number; }

    /// <summary>
    /// The response must not come inside the call itself, not even where the failure is known at
    /// once, as without a network; hence the check for null before waiting.
    /// </summary>
    private RestResponse Text(string path)
    {
        RestResponse? response = null;
        GetTextBlob(LoadSet.Default, r => response = r, path);
        Assert.Null(response);
        WaitUntil(() => response != null);
        return response!;
    }

    private IRestResponse<T> Json<T>(string path) where T : class
    {
        IRestResponse<T>? response = null;
        GetJsonBlob<T>(LoadSet.Default, r => response = r, path);
        WaitUntil(() => response != null);
        return response!;
    }

    [Fact]
    public void Every_outcome_comes_as_a_response()
    {
        // The server looks objects up by the escaped path of the address, so the key has %20 where
        // the caller writes a space.
        Objects["app-config/a%20b.json"] = """{"number":5}"""u8.ToArray();
        Objects["empty"] = [];
        // These three bytes are the UTF-8 byte order mark. They decode to no text, so the body
        // counts as empty although it has a length.
        Objects["mark"] = [0xEF, 0xBB, 0xBF];
        Objects["bad"] = "<html>"u8.ToArray();
        Assert.Equal("""{"number":5}""", Text("app-config/a b.json").Content);
        Assert.Equal(5, Json<Record>("app-config/a b.json").Data!.number);

        // An empty body is an error even though the status stays OK, so callers have to look at
        // IsError and not at the status alone.
        Assert.Equal((true, "Response has empty body", HttpStatusCode.OK), Outcome(Text("empty")));
        Assert.Equal((true, "Response has empty body", HttpStatusCode.OK), Outcome(Text("mark")));
        Assert.Equal((true, "Response failed with status: NotFound", HttpStatusCode.NotFound), Outcome(Text("none")));
        Assert.StartsWith("Failed to parse object of type: Record", Json<Record>("bad").ErrorMessage);
        // Status 0 is none that a server sends: a path that climbs out with ".." ends like a
        // request without a network, with no answer from the store.
        Assert.Equal((HttpStatusCode)0, Text("app-config/../../secret").StatusCode);
        Network.Setting = Reach.None;
        Assert.Equal((HttpStatusCode)0, Text("empty").StatusCode);

        static (bool, string?, HttpStatusCode) Outcome(RestResponse r) => (r.IsError, r.ErrorMessage, r.StatusCode);
    }

    [Fact]
    public void The_token_goes_to_the_store_and_nowhere_else()
    {
        Objects["a"] = "a"u8.ToArray();
        Text("a");
        Assert.Null(LastToken);
        AppConfig.ObjectStore.token = "secret";
        Assert.Equal(new("X-Auth-Token", "secret"),
            Assert.Single(Auth.GetAuthorizedStorageRequest(StorageServiceClient.Create(), "a").Request.Headers));
        // The token is still set, but for a plain http address on another host the request gets no
        // header at all.
        AppConfig.ObjectStore.endpoint = "http://example.com/v1/";
        Assert.Empty(Auth.GetAuthorizedStorageRequest(StorageServiceClient.Create(), "a").Request.Headers);
        // The local address has to be back before the next request, or the server could not record
        // the token in LastToken.
        AppConfig.ObjectStore.endpoint = Address;
        RemoteFile.Write("""{ "vnk_ss_ovhUseToken": true, "vnk_ss_ovhToken": "secret from afar" }""");
        RemoteFile.StartServices();
        // The services need some frames to take over the remote values before a request is made
        // with them.
        Host.Step(3);
        Text("a");
        Assert.Equal("secret from afar", LastToken);
        // Both tokens contain "secret", so this finds either of them in the saved settings, and
        // the next line finds them in the console.
        Assert.DoesNotContain(Settings.Keys, key => Settings.GetText(key).Contains("secret"));
        Assert.DoesNotContain(Host.Console, line => line.Text.Contains("secret"));
    }

    /// <summary>
    /// The second folder name is full of characters with a meaning in addresses. If the path were
    /// unescaped on the way, "%41" would become "A"; if it were not escaped, "#" or "?" would cut
    /// it off. Either way the file would not be found.
    /// </summary>
    [Theory]
    [InlineData("game")]
    [InlineData("100% Spaß #1 %41 ünï?x=1&y")]
    public void Without_an_address_a_folder_is_the_store(string gameFolder)
    {
        Author($"{gameFolder}/streaming/object-store/app-files/info.json", """{"number":5}""");
        Author($"{gameFolder}/streaming/object-store/app-files/en_1/sounds/hello.txt", "hello");
        Assets.Folder = Path.Combine(Folders.Persistent, gameFolder);
        AppConfig.ObjectStore.endpoint = "";

        Assert.Equal(5, Json<Record>("app-files/info.json").Data!.number);
        // A file missing from the folder gives the same status as an object missing from the
        // store, so callers need not know which of the two they use.
        Assert.Equal(HttpStatusCode.NotFound, Text("app-files/none.json").StatusCode);
        IRestResponse<Bundle>? bundle = null;
        // Slashes at the ends and doubled ones are dropped, and the folder itself serves as the
        // bundle: "hello" is found without its subfolder or extension.
        GetAssetBundle(LoadSet.CROSS_PROMO, r => bundle = r, "/app-files//en_1/");
        WaitUntil(() => bundle != null);
        Assert.Equal("hello", bundle!.Data!.Load<TextAsset>("hello")!.Text);
    }

    [Fact]
    public void Bundles_in_two_folders_may_have_the_same_name_and_version()
    {
        Objects["forest/level"] = Zip("text.txt", "trees");
        Objects["sea/level"] = Zip("text.txt", "fish");
        // Name and version are the same for both, so the folder must be part of what a cached
        // bundle is known by; otherwise the second load would return "trees".
        Assert.Equal("trees", Level("forest/level"));
        Assert.Equal("fish", Level("sea/level"));
        Assert.Equal("fish", Level("/sea//level"));
        // The third load wrote the same path with extra slashes and caused no request, so it was
        // served from the cache.
        Assert.Equal(["forest/level", "sea/level"], Asked);

        string? Level(string path)
        {
            IRestResponse<Bundle>? bundle = null;
            GetAssetBundle(LoadSet.Default, r => bundle = r, path, version: 1, crc: 0);
            WaitUntil(() => bundle != null);
            return bundle!.Data!.Load<TextAsset>("text")!.Text;
        }
    }

    [Fact]
    public void The_store_may_hold_sounds_as_wave_files()
    {
        var file = Path.Combine(Folders.Persistent, "beep.wav");
        // 24000 samples at 48000 a second make the 0.5 seconds expected below.
        WaveFile.Write(file, new float[24000], rate: 48000);
        var wave = File.ReadAllBytes(file);
        Objects["beep.wav"] = wave;
        // The header of a wave file takes at least 44 bytes, so the first 30 hold no sample and
        // the answer must be an error instead of a silent clip.
        Objects["damaged.wav"] = wave[..30];
        var sound = Sound("beep.wav").Data!;
        Assert.Equal(("beep", 0.5f, 1, 48000), (sound.Name, sound.Length, sound.Channels, sound.Rate));
        Assert.True(Sound("damaged.wav").IsError);
    }

    private IRestResponse<AudioClip> Sound(string path)
    {
        IRestResponse<AudioClip>? response = null;
        GetAudioBlob(LoadSet.Default, r => response = r, path);
        WaitUntil(() => response != null);
        return response!;
    }

    private DownloadingProgress Download(int attempts, float delay = 0.1f)
    {
        // Request is passed twice: its result is the first attempt, and the method itself makes a
        // fresh request for each repetition.
        var progress = new DownloadingProgress(Request(), new BundleVersion("b", null, new Hash128(1, 1, 1, 1).ToString(), 0), Request,
            attempts, delay);
        var ends = 0;
        var retries = 0;
        progress.OnComplited += _ => ends++;
        progress.OnRetry += _ => retries++;
        WaitUntil(() => progress.isDone);
        // Thirty more frames give a surplus end or retry the time to show up in the counts.
        Host.Step(30);
        // There is one end whatever the outcome, and one retry fewer than attempts: four attempts
        // mean three retries.
        Assert.Equal((1, progress.AttemptsPast - 1), (ends, retries));
        return progress;

        static RestRequest Request() => GetAssetBundleRequest(LoadSet.AUDIO_LOADER, "b_1", new(1, 1, 1, 1));
    }

    [Fact]
    public void Downloads_are_repeated_until_the_bundle_is_there()
    {
        Objects["b_1"] = Zip("sounds/hello.txt", "hello");
        // Even 204, which reports success, is repeated because it brings no bundle. Three such
        // answers and then the object make four attempts.
        foreach (var status in (int[])[500, 503, 204]) Failures.Enqueue(status);
        var progress = Download(attempts: 5);
        Assert.Equal((4, HttpStatusCode.OK, 100, false),
            (progress.AttemptsPast, progress.responseCode, progress.ConnectionQuality, progress.isLoadedFromCache));
        Assert.Equal("hello", progress.result!.Load<TextAsset>("hello")!.Text);

        // With the store empty and a single attempt, the bundle can only come from the cache; the
        // response code is OK all the same.
        Objects.Clear();
        progress = Download(attempts: 1);
        Assert.True(progress.isLoadedFromCache);
        Assert.Equal(HttpStatusCode.OK, progress.responseCode);
    }

    [Fact]
    public void Downloads_end_when_repeating_is_useless_or_used_up()
    {
        // 404 ends the download after the first of 120 attempts and sets the remaining ones to 0.
        // Waiting would not help, and with a delay of 5 it would take long.
        var missing = Download(attempts: 120, delay: 5);
        Assert.Equal((1, 0, HttpStatusCode.NotFound), (missing.AttemptsPast, missing.Attempts, missing.responseCode));
        Objects["b_1"] = "no zip"u8.ToArray();
        // A body that is no zip may be a broken transfer, so both attempts are used before the
        // result stays null. The pattern names the download within the tuple, so that its second
        // part can read the same one.
        Assert.Equal((2, null), (Download(attempts: 2) is var rubbish ? rubbish.AttemptsPast : 0, rubbish.result));
        Network.Setting = Reach.None;
        Assert.Equal((3, 0), (Download(attempts: 3) is var offline ? offline.AttemptsPast : 0, offline.ConnectionQuality));
    }

    private sealed class Row
    {
        public string id = "", createdAt = "2026-01-02T03:04:05.000Z",
        version = "A+/="; public bool deleted; public int number = 5;
    }

    [Fact]
    public void Addresses_signatures_and_rows_have_the_form_that_services_want()
    {
        Assert.Equal(("https://a.org/v1", "a.org", "elsewhere"),
            (RestClient.HttpsUri("HTTP://a.org/v1//"), RestClient.DomainName("https://www.a.org/v1"), RestClient.DomainName("elsewhere")));
        Assert.Equal("97yD9DBThCSxMpjmqm+xQ+9NWaFJRhdZl0edvC0aPNg=",
            SignatureHelper.Sign("key"u8.ToArray(), "The quick brown fox jumps over the lazy dog"));
        // Of the five fields only number is left: id, createdAt, version and deleted are dropped
        // by name, whether or not they hold a value.
        Assert.Equal("""{"number":5}""", JsonHelper.ToJsonExcludingSystemProperties(new Row()));
    }

    [Fact]
    public void A_malformed_list_is_none()
    {
        Assert.Equal([1, 2], JsonHelper.FromJsonArray<int>("[1,2]")!);
        // A list that breaks off gives null, not an exception and not the part that could be read.
        Assert.Null(JsonHelper.FromJsonArray<int>("[1,"));
    }

    [Fact]
    public void A_file_of_the_game_is_found_by_its_path_and_extension()
    {
        Author("levels/first.xml", "<level/>");
        Assert.Equal("<level/>", XmlHelper.LoadAsset("levels/first", ".xml"));
    }

    [Fact]
    public void Bundle_records_equal_by_their_content()
    {
        // A missing second part equals an empty one, while the order of the two parts matters. For
        // BundleVersion a different check sum alone makes two records unequal, and a round trip
        // through JSON keeps them equal.
        Assert.Equal(new BundleInfo("en", null), new BundleInfo("en", ""));
        Assert.NotEqual(new BundleInfo("a", "b"), new BundleInfo("b", "a"));
        Assert.NotEqual(new BundleVersion("a", "", "", 1), new BundleVersion("a", "", "", 2));
        Assert.Equal(new BundleVersion("a", "b", "c", 1),
            RecordJson.Read<BundleVersion>(RecordJson.Write(new BundleVersion("a", "b", "c", 1))));
    }
}

/*
 * Checks bundles of assets, which are read from a folder or from the bytes of a zip, and the cache
 * that keeps downloaded ones. Zip builds archives in memory, so most tests need no file on disk.
 * The tests load assets from a bundle and compare them with the game's own, then feed it damaged
 * or hostile content and count the errors in Host.Console. The cache test moves Host.Clock forward
 * to see versions expire.
 */
using System.IO.Compression;
using System.Text;

namespace Kelvo.Engine.Tests;

public sealed class BundleTests : HeadlessTest
{
    /// <summary>
    /// Puts the cache below the test's persistent folder, so that the search for zip files there
    /// finds whatever a test stores.
    /// </summary>
    public BundleTests() => BundleCache.Folder = Path.Combine(Folders.Persistent, "cache");

    private static byte[] Zip(params (string name, string text)[] entries)
    {
        using var memory = new MemoryStream();
        // The archive writes its table of contents only when it is disposed, so this block has to
        // end before the bytes are taken. Each entry is closed in turn, since a zip being created
        // allows just one open entry.
        using (var zip = new ZipArchive(memory, ZipArchiveMode.Create, leaveOpen: true))
            foreach (var (name, text) in entries)
                using (var stream = zip.CreateEntry(name).Open()) stream.Write(Encoding.UTF8.GetBytes(text));
        return memory.ToArray();
    }

    [Fact]
    public void Names_are_those_that_code_asks_for()
    {
        Author("streaming/AssetBundles/Food/Sounds/EN/R_011.ogg", "");
        Author("streaming/AssetBundles/Food/Prefabs/CARROT.yaml", "{}");
        var bundle = Bundle.Load(Path.Combine(Folders.Streaming, "AssetBundles/Food"))!;
        // The names are in lower case, begin with "assets/", and have other extensions than the
        // files: .yaml became .prefab and .ogg became .wav.
        Assert.Equal(["assets/prefabs/carrot.prefab", "assets/sounds/en/r_011.wav"], bundle.AssetNames);
        Assert.Equal("CARROT", bundle.Load<SceneObject>("assets/prefabs/carrot.prefab")!.Name);
        // The short name and the full one lead to the same object.
        Assert.Same(bundle.Load<SceneObject>("Carrot"), bundle.Load<SceneObject>("assets/prefabs/carrot.prefab"));
        Assert.Null(bundle.Load<SceneObject>("Potato"));
        Assert.Equal("Food", Assert.Single(Bundle.Loaded).Name);
    }

    [Fact]
    public void Its_files_see_its_own_first_and_then_the_game()
    {
        Author("resources/Leaf.yaml", "tag: game");
        Author("resources/Stone.yaml", "tag: game");
        var bundle = Bundle.FromBytes(
            Zip(("Leaf.yaml", "tag: bundle"), ("Tree.yaml", "children: [{ template: Leaf }, { template: Stone }]")), "wood")!;
        var tree = bundle.Load<SceneObject>("Tree")!;
        // Both files have a Leaf, and the bundle's wins. Stone is only in the game and is found
        // there.
        Assert.Equal(["bundle", "game"], tree.Transform.Children.Select(c => c.SceneObject.Tag));

        bundle.Unload(withAssets: true);
        // A destroyed object counts as false, although the variable still refers to it.
        Assert.False(tree);
        Assert.Empty(Bundle.Loaded);
        Assert.Null(bundle.Load<SceneObject>("Tree"));
    }

    [Fact]
    public void Code_can_go_through_the_loaded_bundles_while_others_are_loaded()
    {
        Bundle.FromBytes(Zip(("A.yaml", "{}")), "first");
        // The loop adds to what it goes through. It must run once, over the bundles loaded at its
        // start; a live list would fail or go on to "after after first".
        foreach (var bundle in Bundle.Loaded) Bundle.FromBytes(Zip(("A.yaml", "{}")), $"after {bundle.Name}");
        Assert.Equal(["first", "after first"], Bundle.Loaded.Select(bundle => bundle.Name));
    }

    [Fact]
    public void Its_pictures_are_its_own()
    {
        const string svg =
            "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 30 20'><g id='LEAF'><rect width='8' height='4'/></g></svg>";
        var bundle = Bundle.FromBytes(Zip(("Pictures/Tree.svg", svg),
            ("Tree.yaml", "{ with: { Picture: { file: Pictures/Tree } }, children: [{ name: Leaf, with: { Picture: { part: LEAF } } }] }")),
            "wood")!;
        var tree = SceneObject.Clone(bundle.Load<SceneObject>("Tree")!);
        Assert.Empty(Host.Console);
        Assert.Equal(new Vector2(30, 20), tree.GetComponent<Picture>()!.Size);
        // The leaf's middle is at (4, 2) and the picture's at (15, 10), counted from the top left.
        // The difference is (-11, -8), and since y points up in the engine it becomes (-11, 8).
        Assert.Equal(new Vector3(-11, 8, 0), tree.Transform.Find("Leaf")!.LocalPosition);
    }

    [Theory]
    [InlineData("missing")]
    [InlineData("folder")]
    public void What_cannot_be_read_is_one_error_and_no_bundle(string name)
    {
        // A folder with the name of a zip file: something is there, but it cannot be opened as a
        // file.
        Directory.CreateDirectory(Path.Combine(Folders.Persistent, "folder.zip"));
        Assert.Null(Bundle.Load(Path.Combine(Folders.Persistent, name)));
        Assert.Contains(name, Assert.Single(Host.Console).Text);
    }

    [Fact]
    public void Rubbish_is_an_error_that_names_the_file()
    {
        var good = Zip(("A.yaml", "{}"), ("B.yaml", new string('x', 5000)));
        // The fixed seed makes the same damage in each run, so a failure can be repeated.
        var random = new Random(5);
        for (var i = 0; i < 200; i++)
        {
            var bytes = good.ToArray();
            // Every fourth archive is cut short, possibly to nothing; the others get up to six
            // changed bytes.
            if (i % 4 == 0) bytes = bytes[..random.Next(bytes.Length)];
            else for (var n = 0; n < 6; n++) bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            if (Bundle.FromBytes(bytes, "rubbish") is not { } bundle) continue;
            // Damage inside an entry may show only when the entry is read, so everything is
            // loaded. An exception that got out here would fail the test.
            _ = bundle.LoadAll<EngineObject>();
            bundle.Unload(true);
        }
        Assert.NotEmpty(Host.Console);
        Assert.All(Host.Console, line => Assert.StartsWith("rubbish", line.Text));
    }

    /// <summary>
    /// The archive itself opens in each case; the fault lies in one entry, which gives no asset. A
    /// real .NET type is refused like an unknown name because it is no DataAsset.
    /// </summary>
    [Theory]
    [InlineData("../../evil.yaml", "{}", "leads out of the bundle")]
    [InlineData("A.data.yaml", "type: System.Diagnostics.Process", "A.data.yaml:1: there is no DataAsset \"System.Diagnostics.Process\"")]
    [InlineData("A.data.yaml", "- - - : [", "A.data.yaml")]
    [InlineData("A.yaml", "a: &x [*x]", "anchors and aliases")]
    [InlineData("A.yaml", "colours:\n  - #ff0000", "A.yaml:2: # begins a comment; put the colour #ff0000 in quotation marks")]
    [InlineData("A.svg", "<svg", "A.svg")]
    [InlineData("A.yaml", "\u0001\u0002", "A.yaml")]
    public void A_bad_file_in_a_bundle_is_one_error(string name, string text, string message)
    {
        var bundle = Bundle.FromBytes(Zip((name, text)), "bad")!;
        Assert.Empty(bundle.LoadAll<EngineObject>());
        // The same line may come more than once, but there may be only one distinct text.
        Assert.Contains(message, Assert.Single(Host.Console.Select(line => line.Text).Distinct()));
    }

    /// <summary>
    /// The first text nests 100,000 levels deep, the others are about 2.4 million characters long.
    /// A reader that recursed without a limit would overflow the stack, which .NET code cannot
    /// catch.
    /// </summary>
    [Theory]
    [InlineData("[", 100_000)]
    [InlineData("- a\n", 600_000)]
    [InlineData("\"#aaaaaa\" : ", 200_000)]
    public void An_endless_text_is_one_error_and_soon(string piece, int times)
    {
        var bundle = Bundle.FromBytes(Zip(("A.yaml", string.Concat(Enumerable.Repeat(piece, times)))), "deep")!;
        Assert.Null(bundle.Load<SceneObject>("A"));
        Assert.Single(Host.Console);
    }

    [Fact]
    public void The_cache_keeps_versions_until_they_expire()
    {
        var one = new Hash128(1, 1, 1, 1);
        var two = Hash128.Parse("000102030405060708090a0b0c0d0e0f");
        var zip = Zip(("A.txt", "a"));
        Assert.Equal("voice_en", BundleCache.NameOf("https://store.example/sounds/voice_en.zip?x=1"));
        // Three bytes that are no zip give null, and nothing is kept for them.
        Assert.Null(BundleCache.Store("../en", one, [1, 2, 3]));
        Assert.NotNull(BundleCache.Store("../en", one, zip));
        Assert.NotNull(BundleCache.Store("../en", two, zip));
        // The checksum does not match, so the call gives null, but the copy stored a line earlier
        // stays, as the list of versions shows.
        Assert.Null(BundleCache.Store("../en", two, zip, crc: 5));

        Assert.Equal([one, two], BundleCache.Versions("../en"));
        Assert.Equal("a", BundleCache.Load("../en", two)!.Load<TextAsset>("a")!.Text);
        // The name contains "..", yet its files must stay inside the cache folder.
        Assert.All(Directory.GetFiles(Folders.Persistent, "*.zip", SearchOption.AllDirectories), f =>
            Assert.StartsWith(BundleCache.Folder, f));

        Host.Clock.Advance(6 * 24 * 3600);
        // Loading counts as use. After three more days the first version was last used 3 days ago
        // and the second 9, so only the second expires.
        BundleCache.Load("../en", one);
        Host.Clock.Advance(3 * 24 * 3600);
        BundleCache.RemoveExpired();
        Assert.Equal([one], BundleCache.Versions("../en"));
        Host.Clock.UtcNow = DateTime.UtcNow.AddDays(30);
        BundleCache.Refuse("../en", one);
        BundleCache.RemoveExpired();
        // The refusal outlasts the clean-up and ends by itself within the next 8 days.
        Assert.True(BundleCache.IsRefused("../en", one));
        Host.Clock.Advance(8 * 24 * 3600);
        Assert.False(BundleCache.IsRefused("../en", one));
        BundleCache.Clear("../en");
        Assert.False(BundleCache.IsCached("../en", one));

        var file = Path.Combine(Folders.Persistent, "no folder");
        File.WriteAllText(file, "");
        // The cache folder is now a file, so nothing can be written below it. Store must still
        // give the bundle.
        BundleCache.Folder = file;
        Assert.NotNull(BundleCache.Store("en", one, zip));
    }
}

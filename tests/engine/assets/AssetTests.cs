/*
 * Checks how assets are loaded from files that the tests write themselves: texts, data assets,
 * materials, meshes, graphs and pictures. A test writes its files with Author, asks Assets for
 * them by a path without extension, and then looks at the result and at Host.Console, where faults
 * are told. The nested types serve as the types that the files name, as in "type: Shelf". Loading
 * one path twice is expected to give one object, which is why many checks use Same and not Equal.
 */
namespace Kelvo.Engine.Tests;

public sealed class AssetTests : HeadlessTest
{
    public sealed class Shelf : DataAsset
    {
        public int Height = 2;
        public Shelf? Next;
        public SceneObject? Jar;
        public Dictionary<Shelf, string> Labels = [];
        public Price Price = new();
    }

    public sealed class Price : IStoreHooks
    {
        public int Coins;
        /// <summary>
        /// Holds what Coins was when the hook ran. A hook that ran before the file's values were
        /// set would leave 0 here, while Coins itself would look right afterwards.
        /// </summary>
        internal int CoinsWhenLoaded;
        void IStoreHooks.BeforeStoring() { }
        void IStoreHooks.AfterLoading() => CoinsWhenLoaded = Coins;
    }

    [Fact]
    public void Paths_ignore_case_and_give_the_same_object()
    {
        Author("resources/Words/EN/B.txt", "bee");
        Author("resources/words/en/a.txt", "ant");
        // Differs from the text above only in its extension, and LoadAll still gives a single "a".
        Author("resources/words/en/a.json", "{}");

        Assert.Same(Assets.Load<TextAsset>("words/en/b"), Assets.Load<TextAsset>("Words/En/B"));
        Assert.Null(Assets.Load<Material>("words/en/b"));
        // Worked out, this path would lead to a file that exists, but a path with ".." in it gives
        // null.
        Assert.Null(Assets.Load<TextAsset>("words/../words/en/b"));
        Assert.Equal(["a", "B"], Assets.LoadAll<TextAsset>("words/en").Select(t => t.Name));
    }

    [Fact]
    public void Data_assets_may_refer_to_each_other()
    {
        Author("resources/Top.data.yaml", "type: Shelf\nheight: 5\nnext: Low");
        // Top and Low refer to each other, and Low is also a key of its own labels, so a reference
        // has to work while the asset it points to is still unfinished. The keys are written as
        // names and become the Shelf objects themselves.
        Author("resources/Low.data.yaml", "type: Shelf\nnext: Top\njar: Jar\nlabels: { Top: jam, Low: flour }");
        Author("resources/Jar.yaml", "{}");

        var top = Assets.Load<Shelf>("Top")!;

        Assert.Empty(Host.Console);
        // The file of Low gives no height, so Low keeps the 2 of the field's initialiser.
        Assert.Equal(("Top", 5, "Low", 2), (top.Name, top.Height, top.Next!.Name, top.Next.Height));
        Assert.Same(top, top.Next.Next);
        Assert.Same(Assets.Load<SceneObject>("jar"), top.Next.Jar);
        Assert.Equal("jam", top.Next.Labels[top]);
        Assert.Equal(2, DataAsset.LoadOrNew<Shelf>("Missing").Height);
        // A missing asset is made once and then remembered under its path, again whatever the
        // case.
        Assert.Same(DataAsset.LoadOrNew<Shelf>("Missing"), DataAsset.LoadOrNew<Shelf>("missing"));
    }

    [Fact]
    public void A_record_of_a_data_asset_hears_that_it_is_loaded()
    {
        Author("resources/Sale.data.yaml", "type: Shelf\nprice: { coins: 3 }");
        Assert.Equal(3, Assets.Load<Shelf>("Sale")!.Price.CoinsWhenLoaded);
    }

    public sealed class Bell : IStoreHooks
    {
        internal static int Rung;
        public int Tone;
        void IStoreHooks.BeforeStoring() { }
        void IStoreHooks.AfterLoading() => Rung++;
    }

    public sealed class Tower : DataAsset
    {
        /// <summary>
        /// The getter gives a new Bell on each call and the setter throws, so a Bell read from the
        /// file cannot be put in place.
        /// </summary>
        [Authored] public Bell Bell { get => new(); set => throw new ArgumentException("the tower is full"); }
    }

    [Fact]
    public void A_record_that_does_not_fit_hears_nothing()
    {
        // The counter is static and would carry over from earlier loads.
        Bell.Rung = 0;
        Author("resources/Tower.data.yaml", "type: Tower\nbell: { tone: 3 }");
        Assets.Load<Tower>("Tower");
        Assert.Contains("the tower is full", Assert.Single(Host.Console).Text);
        // A hook called as soon as the Bell was filled, before the setter had taken it, would make
        // this 1.
        Assert.Equal(0, Bell.Rung);
    }

    public sealed class Sell : MachineAction
    {
        public Price price = new();
    }

    [Fact]
    public void A_record_of_an_action_hears_that_it_is_loaded()
    {
        Author("resources/Shop.graph.yaml", "states: { Open: { do: [ Sell: { price: { coins: 3 } } ] } }");
        var machine = new SceneObject("Shop").AddComponent<StateMachine>(m => m.Graph = Assets.Load<Graph>("Shop"));
        Host.Step();
        Assert.Equal(3, machine.AllActions.OfType<Sell>().Single().price.CoinsWhenLoaded);
    }

    [Fact]
    public void Many_threads_read_a_file_once()
    {
        // Steps of 7 through 20 files make one ring of them all: 0, 7, 14, 1, 8 and so on. Threads
        // that start at different files therefore wait for or meet each other's half-loaded
        // assets.
        for (var i = 0; i < 20; i++) Author($"resources/{i}.data.yaml", $"type: Shelf\nnext: {(i + 7) % 20}");
        var loaded = new Shelf[200];
        Parallel.For(0, 200, i => loaded[i] = Assets.Load<Shelf>($"{i % 20}")!);
        Assert.Empty(Host.Console);
        // The first 20 entries are one load of each file; the other 180 must be the same objects.
        for (var i = 0; i < 200; i++) Assert.Same(loaded[i % 20], loaded[i]);
        Assert.All(loaded, s => Assert.NotNull(s.Next));
    }

    [Fact]
    public void Materials_and_meshes()
    {
        Author("resources/Red.material.yaml", "shader: SVG/Color\nqueue: 3000\nvalues: { _Color: \"#ff0000\", _Alpha: 0.5 }");
        // The misspelt value stands on the third line, which the message has to name. The material
        // is still loaded.
        Author("resources/Bad.material.yaml", "shader: SVG/Color\nvalues:\n  _Colour: 1");
        Author("resources/Box.mesh.yaml", "quad: [4, 2]");
        Author("resources/Triangle.mesh.yaml", "vertices: [[0, 0], [0, 2], [1, 0]]\ntriangles: [0, 1, 2]");

        var red = Assets.Load<Material>("Red")!;
        Assert.Equal((Color.Red, 0.5f, 3000, "Red"), (red.Color, red.GetFloat("_Alpha"), red.Queue, red.Name));
        Assert.Equal(new Vector3(4, 2, 0), Assets.Load<Mesh>("Box")!.Bounds.Size);
        // The corners span 0 to 1 across and 0 to 2 upwards, hence a size of 1 by 2.
        Assert.Equal(new Vector3(1, 2, 0), Assets.Load<Mesh>("Triangle")!.Bounds.Size);
        Assert.NotNull(Assets.Load<Material>("Bad"));
        Assert.Contains("Bad.material.yaml:3: the shader \"SVG/Color\" has no \"_Colour\"", Assert.Single(Host.Console).Text);
    }

    [Fact]
    public void A_picture_that_a_material_tiles_is_repeated()
    {
        Author("resources/Tile.svg", "<svg width=\"8\" height=\"8\"><rect width=\"8\" height=\"8\"/></svg>");
        Author("resources/Wall.material.yaml", "shader: Unlit/TintedTextureShader\nvalues: { _MainTex: { texture: Tile, scale: [3, 2] } }");
        var wall = Assets.Load<Material>("Wall")!;
        Assert.Equal((new Vector2(3, 2), TextureWrap.Repeat), (wall.MainTextureScale, wall.MainTexture!.Wrap));
    }

    [Fact]
    public void What_is_used_survives_unloading()
    {
        Author("resources/Used.txt", "a");
        Author("resources/Unused.txt", "b");
        Author("resources/Data.data.yaml", "type: Shelf");
        var used = Assets.Load<TextAsset>("Used");
        var unused = LoadUnused();
        // No variable keeps this Shelf, and its file gives no height. Were it dropped and read
        // again, Height would be 2 below and not 9.
        Assets.Load<Shelf>("Data")!.Height = 9;

        Assets.UnloadUnused();
        GC.Collect();

        Assert.False(unused.TryGetTarget(out _));
        Assert.Equal("b", Assets.Load<TextAsset>("Unused")!.Text);
        // Using the local here also keeps the object reachable during the collection above.
        Assert.Same(used, Assets.Load<TextAsset>("Used"));
        Assert.Equal(9, Assets.Load<Shelf>("Data")!.Height);

        // A destroyed asset must not be handed out again; the next load reads the file anew.
        EngineObject.DestroyNow(used);
        Assert.Equal("a", Assets.Load<TextAsset>("Used")!.Text);
    }

    // Apart, so that no local keeps it alive.
    [System.Runtime.CompilerServices.MethodImpl(System.Runtime.CompilerServices.MethodImplOptions.NoInlining)]
    private static WeakReference<TextAsset> LoadUnused() => new(Assets.Load<TextAsset>("Unused")!);

    /// <summary>
    /// "a/../../b.txt" goes down one folder and up two, so it ends outside although it starts
    /// inside. The drive path must be refused also where a backslash is an ordinary character in
    /// file names.
    /// </summary>
    [Theory]
    [InlineData("a/b.txt", true)]
    [InlineData("../a.txt", false)]
    [InlineData("a/../../b.txt", false)]
    [InlineData("/etc/hosts", false)]
    [InlineData("C:\\a.txt", false)]
    [InlineData("", false)]
    public void Paths_stay_in_their_folder(string name, bool safe) => Assert.Equal(safe, SafePath.Below("folder", name) != null);
}

/*
 * Checks the components that replace a figure by a rendered picture, show such a picture on
 * another object or keep a dark copy. Tree builds the usual figure, a component is added, the host
 * is stepped, and the resulting renderer and texture are examined. Tests that read pixels are
 * skipped at that point where the host cannot draw, while the rest look at things such as sizes,
 * names and lifetimes. The order of steps carries meaning: whether an object is scaled, hidden or
 * faded before its component is added decides which case is tested.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.Engine.Tests;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Meshes;
using static JollyDish.Tests.GameTest;

namespace JollyDish.Tests.Meshes;

public sealed class SnapshotTests() : HeadlessTest(new HeadlessHost(256, 256, HeadlessHost.CanDraw))
{
    private static Texture TextureOf(SceneObject shown) => shown.GetComponent<Renderer>()!.SharedMaterial!.MainTexture!;

    /// <summary>
    /// The part covers x 100 to 300 and y 50 to 150. Snapshots are expected to reach from the
    /// root's origin to the part's far corner, so they measure 300 by 150, empty at (50, 25) and
    /// solid at (200, 100).
    /// </summary>
    private static SceneObject Tree(string name)
    {
        var root = Child(new SceneObject("Apple"), name);
        Card("Part", 200, 100, 200, 100, root);
        return root;
    }

    /// <summary>
    /// The copy is a child named after the figure's parent, Apple, and is there after one frame.
    /// Its camera lives for about fifty frames, so the tests change the figure right after this
    /// call and then step 60 frames to get past the camera's end.
    /// </summary>
    private (SceneObject Figure, Transform Copy) FigureWithDarkCopy()
    {
        var root = Tree("Body");
        root.AddComponent<JD1_QZ_RenderTexture>();
        Host.Step();
        return (root, root.Transform.Find("Apple_DARK")!);
    }

    /// <summary>Shows the figure on another object, which moves to the shelf.</summary>
    private static void ShowOnShelf(SceneObject figure, SceneObject copy, SceneObject shelf)
    {
        figure.AddComponent<JD3_QZ_RenderTexture>(c =>
        {
            c.TexParent = shelf;
            c.goWithTex = copy;
            c.LayerIndex = 10;
        });
    }

    [SkippableTheory]
    [InlineData("GOLOVA", 0, 1)]
    [InlineData("BODY", 1, 0)]
    public void Only_a_head_is_flattened(string name, int children, float alpha)
    {
        var root = Tree(name);
        root.Transform.Position = new(7, 9);
        root.Transform.LocalScale = new(2, 2, 1);
        root.AddComponent<JD1_WJ_RenderTexture>();
        Host.Step();
        Assert.Equal((children, 0), (root.Transform.ChildCount, root.Layer));
        // Twice 300 by 150, starting at (7, 9), ends at (607, 309). This comes before the skip, so
        // it is checked without drawing too.
        Assert.Equal(Bounds.MinMax(new(7, 9), new(607, 309)), root.GetComponent<Renderer>()!.Bounds);
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        // At double scale the part covers x 200 to 600 and y 100 to 300, so (400, 200) is inside
        // it and (50, 50) is not. BODY keeps its part as a child, and its own picture stays empty
        // at both places.
        Assert.Equal((alpha, 0), (TextureOf(root).GetPixel(400, 200).a, TextureOf(root).GetPixel(50, 50).a));
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(-1, -300)]
    public void An_object_in_a_turned_group_is_turned_once(int side, float bottom)
    {
        var root = Tree("GOLOVA");
        root.Transform.Parent!.LocalScale = new(side, 1, 1);
        root.Transform.Parent.EulerAngles = new(0, 0, 90);
        root.AddComponent<JD1_WJ_RenderTexture>();
        Host.Step();
        var box = root.GetComponent<Renderer>()!.Bounds;
        // Turned by 90 degrees, 300 by 150 becomes 150 wide and 300 high, to the left of the
        // origin. Turned twice, it would lie flat again. In the mirrored group the height runs
        // from -300 to 0.
        Assert.True(Vector3.Distance(new(-150, bottom), box.Min) + Vector3.Distance(new(0, bottom + 300), box.Max) < 0.01f, box.ToString());
    }

    [Fact]
    public void A_head_that_cannot_be_drawn_keeps_its_parts()
    {
        var root = Tree("GOLOVA");
        root.AddComponent<JD1_WJ_RenderTexture>(bake => bake.RenderLayer = "Nowhere");
        Host.Step();
        // The parts may only go once a picture has taken their place, or nothing of the figure
        // would be left.
        Assert.Equal(1, root.Transform.ChildCount);
    }

    [SkippableFact]
    public void A_hidden_snapshot_survives_being_taken_again_and_cloned()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var root = Tree("GOLOVA");
        root.AddComponent<JD1_WJ_RenderTexture>(bake => bake.disable = true);
        Host.Step();
        // Showing the object again takes the snapshot anew. By now the parts are gone and the
        // renderer is switched off, so the earlier picture has to survive this.
        root.SetActive(false);
        root.SetActive(true);
        var clone = EngineObject.Clone(root);
        foreach (var shown in (SceneObject[])[root, clone])
            Assert.Equal((false, 1), (shown.GetComponent<Renderer>()!.Enabled, TextureOf(shown).GetPixel(200, 100).a));
    }

    [SkippableTheory]
    [InlineData(0, 1)]
    [InlineData(1, 0.1f)]
    public void A_head_that_was_hidden_can_fade_in_or_grow_again(float alpha, float scale)
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var root = Tree("GOLOVA");
        root.AddComponent<JD1_WJ_RenderTexture>();
        Host.Step();
        var look = root.GetComponent<Renderer>()!;
        look.Material!.Color = Color.White.WithAlpha(alpha);
        root.SetActive(false);
        // Alpha and scale are changed before the object is shown again, so the snapshot is retaken
        // in that state. It must still be opaque and, back at scale 1, 300 wide.
        root.Transform.LocalScale = new(scale, scale, 1);
        root.SetActive(true);
        root.Transform.LocalScale = Vector3.One;
        Assert.Equal((alpha, 1), (look.SharedMaterial!.Color.a, TextureOf(root).GetPixel(200, 100).a));
        Assert.Equal(300, look.Bounds.Size.x, 0.01f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_thing_that_appears_by_growing_from_nothing_gets_a_whole_snapshot(bool isDarkCopy)
    {
        var root = Tree("GOLOVA");
        root.Transform.LocalScale = new(0, 0, 1);
        root.AddComponent(isDarkCopy ? typeof(JD1_QZ_RenderTexture) : typeof(JD1_WJ_RenderTexture));
        // A snapshot that was taken at a quarter of the size and then kept would be only 75 pixels
        // wide. The full 300 by 150 at the end shows that it has kept up with the growth.
        foreach (var scale in (float[])[0, 0.25f, 1])
        {
            root.Transform.LocalScale = new(scale, scale, 1);
            Host.Step(2);
        }
        var shown = isDarkCopy ? root.Transform.Find("Apple_DARK")!.SceneObject : root;
        Assert.Equal((new Vector2(300, 150), new Vector3(300, 150)), (TextureOf(shown).Size, shown.GetComponent<Renderer>()!.Bounds.Size));
    }

    [Fact]
    public void A_thing_that_is_hidden_before_it_grows_gets_its_snapshot_when_it_is_shown_again()
    {
        var root = Tree("Body");
        root.Transform.LocalScale = new(0, 0, 1);
        root.AddComponent<JD3_WJ_RenderTexture>();
        Host.Step();
        root.SetActive(false);
        // The scale is still 0 when the object is shown again, so there is nothing to take yet.
        // The snapshot has to wait for the growth that follows.
        root.SetActive(true);
        root.Transform.LocalScale = Vector3.One;
        Host.Step();
        Assert.Equal(new Vector3(300, 150), root.GetComponent<Renderer>()?.Bounds.Size);
    }

    [SkippableFact]
    public void The_snapshot_of_an_enlarged_picture_is_not_blurred()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var star = new SceneObject("Star").AddComponent<Picture>(p => p.File = "Pictures/Pieces/STAR").SceneObject;
        Host.Step(2);
        star.Transform.LocalScale = new(4, 4, 1);
        star.AddComponent<JD3_WJ_RenderTexture>();
        Host.Step(2);
        var texture = TextureOf(star);
        var middle = Enumerable.Range(0, texture.Width).Select(x => texture.GetPixel(x, texture.Height / 2).a);
        // Counts the half-transparent pixels in the middle row. At least one proves that the row
        // meets an edge of the star at all, and more than 20 would mean a smeared edge.
        Assert.InRange(middle.Count(alpha => alpha is > 0.1f and < 0.9f), 1, 20);
    }

    [SkippableFact]
    public void An_object_that_fades_in_at_its_start_gets_an_opaque_snapshot()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var card = Card("Card", 0, 0, 20, 10);
        Fading.SetAlpha(card, 0);
        card.AddComponent<JD3_WJ_RenderTexture>();
        Host.Step(2);
        // The fade stays in the material's colour. If it were also baked into the picture, the
        // card would remain invisible after fading in.
        Assert.Equal((0, 1), (card.GetComponent<Renderer>()!.SharedMaterial!.Color.a, TextureOf(card).GetPixel(10, 5).a));
    }

    [Fact]
    public void A_flattened_head_is_seen_even_if_its_own_drawing_was_hidden()
    {
        var root = Tree("GOLOVA");
        var look = root.AddComponent<MeshRenderer>();
        look.Enabled = false;
        root.AddComponent<JD1_WJ_RenderTexture>();
        // No frame is stepped before this, so adding the component has to enable the renderer at
        // once.
        Assert.True(look.Enabled);
    }

    [SkippableFact]
    public void A_snapshot_takes_the_place_of_a_caption_or_rounded_rectangle()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var word = new SceneObject("Word").AddComponent<RichText>();
        word.Text = "A";
        word.SceneObject.AddComponent<JD3_WJ_RenderTexture>();
        var panel = new SceneObject("Panel");
        panel.AddComponent<RoundRectMesh>();
        panel.AddComponent<JD3_WJ_RenderTexture>();
        Host.Step(2);
        var copy = EngineObject.Clone(panel);
        Host.Step(2);
        // The caption must stop drawing itself, or the letter would be drawn in addition to its
        // picture.
        Assert.False(word.Enabled);
        Assert.NotNull(TextureOf(panel));
        Assert.NotNull(TextureOf(copy));
    }

    [Fact]
    public void The_dark_copy_is_hidden_and_its_camera_ends()
    {
        var root = Tree("Body");
        root.AddComponent<JD1_QZ_RenderTexture>();
        Host.Step(50);
        var copy = root.Transform.Find("Apple_DARK")!.SceneObject;
        Assert.Equal((false, new(300, 150)), (copy.ActiveSelf, TextureOf(copy).Size));
        // The camera is centred on the 300 by 150 picture. It is still there after 50 frames and
        // gone after 52.
        Assert.Equal(new(150, 75, -500), Assert.Single(Search.All<Camera>()).Transform.Position);
        Host.Step(2);
        Assert.Empty(Search.All<Camera>());
    }

    [SkippableTheory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_dark_copy_stays_whole_when_its_object_moves_or_disappears(bool disappears)
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var (root, copy) = FigureWithDarkCopy();
        // Without its parent the copy neither moves nor disappears with the figure, so only the
        // content of its picture is tested.
        copy.SetParent(null);
        root.Transform.Position = new(500, 0);
        root.Transform.EulerAngles = new(0, 0, 90);
        root.SetActive(!disappears);
        Host.Step(60);
        var picture = Snapshot.ReadAndFree((RenderTexture)TextureOf(copy.SceneObject));
        Assert.Equal((1, 0), (picture.GetPixel(200, 100).a, picture.GetPixel(50, 25).a));
    }

    [SkippableFact]
    public void A_dark_copy_that_is_shown_at_once_grows_with_its_object_and_leaves_no_trace_in_its_picture()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var (root, copy) = FigureWithDarkCopy();
        copy.SceneObject.SetActive(true);
        // The copy lies 60 to the left of the figure. If it were drawn into its own picture, the
        // part would also appear at x 40 to 240, and (80, 60) would not be empty.
        copy.LocalPosition = new(-60, 0, 20);
        root.Transform.LocalScale = new(2, 2, 1);
        Host.Step(60);
        var picture = Snapshot.ReadAndFree((RenderTexture)TextureOf(copy.SceneObject));
        Assert.Equal((1, 0), (picture.GetPixel(120, 60).a, picture.GetPixel(80, 60).a));
    }

    [SkippableFact]
    public void The_dark_copy_of_a_figure_that_turns_round_looks_the_same_way()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var (root, copy) = FigureWithDarkCopy();
        root.Transform.LocalScale = new(-1, 1, 1);
        Host.Step(60);
        var picture = Snapshot.ReadAndFree((RenderTexture)TextureOf(copy.SceneObject));
        // A mirrored part would cover x 0 to 200, and (50, 100) would then be solid.
        Assert.Equal((1, 0), (picture.GetPixel(200, 100).a, picture.GetPixel(50, 100).a));
    }

    [Fact]
    public void The_copy_of_a_stretched_and_turned_object_keeps_its_shape()
    {
        var root = Tree("Body");
        root.Transform.LocalScale = new(2, 1, 1);
        root.Transform.EulerAngles = new(0, 0, 30);
        // Measured before the component is added, so this is the size of the untouched figure.
        var size = Snapshot.Measure(root).Size;
        var copy = new SceneObject("Copy");
        ShowOnShelf(root, copy, new("Shelf"));
        Host.Step();
        Assert.Equal(0, Vector3.Distance(size, copy.GetComponent<Renderer>()!.Bounds.Size), 0.01f);
    }

    [Theory]
    [InlineData(typeof(JD2_QZ_RenderTexture))]
    [InlineData(typeof(JD3_QZ_RenderTexture))]
    public void A_thing_that_appears_by_growing_from_nothing_gets_a_whole_copy(Type kind)
    {
        var card = Card("Card", 100, 50, 20, 10);
        card.Transform.LocalScale = new(0, 0, 1);
        var copy = new SceneObject("Copy");
        if (kind == typeof(JD2_QZ_RenderTexture)) card.AddComponent<JD2_QZ_RenderTexture>(c => c.goWithTex = copy);
        else ShowOnShelf(card, copy, new("Shelf"));
        Host.Step();
        card.Transform.ScaleTo(Vector3.One, 0.3f);
        // The growth takes 0.3 seconds and is over by then. The card's middle at (100, 50) plus
        // half of 20 by 10 gives (110, 55).
        Host.StepSeconds(0.5f);
        Assert.Equal(new(110, 55), (Vector2)copy.GetComponent<Renderer>()!.Bounds.Max);
    }

    [Theory]
    [InlineData(1, "Body_FOOD")]
    [InlineData(2, "Copy_End")]
    public void A_copy_is_named_by_how_many_there_are(int others, string name)
    {
        var shelf = new SceneObject("Shelf");
        var copy = new SceneObject("Copy");
        // With one other object on the shelf the copy is named after the figure. With two it keeps
        // its own name and gets the ending _End.
        for (var i = 0; i < others; i++) Child(shelf, "Other");
        ShowOnShelf(Tree("Body"), copy, shelf);
        Host.Step();
        Assert.Equal((name, shelf.Transform), (copy.Name, copy.Transform.Parent));
        Assert.Equal(Bounds.MinMax(new(0, 0), new(300, 150)), copy.GetComponent<Renderer>()!.Bounds);
    }

    [Fact]
    public void A_hundred_snapshots_leave_nothing_behind()
    {
        // What was alive before the test is left out of the count.
        var older = LiveObjects.Of<EngineObject>().ToHashSet();
        HashSet<EngineObject> made = [];
        var root = Card("Body", 0, 0, 20, 10);
        var holder = Card("Holder", 0, 0, 1, 1);
        var bake = root.AddComponent<JD1_WJ_RenderTexture>();
        (int, int, int, int) afterFirst = default;
        for (var i = 0; i < 100; i++)
        {
            // Switching the component off and on makes it run again on the same root, round after
            // round.
            bake.Enabled = false;
            bake.Enabled = true;
            var passing = EngineObject.Clone(root);
            passing.AddComponent<JD1_QZ_RenderTexture>();
            passing.AddComponent<JD3_WJ_RenderTexture>();
            passing.AddComponent<JD2_QZ_RenderTexture>().goWithTex = holder;
            ShowOnShelf(passing, holder, root);
            Host.Step();
            // Held here, so that the garbage collector hides no leak.
            made.UnionWith(LiveObjects.Of<EngineObject>().Except(older));
            EngineObject.Destroy(passing);
            Host.Step(2);
            // The first round may create things that stay, such as the root's own picture. After
            // that a round has to free as much as it makes, so the counts after round 1 and round
            // 100 must agree.
            if (i == 0) afterFirst = Census();
        }
        Assert.Equal(afterFirst, Census());

        (int, int, int, int) Census() => (Count<Texture>(), Count<Mesh>(), Count<Material>(), Count<Camera>());
        int Count<T>() where T : EngineObject => made.OfType<T>().Count(thing => thing.Alive);
    }

    [SkippableFact]
    public void Every_part_gets_the_outline_of_its_own_drawing()
    {
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var root = new SceneObject("Letters");
        var wide = Card("Wide", 0, 0, 200, 100, root);
        var narrow = Card("Narrow", 0, 0, 100, 100, wide);
        new SceneObject("Tool").AddComponent<QX_CreatePolygonColliderOnMesh>(t =>
        {
            t.parentObj = root;
            t.sizeTexture = 2048;
        })
            .StartAction();
        Host.StepSeconds(1.1f);
        // The half widths of 100 and 50 come out as 0.01 and 0.005, a ten-thousandth of them. The
        // cards overlap, so an outline that took in both would give the narrow one 0.01 as well.
        Assert.Equal(0.01f, wide.GetComponent<PolygonCollider2D>()!.Points.Max(p => p.x), 0.0005f);
        Assert.Equal(0.005f, narrow.GetComponent<PolygonCollider2D>()!.Points.Max(p => p.x), 0.0005f);
        // Making separate outlines must not leave the hierarchy changed.
        Assert.Same(wide.Transform, narrow.Transform.Parent);
    }
}

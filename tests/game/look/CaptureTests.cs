/*
 * Checks that a scene tree can be photographed into a texture, how large the photo is, and how
 * long its texture lives. Most tests build a small tree, run a capture action through Enter, then
 * inspect the resulting object, its bounds and its material. Objects are released over the
 * following frames, so the tests step the host after Destroy before asking whether something is
 * alive. Assertions on pixels come last, behind a skip, so that sizes and lifetimes are still
 * checked where drawing is impossible.
 */
using Kelvo.Engine;
using Kelvo.Engine.Tests;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace JollyDish.Tests.Look;

public sealed class CaptureTests() : HeadlessTest(new HeadlessHost(256, 256, HeadlessHost.CanDraw))
{
    /// <summary>From x −120 to 80 and y 10 to 110: the left half red on the photographed layer, the right half on another.</summary>
    private static SceneObject Tree()
    {
        var root = new SceneObject("Tree");
        root.Transform.Position = new(0, 50);
        foreach (var (left, layer) in ((int, int)[])[(-120, Snapshot.Layer), (-20, 0)])
        {
            var half = Child(root, "Half");
            half.Layer = layer;
            // The quad runs from y −40 to 60, and the root's height of 50 lifts it to 10 to 110.
            half.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(new Rect(left, -40, 100, 100));
            half.AddComponent<MeshRenderer>().Material = new(Shaders.Picture) { Color = Color.Red };
        }
        return root;
    }

    [SkippableFact]
    public void A_photo_covers_the_tree_and_takes_its_texture_with_it()
    {
        new WJ_RenderTexture { sceneObject = Tree() }.Enter();
        var photo = Host.Find("Tree_REND");
        var texture = (RenderTexture)photo.GetComponent<Renderer>()!.SharedMaterial!.MainTexture!;
        // The bounds span both halves, although only one is on the photographed layer. At 200 by
        // 100 units the texture gets one texel per unit.
        Assert.Equal(Bounds.MinMax(new(-120, 10, -50), new(80, 110, -50)), photo.GetComponent<Renderer>()!.Bounds);
        Assert.Equal(new(200, 100), texture.Size);
        Assert.Empty(Search.All<Camera>(includeInactive: true));

        // The pixels must be read before the photo is destroyed, since its texture goes with it.
        var pixels = texture.Read();
        EngineObject.Destroy(photo);
        Host.Step(2);
        Assert.False(texture.Alive);
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        // Row 50, column 50 lies in the left half and is red. Column 150 lies in the right half,
        // whose layer is not photographed, so it stays transparent.
        Assert.Equal((Color.Red, 0f), ((Color)pixels[50 * 200 + 50], ((Color)pixels[50 * 200 + 150]).a));
    }

    [Fact]
    public void A_photo_has_room_for_the_outline()
    {
        var word = new SceneObject("Word").AddComponent<RichText>();
        word.Text = "A";
        var letter = word.Bounds;
        var photo = Snapshot.Measure(word.SceneObject);
        Assert.True(photo.Min.x < letter.Min.x && photo.Max.y > letter.Max.y, $"{photo} is no larger than {letter}");

        var tree = Tree();
        tree.Transform.LocalScale = new(2, 2, 1);
        // Doubling the tree gives x −240 to 160 and y −30 to 170. The outline of 5 is doubled too,
        // which adds 10 on each side.
        new XJ_MakeOutline { GO = tree, isRecursive = true, OutlineSize = 5f }.Enter();
        Assert.Equal(Bounds.MinMax(new(-250, -40), new(170, 180)), Snapshot.Measure(tree));
    }

    [Fact]
    public void A_photo_of_a_card_has_room_for_the_words_that_it_was_just_given()
    {
        var card = new SceneObject("Card");
        var word = Child(card, "Word").AddComponent<RichText>();
        card.AddComponent<RoundRectMesh>(c =>
        {
            c.roundRect.fitToChildren = true;
            c.roundRect.fitMargin = new(50, 0);
        });
        // This frame lets the card fit itself to the still empty word. The text then changes and
        // the photo is taken with no frame between, so the capture itself has to bring the card up
        // to date. The margin of 50 on both sides accounts for the 100.
        Host.Step();
        word.Text = "Strawberries";
        new WJ_RenderTexture { sceneObject = card }.Enter();
        var photo = Host.Find("Card_REND").GetComponent<Renderer>()!.Bounds;
        Assert.Equal(word.Bounds.Size.x + 100, photo.Size.x, 10f);
    }

    [Fact]
    public void A_photo_lasts_as_long_as_a_copy_shows_it()
    {
        new WJ_RenderTexture { sceneObject = Tree() }.Enter();
        var photo = Host.Find("Tree_REND");
        var look = photo.GetComponent<Renderer>()!.SharedMaterial!;
        var texture = look.MainTexture!;
        var copy = EngineObject.Clone(photo);
        var wall = new SceneObject("Wall").AddComponent<MeshRenderer>();
        // The wall gets a new material that shares only the texture, while the clone shares the
        // photo's material itself. That is why destroying the clone ends the material but not the
        // texture, which lives until the wall is gone.
        wall.SharedMaterial = new(look);
        EngineObject.Destroy(photo);
        Host.Step(2);
        Assert.True(copy.GetComponent<MeshFilter>()!.SharedMesh && copy.GetComponent<Renderer>()!.SharedMaterial && texture.Alive);

        EngineObject.Destroy(copy);
        Host.Step(2);
        Assert.Equal((false, true), (look.Alive, texture.Alive));
        EngineObject.Destroy(wall.SceneObject);
        Host.Step(2);
        Assert.False(texture.Alive);
    }

    [Fact]
    public void An_empty_tree_gives_no_photo()
    {
        var action = new WJ_RenderTexture { sceneObject = new SceneObject("Tree") };
        action.Enter();
        Assert.Equal((true, null), (action.Finished, Search.Find("Tree_REND")));
    }

    /// <summary>
    /// The box is 100 high but has no width, and asking for 10 by 10 texels does not make up for
    /// that.
    /// </summary>
    [Fact]
    public void An_empty_box_gives_no_picture_of_any_size() =>
        Assert.Null(Snapshot.Draw(new(default, new(0, 100, 0)), "Line", texels: new(10, 10)));

    [SkippableFact]
    public void A_second_picture_frees_the_first_and_the_camera_goes_on_as_before()
    {
        Tree();
        var camera = new SceneObject("Lens").AddComponent<Camera>();
        var screen = new SceneObject("Screen");
        camera.Transform.Position = new(0, 0, -100);
        camera.Size = 100.5f;
        camera.Background = Color.Blue;
        // At x 900 the screen stands outside the camera's view, so the picture does not photograph
        // itself.
        screen.Transform.Position = new(900, 0);
        var action = new ZJ_GetRenderTexture
        {
            Receiving = screen,
            CameraRender = camera.SceneObject,
            WidthTexture = 20,
            HeightTexture = 20,
            TextureName = "_MainTex",
            ShaderName = "Unlit/TintedTextureShader",
        };
        action.Enter();
        var shown = screen.GetComponent<Renderer>()!;
        var first = shown.SharedMaterial!.MainTexture!;
        action.Enter();
        Host.Step();
        Assert.Equal((false, null, new Vector3(200, 200)), (first.Alive, camera.TargetTexture, shown.Bounds.Size));
        Skip.IfNot(HeadlessHost.CanDraw, "no OpenGL");
        var second = shown.SharedMaterial.MainTexture!;
        // A texel covers about 10 units. Texel (5, 15) is near (−45, 55), inside the red half, and
        // (5, 5) is near (−45, −45), below the tree, where only the background shows.
        Assert.Equal((Color.Red, Color.Blue), (second.GetPixel(5, 15), second.GetPixel(5, 5)));
    }
}

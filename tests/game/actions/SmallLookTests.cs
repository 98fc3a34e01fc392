/*
 * Checks actions that read or change meshes, materials and outlines, using flat cards whose place
 * and size are given in the test, so that expected values can be worked out by hand. Most of the
 * actions are entered directly, but the proportions test runs them inside a state machine, because
 * there the answer is an event or a variable. Fades and the puzzle also need Update after Enter.
 * Colours, shaders and textures are read back through LookOf, which expects the object to have a
 * renderer.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Actions;

/// <summary>Small actions that measure, reshape or recolour a mesh.</summary>
public sealed class SmallLookTests : MovingTest
{
    private static Material LookOf(SceneObject o) => o.GetComponent<Renderer>()!.Material!;

    /// <summary>
    /// 3 to 2 is just enough for "Middle", while 2.9 to 2 writes nothing. The size checker looks at
    /// the width alone, and the limit of 100 itself counts as greater. For the aspect action a tall
    /// mesh sends the height event and a wide one the width event, and reverse swaps them.
    /// </summary>
    [Theory]
    [InlineData("Ebbot_Blast_GetMeshSize: { size: $size }", 2, 3, "Middle")]
    [InlineData("Ebbot_Blast_GetMeshSize: { size: $size }", 2, 2.9f, "Go")]
    [InlineData("JW_WSH_sizeChecker: { maxSize: 100, lessSize: SMALL, greaterSize: LARGE }", 99, 500, "Small")]
    [InlineData("JW_WSH_sizeChecker: { maxSize: 100, lessSize: SMALL, greaterSize: LARGE }", 100, 5, "Large")]
    [InlineData("JW_COO_GetTExtureAspect: { aspect: 2, height: LARGE, width: SMALL }", 100, 200, "Large")]
    [InlineData("JW_COO_GetTExtureAspect: { aspect: 2, height: LARGE, width: SMALL }", 200, 100, "Small")]
    [InlineData("JW_COO_GetTExtureAspect: { height: LARGE, width: SMALL }", 200, 100, "Small")]
    [InlineData("JW_COO_GetTExtureAspect: { aspect: 2, reverse: true, height: LARGE, width: SMALL }", 200, 100, "Large")]
    public void Meshes_are_sorted_by_their_proportions(string action, float width, float height, string expected)
    {
        var o = Make($$"""
            with:
              MeshFilter: {}
              MeshRenderer: {}
              StateMachine:
                variables: { size: "" }
                states: { Go: { do: [ {{action}} ], on: { SMALL: Small, LARGE: Large } }, Small: {}, Large: {} }
            """);
        // The mesh is set before the first frame, so it is there when the state is entered and
        // measured.
        o.GetComponent<MeshFilter>()!.SharedMesh = Mesh.Quad(width, height);
        Host.Step();
        var size = o.GetComponent<StateMachine>()!.Get<string>("size");
        // One action answers through the variable and the others by changing the state, so the
        // state counts when the variable is still empty.
        Assert.Equal(expected, size != "" ? size : StateOf(o));
    }

    [Theory]
    [InlineData(200, 25)]
    [InlineData(120, 0)]
    public void Hair_counts_towards_the_proportions_of_a_head(float hairWidth, float lift)
    {
        var figure = new SceneObject("Figure");
        // Head and hair together reach from -50 to 100, a height of 150. Hair 200 wide exceeds
        // that by 50, and half of it is the lift of 25. At 120 the figure is taller than wide, and
        // the 9 set beforehand must be overwritten by 0.
        Card("Hair", 0, 70, hairWidth, 60, Child(figure, "HAIR_CONTROL"));
        var head = Card("Head", 0, 0, 100, 100, figure);
        var check = new JW_COO_GetTExtureAspect { Owner = head, isHead = true, aspect = 1f, headDeltaSize = 9f };
        check.Enter();
        Assert.Equal(lift, check.headDeltaSize.Value);
    }

    [Theory]
    [InlineData(true, 2, 400, -50, -140, 20)]
    [InlineData(true, 2, 400, 0, 160, 20)]
    [InlineData(true, 2, 300, 0, 10, 20)]
    [InlineData(true, 2, 300, 50, 160, 20)]
    [InlineData(true, 3, 400, 50, -90, 20)]
    [InlineData(true, 3, 300, 50, 110, 20)]
    [InlineData(false, 2, 300, 50, 0, -7)]
    public void The_outline_of_a_slice_moves_by_its_share_of_the_whole(bool upright, int pieces, float width, float at, float x, float y)
    {
        var whole = Card("Whole", 0, 0, 600, 100);
        var slice = Card("Slice", at, 0, width, 100, whole);
        LookOf(slice).MainTexture = Texture.White;
        var outline = slice.AddComponent<PolygonCollider2D>();
        outline.Points = [new(10, 20), new(40, 20), new(40, 60)];
        // An upright cut moves the outline by half a piece: 600 / 2 / 2 = 150 for two pieces, so
        // the first point goes from 10 to 160 or -140, and 600 / 3 / 2 = 100 for three. A slice of
        // 300 at the centre does not move. In the flat case the first point lands at 0 and -delta.
        new JW_COO_CreatePolyCol { Owner = slice, parent = whole, veticalSlice = upright, pieces = pieces, delta = 7f }.Enter();
        // The points keep their distances of 30 and 40, so the outline is moved and not reshaped.
        // The action leaves a second path beside it.
        Assert.Equal([new(x, y), new(x + 30, y), new(x + 30, y + 40)], outline.Points);
        Assert.Equal(2, outline.PathCount);
    }

    [Fact]
    public void A_traced_line_lies_on_a_picture_that_is_drawn_beside_its_origin()
    {
        var hand = new SceneObject("Hand");
        hand.AddComponent<Picture>(picture => picture.Show("Pictures/HAND"));
        var outline = hand.AddComponent<PolygonCollider2D>();
        Host.Step();
        new JW_COO_CreatePolyCol { Owner = hand, serOriginalPath = true }.Enter();
        // Comparing centres tests the place and not the shape. A line traced around the object's
        // origin would miss, as the picture is drawn beside it.
        AssertNear(hand.GetComponent<Renderer>()!.Bounds.center, outline.Bounds.center, tolerance: 10);
    }

    [Theory, InlineData(1, 0), InlineData(0.5f, 0.5f)]
    public void A_mask_shows_the_picture_of_another_object(float offset, float corner)
    {
        var food = Card("Food", 0, 0, 200, 100);
        LookOf(food).MainTexture = Texture.White;
        var mask = Card("Mask", 0, 0, 200, 100);
        new JW_COO_CreateMask { Owner = mask, GOWithTex = food, offset = offset }.Enter();
        var look = LookOf(mask);
        // The first two numbers are half the card's width and minus half its height. They stay the
        // same when the offset changes.
        Assert.Equal((Texture.White, new Vector4(100, -50, 1, 1)), (look.MainTexture, look.GetVector("_PosScale")));
        // The part that is shown reaches from this corner to the picture's upper right one.
        Assert.Equal((Vector2.One * corner, Vector2.One), (look.MainTextureOffset, look.MainTextureOffset + look.MainTextureScale));
    }

    [Fact]
    public void After_a_launch_the_particles_get_new_goals_although_the_count_was_kept()
    {
        var control = new JW_COO_ParticlesControl
        {
            Owner = new SceneObject("Particles"),
            nextPoint = new Vector3(1, 2, 0),
            nextPoint2 = new Vector3(3, 4, 0),
            zPos = 5,
        };
        bool[] collects = [true, false, true];
        foreach (var collect in collects)
        {
            control.setFood.Value = collect;
            control.Enter();
        }
        // Two goals after three passes show that the last pass set them without adding to older
        // ones. Their depth is zPos, not the 0 of the points given.
        Assert.Equal([new(1, 2, 5), new(3, 4, 5)], control.points.Items);
    }

    [Theory]
    [InlineData(100, 1)]
    [InlineData(101, 0.9f)]
    public void A_wide_food_shrinks_when_its_outline_grows(float width, float scale)
    {
        var slot = new SceneObject("Slot");
        var outline = Card("Food", 0, 0, width, 100, slot).AddComponent<PolygonCollider2D>();
        outline.Points = [new(0, 0), new(10, 0), new(10, 20)];
        new JW_HOL_BiggerPolyCol { Owner = outline.SceneObject, sizeMult = 1.5f }.Enter();
        // The outline grows by 1.5, from (10, 20) to (15, 30), in both cases. Above a width of 100
        // the parent is scaled down as well, not the food itself.
        Assert.Equal((new Vector2(15, 30), scale), (outline.Points[2], slot.Transform.LocalScale.x));
    }

    [Fact]
    public void Only_head_and_hair_turn_into_a_ghost_and_back()
    {
        var figure = new SceneObject("Figure");
        var body = Child(figure, "Body");
        var head = Card("Head", 0, 0, 1, 1, body);
        var top = Card("Top", 0, 0, 1, 1, body);
        // Name and place count together: a GOLOVA part changes beneath Head but not beneath Top,
        // and a HAIR part the other way round.
        SceneObject[] changed = [head, Card("GOLOVA_2", 0, 0, 1, 1, head), Card("HAIR_1", 0, 0, 1, 1, top)];
        SceneObject[] kept = [top, Card("HAIR_2", 0, 0, 1, 1, head), Card("GOLOVA_3", 0, 0, 1, 1, top)];
        // Right name and right place, but this mesh carries its own colour, which must stay red.
        var panel = Child(head, "GOLOVA_4").AddComponent<RoundRectMesh>(rectangle => rectangle.color = Color.Red);
        Host.Step();
        new Halloween_MakeGhost { sceneObject = figure, makeNormal = true }.Enter();
        Assert.All(changed, part => Assert.Equal((Shaders.AddedColor, Color.Black), (LookOf(part).Shader, LookOf(part).Color)));
        Assert.All(kept, part => Assert.Equal(Shaders.Picture, LookOf(part).Shader));
        Assert.Equal(Color.Red, panel.color);
        new Halloween_MakeGhost { sceneObject = figure }.Enter();
        Assert.All(changed, part => Assert.Equal((Shaders.Picture, Color.White), (LookOf(part).Shader, LookOf(part).Color)));
        // The parts are back on the picture shader by now, so another run has nothing to undo and
        // must keep this tint instead of resetting it to white.
        Looks.Tint(figure, new(0.5f, 0.5f, 1, 0.5f));
        new Halloween_MakeGhost { sceneObject = figure }.Enter();
        Assert.All(changed, part => Assert.Equal(new(0.5f, 0.5f, 1, 0.5f), LookOf(part).Color));
    }

    [Theory]
    [InlineData(0, 1)]
    [InlineData(300, 2)]
    public void The_puzzles_centre_follows_an_object_in_the_world_and_keeps_its_scale(float boardX, float boardScale)
    {
        var board = Card("Board", boardX, 0, 200, 100);
        board.Transform.LocalScale = Vector3.One * boardScale;
        LookOf(board).SetVector("scale_Center", new(2, 3, 0, 0));
        var quest = new Puzzle_QOV_Quest { Owner = board, positioner = Card("Lens", 50, -25, 1, 1) };
        quest.Enter();
        quest.Update();
        // The first two numbers are kept. The others are 0.5 + 50 / 200 and 0.5 - 25 / 100: the
        // lens is measured from the world's origin in units of the mesh, so the board's own place
        // and scale change nothing.
        Assert.Equal(new(2, 3, 0.75f, 0.25f), LookOf(board).GetVector("scale_Center"));
    }

    [Theory]
    [InlineData(false, 0.75f, 0)]
    [InlineData(true, 0.25f, 1)]
    public void A_fade_waits_before_it_begins(bool fadeIn, float early, float end)
    {
        var card = Card("Card", 0, 0, 1, 1);
        var fade =
            new QY_SUP_setAlpha { Owner = card, timeWait = 0.5f, timeForMoveAlfa = 1f, alphaMoveBack = fadeIn, colorFade = Color.Black };
        Host.Step();
        fade.Enter();
        // The counts add up at 60 frames a second. After 29 frames the wait of 0.5 seconds is not
        // over, and even the colour is untouched. After 45, at 0.75 seconds, a quarter of the fade
        // is done, and after 92 it has ended.
        Assert.Equal(Color.White, After(29));
        Assert.Equal(early, After(16).a, 0.02f);
        Assert.Equal(Color.Black with { a = end }, After(47));

        // Calls Update without stepping the host, so the fade has to add up frame lengths; the
        // scene's clock stands still meanwhile.
        Color After(int frames)
        {
            while (frames-- > 0) fade.Update();
            return LookOf(card).Color;
        }
    }

    [Fact]
    public void A_fade_without_a_colour_keeps_that_of_the_mesh()
    {
        var card = Card("Card", 0, 0, 1, 1);
        LookOf(card).Color = Color.Green;
        var fade = new QY_SUP_setAlpha { Owner = card, timeForMoveAlfa = 0f };
        fade.Enter();
        Host.Step();
        // With a duration of 0 a single Update must reach the end, and only the alpha may change
        // when no colour is given.
        fade.Update();
        Assert.Equal(Color.Green with { a = 0 }, LookOf(card).Color);
    }
}

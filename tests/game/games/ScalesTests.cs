/*
 * Checks the scales game from its placing rule and its beam up to a whole round played by script.
 * Most tests enter one action on objects made for it and read the result at once; the beam and the
 * growing pieces need the host to step, because they change over time. Stack builds the bowl with
 * pieces of known size that the expected places and heights are worked out from.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Games;

namespace JollyDish.Tests.Games;

public sealed class ScalesTests : GameTest
{
    [Theory]
    [InlineData(new[] { -5f, 5, -15, 15 }, new[] { 0f, 0, 0, 0 })]
    [InlineData(new[] { 0f, 10, -10, 5, -5 }, new[] { 0f, 0, 0, 110, 110 })]
    [InlineData(new[] { 0f, 10, -10, 20, -20, 30, -30 }, new[] { 0f, 0, 0, 0, 0, 0, 0 })]
    public void Pieces_line_up_from_the_middle_of_the_bowl(float[] x, float[] y)
    {
        // The pieces are 10 wide and a second row lies at 110. Four pieces straddle the middle at
        // 5 and 15 to each side. Five are split into three below and two above, while seven again
        // share one row, so the number of rows does not simply grow with the pieces.
        var places = x.Select((_, i) => ScalesRules.Place(i, x.Length, 10, 110)).ToList();
        // A negative zero plus 0f is a plain zero, so a middle place counts as 0 whatever its
        // sign.
        Assert.Equal(x, places.Select(place => place.x + 0f));
        Assert.Equal(y, places.Select(place => place.y));
    }

    [Fact]
    public void The_less_is_missing_the_less_the_beam_tilts()
    {
        var tilt = new SceneObject("Scales").AddComponent<BeamTilt>(it =>
        {
            it.beam = new SceneObject("Beam").Transform;
            it.left = new SceneObject("Left").Transform;
            it.right = new SceneObject("Right").Transform;
            it.needle = new SceneObject("Needle").Transform;
            it.swing = 1;
        });
        var degrees = new List<float>();
        foreach (var missing in new[] { 4, 2, 1 })
        {
            // The same beam goes on from its last tilt and gets a second to settle. Each tilt must
            // be more than one degree below the one before, and even a single missing piece must
            // show by more than one degree.
            tilt.difference = missing;
            Host.StepSeconds(1);
            degrees.Add(tilt.beam.LocalEulerAngles.z);
        }
        Assert.True(degrees is [var most, var less, var least] && most > less + 1 && less > least + 1 && least > 1);
    }

    [Theory]
    [InlineData(4, false, "5", true)]
    [InlineData(1, false, "234", false)]
    [InlineData(5, false, "1234", false)]
    [InlineData(3, true, "12", true)]
    public void The_number_asked_is_more_or_fewer_than_there_are(int count, bool hadMore, string numbers, bool hasMore)
    {
        var drawn = new SortedSet<string>();
        // The result varies from draw to draw, so 200 draws gather what can come. The set sorts
        // them and drops repeats: "234" means that 2, 3 and 4 came and nothing else. Both a number
        // too many and one that never comes fail the test.
        for (var i = 0; i < 200; i++)
        {
            // Enter writes hasMore as well as reading it, so each draw needs a new action with the
            // old value.
            var draw = new JW_VES_getTrueCount { count = count, hasMore = hadMore };
            draw.Enter();
            drawn.Add(draw.trueNumber.Value);
            Assert.Equal(hasMore, draw.hasMore.Value);
        }
        Assert.Equal(numbers, string.Concat(drawn));
    }

    [Fact]
    public void A_double_tap_takes_only_one_food_out_of_the_bowl()
    {
        Rng.Seed(1);
        StartGame("SCALES");
        // The script plays up to the spare foods and then taps twice, 0.2 seconds apart. The place
        // is noted before the first tap, so the second one hits the same spot even if the food has
        // left it. The count may fall by one only.
        PlayToEnd("""
            repeat until Game in AskSpare
              wait Game in Ask|AskSpare
              if Game in Ask
                wait still Game$next
                drag Game$next Game$goal
              end
            end
            wait 1
            let foods = Right/Stack/*
            let place = $foods[0].Transform.Position
            let count = $$SCALES/count - 1
            repeat 2
              tap $place
              wait 0.2
            end
            wait 0.6
            expect $$SCALES/count = $count
            """);
    }

    [Theory, InlineData(2, 150), InlineData(3, 240)]
    public void A_stack_is_lifted_onto_its_bowl_and_its_box_grows_with_the_third_piece(int pieces, float height)
    {
        var stack = Stack(pieces);
        // The second round shows that nothing adds up: the box keeps its height and the stack is
        // not lifted again.
        for (var round = 1; round <= 2; round++)
        {
            new JW_VES_addCol { owner = stack }.Enter();
            Assert.Equal(new(400, height), stack.GetComponent<BoxCollider2D>()!.Size);
            // Half of a piece, 60, plus half of the bowl's 80, so the lower edge of the pieces
            // rests on the bowl's upper edge.
            Assert.Equal(60 + 40, stack.Transform.Position.y, tolerance: 0.01f);
        }
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Pieces_that_still_grow_or_bounce_line_up_at_their_own_width(bool grows)
    {
        var stack = Stack(3);
        if (grows) new Appear { target = stack, children = true }.Enter();
        else stack.Transform.GetChild(0).Bounce();
        // After 0.05 seconds the growing or the bounce is still under way. The pieces must
        // nevertheless stand 120 apart, their full width, and not the width they are drawn with.
        Host.StepSeconds(0.05f);
        new JW_VES_setPos { owner = stack }.Enter();
        Assert.Equal([0, 120, -120], stack.Transform.Children.Select(piece => piece.LocalPosition.x));
    }

    [Theory, InlineData(2, true, 160, 240), InlineData(-2, true, 160, 240), InlineData(2, false, 80, 80)]
    public void A_polygon_is_measured_from_the_origin_and_counts_before_a_box(float scaleX, bool scaled, float width, float height)
    {
        var thing = new SceneObject();
        thing.Transform.LocalScale = new(scaleX, 3, 1);
        thing.AddComponent<BoxCollider2D>().Size = new(5, 5);
        // The points span only 60 from 20 to 80, but the width counts from the origin and is 80.
        // The height runs from -30 to 50, also 80. Scaled by 2 and 3 this gives 160 by 240, and a
        // mirrored scale of -2 must not make it negative. The box of 5 by 5 plays no part.
        thing.AddComponent<PolygonCollider2D>().Points = [new(20, -30), new(80, -30), new(80, 50)];
        var measure = new JW_VES_getColl2DSize { obj = thing, considerScale = scaled, storeSize = Vector2.Zero };
        measure.Enter();
        Assert.Equal(new(width, height), measure.storeSize.Value);
    }

    [Fact]
    public void Muting_spares_the_number_that_the_owner_is_named_after_and_those_above_five()
    {
        var camera = AddCamera().Transform;
        // Voices 1 to 6 hang on the camera. An owner named 3 silences 1, 2, 4 and 5.
        for (var number = 1; number <= 6; number++) new SceneObject($"Audio:{number}").Transform.SetParent(camera);
        new JW_VES_mute { owner = new SceneObject("3") }.Enter();
        Host.Step(1);
        Assert.Equal(["Audio:3", "Audio:6"], camera.Children.Select(voice => voice.Name));
    }

    /// <summary>
    /// Builds a stack in a bowl that is 80 high. The box gets no size here, so the size a test
    /// reads comes from the action. Each piece is a triangle 120 wide and 120 high around its own
    /// middle.
    /// </summary>
    private static SceneObject Stack(int pieces)
    {
        var stack = new SceneObject("Stack");
        stack.Transform.SetParent(Card("Bowl", 0, 0, 500, 80).Transform);
        stack.AddComponent<BoxCollider2D>();
        for (var i = 0; i < pieces; i++)
        {
            var piece = new SceneObject("Piece");
            piece.Transform.SetParent(stack.Transform);
            piece.AddComponent<PolygonCollider2D>().Points = [new(-60, -60), new(60, -60), new(0, 60)];
        }
        return stack;
    }
}

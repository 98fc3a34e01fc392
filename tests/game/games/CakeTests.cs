/*
 * Tests how cream is piped along the strokes of a letter, and how the hand and arrow guide the
 * child. Small tests lay a straight stroke, hold the pointer down and drive the drawing action by
 * hand. Whole-game tests start CAKE, lay a chosen letter with BeginRound and trace it with Follow,
 * then read the state machine and the pieces, which become children of their stroke. PipingLine
 * turns a stroke into evenly spaced points that both kinds rely on. The pointer must be down for
 * some frames before drawing begins.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.Meshes;

namespace JollyDish.Tests.Games;

public sealed class CakeTests : GameTest
{
    /// <summary>
    /// The start is not among the points, so index i lies at x = 10 * (i + 1): index 4 is 50 and
    /// index 14 is 150.
    /// </summary>
    private static PipingLine Straight => new(Vector2.Zero, [new(300, 0)], spacing: 10);
    /// <summary>
    /// Searched anew at each use, so it also finds the machine after a scene has loaded.
    /// </summary>
    private static StateMachine Game => Search.All<StateMachine>().First(machine => machine.SceneObject.Name == "Game");

    private static SceneObject Stroke(SceneObject parent, float length)
    {
        var stroke = new SceneObject("Stroke");
        stroke.Transform.SetParent(parent.Transform);
        var path = stroke.AddComponent<WayPointPath>();
        path.Kind = PathKind.Linear;
        path.Points = [Vector3.Zero, new(length, 0, 0)];
        return stroke;
    }

    /// <summary>
    /// The corner at 25 is kept although it is 5 past the last step, and the next step of 10 is
    /// counted from the corner.
    /// </summary>
    [Fact]
    public void A_line_has_even_steps_keeps_its_corners_and_drops_doubled_points() => Assert.Equal(
        [new(10, 0), new(20, 0), new(25, 0), new(25, 10)], new PipingLine(Vector2.Zero, [new(25, 0), new(25, 0), new(25, 10)], 10).Points);

    /// <summary>
    /// At (52, 30) the distance is 30, not the 30.07 to the point at 50, so it is taken to the
    /// line. Past the zone of 50 it is given as 100. From index 0 a reach of 15 ends at index 14,
    /// so a finger at 280 gets 14. From index 20, points behind are ignored even when the finger
    /// lies right on one.
    /// </summary>
    [Theory]
    [InlineData(52, 30, 0, 30, 4)]
    [InlineData(52, 60, 0, 100, 4)]
    [InlineData(280, 0, 0, 100, 14)]
    [InlineData(10, 0, 20, 100, 20)]
    public void A_finger_is_measured_only_against_the_points_just_ahead(float x, float y, int from, float distance, int nearest) =>
        Assert.Equal((distance, nearest), Straight.Measure(new(x, y), from, reach: 15, zone: 50));

    /// <summary>
    /// Spacing and piece distance are both 10, so each call must move on by exactly one point.
    /// Place and index are fed back into the next call; an index that stood still would put two
    /// pieces on the same spot.
    /// </summary>
    [Fact]
    public void Pieces_advance_even_if_the_line_has_only_one_point_for_each()
    {
        var place = Vector2.Zero;
        var index = 0;
        for (var piece = 1; piece <= 10; piece++)
        {
            (place, index) = Straight.Next(place, index, reach: 15, distance: 10);
            Assert.Equal(new(10 * piece, 0), place);
        }
    }

    /// <summary>
    /// The template is inactive, so each laid piece has to be switched on by the action. With these
    /// values pieces lie 60 apart, and a finger 200 off the line ends the stroke while one 20 off
    /// does not.
    /// </summary>
    private static ZQ_CAK_Drawing Piping(SceneObject stroke) => new()
    {
        DrawingPathParent = stroke,
        SpawningObj = new SceneObject("Piece") { ActiveSelf = false },
        DistanceForSpawningObj = 60f,
        DistanceForDrawingZone = 80f,
        PointMultiplier = 2f,
    };

    [Fact]
    public void Pieces_follow_the_finger_on_the_path_each_turned_further_and_nearer()
    {
        var camera = AddCamera();
        var stroke = Stroke(new("Letter"), 600);
        var circle = stroke.AddComponent<CircleCollider2D>();
        var drawing = Piping(stroke);
        drawing.RotateAngle = 10f;
        drawing.PerfectMode = true;
        Host.Pointer.Press(camera.WorldToScreen(Vector3.Zero));
        Host.Step(2);
        drawing.Enter();
        // Fingers at 70 and 130 yield pieces at 60 and 120, put on the line and not at the
        // finger's height. At (190, 200) the finger is outside the zone of 80, so the action
        // finishes without a piece at 180.
        foreach (var (x, y, left) in new[] { (70, 20, false), (130, -20, false), (190, 200, true) })
        {
            Host.Pointer.Move(camera.WorldToScreen(new(x, y, 0)));
            Host.Step();
            drawing.Update();
            Assert.Equal(left, drawing.Finished);
        }
        Assert.Equal([new(0, 0, 0), new(60, 0, -0.1f), new(120, 0, -0.2f)], stroke.Transform.Children.Select(piece => piece.Position),
            (Vector3 a, Vector3 b) => Vector3.Distance(a, b) < 0.01f);
        // Each piece turns 10 degrees further clockwise, starting with the first: -10 reads as
        // 350.
        Assert.Equal([350, 340, 330], stroke.Transform.Children.Select(piece => MathF.Round(piece.EulerAngles.z)));
        Assert.All(stroke.Transform.Children, piece => Assert.True(piece.SceneObject.ActiveSelf));
        // The circle has moved along to the last piece.
        Assert.Equal(120, circle.Offset.x, 0.01f);
    }

    [Fact]
    public void Cream_lies_on_a_letter_that_still_grows_and_moves_while_the_child_draws()
    {
        var camera = AddCamera();
        var letter = new SceneObject("Letter");
        var stroke = Stroke(letter, 600);
        letter.Transform.LocalScale = new(0.5f, 0.5f, 1);
        var drawing = Piping(stroke);
        drawing.PerfectMode = true;
        Host.Pointer.Press(camera.WorldToScreen(Vector3.Zero));
        Host.Step(2);
        drawing.Enter();
        // Changed after Enter, so a line measured once in world units at half size would no longer
        // fit the letter.
        letter.Transform.LocalScale = Vector3.One;
        for (var x = 0; !drawing.Finished; x += 10)
        {
            letter.Transform.Position = new(0, x / 4, 0);
            // The finger is given in the letter's own units and converted each frame, so it stays
            // on the stroke while the letter rises.
            Host.Pointer.Move(camera.WorldToScreen(letter.Transform.TransformPoint(new(x, 0, 0))));
            Host.Step();
            drawing.Update();
        }
        // Measured locally: pieces stay on the line wherever the letter has gone.
        Assert.All(stroke.Transform.Children, piece => Assert.Equal(0, piece.LocalPosition.y, 0.1f));
        Assert.InRange(stroke.Transform.Children.Last().LocalPosition.x, 540, 600);
    }

    [Fact]
    public void A_quick_stroke_lays_all_its_pieces()
    {
        var camera = AddCamera();
        var stroke = Stroke(new("Letter"), 600);
        var drawing = Piping(stroke);
        drawing.PerfectMode = true;
        Host.Pointer.Press(camera.WorldToScreen(Vector3.Zero));
        Host.Step(2);
        drawing.Enter();
        // One jump of 400 in a single frame must fill the gap: pieces up to 360 are laid, and the
        // next at 420 would lie ahead of the finger.
        Host.Pointer.Move(camera.WorldToScreen(new(400, 0, 0)));
        Host.Step();
        drawing.Update();
        Assert.Equal([0, 60, 120, 180, 240, 300, 360], stroke.Transform.Children.Select(piece => MathF.Round(piece.Position.x)));
        Assert.False(drawing.Finished);
    }

    [Fact]
    public void In_a_small_letter_the_child_can_go_on_where_the_cream_ends()
    {
        var camera = AddCamera();
        var letter = new SceneObject("Letter");
        var stroke = Stroke(letter, 1200);
        var circle = stroke.AddComponent<CircleCollider2D>();
        letter.Transform.LocalScale = new(0.5f, 0.5f, 1);
        var drawing = Piping(stroke);
        Host.Pointer.Press(camera.WorldToScreen(Vector3.Zero));
        Host.Step(2);
        drawing.Enter();
        Host.Pointer.Move(camera.WorldToScreen(new(70, 0, 0)));
        Host.Step();
        drawing.Update();
        // Compared in world units, where the finger is. At half scale this is 140 in the stroke's
        // own units, so a mix-up of the two would show.
        Assert.Equal(70, circle.Bounds.center.x, 0.1f);
    }

    [Fact]
    public void Every_letter_can_be_piped_to_its_end_without_lifting_the_finger_within_a_stroke()
    {
        StartGame("CAKE");
        Host.StepSeconds(2);
        foreach (var letter in LetterStrokes.Known.Where(known => char.IsLetter(known[0])))
        {
            var cake = BeginRound(letter);
            // Strokes are followed in child order, each with its own press and release.
            foreach (var path in cake.GetComponentsInChildren<WayPointPath>()) Follow(path);
            Assert.True(Game.ActiveState == "Written", $"{letter} ends in {Game.ActiveState}");
            foreach (var path in cake.GetComponentsInChildren<WayPointPath>())
            {
                // Reaching Written is not enough: a piece must also lie within 10 units of the
                // stroke's last point, depth ignored.
                var end = path.WorldPoints[^1];
                Assert.True(path.Transform.Children.Any(piece => Vector2.Distance(piece.Position, end) < 10), $"{letter} has a bare end");
            }
        }
        AssertSilent();
    }

    [Theory]
    [InlineData("N")]
    [InlineData("Z")]
    [InlineData("Ж")]
    public void Who_lets_go_halfway_and_then_follows_the_hand_finishes_each_stroke(string letter)
    {
        StartGame("CAKE");
        Host.StepSeconds(2);
        var cake = BeginRound(letter);
        foreach (var path in cake.GetComponentsInChildren<WayPointPath>())
        {
            var points = PipingLine.Of(path, spacing: 25).Points;
            // Three fifths of the points, rounded down, so the finger lifts before the end and the
            // game must fall back to Wait.
            Follow([path.Transform.Position, .. points.Take(points.Count * 3 / 5)]);
            Assert.Equal("Wait", Game.ActiveState);
            // Way gives the route from where the cream stopped, so the second press begins there
            // and not at the stroke's start.
            Follow([.. cake.Way()]);
            // A finished stroke has several pieces and no circle left to press.
            Assert.True(path.Transform.ChildCount > 1 && !path.GetComponent<CircleCollider2D>(), $"A stroke of {letter} is not finished");
        }
    }

    [Theory]
    [InlineData("Ñ")]
    [InlineData("Й")]
    [InlineData("Д")]
    public void Where_a_stroke_begins_the_arrow_lies_on_it_even_if_the_stroke_soon_turns(string letter)
    {
        StartGame("CAKE");
        Host.StepSeconds(2);
        var cake = BeginRound(letter);
        foreach (var path in cake.GetComponentsInChildren<WayPointPath>())
        {
            Host.StepSeconds(0.5f);
            // A point 92 units along the arrow's own x axis, so it turns and scales with the
            // arrow.
            var edgeOfRing = cake.arrow.TransformPoint(new(92, 0));
            // Points 5 units apart keep the measured gap close to the true one, well within the
            // limit of 20.
            var distance = PipingLine.Of(path, spacing: 5).Points.Min(point => Vector2.Distance(point, edgeOfRing));
            Assert.True(distance < 20, $"At stroke {path.Transform.SiblingIndex}, the arrow is {distance:0} units beside the letter");
            // Finishes this stroke so that the arrow goes on to the next one before the loop
            // checks it.
            Follow(path);
        }
    }

    [Fact]
    public void After_a_corner_where_the_finger_was_lifted_the_arrow_shows_how_the_letter_goes_on()
    {
        StartGame("CAKE");
        Host.StepSeconds(2);
        foreach (var letter in LetterStrokes.Known.Where(known => char.IsLetter(known[0])))
        {
            var cake = BeginRound(letter);
            foreach (var path in cake.GetComponentsInChildren<WayPointPath>())
            {
                var points = path.WorldPoints;
                var begin = 0;
                // The first and last points are left out, as a corner needs a neighbour on both
                // sides.
                for (var i = 1; i < points.Length - 1; i++)
                {
                    Vector2 before = points[i] - points[i - 1], after = points[i + 1] - points[i];
                    if (Vector2.Angle(before, after) < 45) continue;
                    // The slice includes the corner, and the next one starts at it again. With a
                    // corner at index 2 the finger follows points 0 to 2, lifts, then presses at
                    // 2.
                    Follow(points[begin..(i + 1)]);
                    Host.StepSeconds(0.5f);
                    // DeltaAngle wraps round the circle, so 350 against 10 degrees is an error of
                    // 20, not 340.
                    var error = Mathf.DeltaAngle(Vector2.Heading(after), cake.arrow.EulerAngles.z);
                    Assert.True(MathF.Abs(error) < 30, $"After corner {i} of {letter}, the arrow is wrong by {error:0} degrees");
                    begin = i;
                }
                Follow(points[begin..]);
            }
        }
    }

    private CakeLetter BeginRound(string letter)
    {
        var cake = Search.All<CakeLetter>().Single();
        Game.RaiseEvent("Game/Round");
        cake.Lay(letter);
        // Strokes are pressed once the machine says Ready, after the chosen letter has been laid.
        Host.StepUntil(() => Game.ActiveState == "Ready");
        return cake;
    }

    /// <summary>
    /// The start is put in front because PipingLine's points begin one step after it.
    /// </summary>
    private void Follow(WayPointPath path) => Follow([path.Transform.Position, .. PipingLine.Of(path, spacing: 25).Points]);

    /// <summary>
    /// Needs at least one point. Each further point gets a frame of its own, so the game sees the
    /// finger pass through it; the steps after press and release let it notice both.
    /// </summary>
    private void Follow(Vector3[] way)
    {
        Host.Pointer.Press(Camera.Main!.WorldToScreen(way[0]));
        Host.Step(2);
        foreach (var point in way[1..])
        {
            Host.Pointer.Move(Camera.Main.WorldToScreen(point));
            Host.Step();
        }
        Host.Pointer.Release();
        Host.Step(2);
    }

    [Fact]
    public void The_hand_tells_how_long_it_shows_and_is_gone_when_stopped_while_it_fades_in()
    {
        var letter = new SceneObject("Letter");
        var hand = new SceneObject("Hand");
        var look = hand.AddComponent<MeshRenderer>();
        look.SharedMaterial = new("KelvoUber/RGBA/TC/Blend: Alpha");
        var guide = hand.AddComponent<ZQ_CAK_Hand_PathContainer>();
        guide.speed = 2;
        guide.appearTime = 0.5f;
        hand.Transform.Position = new(0, 0, -300);
        // The first child is no stroke, and a stroke's points begin one step in: 3 and 5 are left.
        foreach (var length in new[] { 99, 4, 6 }) Stroke(letter, length);
        new ZQ_CAK_SetHandParams { owner = letter, Hand = hand, DistanseBetweenPoint = 1f }.Enter();
        // Eight units at speed 2 take 4 seconds; the other 2 equal a fade in and a fade out of 0.5
        // for each of the two strokes.
        Assert.Equal(6, guide.StartMove(), 0.001f);

        Host.StepSeconds(0.25f);
        // Half of appearTime has passed, so the hand is half visible and still waits at the
        // stroke's first point, keeping its depth.
        Assert.Equal(0.5f, look.Material!.Color.a, 0.1f);
        Assert.Equal(new(1, 0, -300), hand.Transform.Position);
        guide.Stop();
        Host.Step();
        Assert.Equal(0, look.Material.Color.a);
        // A second is longer than the rest of the fade, so a fade still running after Stop would
        // show here.
        Host.StepSeconds(1);
        Assert.Equal(0, look.Material.Color.a);
        Assert.Null(hand.GetComponent<ZQ_CAK_Appear_Disappear>());
    }

    [Fact]
    public void A_hand_that_begins_to_move_while_it_appears_grows_to_its_full_size()
    {
        var drawing = new SceneObject("Hand").AddComponent<ZQ_CAK_Hand_PathContainer>();
        var cutting = new SceneObject("Hand").AddComponent<ZQ_PIC_Hand>();
        // Appear must start first, so that the movement begins while the hand is still small and
        // could wrongly keep that size.
        new Appear { target = drawing.SceneObject }.Enter();
        new Appear { target = cutting.SceneObject }.Enter();
        drawing.StartMove();
        cutting.go();
        Host.StepSeconds(1);
        Assert.Equal((Vector3.One, Vector3.One), (drawing.Transform.LocalScale, cutting.Transform.LocalScale));
    }

    [Fact]
    public void The_hand_shows_its_strokes_to_the_end_when_it_is_given_a_shorter_letter_meanwhile()
    {
        var letter = new SceneObject("Letter");
        var hand = new SceneObject("Hand");
        var guide = hand.AddComponent<ZQ_CAK_Hand_PathContainer>();
        foreach (var length in new[] { 300, 600 }) Stroke(letter, length);
        var give = new ZQ_CAK_SetHandParams { owner = letter, Hand = hand, DistanseBetweenPoint = 10f, firstPathIndex = 0 };
        give.Enter();
        var seconds = guide.StartMove();

        // The old strokes are taken away while the hand is under way, and the new one is just 50
        // long. Ending at 600 shows that the hand kept the points it started with.
        letter.Transform.DetachChildren();
        Stroke(letter, 50);
        give.Enter();
        Host.StepSeconds(seconds);
        Assert.Equal(600, hand.Transform.Position.x, 0.1f);
        AssertSilent();
    }

    /// <summary>
    /// The second value is the opacity during the delay: 0 for a card that appears, 1 for one that
    /// vanishes. At 0.5 of 1 second it must be unchanged, and at 1.5 it must have flipped.
    /// </summary>
    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void A_fade_without_a_duration_still_waits_for_its_delay(bool appear, float before)
    {
        var card = Card("Card", 0, 0, 10, 10);
        card.AddComponent<ZQ_CAK_Appear_Disappear>(fade =>
        {
            fade.appear = appear;
            fade.time = 0;
            fade.delay = 1;
        });
        Host.StepSeconds(0.5f);
        Assert.Equal(before, Alpha());
        Host.StepSeconds(1);
        Assert.Equal(1 - before, Alpha());

        float Alpha() => card.GetComponent<MeshRenderer>()!.Material!.Color.a;
    }
}

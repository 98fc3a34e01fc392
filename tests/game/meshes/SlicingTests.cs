/*
 * Exercises the cutting of a 600 by 600 picture: the slicers that turn it into pieces, the actions
 * that read, place and judge a cutting line, and the knife and hand that follow a stroke. The
 * tests share the pizza and its material, so a line written by ShownLine is still there for a
 * reader or judge that runs later in the same test. Some actions are driven by hand through Enter
 * and Update, others through a small graph that is authored first, then loaded and stepped by the
 * host. AssertWhole checks finished cuts by count, area and picture position.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.Meshes;

namespace JollyDish.Tests.Meshes;

public sealed class SlicingTests : GameTest
{
    /// <summary>
    /// xUnit creates a new instance for each test case, so neither cuts nor shader values carry
    /// over from one case to the next.
    /// </summary>
    private readonly SceneObject pizza = Card("Pizza", 0, 0, 600, 600);

    public SlicingTests() => AddCamera();

    private Material Look => pizza.GetComponent<Renderer>()!.Material!;

    private static void AssertNear(Vector2 expected, Vector2 actual) =>
        Assert.True(Vector2.Distance(expected, actual) < 0.01f, $"{actual} is not {expected}");

    /// <summary>
    /// Takes magnitudes, so the winding doesn't matter, and uses mesh vertices, so the scale of the
    /// pizza doesn't count. That is why AssertWhole can expect 600 * 600 for a pizza at half scale
    /// too.
    /// </summary>
    private static float Area(MeshFilter piece)
    {
        var points = piece.SharedMesh!.Vertices;
        var triangles = piece.SharedMesh.Triangles;
        return triangles.Chunk(3).Sum(t => Vector3.Cross(points[t[1]] - points[t[0]], points[t[2]] - points[t[0]]).Magnitude / 2);
    }

    /// <summary>
    /// The first MeshFilter is the pizza's own and is left out. The area alone would also accept
    /// pieces that show the wrong part, so the picture position is checked as well. The uncut
    /// picture has to be hidden, or it would still be seen behind the pieces.
    /// </summary>
    private void AssertWhole(int count)
    {
        var pieces = pizza.GetComponentsInChildren<MeshFilter>()[1..];
        Assert.Equal(count, pieces.Length);
        Assert.Equal(600 * 600, pieces.Sum(Area), tolerance: 5f);
        AssertPictureInPlace(pieces);
        Assert.False(pizza.GetComponent<Renderer>()!.Enabled);
    }

    /// <summary>
    /// Works out where a uv lies on the uncut picture and compares that with the vertex, taken
    /// through world space into the pizza's own space. A uv of (0.5, 0) belongs at (0, -300). The
    /// pizza's scale and turn cancel out, but pieces that have moved apart would fail.
    /// </summary>
    private void AssertPictureInPlace(MeshFilter[] pieces)
    {
        foreach (var piece in pieces)
            foreach (var (vertex, uv) in piece.SharedMesh!.Vertices.Zip(piece.SharedMesh.Uv))
                AssertNear(uv * 600 - new Vector2(300, 300), pizza.Transform.InverseTransformPoint(piece.Transform.TransformPoint(vertex)));
    }

    private JD3_Tovan_MeshSliser Slicer(params Vector2[] points) =>
        new() { fromSceneObject = pizza, points = points, center = new Vector2(0.5f, 0.5f), NameStartForGO = "Piece", OffSiluet = true };

    /// <summary>
    /// Puts the line into the material and lets the third edition's reader turn it into two end
    /// points, given as fractions of the picture. x shifts the line sideways in picture units. The
    /// material keeps the values afterwards, and the tests of the second edition depend on that.
    /// </summary>
    private Vector2[] ShownLine(float angle, float x = 0)
    {
        Look.SetFloat("_Angle", angle);
        Look.SetVector("_PosScale", new(x, 0, 1, 1));
        var reader = new JD3_Tovan_MeshSliser_GetShaderProp { owner = pizza, point1 = Vector2.Zero, point2 = Vector2.Zero };
        reader.Enter();
        return [reader.point1.Value, reader.point2.Value];
    }

    [Fact]
    public void The_pieces_of_a_tinted_picture_keep_its_colour()
    {
        // The tint is fully transparent, but the pieces are expected in opaque red: they take over
        // the colour without its alpha.
        Look.Color = Color.Red.WithAlpha(0);
        Slicer().Enter();
        var pieces = pizza.GetComponentsInChildren<Renderer>()[1..];
        Assert.All(pieces, piece => Assert.Equal(Color.Red, piece.SharedMaterial!.Color));
    }

    /// <summary>
    /// No points are given, so the preset alone decides where the cuts go. The presets from -1 to 4
    /// all have to yield four pieces.
    /// </summary>
    [Theory, InlineData(-1), InlineData(0), InlineData(1), InlineData(2), InlineData(3), InlineData(4)]
    public void The_pieces_of_a_preset_are_the_whole_picture_also_when_it_is_scaled(int preset)
    {
        pizza.Transform.LocalScale = new(0.5f, 0.5f, 1);
        var slicer = Slicer();
        slicer.completedVersion = preset;
        slicer.Enter();
        AssertWhole(4);
    }

    [Fact]
    public void The_pieces_of_a_piece_show_their_part_of_the_picture()
    {
        Slicer(new(0.5f, 0), new(0.5f, 1)).Enter();
        var half = pizza.Transform.FindDescendant("Piece1")!;
        var slicer = Slicer(new(0, 0.5f), new(1, 0.5f));
        slicer.fromSceneObject = half.SceneObject;
        slicer.Enter();
        // The uvs still refer to the whole pizza and not to the half, so the second cut has to
        // carry on the half's share of the picture. The half's own mesh comes first and is
        // skipped.
        AssertPictureInPlace(half.SceneObject.GetComponentsInChildren<MeshFilter>()[1..]);
    }

    /// <summary>
    /// A line adds two end points and runs through the centre, so n lines make 2n pieces. The rows
    /// include angles that are unsorted, negative or above 180: 200, -30 and 80 still have to give
    /// six pieces.
    /// </summary>
    [Theory, InlineData(90), InlineData(0), InlineData(45, 135), InlineData(90, 30, 150), InlineData(200, -30, 80)]
    public void The_pieces_between_shown_lines_are_the_whole_picture(params int[] angles)
    {
        Slicer([.. angles.SelectMany(angle => ShownLine(angle))]).Enter();
        AssertWhole(2 * angles.Length);
    }

    [Theory, InlineData(60), InlineData(120), InlineData(150), InlineData(-60)]
    public void The_second_edition_finds_a_line_through_the_middle_where_it_is_drawn(float angle)
    {
        // Both readers look at the same material. Sorting by x makes the comparison independent of
        // which end a reader puts first. None of these angles is upright, so the two x values
        // differ.
        var drawn = ShownLine(angle).OrderBy(end => end.x).ToArray();
        var reader = new JD2_Tovan_MeshSliser_GetShaderProp { owner = pizza, point1 = Vector2.Zero, point2 = Vector2.Zero };
        reader.Enter();
        var found = new[] { reader.point1.Value, reader.point2.Value }.OrderBy(end => end.x).ToArray();
        AssertNear(drawn[0], found[0]);
        AssertNear(drawn[1], found[1]);
    }

    /// <summary>
    /// The verdict goes by the line as it is seen. A scale of -1 mirrors a line of 60 degrees to
    /// 120, and a pizza turned by 30 shows it at 90. The two odd heights check that a picture that
    /// isn't square keeps the angle: 150 stays 150 on 600 by 200.
    /// </summary>
    [Theory]
    [InlineData(60, 60, "Good")]
    [InlineData(120, 120, "Good")]
    [InlineData(120, 60, "Bad")]
    [InlineData(150, 150, "Good")]
    [InlineData(-60, -60, "Good")]
    [InlineData(-60, 60, "Bad")]
    [InlineData(60, 120, "Good", -1)]
    [InlineData(60, 90, "Good", 1, 30)]
    [InlineData(150, 150, "Good", 1, 0, 200)]
    [InlineData(120, 120, "Good", 1, 0, 1800)]
    public void The_second_edition_accepts_a_stroke_along_the_shown_line(
        float line, float stroke, string verdict, float scale = 1, float turn = 0, float height = 600)
    {
        pizza.GetComponent<MeshFilter>()!.SharedMesh = Mesh.Quad(600, height);
        pizza.Transform.LocalScale = new(scale, 1, 1);
        pizza.Transform.EulerAngles = new(0, 0, turn);
        ShownLine(line);
        // The stroke goes through the middle of the window, and so of the pizza.
        var (y, x) = MathF.SinCos(stroke * Mathf.Deg2Rad);
        // Window coordinates run from 0 to 1 on both axes although the window is Aspect times as
        // wide as it is high, so x is divided to keep the angle. With the quarter used below, an
        // upright stroke goes from y 0.25 to 0.75.
        x /= Camera.Main!.Aspect;
        // The reader comes first because it fills $a and $b, which the judge then reads in the
        // same state. Invariant formatting keeps the decimal point in the YAML under cultures that
        // write a comma.
        Author("resources/Judge.graph.yaml", FormattableString.Invariant($$"""
            variables: { a: { kind: vector2 }, b: { kind: vector2 } }
            states:
              Judge:
                do:
                  - JD2_Tovan_MeshSliser_GetShaderProp: { point1: $a, point2: $b }
                  - JD2_Tovan_MeshSliser_VerifyInOutPoints: { point1: $a, point2: $b, MouseEnter: true,
                      inX: {{0.5f - x / 4}}, inY: {{0.5f - y / 4}}, outX: {{0.5f + x / 4}}, outY: {{0.5f + y / 4}},
                      goodResult: G, badResult: B }
                on: { G: Good, B: Bad }
              Good: {}
              Bad: {}
            """));
        var machine = pizza.AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>("Judge");
        Host.Step(2);
        Assert.Equal(verdict, machine.ActiveState);
    }

    [Fact]
    public void A_falling_line_off_the_middle_ends_on_the_border()
    {
        // Through the centre, 135 degrees is the line x + y = 1 in picture fractions. The shift of
        // -300 out of 600 takes off 0.5, and x + y = 0.5 meets the border at (0.5, 0) and (0,
        // 0.5).
        var ends = ShownLine(135, x: -300);
        AssertNear(new(0.5f, 0), ends[0]);
        AssertNear(new(0, 0.5f), ends[1]);
    }

    [Fact]
    public void Quarters_glide_to_their_spread_and_an_unknown_preset_leaves_the_picture()
    {
        var slicer = Slicer();
        slicer.completedVersion = 5;
        slicer.NewPosKoef = 800f;
        slicer.Speed = 300f;
        slicer.createCollider = true;
        slicer.Enter();
        // Preset 5 is unknown, so nothing is cut and the picture stays visible. The same slicer
        // must still work with a valid preset afterwards.
        Assert.True(pizza.GetComponent<Renderer>()!.Enabled);
        slicer.completedVersion = 2;
        slicer.Enter();
        Host.StepSeconds(1);
        // The middle of a quarter starts 150 from the centre on both axes. Here it has to end 50
        // further out.
        AssertNear(new(-200, 200), pizza.Transform.FindDescendant("Piece1")!.Position);
        AssertNear(new(200, -200), pizza.Transform.FindDescendant("Piece3")!.Position);
    }

    [Fact]
    public void A_piece_that_is_taken_while_it_glides_aside_stays_where_the_finger_leaves_it()
    {
        Author("resources/Piece.graph.yaml", """
            states:
              Wait: { on: { MouseMT/Down: Carried } }
              Carried: { do: [ WJ_FollowMouse: { onMouseUp: DROP } ], on: { DROP: Lying } }
              Lying: {}
            """);
        // The pointer follows the mouse only from its first use on.
        InputMT.GetMouseButton();
        var slicer = Slicer();
        slicer.completedVersion = 2;
        // Slow enough that the piece is still on its way when the drag begins.
        slicer.Speed = 20f;
        slicer.createCollider = true;
        slicer.template2 = Assets.Load<Graph>("Piece");
        slicer.Enter();
        Host.Step(2);
        var piece = pizza.Transform.FindDescendant("Piece1")!;
        Host.Drag(Camera.Main!.WorldToScreen(piece.Position), Camera.Main.WorldToScreen(new(300, 300)), 5);
        // If the glide went on after the drop, this second would carry the piece away from (300,
        // 300).
        Host.StepSeconds(1);
        Assert.Equal(0, Vector2.Distance(new(300, 300), piece.Position), tolerance: 2f);
    }

    [Fact]
    public void A_notch_opens_gaps_between_diagonal_pieces_without_slivers()
    {
        var slicer = Slicer();
        slicer.completedVersion = 1;
        slicer.NotchSize = 10f;
        slicer.Enter();
        // A diagonal piece is a triangle whose base is twice its height, so its area is the height
        // squared. Moving both cut edges in by 10 moves the tip by 10 * sqrt(2), about 14.14. The
        // height drops from 300 to 285.86 and the area from 90000 to about 81715.
        var height = 300 - 10 * MathF.Sqrt(2);
        Assert.All(pizza.GetComponentsInChildren<MeshFilter>()[1..], piece => Assert.Equal(height * height, Area(piece), tolerance: 2f));
    }

    /// <summary>
    /// A factor of 0 leaves NewPosKoef untouched, and the quarter then stays with its middle at
    /// (150, 150). With 100 the first edition moves a quarter by 180 on both axes, the second only
    /// by 25. The silhouette of Piece1 marks the unmoved place in all three rows.
    /// </summary>
    [Theory]
    [InlineData(1, "Piece4", -330, -330)]
    [InlineData(1, "Piece2", 150, 150, 0)]
    [InlineData(2, "Piece1", -175, 175)]
    public void Older_slicers_move_a_quarter_their_own_way_and_leave_a_silhouette(
        int edition, string name, float x, float y, float factor = 100)
    {
        MeshSlicer slicer = edition == 1 ? new JD1_Tovan_MeshSliser() : new JD2_Tovan_MeshSliser();
        slicer.fromSceneObject = pizza;
        slicer.completedVersion = 2;
        slicer.NameStartForGO = "Piece";
        if (factor != 0) slicer.NewPosKoef = factor;
        slicer.Enter();
        Host.Step(2);
        AssertNear(new(x, y), pizza.Transform.FindDescendant(name)!.Position);
        AssertNear(new(-150, 150), pizza.Transform.FindDescendant("Piece1_siluette")!.Position);
    }

    /// <summary>
    /// The line is x = 0.5 over the whole height. A slight slant and the opposite direction pass,
    /// while a stroke across the line and one that is only 0.04 long fail. Without MouseEnter even
    /// a perfect stroke gives noResult.
    /// </summary>
    [Theory]
    [InlineData(0.51f, 0.2f, 0.49f, 0.8f, true, "Good")]
    [InlineData(0.5f, 0.8f, 0.5f, 0.2f, true, "Good")]
    [InlineData(0.2f, 0.5f, 0.8f, 0.5f, true, "Bad")]
    [InlineData(0.5f, 0.5f, 0.5f, 0.54f, true, "Bad")]
    [InlineData(0.5f, 0.2f, 0.5f, 0.8f, false, "None")]
    public void A_stroke_is_judged_against_an_upright_line(float x0, float y0, float x1, float y1, bool entered, string verdict)
    {
        Author("resources/Judge.graph.yaml", FormattableString.Invariant($$"""
            states:
              Judge:
                do:
                  - JD3_Tovan_MeshSliser_VerifyInOutPoints: { point1: [0.5, 0], point2: [0.5, 1],
                      inX: {{x0}}, inY: {{y0}}, outX: {{x1}}, outY: {{y1}}, MouseEnter: {{(entered ? "true" : "false")}},
                      goodResult: G, badResult: B, noResult: N }
                on: { G: Good, B: Bad, N: None }
              Good: {}
              Bad: {}
              None: {}
            """));
        var machine = pizza.AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>("Judge");
        Host.Step(2);
        Assert.Equal(verdict, machine.ActiveState);
    }

    /// <summary>
    /// 1 and 1.05 are equal within 0.1. With float3 at 3, 1 against 2 sends lessThan, but 1 against
    /// 4 sends nothing. The mouse at (90, 4) is 81 beyond point2 but only 4 above the line, which
    /// is within 5, so reaching past the end does no harm. At a distance of 6 BadDistance is sent,
    /// unless Good is already true.
    /// </summary>
    [Theory]
    [InlineData("Picca_2FloatsCompare: { float1: 1, float2: 1.05, float3: 3, tolerance: 0.1, equal: A, lessThan: B }", "A")]
    [InlineData("Picca_2FloatsCompare: { float1: 1, float2: 2, float3: 3, equal: A, lessThan: B }", "B")]
    [InlineData("Picca_2FloatsCompare: { float1: 1, float2: 4, float3: 3, lessThan: A, greaterThan: B }", "Judge")]
    [InlineData("PiccaDistTuPunktir: { mouseX: 90, mouseY: 4, point2: [9, 0], needDistance: 5, Good: true, GoodDistance: A }", "A")]
    [InlineData("PiccaDistTuPunktir: { mouseY: -6, point2: [9, 0], needDistance: 5, GoodDistance: A, BadDistance: B }", "B")]
    [InlineData("PiccaDistTuPunktir: { mouseY: 6, point2: [9, 0], needDistance: 5, Good: true, BadDistance: B }", "Judge")]
    public void Comparisons_send_the_event_that_fits_or_none(string action, string state)
    {
        var graph = "states: { Judge: { do: [ ACTION ], on: { A: A, B: B } }, A: {}, B: {} }";
        Author("resources/Judge.graph.yaml", graph.Replace("ACTION", action, StringComparison.Ordinal));
        var machine = pizza.AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>("Judge");
        Host.Step(3);
        Assert.Equal(state, machine.ActiveState);
    }

    /// <summary>
    /// Iteration 1 writes the shader values whose names end in 2. The centre is a fraction of the
    /// picture's height of 600: a deltaY of -120 gives 0.5 - 120 / 600 = 0.3.
    /// </summary>
    [Theory, InlineData(2, 2, 0, 300, 0.5f), InlineData(3, 0, 0, -100, 0.5f), InlineData(4, 0, -120, 0, 0.3f)]
    public void A_line_is_placed_for_the_number_of_pieces(int pieces, int slice, float deltaY, float x, float centerY)
    {
        var cut = new JD3_WJ_Ebbot_CutAlpha { sceneObject = pizza, Iteration = 1, Wscale = 2f, center = Vector2.Zero };
        cut.piecesCount = pieces;
        cut.SliceIteration = slice;
        cut.deltaY = deltaY;
        cut.Enter();
        Assert.Equal(new Vector4(x, deltaY, 1, 2), Look.GetVector("_PosScale2"));
        Assert.Equal(Color.White, Look.GetColor("_MaskedColor2"));
        Assert.Equal(centerY, cut.center.Value.y, tolerance: 1e-5f);
    }

    [Fact]
    public void A_line_for_four_pieces_lies_below_the_line_before_it()
    {
        var cut = new JD3_WJ_Ebbot_CutAlpha { sceneObject = pizza, Wscale = 1f, piecesCount = 2 };
        cut.Enter();
        Assert.Equal(-150, Look.GetVector("_PosScale").x);
        // The second Enter builds on the first: x stays at the -150 written there, while the test
        // above gets 0 for four pieces on an untouched pizza. The positive deltaY is turned
        // downwards, from 120 to -120.
        cut.piecesCount = 4;
        cut.deltaY = 120;
        cut.Enter();
        Assert.Equal(new Vector4(-150, -120, 1, 1), Look.GetVector("_PosScale"));
    }

    [Fact]
    public void A_line_that_lay_above_the_middle_lies_there_again_on_the_next_pizza()
    {
        var cut = new JD3_WJ_Ebbot_CutAlpha { sceneObject = pizza, Wscale = 1f, deltaY = -120f };
        // deltaY is set only once, so anything that one Enter leaves behind would show in the next
        // round. Two pieces put the line at 120, four put it at -120, and the third round has to
        // come back to 120.
        foreach (var (pieces, y) in ((int, float)[])[(2, 120), (4, -120), (2, 120)])
        {
            cut.piecesCount = pieces;
            cut.Enter();
            Assert.Equal(y, Look.GetVector("_PosScale").y);
        }
    }

    /// <summary>The first stroke begins on the left and ends in the middle, the second only begins on the right.</summary>
    [Fact]
    public void A_stroke_that_was_broken_off_does_not_finish_the_next()
    {
        Author("resources/Cut.graph.yaml", """
            variables: { start: { kind: vector, value: [-300, 0] } }
            any: { AGAIN: Cut }
            states:
              Cut:
                do:
                  - Pizza_FollowMouse:
                      { movementGO: /Knife, point1: [300, 0], point2: [-300, 0], StartPos: $start, TriggetEnter: true, OnMouseDown: true,
                      Cut: CUT }
                on: { CUT: Done }
              Done: {}
            """);
        // The pointer follows the mouse only from its first use on.
        InputMT.GetMouseButton();
        var knife = new SceneObject("Knife").Transform;
        var machine = pizza.AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>("Cut");
        Stroke(-300, 0);
        // The variable changes before AGAIN enters the state anew, because StartPos is taken from
        // it. If the action still remembered the left end from the first stroke, touching the
        // right end would complete the cut.
        machine.Set("start", new Vector3(300, 0));
        machine.RaiseEvent("AGAIN");
        Stroke(300, 290);
        Assert.Equal("Cut", machine.ActiveState);

        // The knife is put at the beginning of the stroke. The ten frames after the touch and
        // after the move give the action time to take it along.
        void Stroke(float from, float to)
        {
            knife.Position = new(from, 0);
            Host.TouchDown(0, Camera.Main!.WorldToScreen(new(from, 0)));
            Host.Step(10);
            Host.TouchMove(0, Camera.Main!.WorldToScreen(new(to, 0)));
            Host.Step(10);
            Host.TouchUp(0, Camera.Main!.WorldToScreen(new(to, 0)));
            Host.Step();
        }
    }

    /// <summary>The finger is up again before the knife follows it.</summary>
    [Theory]
    [InlineData(280, "Done")]
    [InlineData(450, "Done")]
    [InlineData(50, "Lifted")]
    [InlineData(50, "Lifted", false)]
    [InlineData(-40, "Done", true, 0.5f)]
    [InlineData(-30, "Lifted", true, 0.2f)]
    public void A_very_quick_stroke_cuts_if_it_has_crossed_the_picture(float end, string state, bool hasKnife = true, float scale = 1)
    {
        pizza.Transform.LocalScale = new(scale, scale, 1);
        // StartPos moves with the left edge of the picture, for example to -150 at half size,
        // while the finger still comes down at -300. At full size an end at 280, which is 20 short
        // of the far edge, counts as crossed, and 50 does not.
        Author("resources/Quick.graph.yaml", FormattableString.Invariant($$"""
            states:
              Cut:
                do:
                  - Pizza_FollowMouse:
                      { movementGO: /Knife, point1: [300, 0], point2: [-300, 0], StartPos: [{{-300 * scale}}, 0], Cut: CUT, onMouseUp: LIFTED }
                on: { CUT: Done, LIFTED: Lifted }
              Done: {}
              Lifted: {}
            """));
        // The pointer follows the mouse only from its first use on.
        InputMT.GetMouseButton();
        // Without a knife the path /Knife finds nothing, and the release still has to be reported.
        if (hasKnife) _ = new SceneObject("Knife");
        var machine = pizza.AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>("Quick");
        Host.Step();
        Host.Drag(Camera.Main!.WorldToScreen(new(-300, 0)), Camera.Main.WorldToScreen(new(end, 0)), 2);
        Assert.Equal(state, machine.ActiveState);
    }

    /// <summary>An earlier stroke has left the knife in the middle. The finger comes from beside the picture and lifts at once.</summary>
    [Fact]
    public void A_finger_that_only_brushes_the_far_edge_does_not_finish_the_cut()
    {
        // The pointer follows the mouse only from its first use on.
        InputMT.GetMouseButton();
        // No state machine takes part: Owner is set by hand and the local Step stands in for the
        // frame loop. The finger begins at 340, beyond the edge at 300, so TriggetEnter stays
        // false until it has moved to 260.
        var cut = new Pizza_FollowMouse
        {
            Owner = pizza,
            movementGO = new SceneObject("Knife"),
            point1 = new Vector3(300, 0),
            point2 = new Vector3(-300, 0),
            distancePoint = 1,
            TriggetEnter = false,
        };
        cut.Enter();
        Host.TouchDown(0, Camera.Main!.WorldToScreen(new(340, 0)));
        Step();
        Step();
        cut.TriggetEnter = true;
        Host.TouchMove(0, Camera.Main.WorldToScreen(new(260, 0)));
        Step();
        Host.TouchUp(0, Camera.Main.WorldToScreen(new(260, 0)));
        Step();
        // A finished cut would have set it to 0.
        Assert.Equal(1, cut.distancePoint.Value);

        // The host goes first, so that Update sees the touch as it is in the new frame.
        void Step()
        {
            Host.Step();
            cut.Update();
        }
    }

    /// <summary>The knife lies at the beginning of the line, or waits aside.</summary>
    [Theory, InlineData(0, -300), InlineData(-1000, -1000)]
    public void The_knife_slides_along_the_line_under_the_finger(float x, float y)
    {
        // The pointer follows the mouse only from its first use on.
        InputMT.GetMouseButton();
        var knife = new SceneObject("Knife").Transform;
        knife.Position = new(x, y);
        var cut = new Pizza_FollowMouse { Owner = pizza, movementGO = knife.SceneObject, angle = 90f, point1 = new Vector3(0, 300) };
        // The finger is already down before the action is entered, so the knife has to follow a
        // press that Enter did not see begin.
        Host.TouchDown(0, Camera.Main!.WorldToScreen(new(0, -300)));
        Host.Step();
        cut.Enter();
        for (var frame = 0; frame < 10; frame++)
        {
            // The finger moves after the eighth update, which leaves two more for the knife to
            // catch up. Of (80, -30) only the part along the upright line counts, hence (0, -30).
            cut.Update();
            if (frame == 7) Host.TouchMove(0, Camera.Main.WorldToScreen(new(80, -30)));
            Host.Step();
        }
        Assert.Equal(0, Vector2.Distance(new(0, -30), knife.Position), tolerance: 1f);
    }

    /// <summary>The graph may have no use for the event of the release, and stay in the state.</summary>
    [Fact]
    public void A_knife_that_is_put_down_has_its_own_size_again()
    {
        // The pointer follows the mouse only from its first use on.
        InputMT.GetMouseButton();
        var knife = new SceneObject("Knife");
        var cut = new Pizza_FollowMouse { Owner = pizza, movementGO = knife, scaleMultiplier = 1.5f, onMouseUp = "LIFTED" };
        cut.Enter();
        Host.TouchDown(0, default);
        Host.Step();
        cut.Update();
        Host.StepSeconds(1);
        Host.TouchUp(0, default);
        Host.Step();
        // The release is noticed in Update. Nothing leaves the state here, so the size has to be
        // restored at this point and cannot wait for an exit.
        cut.Update();
        Assert.Equal(Vector3.One, knife.Transform.LocalScale);
    }

    [Fact]
    public void A_mirrored_knife_stays_upright_in_the_hand()
    {
        // The pointer follows the mouse only from its first use on.
        InputMT.GetMouseButton();
        var knife = new SceneObject("Knife");
        knife.Transform.LocalScale = new(-1, 1, 1);
        var cut = new Pizza_FollowMouse { Owner = pizza, movementGO = knife, OnMouseDown = true, scaleMultiplier = 1.5f };
        cut.Enter();
        Host.TouchDown(0, default);
        Host.Step();
        cut.Update();
        // The factor multiplies the knife's own x and y, which keeps the minus sign of the
        // mirroring, and z stays 1.
        Assert.Equal(new Vector3(-1.5f, 1.5f, 1), knife.Transform.LocalScale);
    }

    [Fact]
    public void A_hand_that_is_not_seen_does_not_flash_up_when_it_is_stopped()
    {
        var hand = new SceneObject("Hand");
        var look = hand.AddComponent<MeshRenderer>();
        look.SharedMaterial = new(Shaders.Picture) { Color = Color.White.WithAlpha(0) };
        hand.AddComponent<ZQ_PIC_Hand>();
        hand.AddComponent<StopsInEveryFrame>();
        for (var i = 0; i < 3; i++)
        {
            Host.Step();
            Assert.Equal(0, look.Material!.Color.a);
        }
    }

    /// <summary>
    /// Calls Stop in its own update, so a Stop that made the hand opaque would show in the alpha
    /// that the test reads after the step.
    /// </summary>
    private sealed class StopsInEveryFrame : Script
    {
        protected override void OnUpdate() => GetComponent<ZQ_PIC_Hand>()!.Stop();
    }

    [Theory, InlineData(false), InlineData(true)]
    public void The_dotted_lines_of_a_stretched_picture_stretch_with_it(bool stillGrows)
    {
        Look.MainTexture = new Texture(600, 600);
        pizza.Transform.LocalScale = new(2, 1, 1);
        pizza.AddComponent<PolygonCollider2D>().Points = [new(-300, 0), new(0, 300), new(300, 0), new(0, -300)];
        if (stillGrows) new Appear { target = pizza }.Enter();
        var lines = new SceneObject("Lines");
        new ZQ_PIC_GenerateDotLines { Pizza = pizza, angle = 45f, count = 1, ParentForLines = lines, ExMat = new(Shaders.Picture) }.Enter();
        // At 45 degrees the edge of the diamond lies at (150, 150) in the picture's own space, and
        // the x scale of 2 carries that to (300, 150). A line drawn at 45 degrees in world space
        // would end at (200, 200) instead. An Appear that has just begun must not change the
        // result.
        var outerEnd = DottedCuts.Ends(lines.FirstChild()!).Outer;
        Assert.Equal(0, Vector2.Distance(new(300, 150), outerEnd), tolerance: 1f);
    }

    [Theory, InlineData(2), InlineData(3), InlineData(4), InlineData(6), InlineData(3, 0.5f), InlineData(3, 3), InlineData(3, 1, 30),
        InlineData(3, -1)]
    public void Cutting_along_all_dotted_lines_leaves_sectors_that_are_the_whole_picture(int count, float scale = 1, float turn = 0)
    {
        Look.MainTexture = new Texture(600, 600);
        // y takes the absolute value, so that -1 mirrors the picture. With both axes negative it
        // would only be turned by 180 degrees.
        pizza.Transform.LocalScale = new(scale, MathF.Abs(scale), 1);
        pizza.Transform.EulerAngles = new(0, 0, turn);
        pizza.AddComponent<PolygonCollider2D>().Points = [new(-300, 0), new(0, 300), new(300, 0), new(0, -300)];
        var lines = new SceneObject("Lines");
        new ZQ_PIC_GenerateDotLines
        {
            Pizza = pizza,
            angle = 90f,
            count = count,
            ParentForLines = lines,
            ExMat = new(Shaders.Picture)
        }.Enter();
        var hand = new SceneObject("Hand").AddComponent<ZQ_PIC_Hand>(h => h.speed = 200);
        hand.Transform.Position = new(0, 0, -300);
        var show = new ZQ_PIC_HandGo { Hand = hand.SceneObject, appearTime = 0.5f, DotLineParent = lines, storeTime = 0f };
        show.Enter();
        // The way between the outline and the centre is 300 times the scale, which takes 1.5
        // seconds at speed 200 and scale 1. The remaining 1 equals twice the appearTime.
        Assert.Equal(1 + 1.5f * MathF.Abs(scale), show.storeTime.Value, tolerance: 0.01f);
        Assert.Equal(0, Vector2.Distance(pizza.Transform.TransformPoint(new(300, 0)), hand.Transform.Position), tolerance: 1.5f);
        Assert.Equal(-300, hand.Transform.Position.z);

        var step = new ZQ_PIC_StartSlice { Pizza = pizza, angle = 90f, count = count, ParentForLines = lines };
        // Runs one step more than there are lines. The first Enter only prepares a line, and the
        // later ones remove one each, so for a count of 3 the lines go 3, 2, 1, 0. While lines are
        // left, exactly one of them has a BoxCollider.
        for (var cuts = 0; cuts <= count; cuts++)
        {
            step.Enter();
            Host.Step();
            Assert.Equal(count - cuts, lines.Transform.ChildCount);
            Assert.Equal(cuts < count ? 1 : 0, lines.GetComponentsInChildren<BoxCollider>().Length);
            Assert.All(lines.GetComponentsInChildren<Renderer>(), line => Assert.Equal(1, line.SharedMaterial!.Color.a));
        }
        AssertWhole(count);
    }
}

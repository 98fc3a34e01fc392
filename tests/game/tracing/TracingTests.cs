/*
 * Traces whole letters with simulated fingers and checks what is drawn, heard and reported,
 * including the hand that shows the way and the fades. Begin creates a letter and resets the two
 * counters, which its callbacks then raise. Trace puts finger 1 down, moves it one point per frame
 * and lifts it unless told otherwise; Move continues with a finger that is already down. Points
 * are given in world coordinates and converted by the camera. The tests change Settings before
 * Begin where the first stroke has to know the values.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Calligraphy;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Character = Kelvo.ToolKit.Calligraphy.Character;

namespace JollyDish.Tests;

/// <summary>Whole letters, traced with a finger.</summary>
public sealed class TracingTests : GameTest
{
    /// <summary>
    /// The three corners of the L: a stem of 800 and a foot of 450, 1250 in all.
    /// </summary>
    private static readonly Vector2 Top = new(-225, 400), Corner = new(-225, -400), Toe = new(225, -400);

    private readonly ScriptableCalligraphySettings settings = new();
    private readonly ScriptableRenderedBackgroundSettings look = new();
    private readonly Camera camera;
    /// <summary>
    /// The letter begun last. Begin does not remove the one before, so a test with two letters must
    /// keep its own reference to the first.
    /// </summary>
    private DrawingCharacter letter = null!;
    /// <summary>
    /// Completed strokes and completed letters. The stroke that completes a letter raises ends and
    /// not strokes.
    /// </summary>
    private int strokes, ends;

    public TracingTests()
    {
        camera = AddCamera();
        Settings.meshWidth = 90;
        Settings.spawnObject = Assets.Load<SceneObject>("Tracing/Bead");
        look.renderSettings.handGO = Assets.Load<SceneObject>("Tracing/Hand");
    }

    private CalligraphySettings Settings => settings.calligraphySettings;
    /// <summary>
    /// Looked up anew at each use, because the letter moves on to its next stroke. A test that
    /// needs the old one must store it first.
    /// </summary>
    private DrawingCurve Stroke => letter.currentCurve!;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Every_letter_and_digit_can_be_traced_to_its_end_by_a_wobbly_finger(bool asInTheGame)
    {
        // This replaces the whole settings object, so the width and the bead from the constructor
        // no longer apply in this case.
        if (asInTheGame)
            settings.calligraphySettings = Assets.Load<ScriptableCalligraphySettings>("Games/TRACING/Easy")!.calligraphySettings;
        foreach (var name in "ABCDEFGHIJKLMNOPQRSTUVWXYZАБВГДЕЁЖЗИЙКЛМНОПРСТУФХЦЧШЩЪЫЬЭЮЯ0123456789")
        {
            Begin($"{name}", asInTheGame ? DrawingMethod.PerfectMesh : DrawingMethod.Mesh);
            // The lines come in the order in which the strokes are to be traced, with points 30
            // apart.
            var lines = LetterStrokes.CentreLines($"{name}", step: 30);
            Assert.NotEmpty(lines);
            foreach (var line in lines)
            {
                Assert.True(ends == 0, $"{name} ended early");
                // The two sines have different rhythms, so the finger strays by up to 45 in x and
                // in y, half of the mesh width, without repeating a simple pattern.
                Trace([.. line.Select((point, i) => point + 45 * new Vector2(MathF.Sin(i * 0.7f), MathF.Sin(i * 1.1f)))]);
            }
            Assert.Equal((name, lines.Length - 1, 1), (name, strokes, ends));
            // The traced letter goes before the next one begins, so that it cannot take part in
            // the following touches.
            EngineObject.Destroy(letter.SceneObject);
        }
        AssertSilent();
    }

    /// <summary>The corner is just out of reach there, but the way behind it is in reach.</summary>
    [Fact]
    public void A_finger_may_hesitate_and_go_back_a_little_before_a_sharp_corner()
    {
        Begin("7");
        // The first 190 points, 2 apart, lead about 380 along the bar. The finger then goes back
        // over the last 40 of them, about 80, without being lifted.
        var bar = LetterStrokes.CentreLines("7", step: 2)[0][..190];
        Trace([.. bar, .. bar[150..].Reverse()], lift: false);
        Assert.True(Stroke.IsHeld);
    }

    /// <summary>Behind the corner, the finger comes nearer to the way before it, and then goes on.</summary>
    [Fact]
    public void A_shaky_finger_may_swerve_behind_a_sharp_corner()
    {
        Begin("V");
        // At the height of -270 the arms of the V are near x = -50 and x = 50. The swerve to -95
        // passes beyond the left arm, which is then much nearer than the right one that is being
        // traced.
        Trace(Line(new(-310, 400), new(0, -400), new(50, -270), new(-95, -270), new(50, -270), new(310, 400)));
        Assert.Equal(1, ends);
    }

    /// <summary>There the finger reaches both ways of the corner, but not the corner itself.</summary>
    [Theory]
    [InlineData(DrawingMethod.Mesh)]
    [InlineData(DrawingMethod.Spawn)]
    public void A_stroke_that_was_let_go_inside_a_sharp_corner_can_be_continued(DrawingMethod method)
    {
        // Without this the part drawn first would shrink back after the finger lifts, and there
        // would be nothing to continue.
        Settings.enableErasing = false;
        Begin("V", method);
        // Both arms are about 72 away from this point, but the corner is 200 away.
        var inside = new Vector2(0, -200);
        Trace(Line(new(-310, 400), new(0, -400), inside));
        Trace(Line(inside, new(310, 400)));
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_stroke_that_goes_up_its_stem_again_can_be_continued_on_the_way_up()
    {
        Settings.enableErasing = false;
        // The stem is part of the stroke twice, downwards and upwards. The finger lifts at its
        // middle on the way up, so the second touch fits both passes, and the later one has to be
        // chosen for the stroke to be finished.
        Vector2 top = new(-200, 300), foot = new(-200, -300), stem = new(-200, 0), shoulder = new(200, 300), end = new(200, -300);
        Begin(new Character([new([Straight(top, foot), Straight(foot, top), Straight(top, shoulder), Straight(shoulder, end)])], 100));
        Trace(Line(top, foot, stem));
        Trace(Line(stem, top, shoulder, end));
        Assert.Equal(1, ends);

        static CurvePart Straight(Vector2 from, Vector2 to) => new(from, from + (to - from) / 3, to + (from - to) / 3, to);
    }

    /// <summary>
    /// The last case follows the stem for 300 of 1250 and then cuts across to the toe. It reaches
    /// the end point, but may not count the way it left out.
    /// </summary>
    [Theory]
    [InlineData("far from the start", 200, 0, -225, -400, 225, -400)]
    [InlineData("behind the start", -225, 500, -225, -400, 225, -400)]
    [InlineData("backwards", 225, -400, -225, -400, -225, 400)]
    [InlineData("across the corner", -225, 400, -225, 100, 225, -400)]
    public void A_line_that_does_not_follow_the_stroke_does_not_finish_it(string how, int x0, int y0, int x1, int y1, int x2, int y2)
    {
        Begin("L");
        Trace(Line(new(x0, y0), new(x1, y1), new(x2, y2)));
        Assert.True(ends == 0 && letter.DrawedProgress < 0.5f, how);
    }

    [Theory]
    [InlineData(DrawingMethod.Mesh)]
    [InlineData(DrawingMethod.PerfectMesh)]
    [InlineData(DrawingMethod.Spawn)]
    [InlineData(DrawingMethod.PerfectSpawn)]
    public void A_lifted_finger_erases_back_to_the_start_or_a_corner_and_the_finished_stroke_glides_onto_the_ideal(DrawingMethod method)
    {
        Begin("L", method);
        Trace([Top]);
        Trace(Line(Top, new(-225, 0)));
        // With no corner passed, the second of waiting erases everything back to the start.
        Host.StepSeconds(1);
        Assert.Equal((0, 0), (Drawn().Length, Stroke.Progress));

        // This line passes the corner and covers half of the foot. Erasing must stop at the
        // corner, and its sound must have ended by then.
        Trace(Line(Top + new Vector2(60, 0), Corner + new Vector2(20, 10), new(0, -390)));
        Host.StepSeconds(2);
        Assert.InRange(Vector2.Distance(Stroke.Grip.point, Corner), 0, 45);
        Assert.Equal(0, Volume("EraseAudio"));

        // Begins at the corner where the erasing stopped and ends 70 above the toe, which is still
        // near enough to finish the letter.
        Trace(Line(Corner, Toe + new Vector2(0, 70)));
        Assert.Equal(1, ends);
        Host.StepSeconds(0.7f);
        var drawn = Assert.Single(Drawn());
        // The component that moves the drawing onto the ideal has removed itself once the glide is
        // over.
        Assert.False(drawn.GetComponent<DrawedToPerfectBehaviour>());
        if (drawn.GetComponent<MeshFilter>()?.SharedMesh is { } ribbon)
        {
            // The ideal ribbon reaches 50 beyond the centre line, half of the 100 given to the
            // alphabet, and not 45 as the drawn width of 90 would.
            Assert.InRange(Vector2.Distance(ribbon.Bounds.Min, Corner - new Vector2(50, 50)), 0, 3);
            Assert.InRange(Vector2.Distance(ribbon.Bounds.Max, new(275, 450)), 0, 3);
        }
        else
        {
            // Spawned strokes have one copy for each stored point, and after the glide the copies
            // lie on the curve.
            Assert.Equal(Stroke.SpawnPoints.Count, drawn.ChildCount);
            Assert.All(drawn.Children, copy => Assert.InRange(BezierMath.GetRangeFromPointToCurve(Stroke.Curve, copy.Position), 0, 1));
        }
        AssertSilent();
    }

    [Theory]
    [InlineData(DrawingMethod.Mesh, DrawingMethod.Spawn)]
    [InlineData(DrawingMethod.Spawn, DrawingMethod.Mesh)]
    public void Each_stroke_of_a_letter_can_be_drawn_in_a_way_and_width_of_its_own(DrawingMethod first, DrawingMethod second)
    {
        Begin("X", first);
        // The first stroke already exists after Begin, so the new method and width reach the
        // second one. That is why the widths are 90 and 20.
        letter.drawingMethod = second;
        Settings.meshWidth = 20;
        Trace(Line(new(-300, 400), new(300, -400)));
        Trace(Line(new(300, 400), new(-300, -400)));
        Assert.Equal(1, ends);
        var widths = Drawn().Select(drawn => drawn.GetComponent<DrawedToPerfectBehaviour>()!.WidthFrom);
        Assert.Equal([90, 20], widths);
        Host.StepSeconds(0.7f);
        AssertSilent();
    }

    [Theory]
    [InlineData(DrawingMethod.PerfectMesh)]
    [InlineData(DrawingMethod.PerfectSpawn)]
    public void A_slow_finger_leaves_no_gap_on_the_ideal_stroke(DrawingMethod method)
    {
        Settings.minDistanceBetweenPoints = 1;
        Begin("L", method);
        // The finger creeps down by 4 in each frame and ends at y = 4. The points on the ideal
        // line must follow closely, at most 25 apart, and neither lag far behind nor run far
        // ahead.
        Trace([.. Enumerable.Range(0, 100).Select(i => Top - new Vector2(0, 4 * i))], lift: false);
        Assert.All(Stroke.SpawnPoints.Zip(Stroke.SpawnPoints.Skip(1)), pair =>
            Assert.InRange(Vector2.Distance(pair.First, pair.Second), 0, 25));
        Assert.InRange(Stroke.SpawnPoints[^1].y, -100, 50);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_stroke_can_be_drawn_as_a_row_of_small_letters_or_groups(bool isGroup)
    {
        // The bead carries a text, either itself or on a child, instead of a plain picture, and it
        // is inactive as a template.
        var bead = new SceneObject("Bead");
        bead.SetActive(false);
        var picture = isGroup ? Child(bead, "Picture") : bead;
        picture.AddComponent<RichText>().Text = "L";
        Settings.spawnObject = bead;
        Begin("L", DrawingMethod.Spawn);
        Trace(Line(Top, Corner, Toe));
        Assert.Equal(1, ends);
        AssertSilent();
    }

    /// <summary>
    /// In the second case the finger goes back from 0 to 190 before it lifts, so it continues above
    /// the furthest point it had reached. The new touch is also 25 beside the stem. Without
    /// pausing, the rest of the way completes nothing and no drawing remains.
    /// </summary>
    [Theory]
    [InlineData(true, 0, 1)]
    [InlineData(true, 190, 1)]
    [InlineData(false, 0, 0)]
    public void Going_on_where_the_finger_lifted_works_unless_pausing_is_off(bool pause, int goneBack, int finished)
    {
        Settings.enablePause = pause;
        Settings.enableErasing = false;
        Begin("L");
        Trace(Line(Top, new(-225, 0), new(-225, goneBack)));
        Host.StepSeconds(1);
        Trace(Line(new(-200, goneBack + 20), Corner, Toe));
        Assert.Equal((finished, finished), (ends, Drawn().Length));
    }

    [Fact]
    public void Strokes_end_when_the_finger_lifts_or_is_lost_and_count_by_their_length()
    {
        Begin("T");
        Trace(Line(new(0, 400), new(0, -400)), lift: false);
        // The stroke knows that it has reached its end while the finger is down, but it is counted
        // when the touch ends.
        Assert.Equal((true, 0), (Stroke.DrawingEnded, strokes));
        // Losing the focus ends the touch without a lift, and the finished stroke has to be
        // counted all the same.
        Host.Focus(false);
        Host.Step(2);
        Host.Focus(true);
        Assert.Equal((1, 0), (strokes, ends));

        Trace(Line(new(-300, 400), new(0, 400)), lift: false);
        // Progress is weighted by length: the stem of 800 and half of the bar of 600, out of 1400.
        // Counted by strokes it would be 0.75.
        Assert.Equal((800 + 300) / 1400f, letter.DrawedProgress, 0.01f);
        // The second stroke lies 5 nearer to the camera than the first, so they do not share a
        // depth where they cross.
        Assert.Equal([-2, -7], Drawn().Select(drawn => drawn.LocalPosition.z));
    }

    [Fact]
    public void The_line_of_a_finished_stroke_reaches_its_end_while_the_next_one_is_drawn()
    {
        var paper = new SceneObject("Paper").AddComponent<LetterTracingHost>(host =>
        {
            host.look = look;
            host.settings = settings;
            host.drawingMethod = DrawingMethod.PerfectMesh;
        });
        paper.Begin("T");
        Host.Step(2);
        // Stored before tracing, because the paper moves on to the next stroke, whose drawing must
        // not stop the line of this one from reaching its end.
        var stroke = paper.Stroke!;
        Trace([.. paper.Way]);
        Assert.NotSame(stroke, paper.Stroke);
        Assert.InRange(Vector2.Distance(stroke.SpawnPoints[^1], stroke.Curve.endPoint), 0, 10);
    }

    [Fact]
    public void A_letter_that_was_hidden_while_its_finger_lifted_logs_the_lost_touch_and_lets_go()
    {
        Begin("L");
        Trace([Top], lift: false);
        // The inactive letter misses the lift on the next line. When it is shown again it has to
        // notice that the touch is gone, let go, and log this once.
        letter.SceneObject.SetActive(false);
        Host.TouchUp(1, camera.WorldToScreen(Top));
        Host.Step(2);
        letter.SceneObject.SetActive(true);
        Host.Step(2);
        Assert.False(Stroke.IsHeld);
        Assert.StartsWith("TouchFail id", Assert.Single(Host.Errors));
    }

    [Fact]
    public void A_letter_on_a_swinging_paper_turns_with_it()
    {
        const float tilt = 30;
        Begin("T");
        letter.Transform.EulerAngles = new(0, 0, tilt);
        Trace([.. Line(new(0, 400), new(0, -400)).Select(point => point.Turned(tilt))]);
        Assert.Equal(1, strokes);
        var dot = Stroke.GetComponentsInChildren<Transform>().First(part => part.Name.StartsWith("Dot "));
        // The stem is done, so the current stroke is the bar, which runs to the right. Its dots
        // point along it and must be turned by the same 30 degrees as the paper.
        Assert.InRange(Vector2.Distance(dot.Up, Vector2.Right.Turned(tilt)), 0, 0.01f);

        Trace([.. Line(new(-300, 400), new(300, 400)).Select(point => point.Turned(tilt))]);
        Assert.Equal(1, ends);
    }

    [Fact]
    public void Straying_warns_going_back_lets_go_and_a_removed_letter_falls_silent()
    {
        Begin("L");
        Trace(Line(Top, new(-225, -100)), lift: false);
        Assert.Equal((true, 0), (Volume("DrawingAudio") > 0.5f, Volume("BadAudio")));
        // A step of 120 to the side of the stem, far enough to warn but not to lose the stroke.
        // Ten frames let the volume rise and the colour change part of the way.
        Move([new(-105, -100)]);
        Host.Step(10);
        Assert.Equal(0.8f, Volume("BadAudio"), 0.02f);
        Assert.InRange(Stroke.DrawingMaterial!.Color.g, 0.2f, 0.8f);

        // Going back by 180, from -100 to 80, is still tolerated. The next move makes it 230, and
        // the stroke lets go and begins to erase.
        Move(Line(new(-225, -100), new(-225, 80)));
        Assert.True(Stroke.IsHeld);
        Move([new(-225, 130)]);
        Assert.False(Stroke.IsHeld);
        Host.Step(5);
        Assert.True(Volume("EraseAudio") > 0);
        // The letter is removed in the middle of erasing, when nothing else would stop the sound.
        EngineObject.Destroy(letter.SceneObject);
        Host.Step();
        Assert.Equal(0, Volume("EraseAudio") + Volume("DrawingAudio"));
    }

    [Fact]
    public void Every_stroke_is_heard_when_one_follows_the_other_quickly()
    {
        Begin("E");
        foreach (var line in LetterStrokes.CentreLines("E", step: 15))
        {
            // The finger stays down so that the volume can be read while the stroke is being
            // drawn. Ten frames after the lift the next stroke begins, so its sound has to start
            // while the last one may still be fading.
            Trace(line, lift: false);
            Assert.True(Volume("DrawingAudio") > 0.6f);
            Host.TouchUp(1, camera.WorldToScreen(line[^1]));
            Host.Step(10);
        }
        Assert.Equal(1, ends);
    }

    [Fact]
    public void A_letter_beside_the_traced_one_leaves_the_sounds_alone()
    {
        Begin("L");
        var other = letter;
        // Out of reach of the finger, but still active. An idle letter that set the shared volumes
        // in each frame would silence the erasing of its neighbour.
        other.Transform.LocalPosition = new(2000, 0, 0);
        Begin("L");
        Trace(Line(Top, new(-225, -100)));
        Host.Step(5);
        Assert.True(Volume("EraseAudio") > 0.2f);

        Trace(Line(new(-225, -100), Corner), lift: false);
        // Removing the idle letter must not stop the sound that the other one is using.
        EngineObject.Destroy(other.SceneObject);
        Host.Step();
        Assert.True(Volume("DrawingAudio") > 0.5f);
    }

    [Fact]
    public void A_finger_that_rests_is_silent_even_if_another_child_has_left_a_letter_meanwhile()
    {
        Begin("L");
        Trace([Top], lift: false);
        Begin("L");
        letter.Transform.LocalPosition = new(300, 0, 0);
        Host.TouchDown(2, camera.WorldToScreen(Top + new Vector2(300, 0)));
        Host.Step();
        // The second letter goes while finger 2 still touches it, so its touch has no regular end.
        // The sound must then still follow finger 1, both when it moves and when it rests.
        EngineObject.Destroy(letter.SceneObject);
        Move(Line(Top, new(-225, -100)));
        Assert.True(Volume("DrawingAudio") > 0.5f);
        Host.StepSeconds(2);
        Assert.Equal(0, Volume("DrawingAudio"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_warning_ends_with_its_letter_even_if_another_child_has_touched_a_letter_meanwhile(bool lifted)
    {
        Begin("L");
        // Begin replaces the field, so the letter with the warning is kept here to be removed
        // later.
        var strayed = letter;
        Trace([.. Line(Top, new(-225, -100)), new(-105, -100)], lift: false);
        Begin("L");
        letter.Transform.LocalPosition = new(300, 0, 0);
        Host.TouchDown(2, camera.WorldToScreen(Top + new Vector2(300, 0)));
        Host.Step();
        Host.TouchUp(2, camera.WorldToScreen(Top + new Vector2(300, 0)));
        Host.Step(5);
        // The short touch on the second letter has ended, but the first finger is still astray and
        // its warning must go on.
        Assert.True(Volume("BadAudio") > 0.5f);
        // In one case the finger lifts before the letter is removed, in the other the letter goes
        // while it is still touched. The warning must end in both.
        if (lifted) Host.TouchUp(1, camera.WorldToScreen(new(-105, -100)));
        Host.Step();
        EngineObject.Destroy(strayed.SceneObject);
        Host.StepSeconds(1);
        Assert.Equal(0, Volume("BadAudio"));
    }

    [Fact]
    public void What_will_vanish_later_appears_first()
    {
        var band = BackgroundGenerator.CreateCurveBackground(Alphabet.CharacterOf("L", 100).curves[0], 100, Color.Red);
        // The fade begins after 1 second and lasts 0.5. At 0.8 seconds the band is fully visible,
        // so its appearance was not held up by the waiting fade, and at 1.8 seconds it is
        // destroyed.
        HideBehaviour.HideObject(band, time: 0.5f, delay: 1, destroy: true);
        Host.StepSeconds(0.8f);
        Assert.Equal(1, AlphaOf(band));
        Host.StepSeconds(1);
        Assert.False(band.Alive);
    }

    [Fact]
    public void What_is_called_back_while_it_fades_out_stays()
    {
        var card = Card("Card", 0, 0, 100, 100);
        HideBehaviour.HideObject(card, time: 1, delay: 0, destroy: true);
        Host.StepSeconds(0.3f);
        // The call comes 0.3 seconds into a fade of 1 second. The wait below goes past the moment
        // at which the card would have been destroyed.
        AppearBehaviour.AppearObject(card, time: 0.2f, delay: 0);
        Host.StepSeconds(1);
        Assert.True(card.Alive);
        Assert.Equal(1, AlphaOf(card));
    }

    [Fact]
    public void A_letter_that_is_traced_before_it_has_appeared_fades_away_at_once()
    {
        Begin("L");
        // With points 90 apart the whole letter takes so few frames that its background is still
        // fading in.
        Trace([.. LetterStrokes.CentreLines("L", step: 90)[0]]);
        Assert.Equal(1, ends);
        var band = letter.GetCurveBackground(0)!.SceneObject;
        var before = AlphaOf(band);
        Assert.InRange(before, 0.1f, 0.9f);
        Host.StepSeconds(0.2f);
        // The fade out starts from the transparency reached so far. A jump to full visibility
        // first would exceed the earlier value.
        Assert.InRange(AlphaOf(band), 0, before);
    }

    [Fact]
    public void A_letter_that_is_hidden_while_it_appears_or_vanishes_does_so_to_the_end_when_it_is_shown_again()
    {
        Begin("L");
        var band = letter.GetCurveBackground(0)!.SceneObject;
        // The letter is hidden right after Begin, while its background fades in, and again below
        // after the last stroke, while the background vanishes and the ribbon glides.
        HideAndShow();
        Assert.Equal(1, AlphaOf(band));
        Trace(Line(Top, Corner, Toe + new Vector2(0, 70)));
        HideAndShow();
        Assert.Equal(0, AlphaOf(band));
        // The finger ended 70 above the toe, but the top edge of the ideal ribbon is at 400 + 50 =
        // 450, so the glide has also been completed.
        Assert.InRange(Assert.Single(Drawn()).GetComponent<MeshFilter>()!.SharedMesh!.Bounds.Max.y, 447, 453);

        void HideAndShow()
        {
            letter.SceneObject.SetActive(false);
            Host.StepSeconds(1);
            letter.SceneObject.SetActive(true);
            Host.StepSeconds(1);
        }
    }

    [Fact]
    public void What_fades_in_after_a_delay_is_not_seen_before()
    {
        var bead = EngineObject.Clone(Settings.spawnObject!);
        var fade = bead.AddComponent<AppearBehaviour>();
        fade.Time = 0.5f;
        fade.Delay = 1;
        // Half of the delay has passed: the bead must be invisible already while it waits, not
        // just when the fade begins.
        Host.StepSeconds(0.5f);
        Assert.Equal(0, AlphaOf(bead));
        Host.StepSeconds(1.2f);
        Assert.Equal(1, AlphaOf(bead));
    }

    [Fact]
    public void Eyes_that_blink_during_a_fade_appear_and_vanish_with_their_face()
    {
        var face = Card("Face", 0, 0, 100, 100);
        var open = Card("Open", 0, 0, 50, 50, face);
        var shut = Card("Shut", 0, 0, 50, 50, face);
        AppearBehaviour.AppearObject(face, time: 0.5f, delay: 0);
        FadeAndBlink();
        Assert.Equal((1, 1), (AlphaOf(open), AlphaOf(shut)));
        HideBehaviour.HideObject(face, time: 0.5f, delay: 0, destroy: false);
        FadeAndBlink();
        Assert.Equal((0, 0), (AlphaOf(open), AlphaOf(shut)));

        // Each eye is inactive for a part of the fade, one during the first 0.2 seconds and the
        // other during the rest. Both must end with the same alpha as the face.
        void FadeAndBlink()
        {
            shut.SetActive(false);
            Host.StepSeconds(0.2f);
            open.SetActive(false);
            shut.SetActive(true);
            Host.StepSeconds(0.5f);
            open.SetActive(true);
        }
    }

    [Fact]
    public void Another_finger_goes_on_when_it_lands_as_the_first_one_lifts()
    {
        Begin("L");
        Trace(Line(Top, new(-225, 0)), lift: false);
        Host.TouchUp(1, camera.WorldToScreen(new(-225, 0)));
        // No frame runs between the lift and the new touch, so the letter sees both at once.
        Host.TouchDown(2, camera.WorldToScreen(new(-225, 0)));
        Host.Step(2);
        Assert.True(Stroke.IsHeld);
    }

    [Fact]
    public void A_letter_that_stands_in_a_scene_begins_with_its_own_colours()
    {
        // The letter is put together from its parts instead of through Begin, so no callbacks are
        // set and the counters stay out of this test.
        letter = new SceneObject("Letter").AddComponent<DrawingCharacter>();
        letter.scriptableRenderedSettings = look;
        letter.scriptableCalligraphySettings = settings;
        letter.scriptableDrawingCharacter = new() { character = Alphabet.CharacterOf("L", 100) };
        Host.Step(2);
        Trace([Top], lift: false);
        Assert.Equal(Color.Red, Stroke.DrawingMaterial!.Color);
        var outline = letter.GetCurveBackground(0)!.GetComponent<Renderer>()!.SharedMaterial!;
        Assert.Equal(look.renderSettings.backgroundOutsideColor, outline.Color);
    }

    [Fact]
    public void A_copy_of_a_traced_letter_is_only_a_picture()
    {
        Begin("L");
        Trace(Line(Top, Corner, Toe));
        var copy = EngineObject.Clone(letter.SceneObject);
        Host.StepSeconds(1);
        // A copy that started to work as a letter would build strokes of its own and have more
        // children than the finished one.
        Assert.Equal(letter.Transform.ChildCount, copy.Transform.ChildCount);
    }

    [Fact]
    public void A_finished_letter_that_is_copied_on_its_way_to_the_ideal_does_not_jump_back()
    {
        Begin("L");
        // Stem and corner are drawn 60 too far to the right, so the left edge has to move left
        // during the glide.
        Trace(Line(Top + new Vector2(60, 0), Corner + new Vector2(60, 50), Toe));
        Host.StepSeconds(0.3f);
        var ribbon = Drawn()[0].GetComponent<MeshFilter>()!.SharedMesh!;
        var left = ribbon.Bounds.Min.x;
        EngineObject.Clone(letter.SceneObject);
        Host.Step();
        // The edge must go on moving left in the frame after the copy; a glide that started again
        // would bring it back to the right.
        Assert.True(ribbon.Bounds.Min.x < left);
    }

    [Fact]
    public void A_new_colour_comes_gradually_to_what_is_drawn()
    {
        Begin("L");
        Trace(Line(Top, new(-225, -100)), lift: false);
        letter.LerpColor(Color.Blue, Color.White, Color.White, time: 1);
        // No frame has passed since the call, so there is no blue yet. After half of the time it
        // is 0.5.
        Assert.Equal(0, Stroke.DrawingMaterial!.Color.b);
        Host.StepSeconds(0.5f);
        Assert.Equal(0.5f, Stroke.DrawingMaterial.Color.b, 0.05f);
        Host.StepSeconds(0.6f);
        Assert.Equal(Color.Blue, Stroke.DrawingMaterial.Color);
    }

    [Fact]
    public void A_new_colour_replaces_the_one_that_is_still_coming()
    {
        Begin("L");
        letter.LerpColor(Color.Red, Color.Red, Color.Red, time: 0.5f);
        // The second change ends after 0.1 seconds, long before the first would. If the first kept
        // running, it would turn the background red again by the end.
        letter.LerpColor(Color.Blue, Color.Blue, Color.Blue, time: 0.1f);
        Host.StepSeconds(1);
        Assert.Equal(Color.Blue, letter.GetCurveBackground(0)!.GetComponent<Renderer>()!.SharedMaterial!.Color);
    }

    [Fact]
    public void The_hand_comes_after_five_seconds_glides_along_the_stroke_and_leaves_at_a_touch()
    {
        Begin("L");
        Host.StepSeconds(4.9f);
        Assert.Null(Stroke.Transform.Find("Hand(Clone)"));
        Host.StepSeconds(1.1f);
        // One second after it is due the hand has gone down the stem from 400 to about -100.
        Assert.InRange(Vector3.Distance(Stroke.Transform.Find("Hand(Clone)")!.Position, new(-225, -100, -10)), 0, 25);
        // A touch beside the letter is enough to send the hand away.
        Trace([new(400, 400)]);
        Assert.Null(Stroke.Transform.Find("Hand(Clone)"));
    }

    /// <summary>
    /// A letter nearer to the camera and one that is three times as large both change the depths of
    /// its parts. The hand must have a smaller z than all of them to be seen in front.
    /// </summary>
    [Theory]
    [InlineData(-50, 1)]
    [InlineData(0, 3)]
    public void The_hand_covers_its_letter_wherever_that_lies(int depth, int scale)
    {
        Begin("L");
        letter.Transform.Position = new(0, 0, depth);
        letter.Transform.LocalScale = new(scale, scale, scale);
        Host.StepSeconds(6);
        var hand = Stroke.Transform.Find("Hand(Clone)")!;
        var others = letter.GetComponentsInChildren<Renderer>().Where(part => part.Transform != hand);
        Assert.All(others, part => Assert.True(part.Transform.Position.z > hand.Position.z));
    }

    [Fact]
    public void No_hand_comes_when_the_parents_have_switched_hints_off()
    {
        // Set before Begin, so that the letter is created with hints already switched off.
        PlayerPrefs.SetInt(AdaptiveHand.SettingKey, 0);
        Begin("L");
        Host.StepSeconds(6);
        Assert.Null(Stroke.Transform.Find("Hand(Clone)"));
    }

    [Fact]
    public void A_hand_that_is_due_during_a_touch_is_announced_and_leaves_at_once()
    {
        var announced = 0;
        HandHelper.SetActions(appear: _ => announced++, disappear: null, actionTime: 0);
        Settings.helpHandDelayToFirstShow = 3;
        Begin("L");
        Trace([new(400, 400)], lift: false);
        Host.StepSeconds(3.5f);
        // The callback is told of the hand even though a resting finger keeps it from staying.
        Assert.Equal(1, announced);
        Assert.Null(Stroke.Transform.Find("Hand(Clone)"));
    }

    [Theory]
    [InlineData("beside the letter", 400, 400, true)]
    [InlineData("on the stroke", -225, 400, false)]
    public void A_finger_that_rests_on_the_screen_keeps_the_hand_away_only_while_it_draws(string where, int x, int y, bool comes)
    {
        Begin("L");
        Trace([new(x, y)], lift: false);
        Host.StepSeconds(6);
        // The transform counts as true when it is found, so both cases can be compared with the
        // expected flag.
        Assert.True(comes == Stroke.Transform.Find("Hand(Clone)"), where);
    }

    [Fact]
    public void A_called_hand_comes_when_the_finger_is_lifted_even_if_another_was_due_before()
    {
        var aside = new Vector2(400, 400);
        Settings.helpHandDelayToFirstShow = 3;
        Begin("L");
        Trace([aside], lift: false);
        // The call is made while the finger rests, and the regular hand falls due at 3 seconds.
        // That one must not use up the call, which is answered shortly after the lift.
        Stroke.GetComponent<HandHelper>()!.Call();
        Host.StepSeconds(3.5f);
        Assert.Null(Stroke.Transform.Find("Hand(Clone)"));
        Host.TouchUp(1, camera.WorldToScreen(aside));
        Host.StepSeconds(0.2f);
        Assert.NotNull(Stroke.Transform.Find("Hand(Clone)"));
    }

    [Fact]
    public void A_called_hand_does_not_flicker_between_the_taps_of_a_child_who_drums()
    {
        Begin("L");
        for (var tap = 0; tap < 10; tap++)
        {
            Trace([new(400, 400)]);
            Stroke.GetComponent<HandHelper>()!.Call();
            // Four frames are less than the short wait after a lift, so each new tap comes before
            // the called hand may appear.
            Host.Step(4);
            Assert.Null(Stroke.Transform.Find("Hand(Clone)"));
        }
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void Only_a_child_who_merely_watches_the_hand_hears_the_wish_again(bool tries, bool heard)
    {
        Wish.Set("CARROT");
        Begin("L");
        var spoke = false;
        for (var step = 0; step < 200; step++)
        {
            // The 200 steps last 40 seconds. The child who tries touches the start every 10
            // seconds, which is enough to keep the wish from being repeated.
            if (tries && step % 50 == 0) Trace([Top]);
            Host.StepSeconds(0.2f);
            // Collected over the whole time, because the narrator may have finished long before
            // the loop ends.
            spoke |= Narrator.IsSpeaking;
        }
        Assert.Equal(heard, spoke);
    }

    /// <summary>
    /// Each leg gets 20 points whatever its length, and Move spends one frame on each, so a longer
    /// leg means a faster finger. A line with three corners has 41 points.
    /// </summary>
    private static Vector2[] Line(params Vector2[] corners) =>
        [
            corners[0],
            .. corners.Zip(corners[1..])
                .SelectMany(leg => Enumerable.Range(1, 20).Select(i => Vector2.Lerp(leg.First, leg.Second, i / 20f)))
        ];

    /// <summary>
    /// Finds the drawings by the names of their objects, one for ribbons and one for spawned
    /// copies. If either name changes, the tests see nothing drawn.
    /// </summary>
    private Transform[] Drawn() => [.. letter.GetComponentsInChildren<Transform>().Where(part => part.Name is "MeshedGO" or "SpawnParent")];

    private static float AlphaOf(SceneObject band) => HideBehaviour.GetAlpha(band.GetComponent<Renderer>()!.Material!);

    /// <summary>
    /// Looks the source up by name in the whole scene, so letters that share a source also share
    /// the volume read here.
    /// </summary>
    private float Volume(string source) => Host.Find(source).GetComponent<AudioSource>()!.Volume;

    private void Begin(string name, DrawingMethod method = DrawingMethod.Mesh) => Begin(Alphabet.CharacterOf(name, 100), method);

    private void Begin(Character character, DrawingMethod method = DrawingMethod.Mesh)
    {
        strokes = 0;
        ends = 0;
        letter = DrawingCharacter.CreateDrawingCharacter(new("Paper"), look, settings, new() { character = character }, method, () =>
            ends++);
        letter.curveDrawedCallback = () => strokes++;
        // Two frames let the letter set itself up, so that currentCurve is there when a test reads
        // Stroke.
        Host.Step(2);
    }

    private void Trace(Vector2[] points, bool lift = true)
    {
        Host.TouchDown(1, camera.WorldToScreen(points[0]));
        // The touch gets a frame of its own before the first move. At least one point is needed,
        // and with a single one the call is a tap.
        Host.Step();
        Move(points[1..]);
        // The finger stays down for the test to move, lift or lose. A test that leaves it so must
        // not begin another Trace as if the finger were free.
        if (!lift) return;
        Host.TouchUp(1, camera.WorldToScreen(points[^1]));
        Host.Step(2);
    }

    private void Move(Vector2[] points)
    {
        foreach (var point in points)
        {
            Host.TouchMove(1, camera.WorldToScreen(point));
            Host.Step();
        }
    }
}

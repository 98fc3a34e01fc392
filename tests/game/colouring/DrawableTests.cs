/*
 * Checks painting on ContourDrawable pictures, from the first touch to the finished image, its
 * copies and its animations. Most tests open the inherited Picture, move the pointer or call
 * PaintRows and PaintAll, let frames pass and then read pixels, tile colours, material values or
 * the completeness. Paint is refused while the zone fades in, so a test that paints has to open
 * the picture or wait for the fade first. Smaller groups drive TrajectorySmoother, BakeTextures
 * and the brush sounds directly, without a pointer. The later tests follow the hint hand and then
 * ContourFrameAnim, which replaces the look of a picture by a frame and must find the way back to
 * the painting.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Colouring;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.FoodMap;
using Kelvo.ToolKit.Widgets;

namespace JollyDish.Tests.Colouring;

public sealed class DrawableTests : PaintingTest
{
    /// <summary>
    /// Paints, fades the tiles out, resets and paints again, since tiles of the second round could
    /// otherwise keep the alpha to which the first round was faded.
    /// </summary>
    [Fact]
    public void Paint_shows_on_the_tiles_that_an_earlier_picture_has_faded_out()
    {
        Open();
        PaintAll();
        Picture.MakeUndrawable();
        Picture.ResetDrawable();
        Open();
        PaintAll();
        // Distinct reduces the tiles to their different alphas, so the comparison fails on a
        // single faded tile and also when there are no tiles.
        Assert.Equal([1f], Picture.painter!.Tiles.Values.Select(tile => tile.material!.Color.a).Distinct());
    }

    /// <summary>
    /// Both scripts end the drawing with no time in between, so the filling has to reach its full
    /// value without a fade that began earlier.
    /// </summary>
    [Theory]
    [InlineData("draw auto @0")]
    [InlineData("draw begin @0\ndraw end @0")]
    public void A_picture_stays_visible_when_its_drawing_ends_at_once(string script)
    {
        Picture.FillingAlphaMax = 1;
        Run(script, Picture);
        Host.Step(3);
        Assert.Equal(1, Picture.PaintingMaterial.GetFloat("_FillingAlpha"));
    }

    [Fact]
    public void The_unpainted_parts_are_filled_in_the_colour_of_the_zone_and_have_no_holes()
    {
        Settings.DrawingZoneMaterial = new("zone");
        // The zone is given an alpha of 0.4 on purpose: the painting takes over the green but must
        // be opaque, or the filled parts would show holes.
        Settings.DrawingZoneMaterial.SetColor("_ColorR", Color.Green.WithAlpha(0.4f));
        Assert.Equal(Color.Green, Picture.PaintingMaterial.GetColor("_ColorR"));
    }

    [Fact]
    public void A_script_that_frees_memory_leaves_the_painting_on_the_page()
    {
        Open();
        PaintAll();
        Run("gccollect", Picture);
        Host.Step();
        Assert.True(Picture.PaintingTexture);
    }

    [Fact]
    public void A_free_surface_does_not_stay_half_transparent_when_the_child_goes_on_while_it_fades_in()
    {
        var board = new SceneObject("Board").AddComponent<ContourDrawable>();
        board.DrawingEnabled = true;
        PaintRows(0);
        ContourDrawable.TemporarySaves_MakeFinal();
        board.ResetDrawable();
        Run("[DontDrawFromScratch] := 1\ndraw @0", board);
        // The sequence moves on 0.4 seconds into the fade, so the tiles are still partly
        // transparent; a second later they must have reached 1 all the same.
        Host.StepSeconds(0.4f);
        Stage_Draw.NextSequence();
        Host.StepSeconds(1);
        Assert.Equal([1f], board.painter!.Tiles.Values.Select(tile => tile.material!.Color.a).Distinct());
    }

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void What_is_drawn_on_a_free_surface_stays_but_fades_from_a_blackboard_with_a_look_of_its_own(bool hasMesh, float alpha)
    {
        // One case is a card with a renderer and a material, the other an object with neither.
        // Only the paint on the card has to vanish.
        var surface = hasMesh ? Card("Blackboard", 0, 0, 800, 600) : new SceneObject("Surface");
        var look = surface.GetComponent<Renderer>()?.SharedMaterial;
        var board = surface.AddComponent<ContourDrawable>();
        board.DrawingEnabled = true;
        PaintRows(0);
        board.DrawingEnabled = false;
        Host.StepSeconds(1.1f);
        // For the object without a renderer both sides are null, so this also fails if painting
        // has left a material on it.
        Assert.Same(look, surface.GetComponent<Renderer>()?.SharedMaterial);
        Assert.Equal([alpha], board.painter!.Tiles.Values.Select(tile => tile.material!.Color.a).Distinct());
    }

    [Fact]
    public void A_picture_that_a_script_paints_shows_its_painting_even_if_the_painting_was_made_first()
    {
        Picture.deriv_info.ReproductionMode = true;
        // Called before the test first reads PaintingMaterial, so the material has to pick up a
        // painting that already exists.
        Picture.UpdatePaintingTexture();
        Assert.Same(Picture.PaintingTexture, Picture.PaintingMaterial.MainTexture);
        Assert.Equal("Unlit/TintedTextureShader", Picture.PaintingMaterial.Shader.Name);
    }

    [Fact]
    public void A_copy_of_a_painted_picture_neither_takes_the_paint_from_it_nor_loses_it_with_it()
    {
        Open();
        PaintAll();
        Close();
        // A function and not a variable, because the test needs two separate copies, made at
        // different moments.
        ContourDrawable Copied() => EngineObject.Clone(Picture.SceneObject).GetComponent<ContourDrawable>()!;
        var opened = Copied();
        opened.DrawingEnabled = true;
        Host.Step();
        // First direction: the copy had drawing switched on and is then destroyed, and the
        // original must keep its texture.
        EngineObject.Destroy(opened.SceneObject);
        Host.Step();
        Assert.True(Picture.PaintingTexture);

        var kept = Copied().GetComponent<Renderer>()!;
        // Second direction: now the original goes, and the copy made just before must still have
        // its painting.
        EngineObject.Destroy(Picture.SceneObject);
        Host.Step();
        Assert.True(kept.SharedMaterial!.GetTexture("_PaintingTex"));
    }

    [Fact]
    public void A_rehearsal_saves_nothing_and_a_prepared_picture_goes_on_from_its_saved_painting()
    {
        Settings.SaveWhilePainting = true;
        // Saving while painting is switched on, so the missing file shows that the rehearsal
        // itself held the saving back.
        Picture.Rehearse();
        Relaunch();
        Assert.False(File.Exists(FinalFile));

        Settings.SaveWhilePainting = true;
        Picture.Prepare();
        Open();
        PaintRows(0);
        var painted = Measured();
        // Leaves time to save during the painting. The picture is not closed before the relaunch,
        // so the test does not lean on the end of the drawing.
        Host.StepSeconds(1.1f);
        Relaunch();
        Picture.Prepare();
        Open(goOn: true);
        Picture.MySave();
        // Compares with the share measured before the relaunch, so a painting that came back only
        // in part fails even if its middle is red.
        Assert.Equal((Red, painted), (PaintAt(Picture, 0, 0), Measured()));
    }

    [Fact]
    public void A_picture_that_was_prepared_only_after_its_opening_is_blank_when_it_opens_anew()
    {
        Picture.DrawingEnabled = true;
        // Prepare comes after the drawing was switched on, the reverse of the usual order, and
        // must not make the picture keep its old paint for the next opening.
        Picture.Prepare();
        // Paint is not accepted before the zone has faded in, so PaintAll has to wait for a
        // FadeAlpha of 1.
        Host.StepUntil(() => Picture.FadeAlpha == 1);
        PaintAll();
        Picture.MakeUndrawable();
        Open();
        Assert.Equal(0, Picture.PaintingPixmap[100, 100].a);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_mask_lies_on_the_picture_although_the_picture_opens_while_it_grows_from_nothing(bool isPrepared)
    {
        // Reads where the canvas material places the mask; the test compares this vector between a
        // normal opening and one at scale zero.
        Vector4 Place() => Picture.painter!.CanvasMaterial!.GetVector("_OffsetSize");
        Open();
        var usual = Place();
        Picture.ResetDrawable();
        // At scale zero the picture has no extent to measure, so the place of the mask cannot come
        // from its present size.
        Picture.Transform.LocalScale = Vector3.Zero;
        if (isPrepared) Picture.Prepare();
        Open();
        Assert.Equal(usual, Place());
    }

    [Theory]
    [InlineData(1, 1, 512, 512)]
    [InlineData(1, 0.5f, 512, 256)]
    [InlineData(0.5f, 1, 256, 512)]
    public void A_fixed_longer_side_gives_a_painting_of_the_pictures_shape(float width, float height, int wide, int high)
    {
        // The override sets the longer side and the shape gives the other: 1 by 0.5 becomes 512 by
        // 256, and 0.5 by 1 becomes 256 by 512.
        Settings.DrawableResolutionOverride = 512;
        Picture.Transform.LocalScale = new(width, height, 1);
        // At such a place, the measured sides have rounding errors.
        Picture.Transform.Position = new(10.1f, 20.3f);
        Assert.Equal(new Vector2i(wide, high), Picture.PaintingTextureSize);
    }

    [Fact]
    public void A_picture_remembers_how_the_camera_saw_it_first_although_the_camera_flies_on_while_the_painting_fades_in()
    {
        var camera = Camera.Main!;
        var place = camera.Transform.Position;
        var size = camera.Size;
        Picture.DrawingEnabled = true;
        Host.Step(3);
        // Moved only three frames after the start, while the painting still fades in, so values
        // taken at the end of the fade would be those of the wrong view.
        camera.Transform.Position = new(1000, 0, -1000);
        camera.Size = 100;
        Host.StepUntil(() => Picture.FadeAlpha == 1);
        // CameraSize is kept relative to PixelSize, so the product gives back the size that the
        // camera had at the start.
        Assert.Equal((place, size), (Picture.CameraDiff, Picture.CameraSize * Picture.PixelSize));
    }

    [Fact]
    public void An_unpainted_picture_in_an_album_has_sharp_lines_although_it_grows_from_nothing()
    {
        Picture.Transform.LocalScale = Vector3.Zero;
        Picture.ForceLoadUserPainting();
        // The lower bound shuts out a width of zero and the upper one a blurred line, either of
        // which a measurement at scale zero might produce.
        Assert.InRange(Picture.LoadedUserTextureMaterial!.GetFloat("_AA_Size"), 0.01f, 0.1f);
    }

    [Fact]
    public void A_finger_that_rests_can_go_on_when_even_the_shortest_movements_are_smoothed()
    {
        Settings.MarkerKeepsUp = false;
        // With no distance exempt from smoothing, the paint lags behind the finger. It must still
        // catch up during the 60 frames in which the finger rests.
        Settings.MarkerDistNoTau = 0;
        Open();
        Host.Pointer.Press(Pixel(-180, 0));
        Host.Step(5);
        Host.Pointer.Move(Pixel(150, 0));
        Host.Step(60);
        Assert.Equal(Red, PaintAt(Picture, 0, 0));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void Paint_reaches_the_finger_in_the_frame_of_the_move_without_gaps(int mouseButton)
    {
        Open();
        Host.Pointer.Press(Pixel(-180, 0), mouseButton);
        Host.Step();
        Host.Pointer.Move(Pixel(150, 0));
        Host.Step();
        // Checked every 2 units at a height of 30, close to the rim of the brush, where gaps
        // between stamps would show before they do in the middle. The point at 46 must stay empty.
        for (var x = -180; x <= 150; x += 2) Assert.Equal(Red, PaintAt(Picture, x, 30));
        Assert.Equal(0, PaintAt(Picture, 0, 46).a);
    }

    [Theory]
    [InlineData(1, 35)]
    [InlineData(0.5f, 15)]
    [InlineData(0, 0)]
    public void The_lighter_a_pen_presses_the_thinner_it_paints(float pressure, int reach)
    {
        // A fully white stamp has no soft rim, so the reach of the paint depends on the pressure
        // alone.
        var stamp = new Pixmap<Color32>(100, 100);
        stamp.Fill(Color.White);
        Settings.BrushPresets[0].textures = [stamp.ToTexture(mipmap: false)];
        // The curve is flat at 1, so a light pen still paints at full opacity and only the width
        // changes.
        Settings.PenPressureOpacity = Curve.Linear(0, 1, 1, 1);
        Open();
        Host.PenDown(Pixel(0, 0), pressure);
        Host.Step(2);
        // The second point lies 10 further out, which brackets the radius: 35 to 45 at full
        // pressure, 15 to 25 at half. Even at zero the middle takes paint.
        Assert.Equal((Red, 0), (PaintAt(Picture, reach, 0), PaintAt(Picture, reach + 10, 0).a));
    }

    /// <summary>A child who squeezes the mouse presses a second button in mid-stroke, and may release the first one before it.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void The_right_button_erases_only_when_it_is_pressed_alone(int other)
    {
        const int right = 1;
        Open();
        Host.Pointer.Press(Pixel(0, 0), other);
        Host.Step(2);
        Host.Pointer.Press(Pixel(0, 0), right);
        Host.Step(2);
        Assert.Equal(Red, PaintAt(Picture, 0, 0));
        // Now the right button is the only one held, but the stroke began with the other one and
        // must not turn into erasing.
        Host.Pointer.Release(other);
        Host.Step(2);
        Assert.Equal(Red, PaintAt(Picture, 0, 0));
        Host.Pointer.Release(right);
        // The same button goes down again with nothing else held, which starts a new stroke, and
        // this one erases.
        Host.Pointer.Press(Pixel(0, 0), right);
        Host.Step(3);
        Assert.Equal(0, PaintAt(Picture, 0, 0).a);
    }

    [Fact]
    public void No_line_is_drawn_when_the_window_changes_its_size_below_a_resting_finger()
    {
        Open();
        Host.Pointer.Press(Pixel(-180, 0));
        Host.Step(2);
        // The pointer keeps its place in the window while the picture shifts below it, so the
        // finger now lies over -30 and no longer over -180.
        Host.Resize(724, 768);
        Host.Step(2);
        // Paint at both places and none at -100 between them shows that the shift was not taken
        // for a movement.
        Assert.Equal((Red, 0, Red), (PaintAt(Picture, -180, 0), PaintAt(Picture, -100, 0).a, PaintAt(Picture, -30, 0)));
    }

    [Fact]
    public void No_line_is_drawn_to_the_finger_when_a_picture_that_was_hidden_is_shown_again()
    {
        Open();
        Host.Pointer.Press(Pixel(-180, 0));
        Host.Step(2);
        Picture.SceneObject.SetActive(false);
        // The finger moves while the picture is inactive, so the last known point is out of date
        // when it returns; a line from there would cross 0.
        Host.Pointer.Move(Pixel(150, 0));
        Host.Step();
        Picture.SceneObject.SetActive(true);
        Host.Step(2);
        Assert.Equal((0, Red), (PaintAt(Picture, 0, 0).a, PaintAt(Picture, 150, 0)));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_finger_that_still_holds_a_button_when_the_picture_opens_or_returns_paints_nothing(bool returns)
    {
        // The button covers the middle of the screen, so the press below belongs to it and not to
        // the picture.
        var canvas = new SceneObject("Canvas", typeof(Canvas), typeof(PointerCatcher));
        ((Rectangle)Child(canvas, "Button").AddComponent<Image>().Transform).SizeDelta = new(100, 100);
        // Decides whether the picture was already open before it was hidden and comes back, or is
        // opened for the first time under the held finger.
        Picture.DrawingEnabled = returns;
        Picture.SceneObject.SetActive(false);
        Host.Pointer.Press(Pixel(0, 0));
        Host.Step(2);
        Picture.SceneObject.SetActive(true);
        Open();
        Host.Pointer.Move(Pixel(150, 0));
        Host.Step(2);
        Assert.Equal(0, PaintAt(Picture, 150, 0).a);
        Host.Pointer.Release();
        // A new press after the release has to paint as usual, so the refusal lasts only as long
        // as the old press.
        PaintRows(100);
        Assert.Equal(Red, PaintAt(Picture, 0, 100));
    }

    [Fact]
    public void A_fast_circle_is_drawn_round()
    {
        var smoother = new ContourDrawable.TrajectorySmoother(0);
        var radii = new List<float>();
        // Eight points make a circle, so this runs three times round. Output from the first four
        // points is entered as 200, because the curve has no complete run of neighbours yet.
        for (var i = 0; i < 24; i++)
            smoother.ReachPoint(new Vector2(MathF.Cos(i * MathF.Tau / 8), MathF.Sin(i * MathF.Tau / 8)) * 200,
                (point, _) => radii.Add(i > 3 ? point.magnitude : 200));

        // Straight lines would cut in to 185.
        Assert.All(radii, radius => Assert.InRange(radius, 190, 210));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_line_exactly_between_two_rows_of_pixels_stays_in_one_row(bool keepsUp)
    {
        var smoother = new ContourDrawable.TrajectorySmoother(0);
        var points = new List<Vector2i>();
        for (var i = 0; i < 20; i++)
        {
            // The height of 100.5 is equally near to rows 100 and 101, so rounding that depends on
            // x could jump between them along the line.
            var place = new Vector3(i * 13.7f, 100.5f, 0);
            if (keepsUp) smoother.ReachPoint(place, (point, _) => points.Add(point));
            else smoother.NewPoint(place, (point, _) => points.Add(point), ignore_tau: false);
        }
        Assert.Single(points.Select(point => point.y).Distinct());
    }

    [Fact]
    public void The_trailing_stroke_damps_a_jump_and_draws_it_a_frame_later()
    {
        var smoother = new ContourDrawable.TrajectorySmoother(0.1f);
        var points = new List<Vector2i>();
        foreach (var x in (int[])[0, 30]) smoother.NewPoint(new(x, 0, 0), (point, _) => points.Add(point), false);
        // After the jump to 30 only the starting point has been drawn; the new stretch is held
        // back until the next call.
        Assert.Equal([new(0, 0)], points);
        smoother.NewPoint(new(30, 0, 0), (point, _) => points.Add(point), false);
        // The third call draws x = 0 to 7 only. The rest of the way to 30 is still to come, which
        // is the damping.
        Assert.Equal(Enumerable.Range(0, 8), points.Select(point => point.x));
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    [InlineData(180, true)]
    [InlineData(181, false)]
    public void Only_paint_that_the_mask_shows_makes_a_sound(int column, bool sounds)
    {
        // The canvas begins a pixel before the painting, so the 180 columns that take paint are the columns 1 to 180 of the canvas.
        var clip = new AudioClip("scratch", new float[4800], 1, 48000);
        // The samples are silent, since only the volume that the painting sets is compared.
        Settings.BrushPresets[0].paintSound = clip;
        Open();
        Picture.Paint(new(column, 50), first_point: true);
        // The second point lies 10 pixels further in the same column, so there is movement to be
        // heard, but both points share the same side of the mask's edge.
        Picture.Paint(new(column, 60), first_point: false);
        Picture.UpdatePaintSound();
        Assert.Equal(sounds, Audio.FindSound(clip)!.volume > 0);
    }

    [Fact]
    public void The_sound_of_painting_is_as_loud_as_the_quickest_stroke_and_dies_away_after_it()
    {
        var clip = new AudioClip("scratch", new float[4800], 1, 48000);
        var tool = Settings.BrushPresets[0];
        tool.paintSound = clip;
        // The middle call is the quickest and the last one is not, so a volume that simply
        // followed the latest speed would fail.
        foreach (var speed in (float[])[0.2f, 0.6f, 0.4f]) tool.UpdateSound(is_eraser: false, speed);
        Assert.Equal(0.48f, Audio.FindSound(clip)!.volume, 0.001f);
        Host.Step();
        // One frame without a call halves the volume from 0.48 to 0.24.
        Assert.Equal(0.24f, Audio.FindSound(clip)!.volume, 0.001f);
    }

    [Fact]
    public void The_sound_of_painting_is_silent_again_after_a_script_has_faded_it_in()
    {
        var clip = new AudioClip("scratch", new float[4800], 1, 48000);
        Settings.BrushPresets = [new() { paintSound = clip }];
        Settings.BrushPresets[0].UpdateSound(is_eraser: false, speed: 1);
        // The script fades the same clip by its name while the brush still has it sounding. With
        // no further UpdateSound, the volume has to be back at 0 a second later.
        Run("soundfade scratch 0.1");
        Host.StepSeconds(1);
        Assert.Equal(0, Audio.FindSound(clip)!.volume, 0.001f);
    }

    [Fact]
    public void It_is_complete_a_second_after_all_is_painted_and_no_longer_once_erased()
    {
        Open();
        // These three rows cover just one half of the picture, which gives the measured 0.5.
        PaintRows(-180, -120, -50);
        Assert.Equal(0.5f, Measured());
        Assert.Equal(Red, Picture.AverageColor);
        PaintAll();
        Host.Pointer.Press(Pixel(400, 0));
        Host.Step();
        Host.Pointer.Release();
        // Completion is delayed: everything counts as painted, yet IsComplete stays false after
        // these 50 frames and has to turn true within 20 more, so at about one second.
        Host.Step(50);
        Assert.False(Picture.IsComplete);
        Assert.Equal(1, Measured());
        Host.StepUntil(() => Picture.IsComplete, 20);

        Settings.MarkerIsEraser = true;
        PaintAll();
        Assert.Equal((0, false), (Measured(), Picture.IsComplete));
        // Erasing must remove the emptied tiles and not merely leave them transparent.
        Assert.Empty(Picture.painter!.Tiles);
        AssertSilent();
    }

    [Fact]
    public void A_picture_that_is_left_with_the_last_stroke_counts_as_complete_when_the_child_comes_back()
    {
        Open();
        PaintRows(-180, -120, -60, 0, 60, 120);
        Host.Pointer.Press(Pixel(-180, 180));
        Host.Step();
        Host.Pointer.Move(Pixel(180, 180));
        Host.Step();
        // Closed while the finger is still down, so the last stroke has no proper end and its
        // paint has to be counted at the next opening.
        Close();
        Host.Pointer.Release();
        Open(goOn: true);
        // The picture is complete, but NextOnComplete must stay false after the return.
        Assert.Equal((1f, false), (Picture.Completeness, Picture.NextOnComplete));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Paint_ends_at_the_contour_although_nothing_is_baked(bool hasDistanceFields)
    {
        // With baking off, the limit of the paint has to come from elsewhere, both with generated
        // distance fields and without them.
        Settings.BakeDistanceFields = false;
        Picture.deriv_info.GenerateDistanceFields = hasDistanceFields;
        Open();
        PaintRows(0);
        Close();
        var painting = (Pixmap<Color32>)Picture.PaintingTexture!;
        // The contour runs between columns 170 and 190, so paint at the first and none at the
        // second shows that the row was cut off there.
        Assert.Equal((Red, 0), (painting[170, 100], painting[190, 100].a));
    }

    [Fact]
    public void Nothing_is_painted_while_the_zone_fades_in_and_switching_off_at_once_releases_it()
    {
        Picture.DrawingEnabled = true;
        // No wait comes before it, so these strokes fall into the fade of the zone and must create
        // no tiles.
        PaintRows(0);
        Assert.Empty(Picture.painter!.Tiles);
        Picture.ResetDrawable();
        Picture.DrawingEnabled = true;
        // Switched on and off with no frame in between, so the release cannot rely on an update
        // having run while drawing was on.
        Picture.DrawingEnabled = false;
        Host.Step(2);
        Assert.False(Picture.IsLiving);
    }

    /// <summary>
    /// The rows mark both ends of the ramp: 127 gives nothing and 190 the full 255. Between them
    /// the value climbs by about 4 a level, from 4 at 128 to 248 at 189.
    /// </summary>
    [Theory]
    [InlineData(127, 0)]
    [InlineData(128, 4)]
    [InlineData(189, 248)]
    [InlineData(190, 255)]
    public void Baking_ramps_the_fields_and_allows_the_tiles_over_the_picture(byte level, byte expected)
    {
        // Tiles of 128 over 500 by 300 pixels make 4 columns and 3 rows, hence the 12 tiles
        // expected below.
        Settings.TileSize = 128;
        var fields = new Pixmap<Color32>(500, 300, new Color32(0, level, 0, 0)).ToTexture(false);
        ContourDrawable.BakeTextures("", new(500, 300), fields, new(500 * 255 / 8f, 0), null, out var mask, out var tiles, out _, out _);
        Assert.Equal((expected, 12), (mask![7, 7].g, tiles!.Count));
    }

    [Fact]
    public void The_middle_of_a_small_picture_takes_full_paint()
    {
        var fields = new Pixmap<Color32>(20, 20, new Color32(255, 255, 0, 0)).ToTexture(false);
        ContourDrawable.BakeTextures("", new(20, 20), fields, new(5760, 5760), null, out var mask, out _, out _, out _);
        // Both channels must come out at 255, so the small size of 20 by 20 may not weaken the
        // paint in the middle.
        Assert.Equal(new(255, 255, 0, 0), mask![7, 7]);
    }

    /// <summary>
    /// Numbers count the paths from 1 and a minus sign turns them negative. With three paths, 4, 0
    /// and 12 are dropped, as is a lone minus. The sign may also follow the number, and two of them
    /// cancel out.
    /// </summary>
    [Theory]
    [InlineData("2,-1", "2 -1")]
    [InlineData("1 4 +2 0 12", "1 2")]
    [InlineData("-,3 3- --3", "3 -3 3")]
    public void The_order_of_paths_is_read(string order, string expected)
    {
        // The paths are empty because only their count matters: it sets the highest number that is
        // accepted.
        var picture = AddPicture("Other", new([], false), new([], false), new([], false));
        picture.PaintPath_Order = order;
        Assert.Equal(expected, string.Join(' ', picture.PaintPath_Indices()));
    }

    [Fact]
    public void Broken_contour_data_is_told_once_and_the_page_still_takes_paint()
    {
        // Cutting the data to its first 100 bytes makes it unreadable, while the picture itself
        // stays intact.
        Picture.deriv_info.MetadataFile = new(Picture.deriv_info.MetadataFile!.Bytes[..100]);
        Settings.MarkerScale = 20;
        Open();
        PaintRows(0);
        Picture.AutoWin();
        // Without contour data there is nothing to measure, so the completeness stays 0 even after
        // AutoWin, although the paint is there.
        Assert.Equal((Red, 0), (PaintAt(Picture, 0, 0), Picture.Completeness));
        // Opening, painting and AutoWin may each need the data, yet the failure is reported a
        // single time.
        Assert.Single(Host.Errors);
    }

    [Fact]
    public void The_hand_walks_the_nearest_path_first_hides_from_the_child_and_returns()
    {
        // Builds a level line of 41 points across the full width at the given height, both in
        // fractions of the picture.
        static PaintPath Row(float y) => new([.. Enumerable.Range(0, 41).Select(i => new Vector2(i / 40f, y))], false);
        var hand = new SceneObject("Hand", typeof(MeshRenderer)).AddComponent<DrawableHintAnimator>();
        AddPicture("Other", Row(0.9f), Row(0.1f), Row(0.5f)).DrawingEnabled = true;
        // The hand waits about 300 frames, which is five seconds, before it first appears.
        Assert.InRange(Host.StepUntil(() => !hand.hand_is_hidden), 299, 303);
        List<int> walked = [];
        for (; !hand.hand_is_hidden; Host.Step()) walked.Add(hand.current_path_id);
        // The heights are 0.9, 0.1 and 0.5, so 1, 2, 0 is the way from the lowest row to the next
        // nearest one. Distinct keeps first appearances, so -1 may come only after the last path.
        Assert.Equal([1, 2, 0, -1], walked.Distinct());

        // Destroyed at once, so the old hand is gone before the new one starts and cannot take
        // part in the second half.
        EngineObject.DestroyNow(hand.SceneObject);
        hand = new SceneObject("Hand", typeof(MeshRenderer)).AddComponent<DrawableHintAnimator>();
        AddPicture("Third", Row(0.5f)).DrawingEnabled = true;
        Host.StepUntil(() => !hand.hand_is_hidden);
        Host.Tap(Pixel(0, 0));
        Assert.True(hand.hand_is_hidden);
        // After a touch by the child the hand stays away for about 600 frames, twice as long as
        // before its first appearance.
        Assert.InRange(Host.StepUntil(() => !hand.hand_is_hidden, 700), 595, 603);
    }

    [Fact]
    public void The_hand_skips_a_picture_without_paths()
    {
        var path = new PaintPath([new(0, 0.5f), new(1, 0.5f)], false);
        var hand = new SceneObject("Hand", typeof(MeshRenderer)).AddComponent<DrawableHintAnimator>();
        AddPicture("First", path).DrawingEnabled = true;
        AddPicture("Without paths").DrawingEnabled = true;
        var third = AddPicture("Third", path);
        third.DrawingEnabled = true;
        // The hand has to move on from the first picture and pass over the second, where it has
        // nothing to follow; if it got stuck there, the wait would run out.
        Host.StepUntil(() => hand.drawable == third, 1000);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void The_hand_stays_away_when_the_parents_have_switched_hints_off_unless_it_paints_by_itself(bool paints, bool staysAway)
    {
        // DriveMouse is set in the callback of AddComponent, along with the creation of the hand
        // and not after it.
        var hand = new SceneObject("Hand", typeof(MeshRenderer)).AddComponent<DrawableHintAnimator>(hand => hand.DriveMouse = paints);
        AddPicture("Other", new PaintPath([new(0, 0.5f), new(1, 0.5f)], false)).DrawingEnabled = true;
        HelpHandState.Set(false);
        // Half a second more than the five seconds the hand usually waits, so it would be visible
        // by now if nothing kept it away.
        Host.StepSeconds(5.5f);
        Assert.Equal(staysAway, hand.hand_is_hidden);
        HelpHandState.Set(true);
        // A single frame is enough: the waiting time has already passed and must not start again
        // when hints are allowed.
        Host.Step();
        Assert.False(hand.hand_is_hidden);
    }

    [Fact]
    public void A_hand_that_paints_by_itself_goes_on_when_the_child_taps_a_button()
    {
        // The button lies in the middle, where the row of the hand also runs, so the tap of the
        // child and the painted stroke meet at the same place.
        var canvas = new SceneObject("Canvas", typeof(Canvas), typeof(PointerCatcher));
        ((Rectangle)Child(canvas, "Button").AddComponent<Image>().Transform).SizeDelta = new(100, 100);
        var hand = new SceneObject("Hand", typeof(MeshRenderer)).AddComponent<DrawableHintAnimator>(hand => hand.DriveMouse = true);
        var row = Enumerable.Range(0, 41).Select(i => new Vector2(i / 40f, 0.5f));
        var picture = AddPicture("Other", new PaintPath([.. row], false));
        picture.DrawingEnabled = true;
        Host.StepUntil(() => !hand.hand_is_hidden);
        Host.Tap(Pixel(0, 0));
        Host.StepUntil(() => hand.hand_is_hidden);
        // Read after the hand has finished its walk; paint in the middle means that the tap did
        // not break off its stroke.
        Assert.Equal(Settings.MarkerColor, PaintAt(picture, 0, 0));
    }

    [Fact]
    public void The_child_can_paint_before_and_after_the_hand_that_paints_by_itself()
    {
        var hand = new SceneObject("Hand", typeof(MeshRenderer)).AddComponent<DrawableHintAnimator>(hand => hand.DriveMouse = true);
        var own = AddPicture("Own");
        // Keeps the hand off this picture, so the paint found on it can only be the child's.
        own.ShowHintAnimation = false;
        own.DrawingEnabled = true;
        Host.StepSeconds(1);
        PaintRows(-100);
        Assert.Equal(Red, PaintAt(own, 0, -100));

        var shown = AddPicture("Shown", new PaintPath([new(0, 0.5f), new(1, 0.5f)], false));
        shown.DrawingEnabled = true;
        Host.StepUntil(() => !hand.hand_is_hidden);
        Host.StepUntil(() => hand.hand_is_hidden);
        // With the shown picture closed, the next strokes belong to the first one again, which
        // must have got the pointer back from the hand.
        shown.DrawingEnabled = false;
        Host.Step();
        PaintRows(100);
        Assert.Equal(Red, PaintAt(own, 0, 100));
    }

    [Theory]
    [InlineData(1, true, true)]
    [InlineData(0, false, true)]
    [InlineData(-1, false, false)]
    public void Painting_delays_and_hides_the_hand_as_it_is_set_to_react(float reaction, bool delays, bool hides)
    {
        var hand = new SceneObject("Hand", typeof(MeshRenderer)).AddComponent<DrawableHintAnimator>();
        hand.ReactToUser = reaction;
        AddPicture("Other", new PaintPath([new(0, 0.5f), new(1, 0.5f)], false)).DrawingEnabled = true;
        // The tap comes 100 frames before the hand is due. If painting delays it, the wait starts
        // anew and takes over 200 frames more; otherwise about 100 are left.
        Host.Step(200);
        Host.Tap(Pixel(0, 0));
        Assert.Equal(delays, Host.StepUntil(() => !hand.hand_is_hidden, 700) > 200);
        Host.Tap(Pixel(0, 0));
        // This second tap meets a visible hand: at 1 and 0 it hides, at -1 it stays.
        Assert.Equal(hides, hand.hand_is_hidden);
    }

    [Fact]
    public void Other_frames_and_siblings_take_the_average_colour()
    {
        var root = new SceneObject("Root");
        Picture.Transform.SetParent(root.Transform);
        var sibling = Child(root, "Picture_1").AddComponent<MeshRenderer>();
        // The sibling is half transparent, so the test can tell whether the average colour
        // replaces its alpha too.
        sibling.SharedMaterial = new("Unlit/TintedTextureShader") { Color = new(1, 1, 1, 0.5f) };
        var frames = AddAnimation();
        var shown = Picture.GetComponent<Renderer>()!;
        Picture.ResetDrawable();
        frames.ReplaceTexture(0);
        // Nothing has been painted yet, so both stay white.
        Assert.Equal((new Color(1, 1, 1, 0.5f), Color.White), (sibling.Material!.Color, shown.Material!.Color));
        frames.ReplaceTexture(-1);
        Picture.AverageColor = Blue;
        // Only the colour is taken over; the alpha of 0.5 stays the sibling's own.
        Assert.Equal(new Color(0, 0, 1, 0.5f), sibling.Material!.Color);
        frames.ReplaceTexture(0);
        Assert.Equal(("Unlit/TintedTextureShader", Color.Blue), (shown.Material!.Shader.Name, shown.Material.Color));
        // There is no frame 5, so the picture returns to its painting and loses the blue, which
        // would otherwise tint the paint.
        frames.ReplaceTexture(5);
        Assert.Equal(("zone", Color.White), (shown.Material.Shader.Name, shown.Material.Color));

        // Switched off during the animation, the component still finds the way back to the painting.
        frames.ReplaceTexture(0);
        frames.Enabled = false;
        frames.Enabled = true;
        frames.ReplaceTexture(-1);
        Assert.Equal("zone", shown.Material.Shader.Name);
    }

    [Theory]
    [InlineData(0, false)]
    [InlineData(1, true)]
    public void A_frame_takes_the_average_colour_unless_it_is_the_pictures_own_texture(int frame, bool isTinted)
    {
        var look = new Material("Unlit/TintedTextureShader") { MainTexture = new Pixmap<Color32>(2, 2).ToTexture(false) };
        Picture.deriv_info.UseSource = true;
        Picture.GetComponent<Renderer>()!.SharedMaterial = look;
        // Texture 0 is the very one the picture already shows, and texture 1 is a different object
        // of the same size, so only the identity separates the two cases.
        Picture.SceneObject.AddComponent<KvAnimReplaceTextures>().textures =
            [look.MainTexture, new Pixmap<Color32>(2, 2).ToTexture(false)];
        var frames = AddAnimation();
        Picture.AverageColor = Blue;
        frames.ReplaceTexture(frame);
        Assert.Equal(isTinted ? Color.Blue : Color.White, Picture.GetComponent<Renderer>()!.Material!.Color);
    }

    /// <summary>A black painting has the same colour sums as a picture that nobody has painted.</summary>
    [Theory]
    [InlineData(255)]
    [InlineData(0)]
    public void A_copy_of_a_painted_picture_is_animated_in_the_colour_of_the_painting(byte red)
    {
        Settings.MarkerColor = new(red, 0, 0);
        AddAnimation();
        Open();
        PaintAll();
        Picture.MakeUndrawable();
        // Nobody has painted on the copy itself, so the colour of its frame has to come along from
        // the original.
        var copy = EngineObject.Clone(Picture.SceneObject);
        copy.GetComponent<ContourFrameAnim>()!.ReplaceTexture(0);
        Assert.Equal((Color)Settings.MarkerColor, copy.GetComponent<Renderer>()!.SharedMaterial!.Color);
    }

    /// <summary>The child paints the next picture on the same page, while a copy of the last one is still animated.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_copy_returns_from_its_animation_to_the_painting_although_the_page_is_blank_again(bool copiedInAnimation)
    {
        var frames = AddAnimation();
        Open();
        PaintAll();
        Picture.MakeUndrawable();
        // Covers a copy that is made while a frame hides the painting, and so cannot read the
        // painting from the look it is given.
        if (copiedInAnimation) frames.ReplaceTexture(0);
        var copy = EngineObject.Clone(Picture.SceneObject);
        var copiedFrames = copy.GetComponent<ContourFrameAnim>()!;
        copiedFrames.ReplaceTexture(0);
        // Blanks the page of the original while the copy still shows a frame. The copy must hold
        // on to the painting itself, or it would have nothing to return to.
        Picture.ResetDrawable();
        Host.Step();
        copiedFrames.ReplaceTexture(-1);
        Assert.True(copy.GetComponent<Renderer>()!.SharedMaterial!.GetTexture("_PaintingTex"));
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(0.5f, true)]
    [InlineData(1, true)]
    [InlineData(0, false)]
    [InlineData(0.5f, false)]
    public void A_painting_is_as_visible_at_its_end_as_a_graph_has_faded_it_meanwhile(float alpha, bool whilePainting)
    {
        Open();
        Picture.DrawingEnabled = whilePainting;
        // Fades the object halfway through the painting or after it. Closing must keep this alpha
        // for the picture while the paint on it stays at full strength.
        Fading.SetAlpha(Picture.SceneObject, alpha);
        Close();
        Assert.Equal((alpha, 1), Look());
        Open();
        Close();
        // The next opening starts afresh, so an earlier fade must not carry over into the next
        // painting.
        Assert.Equal((1, 1), Look());

        (float, float) Look()
        {
            var look = Picture.GetComponent<Renderer>()!.SharedMaterial!;
            return (look.Color.a, look.GetFloat("_PaintingAlpha"));
        }
    }

    [Theory]
    [InlineData(1, 0.5f)]
    [InlineData(0, 0)]
    public void The_paint_and_the_zone_fade_out_unless_a_graph_has_hidden_them(float faded, float halfway)
    {
        Open();
        PaintRows(0);
        Fading.SetAlpha(Picture.SceneObject, faded);
        Picture.DrawingEnabled = false;
        Host.StepSeconds(0.5f);
        // Takes the layers of the zone together with those of the canvas, because the two fade
        // separately and have to agree.
        var layers = Picture.DrawingZone!.GetComponentsInChildren<Renderer>()
            .Concat(Picture.canvas_coodrsys!.GetComponentsInChildren<Renderer>());
        // The fade takes a second, so half of it leaves 0.5. Layers that were hidden before must
        // stay at 0 and not light up when the fade begins.
        Assert.All(layers, layer => Assert.Equal(halfway, layer.SharedMaterial!.Color.a, 0.01f));
    }

    [Fact]
    public void A_picture_that_a_script_paints_keeps_the_tint_of_a_graph()
    {
        Picture.deriv_info.ReproductionMode = true;
        Picture.DrawingEnabled = true;
        Host.Step();
        // Tinted while drawing is on, so switching it off must not put back a colour remembered
        // from before.
        Looks.Tint(Picture.SceneObject, Color.Green);
        Picture.DrawingEnabled = false;
        Host.Step();
        Assert.Equal(Color.Green, Picture.GetComponent<Renderer>()!.SharedMaterial!.Color);
    }

    [Fact]
    public void A_painting_leaves_the_neighbour_alone_that_is_a_picture_of_its_own()
    {
        var root = new SceneObject("Root");
        var neighbour = AddPicture("Picture_2");
        Picture.Transform.SetParent(root.Transform);
        // Being a sibling with a similar name, the neighbour would qualify for the average colour;
        // its own ContourDrawable has to exempt it.
        neighbour.Transform.SetParent(root.Transform);
        neighbour.DrawingEnabled = true;
        Picture.AverageColor = Blue;
        Assert.Same(neighbour.PaintingMaterial, neighbour.GetComponent<Renderer>()!.SharedMaterial);
    }

    /// <summary>The picture has only frame 0. Every other number shows the painting.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void An_animation_returns_to_the_painting_that_was_made_last(int lastFrame)
    {
        var frames = AddAnimation();
        // The second round matters: a look remembered from the first animation would bring back
        // the first painting.
        for (var painting = 0; painting < 2; painting++)
        {
            Picture.ResetDrawable();
            Open();
            PaintRows(0);
            Close();
            frames.ReplaceTexture(0);
            Host.Step();
            frames.ReplaceTexture(lastFrame);
            Assert.Same(Picture.PaintingTexture, Picture.GetComponent<Renderer>()!.SharedMaterial!.GetTexture("_PaintingTex"));
        }
    }

    /// <summary>The animation shows a frame for a moment while the child paints, or while the finished picture fades in.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_painting_is_whole_at_its_end_although_an_animation_went_on_meanwhile(bool whilePainting)
    {
        Picture.FillingAlphaMax = 1;
        var frames = AddAnimation();
        Open();
        // Leaves the drawing on, or switches it off so that the half second below ends in the
        // middle of the final fade.
        Picture.DrawingEnabled = whilePainting;
        Host.StepSeconds(0.5f);
        frames.ReplaceTexture(0);
        // Frame and return follow each other with no step between, so values read in mid-fade
        // could be stored as the final look; all three have to end at 1.
        frames.ReplaceTexture(-1);
        Close();
        var shown = Picture.GetComponent<Renderer>()!.SharedMaterial!;
        Assert.Equal((1, 1, 1), (shown.Color.a, shown.GetFloat("_PaintingAlpha"), shown.GetFloat("_FillingAlpha")));
    }

    /// <summary>The animation ends on a frame, and then the child paints the picture anew.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_painting_that_follows_an_animation_is_still_there_when_the_picture_was_hidden(bool hiddenWhilePainting)
    {
        var frames = AddAnimation();
        Open();
        PaintRows(0);
        Picture.MakeUndrawable();
        // The frame is left standing, so the new painting starts on a picture that still counts as
        // animated.
        frames.ReplaceTexture(0);
        Picture.ResetDrawable();
        Open();
        PaintRows(0);
        // Hiding and showing runs the component's switching off and on, in which a stale way back
        // to the old frame could replace the new painting.
        if (hiddenWhilePainting) HideAndShow();
        Picture.MakeUndrawable();
        if (!hiddenWhilePainting) HideAndShow();
        var shown = Picture.GetComponent<Renderer>()!.SharedMaterial!;
        Assert.Same(Picture.PaintingTexture, shown.GetTexture("_PaintingTex"));
        Assert.Equal((1, 1), (shown.GetFloat("_PaintingAlpha"), shown.Color.a));

        void HideAndShow()
        {
            Picture.SceneObject.SetActive(false);
            // A frame passes while the picture is hidden, so the change is not undone before
            // anything has noticed it.
            Host.Step();
            Picture.SceneObject.SetActive(true);
            Host.Step();
        }
    }

    [Fact]
    public void A_painting_keeps_its_mask_when_a_script_enables_all_components_for_an_animation()
    {
        var replacer = Picture.SceneObject.AddComponent<KvAnimReplaceTextures>();
        AddAnimation();
        Open();
        PaintRows(0);
        Picture.MakeUndrawable();
        Texture? Mask() => Picture.GetComponent<Renderer>()!.SharedMaterial!.MainTexture;
        // Read after the painting has ended, since the main texture then serves as the mask that
        // must survive.
        var mask = Mask();
        ObjectUtils.EnableAllComponents(Picture.SceneObject, state: true);
        // Shows frame 0 and then returns with -1, each with a step. The replacer, enabled by now,
        // must not put back a texture it had kept from before the painting.
        foreach (var frame in (int[])[0, -1])
        {
            replacer.activeTextureIndex = frame;
            Host.Step();
        }
        Assert.Same(mask, Mask());
    }

    /// <summary>Gives the picture an animation with a single frame.</summary>
    private ContourFrameAnim AddAnimation()
    {
        // Set before the component is added, so the frame is already there when the animation
        // starts up.
        Picture.deriv_info.DstFrames = [new("Unlit/TintedTextureShader")];
        return Picture.SceneObject.AddComponent<ContourFrameAnim>();
    }
}

/*
 * Drives a picture or a free surface from opening through painting to its file and back, and
 * checks the bytes, the scripted draw, enddraw and loadtex commands and the ways a painting can be
 * interrupted. Ending a drawing leaves a temporary save, which TemporarySaves_MakeFinal turns into
 * FinalFile; with SaveWhilePainting the final file appears without that call. Relaunch separates
 * two runs of the game, so paint seen afterwards comes from the disk. PaintingFiles.Wait lets
 * pending writes end first. Picture coordinates start in the middle, with two units to a saved
 * pixel at the usual size, so -140 becomes pixel 30.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Colouring;
using Kelvo.ToolKit.Scenarios;

namespace JollyDish.Tests.Colouring;

public sealed class PaintingFileTests : PaintingTest
{
    [Fact]
    public void A_stroke_that_is_cut_short_by_the_end_is_in_the_file_byte_for_byte()
    {
        Open();
        // The button is never released, so Close has to end the stroke itself.
        Host.Pointer.Press(Pixel(-140, -140));
        Host.Step();
        Close();
        ContourDrawable.TemporarySaves_MakeFinal();

        var file = File.ReadAllBytes(FinalFile);
        Assert.Equal([64, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0, 0, 200, 0, 200, 0, 0x88, 0x88, 0, 0], file[..20]);
        // A header of 20 bytes, 200 by 200 pixels of four bytes and a tail of 8 bytes.
        Assert.Equal(20 + 200 * 200 * 4 + 8, file.Length);
        // The press at -140 lands on pixel (-140 + 200) / 2 = 30 in both directions, and rows are
        // 200 pixels long.
        Assert.Equal([255, 0, 0, 255], file.AsSpan(20 + (30 * 200 + 30) * 4, 4).ToArray());
        Assert.Equal([9, 0, 0, 0, 255, 0, 0, 255], file[^8..]);
    }

    [Fact]
    public void Half_depth_and_a_smaller_scale_are_written()
    {
        var bytes = new MemoryStream();
        ContourDrawable.WritePixmap(new(bytes), new(301, 200, new Color32(255, 128, 0)), 0.5f, half_depth: true, dither: false);
        // Half of 301 is 150.5 and is rounded up to 151. In four bits each the colour is 15, 7, 0
        // and 15, together 0xF70F, written with the low byte first as 15 and 247.
        Assert.Equal([151, 0, 100, 0, 0x44, 0x44, 0, 0, 15, 247], bytes.ToArray()[..10]);
        Assert.Equal(8 + 151 * 100 * 2, bytes.Length);
    }

    /// <summary>
    /// The saved alpha of unpainted parts follows the strength alone: 0.5 gives 127 and 1 gives
    /// 255, even when the zone itself has alpha 0.
    /// </summary>
    [Theory]
    [InlineData(true, 1, 255, 255)]
    [InlineData(false, 1, 255, 255)]
    [InlineData(true, 0.5f, 255, 127)]
    [InlineData(true, 1, 100, 255)]
    [InlineData(true, 1, 0, 255)]
    public void Unpainted_parts_are_saved_without_holes_however_translucent_the_zone_is(bool bakes, float strength, byte alpha, byte saved)
    {
        Settings.BakeDistanceFields = bakes;
        Picture.FillingAlphaMax = strength;
        Settings.DrawingZoneMaterial = new("zone");
        Settings.DrawingZoneMaterial.SetColor("_ColorR", new Color32(0, 255, 0, alpha));
        Open();
        PaintRows(0);
        Picture.DrawingEnabled = false;
        ContourDrawable.TemporarySaves_MakeFinal();
        var pixels = PaintingFiles.Read(FinalFile, SavedPicture.Read)!.Pixels;
        // Row 100 was painted; row 170 lies at 140 units and was not.
        Assert.Equal((Red, saved), (pixels[100, 100], pixels[100, 170].a));
    }

    [Fact]
    public void An_older_painting_keeps_its_paint_and_loses_its_holes_when_the_child_goes_on_with_it()
    {
        // The old file has alpha 100 everywhere except for one red pixel in the middle, which
        // shows whether old paint survives.
        var pixels = new Pixmap<Color32>(200, 200, new Color32(0, 255, 0, 100)) { [100, 100] = Red };
        var old = new SavedPicture(TileSize: 64, Tiles: [], pixels, Count: 1, Average: Red);
        PaintingFiles.Write(FinalFile, writer => old.Write(writer, new(Scale: 1)));
        Picture.FillingAlphaMax = 1;
        Open(goOn: true);
        // One unit off the middle still falls on pixel 100, because (1 + 200) / 2 is 100.5.
        Assert.Equal(Red, PaintAt(Picture, 1, 1));
        PaintRows(-180);
        Close();
        ContourDrawable.TemporarySaves_MakeFinal();
        var saved = PaintingFiles.Read(FinalFile, SavedPicture.Read)!.Pixels;
        // The old pixel and the new row at (-180 + 200) / 2 = 10 are both red, and the unpainted
        // part has gone from alpha 100 to 255.
        Assert.Equal((Red, Red, 255), (saved[100, 100], saved[100, 10], saved[100, 170].a));
    }

    [Fact]
    public void A_painting_that_is_saved_smaller_does_not_shrink_again_at_each_visit()
    {
        List<int> widths = [];
        for (var visit = 0; visit < 3; visit++)
        {
            // The scale must apply to the picture's full size and not to what was loaded, or the
            // second visit would save 25 pixels instead of 100.
            Settings.SaveScale = 0.25f;
            Open(goOn: visit > 0);
            PaintRows(0);
            Close();
            ContourDrawable.TemporarySaves_MakeFinal();
            widths.Add(PaintingFiles.Read(FinalFile, SavedPicture.Read)!.Pixels.w);
            Relaunch();
        }
        Assert.Equal([100, 100, 100], widths);
    }

    [Fact]
    public void A_painting_that_is_continued_in_a_smaller_window_stays_sharp()
    {
        List<int> widths = [];
        // The second pass has a window of 256 by 192, a quarter of the first. The saved width must
        // stay 200 nonetheless.
        foreach (var shrink in (int[])[1, 4])
        {
            Host.Resize(1024 / shrink, 768 / shrink);
            Picture.Prepare();
            Open();
            PaintRows(0);
            Close();
            ContourDrawable.TemporarySaves_MakeFinal();
            widths.Add(PaintingFiles.Read(FinalFile, SavedPicture.Read)!.Pixels.w);
        }
        Assert.Equal([200, 200], widths);
    }

    [Theory]
    [InlineData("kill")]
    [InlineData("leave")]
    [InlineData("quit")]
    public void An_unfinished_painting_outlasts_every_way_out(string way)
    {
        Settings.SaveWhilePainting = true;
        Open();
        PaintRows(-180, -120);
        // The pointer stays down, so this last dab belongs to a stroke that has not ended when the
        // game goes away.
        Host.Pointer.Press(Pixel(0, 100));
        Host.Step();
        // A killed game gets no chance to tidy up, so only the save that is made while painting,
        // within about a second, can count.
        if (way == "kill") Host.StepSeconds(1.1f);
        else if (way == "leave") EngineObject.Destroy(Picture.SceneObject);
        else Game.Quit();
        Host.Step();
        PaintingFiles.Wait();

        // Nothing that a tidy end writes later counts.
        var onDisk = File.ReadAllBytes(FinalFile);
        // Whatever Relaunch may still write is overwritten with the bytes found before it, so the
        // page opens with just what was on the disk.
        Relaunch();
        File.WriteAllBytes(FinalFile, onDisk);
        Host.Resize(800, 600);
        Open(goOn: true);
        // The window has another size now, yet the paint must lie where it was. The last point was
        // not painted and must stay clear.
        Assert.Equal((Red, Red, 0), (PaintAt(Picture, 150, -150), PaintAt(Picture, 0, 100), PaintAt(Picture, 100, 100).a));
        AssertSilent();
    }

    [Fact]
    public void Paint_that_the_disk_refused_is_written_once_there_is_room()
    {
        Settings.SaveWhilePainting = true;
        Open();
        // A file in the folder's place refuses as a full disk does.
        var folder = Path.GetDirectoryName(Path.GetDirectoryName(FinalFile))!;
        File.WriteAllText(folder, "");
        PaintRows(-180, -120);
        Host.StepSeconds(1.1f);
        // The picture is destroyed while its paint is still unsaved, so the pending write must not
        // depend on it.
        EngineObject.Destroy(Picture.SceneObject);
        Host.Step();
        PaintingFiles.Wait();
        Assert.NotEmpty(Host.Console);

        File.Delete(folder);
        // Nobody asks for the write again; it has to be repeated on its own once the folder can be
        // created.
        WaitUntil(() => File.Exists(FinalFile));
        Relaunch();
        Open(goOn: true);
        Assert.Equal(Red, PaintAt(Picture, 150, -150));
    }

    [Fact]
    public void A_painting_that_the_disk_always_refuses_does_not_hold_back_the_others()
    {
        var refused = PaintingFiles.PathOf("SavedTextures", "refused/Picture");
        var other = PaintingFiles.PathOf("SavedTextures", "pages/Picture");
        var refusedFolder = Path.GetDirectoryName(refused)!;
        var folder = Path.GetDirectoryName(refusedFolder)!;
        File.WriteAllText(folder, "");
        Assert.False(PaintingFiles.Write(refused, writer => writer.Write("refused")));
        Assert.False(PaintingFiles.Write(other, writer => writer.Write("other")));
        File.Delete(folder);
        Directory.CreateDirectory(folder);
        // Now the shared folder exists, but a file blocks the subfolder of the first painting. Its
        // write keeps failing, and the second one must get through all the same.
        File.WriteAllText(refusedFolder, "");
        WaitUntil(() => File.Exists(other));
    }

    [Fact]
    public void A_finished_painting_replaces_an_older_one_that_the_disk_refused()
    {
        var folder = Path.GetDirectoryName(Path.GetDirectoryName(FinalFile))!;
        File.WriteAllText(folder, "");
        // The refused write stays pending, and it must not overwrite the newer painting when it is
        // tried again.
        Assert.False(PaintingFiles.Write(PaintingFiles.PathOf("SavedTextures", "pages/Picture"), writer => writer.Write("old")));
        File.Delete(folder);
        Assert.True(PaintingFiles.Write(PaintingFiles.PathOf("TemporaryTextures", "pages/Picture"), writer => writer.Write("new")));
        ContourDrawable.TemporarySaves_MakeFinal();
        Assert.Equal("new", PaintingFiles.Read(PaintingFiles.PathOf("SavedTextures", "pages/Picture"), reader => reader.ReadString()));
    }

    [Fact]
    public void A_page_opens_with_its_paint_although_another_program_holds_the_file_for_a_moment()
    {
        Settings.SaveWhilePainting = true;
        Open();
        PaintRows(0);
        Picture.DrawingEnabled = false;
        PaintingFiles.Wait();
        Relaunch();

        // FileShare.None makes any other attempt to open the file fail until the thread lets go,
        // so Open has to try for longer than 100 milliseconds.
        var scanner = new FileStream(FinalFile, FileMode.Open, FileAccess.Read, FileShare.None);
        // On a busy machine a task might begin too late.
        new Thread(() =>
        {
            Thread.Sleep(100);
            scanner.Dispose();
        }).Start();
        Open(goOn: true);
        Assert.Equal(Red, PaintAt(Picture, 0, 0));
        AssertSilent();
    }

    /// <summary>
    /// The first content is empty. The second and fourth announce far more than follows:
    /// int.MaxValue entries, and 32767 by 32767 pixels with only four bytes behind them. The third
    /// is complete but begins with 1 where a good file has 64. Sizes must therefore be checked
    /// before memory is set aside for them.
    /// </summary>
    [Theory]
    [InlineData(new byte[0])]
    [InlineData(new byte[] { 64, 0, 0, 0, 255, 255, 255, 127 })]
    [InlineData(new byte[] { 1, 0, 0, 0, 0, 0, 0, 0, 1, 0, 1, 0, 0x88, 0x88, 0, 0, 1, 2, 3, 4, 0, 0, 0, 0, 0, 0, 0, 0 })]
    [InlineData(new byte[] { 64, 0, 0, 0, 0, 0, 0, 0, 255, 127, 255, 127, 0x88, 0x88, 0, 0, 1, 2, 3, 4 })]
    public void A_damaged_file_is_set_aside_and_the_page_starts_clean(byte[] content)
    {
        Folders.Replace(FinalFile, content);
        Open(goOn: true);
        Assert.Empty(Picture.painter!.Tiles);
        var aside = Directory.GetFiles(Path.GetDirectoryName(FinalFile)!, "*.damaged-*");
        Assert.Equal(content, File.ReadAllBytes(Assert.Single(aside)));
        // The bad file is moved and not copied, the tile size is not taken from it, and no error
        // is logged.
        Assert.Equal((false, 64, 0), (File.Exists(FinalFile), Picture.TileSize, Host.Errors.Length));
    }

    [SkippableFact]
    public void Clearing_the_unfinished_paintings_spares_what_lies_behind_a_link()
    {
        Skip.If(OperatingSystem.IsWindows(), "links need a right");
        var foreign = Directory.CreateTempSubdirectory("foreign-");
        var film = Path.Combine(foreign.FullName, "film");
        File.WriteAllText(film, "");
        // The folder to be cleared is itself a link, so deleting its contents one by one would
        // reach the foreign file.
        Directory.CreateSymbolicLink(Path.Combine(Folders.Persistent, "TemporaryTextures"), foreign.FullName);
        ContourDrawable.TemporarySaves_Clear();
        PaintingFiles.Wait();
        Assert.True(File.Exists(film));
        foreign.Delete(recursive: true);
    }

    [Fact]
    public void A_name_cannot_lead_out_of_the_folder()
    {
        Picture.deriv_info.SrcPath = "/../a:b\\..\\c";
        // A segment of two dots becomes an underscore, as do the colon and the backslashes. The
        // later two dots may stay, since they are only part of a file name there.
        Assert.Equal($"{Folders.Persistent}/SavedTextures/_/a_b_.._c.painting", Picture.UserPaintingSavePath("SavedTextures"));
    }

    [Fact]
    public void Pictures_without_a_path_have_a_file_each()
    {
        var other = AddPicture("Other");
        Picture.deriv_info.SrcPath = other.deriv_info.SrcPath = "";
        // With an empty path in both, the file name has to come from something else, or one
        // picture would overwrite the other.
        Assert.NotEqual(Picture.UserPaintingSavePath("SavedTextures"), other.UserPaintingSavePath("SavedTextures"));
    }

    [Fact]
    public void A_free_surface_is_saved_after_each_stroke_and_comes_back()
    {
        // Both surfaces are made alike, so the second one finds the file of the first.
        static ContourDrawable Surface() => new SceneObject("Board").AddComponent<ContourDrawable>(board => board.SaveTilesGlobal = true);
        Settings.MarkerScale = 30;
        var surface = Surface();
        surface.Rehearse();
        Assert.False(surface.DrawingEnabled);
        surface.DrawingEnabled = true;
        PaintRows(-300);
        // Drawing is still enabled here, so the temporary save must come from the end of the
        // stroke.
        ContourDrawable.TemporarySaves_MakeFinal();
        Relaunch();
        // Set before the load, since the tiles that are created from the file must take over this
        // filter.
        Settings.PaintingFilterMode = TextureFilter.Point;
        var board = Surface();
        board.ForceLoadUserPainting();
        Assert.All(board.painter!.Tiles.Values, tile => Assert.Equal(TextureFilter.Point, tile.texture_front_2d!.Filter));
        // The thick marker reaches 20 units from the row at -300 but not 40.
        Assert.Equal((Red, 0), (PaintAt(board, -200, -280), PaintAt(board, -200, -260).a));
        // The saved strokes stay visible when the child goes on.
        board.DrawingEnabled = true;
        Assert.Equal(1, board.FadeAlpha);
    }

    [Fact]
    public void Draw_waits_for_the_child_with_its_own_settings_and_loadtex_shows_what_enddraw_has_kept()
    {
        Run("draw 2 0.5 accuracy=0.8 H+=0.5 @0\nenddraw 5\nenddraw 2", Picture);
        Host.StepSeconds(2);
        // The numbers are factors: the marker goes from 1 to 2 and the eraser from 2 * 0.5 to 1.
        // Half a turn of the hue makes red cyan.
        Assert.Equal((2, 1, new Color32(0, 255, 255)), (Settings.MarkerScale, Settings.EraserScale, Settings.MarkerColor));
        // The accuracy is a factor too, 0.95 * 0.8 = 0.76.
        Assert.Equal(0.76f, Settings.SufficientCompleteness, 3);
        Assert.False(Stage_Draw.NextIsPossible);
        PaintAll();
        WaitUntil(() => ScenarioPlayer.GetBoolVar("[enddraw]", false, false));
        Assert.Equal((1, 2, 0.95f), (Settings.MarkerScale, Settings.EraserScale, Settings.SufficientCompleteness));

        Relaunch();
        Run("loadtex var=has @0\nloadtex var=other @1", Picture, AddPicture("Other"));
        Host.Step(3);
        // The second arguments are the opposite of what is expected, so a variable that loadtex
        // did not set cannot pass.
        Assert.Equal((true, false), (ScenarioPlayer.GetBoolVar("has", false, true), ScenarioPlayer.GetBoolVar("other", true, true)));
        // The later enddraw 2 does not replace the 5, and the value outlasts the relaunch.
        Assert.Equal(5, ScenarioPlayer.GetIntVar("[endpers]", 0, false));
        Assert.Same(Picture.PaintingTexture, Picture.GetComponent<Renderer>()!.SharedMaterial!.MainTexture);
        AssertSilent();
    }

    [Fact]
    public void A_picture_that_was_just_painted_keeps_its_fill_when_its_painting_is_loaded()
    {
        Picture.FillingAlphaMax = 1;
        Run("draw auto @0\nwait 1\nloadtex @0", Picture);
        Host.StepSeconds(1.1f);
        Assert.True(Picture.LoadedUserData);
        // Loading must not reset the fill that the drawing has just faded in.
        Assert.Equal(1, Picture.GetComponent<Renderer>()!.SharedMaterial!.GetFloat("_FillingAlpha"));
    }

    [Fact]
    public void A_picture_that_vanished_when_the_child_went_back_appears_when_its_painting_is_loaded()
    {
        Open();
        PaintRows(0);
        Picture.DrawingEnabled = false;
        Picture.FadeDirection = -1;
        // Once the fade is over the renderer is switched off, so loading has to switch it on again
        // as well as set the alpha.
        Host.StepUntil(() => !Picture.IsLiving);
        var renderer = Picture.GetComponent<Renderer>()!;
        Assert.False(renderer.Enabled);
        Picture.ForceLoadUserPainting();
        Assert.Equal((true, 1), (renderer.Enabled, renderer.SharedMaterial!.GetFloat("_PaintingAlpha")));
    }

    [Fact]
    public void A_picture_that_has_just_opened_can_be_painted_although_a_script_also_loads_its_saved_painting()
    {
        Settings.SaveWhilePainting = true;
        Open();
        PaintRows(0);
        Host.StepSeconds(1.1f);
        Relaunch();
        // Both commands address the same picture in quick succession; the load must not take the
        // drawing away from the child.
        Run("draw begin @0\nloadtex @0", Picture);
        Host.StepSeconds(1.1f);
        PaintRows(100);
        Assert.Equal(Red, PaintAt(Picture, 0, 100));
        AssertSilent();
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Enddraw_also_keeps_a_picture_that_is_still_fading_out_or_was_destroyed_meanwhile(bool isDestroyed)
    {
        // The enddraw comes 0.2 seconds after the drawing ends, while the picture is still fading
        // or is already destroyed. It has to keep the temporary save in either case.
        Run("draw begin @0\nwait 2\ndraw end @0\nwait 0.2\nenddraw", Picture);
        Host.StepSeconds(1.1f);
        PaintRows(0);
        Host.StepUntil(() => !Picture.DrawingEnabled);
        if (isDestroyed) EngineObject.Destroy(Picture.SceneObject);
        Host.StepSeconds(0.3f);
        Relaunch();
        Open(goOn: true);
        Assert.Equal(Red, PaintAt(Picture, 0, 0));
    }

    [Fact]
    public void A_handler_can_keep_each_painting_as_soon_as_it_is_saved()
    {
        var saves = 0;
        // The handler calls MakeFinal from within a save, which must not start another save and so
        // call the handler again.
        ContourAnalyzisSettings.DrawingSaveHandler = _ =>
        {
            saves++;
            // Endless calls would end the test run.
            if (saves < 9) ContourDrawable.TemporarySaves_MakeFinal();
        };
        Open();
        Picture.DrawingEnabled = false;
        ContourDrawable.TemporarySaves_MakeFinal();
        Host.StepUntil(() => !Picture.IsLiving);
        // Neither the second MakeFinal nor the end of the fade may save the unchanged painting
        // once more.
        Assert.Equal((1, true), (saves, File.Exists(FinalFile)));
    }

    [Fact]
    public void Draw_does_not_wait_for_a_picture_that_only_shows_its_source()
    {
        Picture.deriv_info.UseSource = true;
        Run("draw @0\nenddraw", Picture);
        Host.Step(5);
        Assert.True(ScenarioPlayer.GetBoolVar("[enddraw]", false, false));
    }

    [Fact]
    public void A_final_draw_waits_quietly_until_another_players_enddraw_saves_it_and_restores_the_settings()
    {
        var reactions = 0;
        ScenarioStages.GuiReactionTriggerNext += () => reactions++;
        Run("draw 2 final @0", Picture);
        Host.StepSeconds(2);
        PaintAll();
        Measured();
        Host.StepSeconds(3);
        // A final draw stays open after the picture is complete and does not ask for the next
        // step.
        Assert.Equal((true, true, 0), (Picture.IsComplete, Picture.DrawingEnabled, reactions));
        // This player has no picture of its own, so enddraw has to find the open drawing through
        // shared state.
        Run("enddraw");
        Host.Step(3);
        Assert.Equal((false, false, 1), (Picture.DrawingEnabled, Stage_Draw.currently_drawing, Settings.MarkerScale));
        Assert.Equal([90, 0, 0, 0, 255, 0, 0, 255], File.ReadAllBytes(FinalFile)[^8..]);
    }

    [Fact]
    public void A_script_that_is_destroyed_while_the_child_paints_leaves_no_thicker_brush()
    {
        var left = Run("draw 2 @0", Picture);
        Host.StepSeconds(1);
        // The destroyed script never reaches its own clean-up. The next draw 2 must start from 1
        // again, or the marker would end at 4.
        EngineObject.Destroy(left.SceneObject);
        Run("draw 2 @0", Picture);
        Host.StepSeconds(1);
        Assert.Equal((2, 1, true), (Settings.MarkerScale, Stage_Draw.SequenceCount, Picture.DrawingEnabled));

        Author("scenes/Next.yaml", "- with: { ContourAnalyzisSettings: { MarkerScale: 3 } }");
        Host.Load("Next");
        Run("draw H+=0.5");
        Host.Step(2);
        // The new scene brings its own scale of 3. Undoing changes of the old scene here would
        // overwrite it.
        Assert.Equal(3, ContourAnalyzisSettings.Instance!.MarkerScale);
    }

    [Fact]
    public void Other_scripts_leave_the_brush_as_the_waiting_script_wants_it()
    {
        Run("draw 2 accuracy=0.5 @0", Picture);
        Host.Step(2);
        Run("draw H+=0.5");
        Host.Step(2);
        // The second script names only a hue, so size and accuracy (0.95 * 0.5 = 0.475) stay as
        // the waiting script set them.
        Assert.Equal((2, 0.475f, new Color32(0, 255, 255)), (Settings.MarkerScale, Settings.SufficientCompleteness, Settings.MarkerColor));

        Run("draw 3 @0", AddPicture("Other"));
        Host.Step(2);
        // A draw with a picture of its own starts from the original settings: 3 and not 2 * 3, and
        // the accuracy is back at 0.95.
        Assert.Equal((3, 0.95f), (Settings.MarkerScale, Settings.SufficientCompleteness));
        Stage_Draw.RevertGlobalChanges();
        Assert.Equal(1, Settings.MarkerScale);
    }

    [Fact]
    public void The_end_of_a_drawing_leaves_no_looker_switched_off()
    {
        var looker = Picture.SceneObject.AddComponent<Looker>();
        // An end without a beginning has nothing to restore and must leave the looker as it is.
        Run("draw end @0", Picture);
        Host.Step();
        Assert.True(looker.Enabled);
        Run("draw begin @0", Picture);
        Host.Step();
        Assert.False(looker.Enabled);
        Run("draw end @0", Picture);
        Host.Step();
        Assert.True(looker.Enabled);
    }

    [Fact]
    public void A_window_that_is_resized_as_a_drawing_begins_keeps_its_new_view()
    {
        Run("draw @0", Picture);
        Host.Step(3);
        // The size changes while the camera is still on its way to the picture. The rest of the
        // flight must not write its old target over it.
        Camera.Main!.Size = 300;
        Host.StepSeconds(1);
        Assert.Equal(300, Camera.Main.Size);
    }

    [Fact]
    public void A_script_that_starts_early_in_an_open_scene_does_not_end_a_drawing()
    {
        Scenes.SetActive(Scenes.All[0]);
        Run("draw @0", Picture);
        Host.Step(3);
        // InitOnAwake starts this script while the other one waits. Its start must not reset the
        // shared drawing state.
        new SceneObject("Helper").AddComponent<ScenarioPlayer>(helper => helper.InitOnAwake = true);
        Host.Step(3);
        Assert.True(Stage_Draw.currently_drawing);
    }

    [Fact]
    public void A_script_that_starts_between_two_pictures_leaves_the_first_painting()
    {
        Run("draw @0\nwait 1\nenddraw", Picture);
        Host.StepUntil(() => Picture.FadeAlpha == 1);
        PaintAll();
        WaitUntil(() => !Stage_Draw.currently_drawing);
        // The first script is in its wait of one second, with no drawing open but its painting not
        // yet kept. A script that starts now must not throw the temporary save away.
        Run("");
        WaitUntil(() => ScenarioPlayer.GetBoolVar("[enddraw]", false, false));
        Assert.True(File.Exists(FinalFile));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_first_picture_of_a_page_has_no_way_back_to_a_page_that_was_left(bool isPainted)
    {
        var page = Run("draw @0\nwait 100\nenddraw", Picture);
        Host.StepUntil(() => Picture.FadeAlpha == 1);
        if (isPainted)
        {
            PaintAll();
            WaitUntil(() => !Stage_Draw.currently_drawing);
        }
        // The page is only switched off and not destroyed, so its sequence could linger in the
        // shared state and offer a way back.
        page.SceneObject.SetActive(false);
        Run("draw @0", AddPicture("Other"));
        Host.Step();
        Assert.Equal((true, false), (Stage_Draw.currently_drawing, Stage_Draw.PrevIsPossible));
    }

    [Fact]
    public void Fast_forward_paints_by_itself_and_paging_back_flies_to_the_earlier_picture()
    {
        var other = AddPicture("Other");
        var camera = Camera.Main!.Transform;
        other.Transform.Position = new(1000, 0);
        Run("draw @0\nwait 1\ndraw @1", Picture, other);
        Host.Step();
        // Nobody paints here; time at fourfold speed is what makes the first drawing complete
        // itself.
        Time.Scale = 4;
        WaitUntil(() => !Stage_Draw.currently_drawing);
        Time.Scale = 1;
        camera.Position = new(1000, 0, -1000);
        Host.StepUntil(() => other.FadeAlpha == 1);
        Stage_Draw.PrevSequence();
        Host.StepSeconds(2);
        // Going back closes the second drawing and opens the first again, with the camera back at
        // x = 0.
        Assert.Equal((0, true, false), (Stage_Draw.SequenceIndex, Picture.DrawingEnabled, other.DrawingEnabled));
        Assert.Equal(0, camera.Position.x, 0.1f);
        // Half the window height of 768, which is the view the picture had at first.
        Assert.Equal(384, Camera.Main!.Size, 0.1f);
        Assert.Equal(Red, PaintAt(Picture, 0, 0));
        AssertSilent();
    }

    [Fact]
    public void Paging_back_leaves_out_a_picture_that_now_only_shows_its_saved_painting()
    {
        Settings.SaveWhilePainting = true;
        var other = AddPicture("Other");
        Run("draw @0\nloadtex reset=2 @0\ndraw @1", Picture, other);
        Host.StepUntil(() => Picture.FadeAlpha == 1);
        PaintAll();
        WaitUntil(() => other.FadeAlpha == 1);
        Stage_Draw.PrevSequence();
        // The first picture is now merely shown by loadtex, so there is nothing to go back to and
        // the second stays open.
        Assert.Equal((1, true), (Stage_Draw.SequenceIndex, other.DrawingEnabled));
    }
}

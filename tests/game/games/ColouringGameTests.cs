/*
 * Plays the colouring game through its pointer and checks what becomes of a painting: whether it
 * is saved, deleted, restored and counted as finished. Most tests start COLOURING, open the apple
 * page with OpenApple and drag strokes across it. Loading the scene again stands for leaving and
 * coming back, after which OpenApple tells how much paint the page still has.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests.Games;

public sealed class ColouringGameTests : GameTest
{
    /// <summary>
    /// Pointer positions on the apple; one drag between them paints a small part, which the tests
    /// accept as 0.05 to 0.4.
    /// </summary>
    private static readonly Vector2 Left = new(340, 350), Right = new(560, 350);

    [Fact]
    public void A_stroke_outlasts_a_reload_goes_with_the_deleted_paintings_and_returns_with_them()
    {
        StartGame("COLOURING");
        OpenApple();
        Host.Drag(Left, Right);
        Scenes.Load("COLOURING");
        Assert.InRange(OpenApple(), 0.05f, 0.4f);

        Scenes.Load("COLOURING");
        Host.Step(2);
        SceneObject.Dormant("Question").AddComponent<CleanGalleryView>().CleanGallery();
        Scenes.Load("COLOURING");
        Assert.Equal(0, OpenApple());

        // Directory.Move throws if its target exists, so this also shows that deleting took the
        // whole SavedTextures folder away.
        Directory.Move(Path.Combine(Folders.Persistent, "DeletedPaintings"), Path.Combine(Folders.Persistent, "SavedTextures"));
        Scenes.Load("COLOURING");
        Assert.InRange(OpenApple(), 0.05f, 0.4f);
        AssertSilent();
    }

    [Fact]
    public void A_deleted_painting_that_could_not_be_written_yet_does_not_come_back()
    {
        StartGame("COLOURING");
        // A file in the place of the folder keeps the painting off the disk.
        var paintings = Path.Combine(Folders.Persistent, "SavedTextures");
        Directory.CreateDirectory(paintings);
        File.WriteAllText(Path.Combine(paintings, "colouring"), "");
        OpenApple();
        Host.Drag(Left, Right);
        Scenes.Load("COLOURING");
        // The paint survives the reload although it could not reach the disk, so a copy is held
        // elsewhere; deleting must clear that one too.
        Assert.InRange(OpenApple(), 0.05f, 0.4f);

        SceneObject.Dormant("Question").AddComponent<CleanGalleryView>().CleanGallery();
        Scenes.Load("COLOURING");
        Assert.Equal(0, OpenApple());
    }

    [Fact]
    public void What_was_painted_in_a_small_window_is_as_fine_in_a_large_one()
    {
        StartGame("COLOURING");
        Host.Resize(480, 360);
        OpenApple();
        var size = Host.Find("APPLE").GetComponent<ColouringPage>()!.sheet.PaintingPixmap.size;
        // Halved to suit the smaller window.
        Host.Drag(Left / 2, Right / 2);
        Scenes.Load("COLOURING");
        Host.Resize(1024, 768);
        Assert.InRange(OpenApple(), 0.05f, 0.4f);
        // The pixmap keeps the size it had in the small window, so its detail does not depend on
        // the window.
        Assert.Equal(size, Host.Find("APPLE").GetComponent<ColouringPage>()!.sheet.PaintingPixmap.size);
    }

    [Fact]
    public void A_finished_page_that_is_opened_again_needs_new_paint_before_it_counts()
    {
        StartGame("COLOURING");
        OpenApple();
        var done = Search.Find("Crayons")!.Transform.Find("Done")!.SceneObject;
        for (var y = 150; y <= 650; y += 25) Host.Drag(new Vector2(250, y), new Vector2(700, y));
        WaitUntil(() => done.ActiveSelf);
        Scenes.Load("COLOURING");
        Assert.InRange(OpenApple(), 0.6f, 1);
        Host.StepSeconds(1);
        // Looked up again, because the reload has replaced the crayons and their button.
        done = Search.Find("Crayons")!.Transform.Find("Done")!.SceneObject;
        Assert.False(done.ActiveSelf);
        // This stroke runs along y = 350, a row already swept above, so painting anew counts even
        // where it covers nothing new.
        Host.Drag(Left, Right);
        WaitUntil(() => done.ActiveSelf);
    }

    [Fact]
    public void Who_has_painted_everything_is_told_which_button_ends_it()
    {
        StartGame("COLOURING");
        OpenApple();
        var sheet = Host.Find("APPLE").GetComponent<ColouringPage>()!.sheet;
        // Rows 15 apart, closer than in the test above, leave few gaps, so that more than 0.9 is
        // reached.
        for (var y = 100; y <= 700; y += 15) Host.Drag(new Vector2(250, y), new Vector2(700, y));
        WaitUntil(() => sheet.Completeness > 0.9f);
        // Waits for silence, so that the words heard next answer the tap.
        Host.StepUntil(() => !Narrator.IsSpeaking);
        Host.Tap("Painter");
        Host.StepUntil(() => Host.Hears("DONE"), limit: 3);
    }

    [Fact]
    public void A_mouse_that_passes_over_the_page_leaves_it_clean()
    {
        StartGame("COLOURING");
        OpenApple();
        for (var i = 0; i <= 10; i++)
        {
            // The pointer is moved without a press. Dividing by 10f keeps the fractions that whole
            // numbers would lose.
            Host.Pointer.Move(Vector2.Lerp(Left, Right, i / 10f));
            Host.Step();
        }
        Assert.Empty(Host.Find("APPLE").GetComponent<ColouringPage>()!.sheet.painter!.Tiles);
    }

    /// <summary>Tells how much of it is painted.</summary>
    private float OpenApple()
    {
        Host.StepSeconds(2);
        Host.Tap("APPLE");
        var sheet = Host.Find("APPLE").GetComponent<ColouringPage>()!.sheet;
        // Completeness is read once the page has fully faded in and its value has been worked out;
        // earlier it could miss restored paint.
        WaitUntil(() => sheet is { FadeAlpha: 1, CompletenessIsCalculated: true });
        Host.Step();
        return sheet.Completeness;
    }
}

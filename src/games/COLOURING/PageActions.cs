using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Colouring;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.Games;

/// <summary>Chooses a random page that is not painted yet. If all pages are painted, it chooses any page.</summary>
public sealed class FindUnpaintedPage : InstantAction
{
    public OwnerVar wall = new();
    public Var<SceneObject?> store = new();

    protected override void Work()
    {
        var pages = wall.Value!.GetComponentsInChildren<ColouringPage>();
        var unpainted = Array.FindAll(pages, page => !page.IsPainted);
        store.Value = Rng.Pick(unpainted.Length > 0 ? unpainted : pages).SceneObject;
    }
}

/// <summary>
/// Lets the child paint a page, by running a copy of the script until the script reaches "enddraw". The button appears when the child may
/// stop. For that the child must have painted something on this visit, even if the page was finished before.
/// </summary>
public sealed class PaintPage : MachineAction
{
    private const float NearlyFull = 0.9f;

    public OwnerVar page = new(), script = new(), button = new(), crayons = new();

    private ColouringPage open = null!;
    private SceneObject? running;
    private bool measured, painted;

    /// <summary>The crayon that the child has used last, or would use first.</summary>
    private SceneObject LastCrayon
    {
        get
        {
            var all = crayons.Value!.GetComponentsInChildren<Crayon>();
            var last = Array.Find(all, each => each.color == ContourAnalyzisSettings.Instance!.MarkerColor);
            return (last ?? all[0]).SceneObject;
        }
    }

    private bool IsNearlyDone => painted && open.sheet.Completeness > NearlyFull;

    public override void Enter()
    {
        painted = false;
        ContourDrawable.OnPainterDraw += NotePaint;
        open = page.Value!.GetComponent<ColouringPage>()!;
        // A child who rubbed something out on the last page would wonder why nothing appears on this one.
        ContourAnalyzisSettings.Instance!.MarkerIsEraser = false;
        // The page is now larger than it was on the wall, so its pictures must be sharper.
        foreach (var picture in open.GetComponentsInChildren<Picture>())
            if (picture.GetComponent<Renderer>()!.Enabled) picture.Sharpen();

        // The variable's name already contains its brackets.
        ScenarioPlayer.SetBoolVar(Stage_EndDraw.Closed, false, brackets: false);
        running = EngineObject.Clone(script.Value!);
        measured = false;
        running.SetActive(true);
        Hints.Next(NextHint);
    }

    public override void Update()
    {
        if (!measured && open.sheet.DrawingEnabled)
        {
            // MySave also measures how complete the page is. Without this call, a page that was painted earlier would only be measured
            // after the next stroke.
            open.sheet.MySave();
            measured = true;
        }
        var stopButton = button.Value!;
        var mayStop = painted && open.sheet.DrawingEnabled && Stage_Draw.NextIsPossible;
        if (stopButton.ActiveSelf != mayStop) stopButton.SetActive(mayStop);
        // "Color me in!" would be wrong for a full page, on which the hand points at the button.
        if (IsNearlyDone) Wish.Set("COLOURING/DONE");
        if (ScenarioPlayer.GetBoolVar(Stage_EndDraw.Closed, dflt: false, brackets: false)) Finish();
    }

    public override void Exit()
    {
        ContourDrawable.OnPainterDraw -= NotePaint;
        Hints.Clear();
        EngineObject.Destroy(running);
        open.Close();
    }

    private Hint NextHint()
    {
        if (IsNearlyDone) return Hint.Tap(button.Value!);
        // A stroke would paint nothing while the child holds the eraser.
        if (ContourAnalyzisSettings.Instance!.MarkerIsEraser) return Hint.Tap(LastCrayon);
        return Hint.Stroke(open.NextStroke);
    }

    private void NotePaint(object? sheet, PainterDrawEventArgs stamp) => painted = painted || IsOnSheet(stamp);

    /// <summary>Every press leaves a stamp, even a tap on a crayon beside the page. Stamps are measured from the sheet's corner.</summary>
    private bool IsOnSheet(PainterDrawEventArgs stamp)
    {
        var sheet = new Rect(Vector2.Zero, open.sheet.DrawingZoneFullRect.Size);
        return sheet.Contains(new(stamp.x, stamp.y));
    }
}

/// <summary>Ends the running "draw" if enough is painted.</summary>
public sealed class StopPainting : InstantAction
{
    protected override void Work() => Stage_Draw.NextSequence();
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Colouring;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Scenarios;

namespace Kelvo.ToolKit.Games;

/// <summary>Picks one of the pages that are not painted yet, or any page once all are.</summary>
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
/// Runs a copy of the script on the open page until its "enddraw". The button shows once the child may stop, which takes some new paint
/// even on a page that was finished before.
/// </summary>
public sealed class PaintPage : MachineAction
{
    private const float NearlyFull = 0.9f;

    public OwnerVar page = new(), script = new(), button = new();

    private ColouringPage open = null!;
    private SceneObject? running;
    private bool measured, painted;

    public override void Enter()
    {
        painted = false;
        ContourDrawable.OnPainterDraw += NotePaint;
        open = page.Value!.GetComponent<ColouringPage>()!;
        // The page is now shown larger than on the wall.
        foreach (var picture in open.GetComponentsInChildren<Picture>())
            if (picture.GetComponent<Renderer>()!.Enabled) picture.Sharpen();

        ScenarioPlayer.SetBoolVar("[enddraw]", false, brackets: false);
        running = EngineObject.Clone(script.Value!);
        measured = false;
        running.SetActive(true);
        Hints.Next(NextHint);
    }

    public override void Update()
    {
        if (!measured && open.sheet.DrawingEnabled)
        {
            // A page that was painted before tells its completeness only after this.
            open.sheet.MySave();
            measured = true;
        }
        var done = button.Value!;
        var mayStop = painted && open.sheet.DrawingEnabled && Stage_Draw.NextIsPossible;
        if (done.ActiveSelf != mayStop) done.SetActive(mayStop);
        if (ScenarioPlayer.GetBoolVar("[enddraw]", dflt: false, brackets: false)) Finish();
    }

    public override void Exit()
    {
        ContourDrawable.OnPainterDraw -= NotePaint;
        Hints.Clear();
        EngineObject.Destroy(running);
    }

    private Hint NextHint()
    {
        var isNearlyDone = painted && open.sheet.Completeness > NearlyFull;
        return isNearlyDone ? Hint.Tap(button.Value!) : Hint.Stroke(open.NextStroke);
    }

    private void NotePaint(object? sheet, PainterDrawEventArgs stamp) => painted = true;
}

/// <summary>Ends the running "draw" if enough is painted.</summary>
public sealed class StopPainting : InstantAction
{
    protected override void Work() => Stage_Draw.NextSequence();
}

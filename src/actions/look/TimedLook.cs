using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of actions that change a look over some seconds. The change ends exactly on the end value.</summary>
public abstract class TimedLook : MachineAction
{
    /// <summary>Frame times are rounded, so their sum can miss the duration by this much.</summary>
    private const float Epsilon = 1e-4f;

    public string? finishEvent;

    private float elapsed;
    private bool skipsNextUpdate;

    /// <summary>Whether the action has found something to change.</summary>
    private bool hasBegun;

    protected abstract float Seconds { get; }

    /// <summary>When true, the change begins one frame late, for old scenes.</summary>
    protected virtual bool SkipsFirstUpdate => true;

    /// <summary>While true, nothing changes and no time passes.</summary>
    protected virtual bool StandsStill => false;

    public override void Enter()
    {
        elapsed = 0;
        skipsNextUpdate = SkipsFirstUpdate;
        TryToBegin();
    }

    public override void Update()
    {
        if (!hasBegun) BeginLate();
        if (Finished || StandsStill) return;
        if (skipsNextUpdate)
        {
            skipsNextUpdate = false;
            return;
        }
        elapsed += Time.Delta;
        var over = elapsed >= Seconds - Epsilon;
        Show(over ? 1 : elapsed / Seconds);
        if (over) End();
    }

    /// <summary>
    /// Prepares the change. When the result is false, there is nothing to change yet. The action then looks once more in its first update,
    /// and ends if there still is nothing.
    /// </summary>
    protected abstract bool Begin();

    /// <summary>The progress runs from 0 to 1.</summary>
    protected abstract void Show(float progress);

    protected virtual void ReportNoTime() => Log.Warning("the fade has no duration");
    protected virtual void ReportNothing() => Log.Warning("there is nothing to fade");

    /// <summary>Avoids the rounding error that Color.Lerp has at the end.</summary>
    protected static Color Between(Color from, Color to, float progress) => progress >= 1 ? to : Color.Lerp(from, to, progress);

    private void TryToBegin()
    {
        hasBegun = Begin();
        if (!hasBegun) return;
        if (Seconds <= 0)
        {
            ReportNoTime();
            Show(1);
            End();
        }
        // The first update comes in a later frame. Until then, a thing that is shown now would flash up in its old look.
        else if (!StandsStill) Show(0);
    }

    /// <summary>Another action of the same state may have supplied the object after this action was entered.</summary>
    private void BeginLate()
    {
        TryToBegin();
        if (hasBegun) return;
        ReportNothing();
        End();
    }

    private void End()
    {
        Send(finishEvent);
        Finish();
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Counts frames or time up to a length, then sends an event and finishes. A length of 0 ends at once.</summary>
public abstract class CountingWait : MachineAction
{
    /// <summary>Frame times are rounded, so their sum can miss the length by this much.</summary>
    private const double Epsilon = 1e-5;

    public string? finishEvent;

    private double waited;

    protected abstract float Length { get; }

    public override void Enter()
    {
        waited = 0;
        if (Length <= 0) End();
    }

    public override void Update()
    {
        waited = Advance(waited);
        if (waited >= Length - Epsilon) End();
    }

    protected abstract double Advance(double soFar);

    private void End()
    {
        Send(finishEvent);
        Finish();
    }
}

/// <summary>Waits a random number of seconds. If the range begins below 0 or ends before its beginning, there is no wait.</summary>
[AlsoNamed("WaitRandomTime", "QZ_RandomWait")]
public sealed class WJ_RandomWait : CountingWait
{
    public Var<float> fromTime = 0f, toTime = 1f;
    public bool realTime;

    private float drawn;
    private double begun;

    protected override float Length => drawn;

    public override void Enter()
    {
        var isRange = fromTime.Value >= 0 && fromTime.Value <= toTime.Value;
        drawn = isRange ? Rng.Range(fromTime.Value, toTime.Value) : 0;
        begun = Time.Real;
        base.Enter();
    }

    protected override double Advance(double soFar) => realTime ? Time.Real - begun : soFar + Time.Delta;
}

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

/// <summary>Waits a number of frames.</summary>
[AlsoNamed("QZ_WaitFrames")]
public sealed class WJ_WaitFrames : CountingWait
{
    public Var<int> frames = 1;

    protected override float Length => frames.Value;

    protected override double Advance(double soFar) => soFar + 1;
}

/// <summary>Waits a random number of seconds. If the range begins below 0 or ends before its beginning, there is no wait.</summary>
[AlsoNamed("QZ_RandomWait")]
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

/// <summary>Waits on a clock that a variable speeds up, slows down or stops.</summary>
public sealed class XQ_WaitWithModifier : CountingWait
{
    public Var<float> time = 0f, modifier = 1f;

    protected override float Length => time.Value;

    protected override double Advance(double soFar) => soFar + Time.Delta * modifier.Value;
}

/// <summary>Waits until the first playing tween of an id has ended.</summary>
public sealed class QY_Tween_Complet : MachineAction
{
    public Var<string> tag = "";

    private Tween? awaited;

    public override void Enter()
    {
        awaited = Array.Find(Tweens.Of(tag.Value), tween => tween.IsPlaying);
        if (awaited != null) return;
        Log.Warning($"no tween \"{tag}\" is playing");
        Finish();
    }

    public override void Update()
    {
        if (awaited is { Done: true }) Finish();
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Waits a number of frames.</summary>
[AlsoNamed("QZ_WaitFrames")]
public sealed class WJ_WaitFrames : CountingWait
{
    public Var<int> frames = 1;

    protected override float Length => frames.Value;

    protected override double Advance(double soFar) => soFar + 1;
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

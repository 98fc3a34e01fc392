using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// The adaptive hand that takes its hints from its own fields, which the graph sets. <see cref="QY_Set_Help_Array"/> can give this hand new
/// target points.
/// </summary>
public class XJ_HelpHandControl : AdaptiveHand
{
    /// <summary>Makes the hand wait for the full time after it is switched on. Otherwise a hint may come at once.</summary>
    public Var<bool> AddTime = true;

    static XJ_HelpHandControl() => Statics.OnReset(() => instanc = null);

    public XJ_HelpHandControl() : this(new()) { }
    protected XJ_HelpHandControl(HandRules rules) : base(rules) { }

    /// <summary>The hand that entered its state last, or null when this hand is hidden or destroyed.</summary>
    public static XJ_HelpHandControl? instanc { get; private set; }

    // While the hand is switched off, it is reset in every frame. So with AddTime, the waiting time begins when the hand is switched on.
    protected override bool WaitsAnewAfterReset => AddTime.Value;

    /// <summary>Whether a hint is being shown.</summary>
    public bool GetProces() => InProcess;

    /// <summary>Takes over new target points. Does nothing while a hint is being shown.</summary>
    public void ChangArray(ArrayVar? points)
    {
        if (!InProcess) TargetPos = [.. Hint.PointsOf(points).Select(point => new Var<Vector3>(point))];
    }

    public override void Enter()
    {
        base.Enter();
        instanc = this;
        // An earlier visit to this state may have left ChangArray subscribed.
        QY_Set_Help_Array.ChangArray -= ChangArray;
        QY_Set_Help_Array.ChangArray += ChangArray;
    }

    protected override void OnRetire()
    {
        QY_Set_Help_Array.ChangArray -= ChangArray;
        if (instanc == this) instanc = null;
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// The adaptive hand for a graph that binds its fields itself; it takes new target points from <see cref="QY_Set_Help_Array"/>.
/// </summary>
public class XJ_HelpHandControl : AdaptiveHand
{
    /// <summary>Off: a hint may come as soon as the hand is switched on again.</summary>
    public Var<bool> AddTime = true;

    static XJ_HelpHandControl() => Statics.OnReset(() => instanc = null);

    public XJ_HelpHandControl() : this(new()) { }
    protected XJ_HelpHandControl(HandRules rules) : base(rules) { }

    /// <summary>The hand that entered its state last; none once it is gone.</summary>
    public static XJ_HelpHandControl? instanc { get; private set; }

    protected override bool WaitsAnewWhenOff => AddTime.Value;

    /// <summary>Whether a hint is being shown.</summary>
    public bool GetProces() => InProcess;

    /// <summary>Takes new target points; while a hint is being shown they are dropped.</summary>
    public void ChangArray(ArrayVar? points)
    {
        if (!InProcess) TargetPos = [.. Hint.PointsOf(points).Select(point => new Var<Vector3>(point))];
    }

    public override void Enter()
    {
        base.Enter();

        // An inactive hand is not watched, so nobody has retired it before it enters again.
        OnRetire();
        instanc = this;
        QY_Set_Help_Array.ChangArray += ChangArray;
    }

    protected override void OnRetire()
    {
        QY_Set_Help_Array.ChangArray -= ChangArray;
        if (instanc == this) instanc = null;
    }
}

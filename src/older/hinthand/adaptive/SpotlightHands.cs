using Kelvo.Engine;

namespace Kelvo.ToolKit.HintHand;

/// <summary>An adaptive hand that works together with <see cref="QY_TotalHelpHand"/>. The hand is switched off at first.</summary>
public abstract class SpotlightHand(HandRules rules)
    : AdaptiveHand(rules with { StartsOn = false, StripsComposites = false, StripsColliders2D = false, KeepsColor = static _ => false });

/// <summary>A hand that takes its first target from its own fields, and all later targets from <see cref="HandHelpValues"/>.</summary>
public sealed class QY_HelpHandControl() : SpotlightHand(new() { AlwaysWaitsForClips = true, HintsWithoutParent = true })
{
    /// <summary>The settings that <see cref="SetValueFade"/> passes to the spotlight. Without a value, it keeps its own.</summary>
    public Var<float> moveTime = new(), rangeScale = new();
    public MaskCreator.Mode modeDrow;
    public Var<Color> colorFade = new();

    /// <summary>
    /// Setting this switches the hand on, but its first hint has to wait for the spotlight. The graph calls <see cref="SetValueFade"/>, and
    /// the hint comes when the holes of the spotlight have shrunk. Switching the hand off and on again also ends the waiting.
    /// </summary>
    public Var<bool> ForceHandFade = false;

    private MaskCreator? fadeControl;

    public override void Enter()
    {
        fadeControl = Search.First<MaskCreator>();
        base.Enter();
    }

    public override void Update()
    {
        if (ForceHandFade.Value)
        {
            ForceHandFade.Value = false;
            ForceHand.Value = true;
            HoldHintsBack(true);
        }
        base.Update();
    }

    public override void Exit()
    {
        ForceHandFade.PutBack();
        base.Exit();
    }

    public void SetValueFade()
    {
        if (fadeControl)
        {
            fadeControl.range = rangeScale.Or(fadeControl.range);
            fadeControl.timeMove = moveTime.Or(fadeControl.timeMove);
            fadeControl.mode = modeDrow;
            fadeControl.colorFade = colorFade.Value;
            fadeControl.Create();
        }
        Hand.CallLater(() => HoldHintsBack(false), moveTime.Or(fadeControl?.timeMove ?? 0));
    }

    protected override Hint? Describe()
    {
        if (base.Describe() is not { } own) return null;
        // The first point in HandHelpValues is left out, because the hand has a first target of its own: an object or a point.
        var laterPoints = Hint.PointsOf(HandHelpValues.TargetPos).Skip(1);
        if (own.Target) return own with { Points = [.. laterPoints] };
        if (own.Points is [var firstPoint, ..]) return own with { Points = [firstPoint, .. laterPoints] };
        return own;
    }

    /// <summary>The hand begins no hint while it believes that another hint is being shown.</summary>
    private void HoldHintsBack(bool hold) => InProcess = hold;
}

/// <summary>
/// A hand that takes the whole hint from <see cref="HandHelpValues"/>. It also lights the spotlight when several hints have not helped.
/// </summary>
public sealed class XJ_HelpHandControl_Legasy() : SpotlightHand(new() { Logs = true, HoldsWithoutTarget = true })
{
    /// <summary>Has no effect, and neither has the list that it hides.</summary>
    public new ArrayVar TargetPos = new();

    /// <summary>The number of hints without the spotlight before each hint with the spotlight.</summary>
    public Var<int> countForFade = 3;

    /// <summary>
    /// If the level of the child is higher than this, every hint has the spotlight, although such a child needs less help.
    /// </summary>
    public Var<int> levelForFade = 1;

    /// <summary>The number of hints since the last hint with the spotlight.</summary>
    private int unlit;

    // An object that was destroyed counts as no object.
    protected override SceneObject? NamedThing => HandHelpValues.OriginalGO ? HandHelpValues.OriginalGO : null;

    public override void Enter()
    {
        unlit = 0;
        base.Enter();

        // The spotlight is remembered, so that no hint has to search the scene for it.
        HandHelpValues.FindSpotlight();
    }

    protected override Hint? Describe()
    {
        var points = Hint.PointsOf(HandHelpValues.TargetPos);
        return NamedThing is { } thing ? HintWith(thing, points) : HintOfBareFinger(points);
    }

    protected override void OnShow(Hint hint)
    {
        Note($"{Skill.Level}");
        if (unlit < countForFade.Value && Skill.Level <= levelForFade.Value)
        {
            unlit++;
            return;
        }
        unlit = 0;
        Note("fade");
        HandHelpValues.FindSpotlight()?.Create();
    }

    protected override void OnSuccess()
    {
        unlit = 0;
        HandHelpValues.FindSpotlight()?.Done();
    }

    protected override void OnRetire()
    {
        // A hidden hand hears of no success, so the scene would stay dark.
        var isHidden = !Owner || !Owner.ActiveInHierarchy;
        if (isHidden && HandHelpValues.fadeControl is { Alive: true } light) light.Done();
    }

    private Hint HintWith(SceneObject thing, Vector3[] points)
    {
        var target = HandHelpValues.TargetGO ? HandHelpValues.TargetGO : null;
        return new() { Thing = thing, Target = target, Points = PointsAfter(target, points), OnlyTap = OnlyTap.Value };
    }

    /// <summary>Without a thing to drag, the bare finger only moves from point to point, and not to the target object.</summary>
    private Hint HintOfBareFinger(Vector3[] points)
    {
        // The first point is stored, because a later hint without points begins there too.
        if (points is [var first, ..]) HandHelpValues.OriginalPos = first with { z = 0 };
        return new() { Start = HandHelpValues.OriginalPos, Points = points, OnlyTap = OnlyTap.Value };
    }
}

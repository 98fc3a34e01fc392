using System.Collections;
using Kelvo.Engine;
using JollyDishes;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// The hand that comes by itself, sooner for a child who finds the game hard. It sits on the hand's picture, below a container
/// that holds nothing else. It never finishes, unless the parents' switch keeps it away. This file decides when a hint begins.
/// </summary>
public abstract partial class AdaptiveHand(HandRules rules) : MachineAction
{
    /// <summary>1 while the parents allow hints.</summary>
    protected internal const string SettingKey = "Omnix/HelpHand";

    /// <summary>The thing to drag, or without one the point to begin at.</summary>
    public Var<SceneObject?> OriginalGO = new(null);
    public Var<Vector3> OriginalPos = Vector3.Zero;

    /// <summary>Takes the place of the first of the target points.</summary>
    public Var<SceneObject?> TargetGO = new(null);
    public List<Var<Vector3>> TargetPos = [];
    public Var<bool> UseOwnerZ = true;
    public Var<float> MoveSpeed = 600f;
    public Var<bool> OnlyTap = false;

    /// <summary>Curves the way around the world's origin.</summary>
    public Var<bool> SmoothMoving = true;
    public Var<float> AppearingTime = 0.7f, DisappearingTime = 0.5f;

    /// <summary>The hand's scale, offset and angle while it shows.</summary>
    public Var<Vector3> ScaleVector = new Vector3(0.3f, 0.3f, 1), OffsetVector = Vector3.Zero;
    public Var<float> RotationAngle = 45f;

    /// <summary>The game sets these; a success and a forced hint are taken back once they are seen.</summary>
    public Var<bool> Success = false, ActiveSwitch = false, ForceHand = false;

    /// <summary>Off: touching without success does not lower the level.</summary>
    public Var<bool> SkillManagerSwitch = false;
    public Var<bool> SlowTime = false, TrackOriginalGO = false, WaitForAnimEnd = true;
    public EventTarget? HandManager;
    public string? MoveFinishedAction;

    /// <summary>What is taken off the ghost.</summary>
    public Var<bool> AllColliders = true, FSM = true, Tweens = false, Animations = true, Rigidbody = false;
    public Var<bool> ResetShader = false;

    private Routine? watching;
    private double dueAt;

    public HandSkill Skill { get; } = new();

    protected bool InProcess { get; set; }

    /// <summary>The thing that a hint would be about now; its clips may hold the hint back.</summary>
    protected virtual SceneObject? NamedThing => OriginalGO.Value;

    /// <summary>While the hand is off, the next hint stays a full delay away.</summary>
    protected virtual bool WaitsAnewWhenOff => true;

    public override void Enter()
    {
        watching?.Stop();
        ResetHand();
        if (rules.ObeysSetting && PlayerPrefs.GetInt(SettingKey) != 1)
        {
            Finish();
            Container.SceneObject.SetActive(false);
            return;
        }
        Skill.Begin(Scenes.Active?.Name ?? "", Time.LocalNow, Time.Real);
        Success.Value = false;
        SkillManagerSwitch.Value = true;
        ActiveSwitch.Value = rules.StartsOn;
        RememberPose();
        WaitAnew();
        if (Owner.ActiveInHierarchy) watching = StartRoutine(HandManageUdpateRoutine());
    }

    public override void Update()
    {
        if (ForceHand.Value)
        {
            ActiveSwitch.Value = true;
            ForceHand.Value = false;
            dueAt = Time.Real;
        }
        if (!ActiveSwitch.Value) ResetHand();
        else if (!InProcess && Time.Real >= dueAt) TryToBegin();
    }

    /// <summary>Hides the hand at once.</summary>
    public void ResetHand()
    {
        showing?.Stop();
        InProcess = false;
        SetHandAlpha(0);
        if (WaitsAnewWhenOff) WaitAnew();
    }

    /// <summary>Describes the hint that is about to begin, or returns null when there is nothing to show.</summary>
    protected virtual Hint? Describe() => new()
    {
        Thing = NamedThing,
        Start = OriginalPos.Value,
        Target = TargetGO.Value,
        Points = [.. TargetPos.Select(point => point.Value)],
        OnlyTap = OnlyTap.Value,
    };

    protected virtual void OnSuccess() { }

    /// <summary>The hand is hidden, destroyed or entered again.</summary>
    protected virtual void OnRetire() { }

    protected void WaitAtLeast(float seconds) => dueAt = Math.Max(dueAt, Time.Real + seconds);

    protected void Note(string text)
    {
        if (rules.Logs) EngineConsole.Log(text);
    }

    private void WaitAnew() => dueAt = Time.Real + Skill.Delay;

    private void TryToBegin()
    {
        // While the thing still moves, the hidden hand follows it.
        if (NamedThing is { } thing && IsBusy(thing))
        {
            PlaceAt(PointOn(thing));
            return;
        }
        if (Describe() is not { } hint) return;
        showing?.Stop();
        InProcess = true;
        showing = StartRoutine(Show(hint));
    }

    /// <summary>Whether a clip holds the hint back; <see cref="AnimationRule"/> tells the cases.</summary>
    private bool IsBusy(SceneObject thing)
    {
        var parent = thing.Transform.Parent?.SceneObject;
        var waits = WaitForAnimEnd.Value;
        if (!parent) return waits && rules.Animation == AnimationRule.NeedsParent;
        return (waits || rules.Animation == AnimationRule.ParentAlways) && parent.IsAnimationPlaying(isRecursive: true);
    }

    // This is a routine, because the child is still watched after the state is left.
    private IEnumerator HandManageUdpateRoutine()
    {
        try
        {
            while (true)
            {
                yield return null;
                WatchChild();
            }
        }
        finally { OnRetire(); }
    }

    private void WatchChild()
    {
        var wasAway = Skill.IsAway;
        Skill.Watch(Time.Real, Input.TouchCount > 0, SkillManagerSwitch.Value);
        if (Skill.IsAway && !wasAway) Note("AFK");
        if (!Success.Value) return;
        Success.Value = false;
        Note("SUCCES!!!!");
        OnSuccess();
        Skill.Succeed(Time.Real);
        WaitAnew();
    }
}

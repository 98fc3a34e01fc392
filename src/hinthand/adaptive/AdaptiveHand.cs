using System.Collections;
using Kelvo.Engine;
using JollyDishes;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// A hint hand that comes by itself, and comes sooner when the child finds the game hard. The state machine belongs on the picture of the
/// hand. This picture needs a container object of its own, because everything in the container fades out together with the hand. The action
/// finishes only when hints are switched off in the app's settings. This file decides when a hint begins.
/// </summary>
public abstract partial class AdaptiveHand(HandRules rules) : MachineAction
{
    /// <summary>The key of a setting that is 1 while the parents allow hints. The app stores this setting at every start.</summary>
    protected internal const string SettingKey = "Omnix/HelpHand";

    /// <summary>The thing to tap or drag.</summary>
    public Var<SceneObject?> OriginalGO = new(null);

    /// <summary>The point at which the hand begins when there is no <see cref="OriginalGO"/>.</summary>
    public Var<Vector3> OriginalPos = Vector3.Zero;

    /// <summary>The object to which the hand moves first. It takes the place of the first point in <see cref="TargetPos"/>.</summary>
    public Var<SceneObject?> TargetGO = new(null);
    public List<Var<Vector3>> TargetPos = [];

    /// <summary>Keeps the hand at its own depth, whatever the depth of the points is.</summary>
    public Var<bool> UseOwnerZ = true;
    public Var<float> MoveSpeed = 600f;
    public Var<bool> OnlyTap = false;

    /// <summary>Bends the way of the hand into an arc around the origin of the world, for old scenes.</summary>
    public Var<bool> SmoothMoving = true;
    public Var<float> AppearingTime = 0.7f, DisappearingTime = 0.5f;

    /// <summary>The hand's scale, offset and angle while it shows.</summary>
    public Var<Vector3> ScaleVector = new Vector3(0.3f, 0.3f, 1), OffsetVector = Vector3.Zero;
    public Var<float> RotationAngle = 45f;

    /// <summary>The game sets this after a right move, and the hand resets it.</summary>
    public Var<bool> Success = false;

    /// <summary>The game switches the hand on and off with this.</summary>
    public Var<bool> ActiveSwitch = false;

    /// <summary>The game sets this to get a hint at once, and the hand resets it.</summary>
    public Var<bool> ForceHand = false;

    /// <summary>
    /// Lowers the child's level when she touches the screen for a long time without success. The hand sets this when its state is entered,
    /// and the graph can reset it afterwards.
    /// </summary>
    public Var<bool> SkillManagerSwitch = false;

    /// <summary>Slows the game down while the hand shows.</summary>
    public Var<bool> SlowTime = false;

    /// <summary>Keeps the hand on a moving thing until the drag begins.</summary>
    public Var<bool> TrackOriginalGO = false;

    /// <summary>Makes the hint wait until no clip plays on the thing's parent or on anything below the parent.</summary>
    public Var<bool> WaitForAnimEnd = true;
    public EventTarget? HandManager;
    public string? MoveFinishedAction;

    /// <summary>
    /// The hand drags a copy of the thing, which is called the ghost. These fields tell which kinds of components are removed from the
    /// ghost.
    /// </summary>
    public Var<bool> AllColliders = true, FSM = true, Tweens = false, Animations = true, Rigidbody = false;

    /// <summary>Draws the ghost with the shader for plain pictures.</summary>
    public Var<bool> ResetShader = false;

    private Routine? watching;
    private double dueAt;

    public HandSkill Skill { get; } = new();

    protected bool InProcess { get; set; }

    /// <summary>The thing that the next hint is about. The hint may have to wait until a clip has ended on this thing.</summary>
    protected virtual SceneObject? NamedThing => OriginalGO.Value;

    /// <summary>Whether each reset starts the waiting time for the next hint again.</summary>
    protected virtual bool WaitsAnewAfterReset => true;

    /// <summary>Whether a quick success raises the level of the child.</summary>
    protected virtual bool CountsQuickMoves => true;

    /// <summary>The seconds before the next hint.</summary>
    protected virtual float Delay => Skill.Delay;

    public override void Enter()
    {
        // The hint of an earlier state may still run. That state has an action of its own for this hand.
        var latest = Owner.Remembered<Latest>();
        latest.Action?.Retire();
        latest.Action = this;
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

    public override void Update() => ShowWhenDue();

    public override void Exit() => ForceHand.PutBack();

    /// <summary>Hides the hand at once.</summary>
    public void ResetHand()
    {
        showing?.Stop();
        InProcess = false;
        SetHandAlpha(0);
        if (WaitsAnewAfterReset) WaitAnew();
    }

    /// <summary>Describes the hint that is about to begin, or returns null when there is nothing to show.</summary>
    protected virtual Hint? Describe() => new()
    {
        Thing = NamedThing,
        Start = OriginalPos.Value,
        Target = TargetGO.Value,
        Points = PointsAfter(TargetGO.Value, TargetPos.Select(point => point.Value)),
        OnlyTap = OnlyTap.Value,
    };

    /// <summary>A target takes the place of the first point that the graph has set.</summary>
    protected static Vector3[] PointsAfter(SceneObject? target, IEnumerable<Vector3> points) => [.. target ? points.Skip(1) : points];

    /// <summary>Begins the next hint when its time has come. While the hand is switched off, it stays hidden.</summary>
    protected void ShowWhenDue()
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

    protected virtual void OnSuccess() { }

    /// <summary>
    /// Called when the action stops watching the child: the hand is deactivated or destroyed, or an action takes the hand over.
    /// </summary>
    protected virtual void OnRetire() { }

    protected void WaitAtLeast(float seconds) => dueAt = Math.Max(dueAt, Time.Real + seconds);
    protected void WaitOnly(float seconds) => dueAt = Time.Real + seconds;

    protected void Note(string text)
    {
        if (rules.Logs) EngineConsole.Log(text);
    }

    private void WaitAnew() => dueAt = Time.Real + Delay;

    private void Retire()
    {
        watching?.Stop();
        ResetHand();
    }

    private void TryToBegin()
    {
        // While the thing still moves, the hidden hand follows it.
        if (NamedThing is { } thing && !IsReady(thing))
        {
            PlaceAt(PointOn(thing));
            return;
        }
        if (Describe() is not { } hint) return;

        if (showing is { Done: false })
        {
            // The hand still fades out after a tap. That hint ends here.
            showing.Stop();
            Send(HandManager, MoveFinishedAction);
        }
        InProcess = true;
        showing = StartRoutine(Show(hint));
    }

    private bool IsReady(SceneObject thing)
    {
        var waitsForClips = WaitForAnimEnd.Value || rules.AlwaysWaitsForClips;
        if (!waitsForClips) return true;
        if (thing.Transform.Parent is not { } parent) return rules.HintsWithoutParent;
        return !parent.SceneObject.IsAnimationPlaying(isRecursive: true);
    }

    // A routine goes on when the state is left, so the child is watched all the time.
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
        Skill.Succeed(Time.Real, CountsQuickMoves);
        OnSuccess();
        WaitAnew();
    }

    /// <summary>The action that used a hand last.</summary>
    private sealed class Latest
    {
        public AdaptiveHand? Action;
    }
}

using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// The hand that <see cref="Hints"/> creates. It shows the hint that the game has set, and disappears when the child touches the screen.
/// </summary>
public sealed class GameHintHand() : XJ_HelpHandControl(new() { GhostDepth = 100, StripsScripts = true, WavePlace = new(0, 0, 1) })
{
    private const float QuietSeconds = 2, AskAgainSeconds = 0.5f, ChoiceSeconds = 4, LongSilence = 8;

    /// <summary>After the last word the child has this much time to think before the hand comes.</summary>
    private const float ThinkingSeconds = 4;
    private const float SlowPressSeconds = 1.5f * TapSeconds;

    /// <summary>The share of its size that the hand loses when it presses.</summary>
    private const float PressDepth = 0.16f;

    /// <summary>The limits for the diameter of a light, in world units.</summary>
    private const float SmallestLight = 360, LargestLight = 900;

    /// <summary>How many times larger a light is than the object in it.</summary>
    private const float LightMargin = 1.25f;

    /// <summary>After this many hints without a right move, every hint has the spotlight.</summary>
    private const int HintsInVain = 3;
    private const int MostLights = 8;

    private readonly Attempt attempt = new();
    private readonly FingerWatch fingers = new();
    private Hints hints = null!;
    private MaskCreator? spotlight;
    private bool lit;
    private double lastSpoken;

    protected override bool GhostStandsUpright => false;

    // A child who quickly does what the hand has just shown still needs the hand.
    protected override bool CountsQuickMoves => attempt.Hints == 0;

    // A child who makes only the moves that the hand shows should not need many minutes for a game.
    protected override float Delay => attempt.AwaitsHand ? QuietSeconds : base.Delay;
    private float ThinkingTime => attempt.AwaitsHand ? QuietSeconds : ThinkingSeconds;

    public override void Enter()
    {
        hints = Owner.GetComponentInParents<Hints>() ?? Owner.AddComponent<Hints>();
        spotlight = hints.GetComponentInChildren<MaskCreator>();
        base.Enter();
    }

    public override void Update()
    {
        if (Narrator.IsSpeaking) lastSpoken = Time.Real;
        fingers.Watch();
        var touching = fingers.IsBusy;
        var disturbed = touching && InProcess;
        if (disturbed) attempt.InterruptHint();
        if (fingers.HasLanded || Input.AnyPressed) attempt.Act();
        TakeSuccess();
        var hasHint = hints.Source != null || TargetPos.Count > 0;
        var isCovered = AppState.IfRunning is { IsShowUIView: true };
        var isOff = !hasHint || isCovered;
        if (isOff || hints.Withdrawn || disturbed) ResetHand();
        hints.Withdrawn = false;
        if (touching) WaitForQuiet(QuietSeconds);
        if (isOff || touching) return;
        ForceHand.Value |= hints.Urgent;
        hints.Urgent = false;
        if (ForceHand.Value) attempt.LeavesChoice = false;
        if (Narrator.IsSpeaking && !InProcess && !ForceHand.Value) WaitForQuiet(ThinkingTime);
        else ShowWhenDue();
    }

    protected override Hint? Describe()
    {
        var hint = hints.Source != null ? hints.Source() : Hint.Stroke([.. TargetPos.Select(point => point.Value)]);
        if (hint == null || !IsThere(hint.Thing) || !IsThere(hint.Target) || !Hints.AreAllowed)
        {
            WaitAtLeast(AskAgainSeconds);
            return null;
        }
        return LeavesTheChoice(hint) ? null : hint;
    }

    protected override Vector3 PointOn(SceneObject o) => TouchBox.Of(o).center;

    protected override void OnShow(Hint hint)
    {
        if (spotlight && (hint.Spotlight || attempt.Hints >= HintsInVain)) LightUp(spotlight, hint);
        attempt.SeeHint();
        // Repeating the task with every hint would annoy the child.
        if (Time.Real - lastSpoken >= LongSilence) Wish.Repeat();
    }

    protected override void OnSuccess() => attempt.Succeed();

    protected override void OnHide()
    {
        if (lit && spotlight) spotlight.Done();
        lit = false;
    }

    // One press looks like taking hold of an object, and two presses look like tapping the object.
    protected override IEnumerator Tap(Hint hint)
    {
        if (hint.OnlyTap)
        {
            yield return Press(SlowPressSeconds);
            yield return Press(SlowPressSeconds);
        }
        else yield return Press(TapSeconds);
    }

    /// <summary>
    /// Many games report a right move twice: when it is made, and once more with the praise at the end of the round. The second report does
    /// not count, because a slow child would seem quick, and the hand would come later and later.
    /// </summary>
    private void TakeSuccess()
    {
        Success.Value |= hints.Succeeded && attempt.HasActed;
        hints.Succeeded = false;
    }

    /// <summary>A child who has tried in vain to do the same as the hand sees it again soon.</summary>
    private void WaitForQuiet(float usual)
    {
        if (attempt.HasFailed) WaitOnly(QuietSeconds);
        else WaitAtLeast(usual);
    }

    private bool LeavesTheChoice(Hint hint)
    {
        if (!attempt.LeavesChoice || !Choices.IsAmong(hint)) return false;
        attempt.LeavesChoice = false;
        WaitAtLeast(ChoiceSeconds);
        return true;
    }

    private IEnumerator Press(float seconds)
    {
        CreateTapEffect();
        foreach (var share in Shares(seconds))
        {
            // The square root makes the hand go down faster than it comes up again.
            var size = 1 - PressDepth * MathF.Sin(MathF.Sqrt(share) * MathF.PI);
            Hand.LocalScale = Vector3.Scale(ScaleVector.Value, new(size, size, 1));
            yield return null;
        }
    }

    private void LightUp(MaskCreator light, Hint hint)
    {
        var size = MathF.Max(TouchBox.SizeOf(hint.Thing), TouchBox.SizeOf(hint.Target));
        light.range = Math.Clamp(size * LightMargin, SmallestLight, LargestLight);
        light.mode = MaskCreator.Mode.capsul;
        light.positions = [.. Thinned(WayOf(hint)).Select(point => (Vector2)point)];
        light.CoverCamera(light.Transform.Position.z);
        light.Create();
        lit = true;
    }

    /// <summary>Keeps only a few points of the way. A stroke may have a hundred points, and each point needs a light of its own.</summary>
    private static IEnumerable<Vector3> Thinned(List<Vector3> way)
    {
        var step = Math.Max(1, (way.Count - 1f) / (MostLights - 1));

        // Adding up the steps may end slightly past the last point, so the limit lies half a point further on.
        for (var at = 0f; at < way.Count - 0.5f; at += step) yield return way[(int)MathF.Round(at)];
    }

    /// <summary>A hint may name no object. An object that it names must still be in the scene.</summary>
    private static bool IsThere(SceneObject? named) => named is null or { Alive: true, ActiveInHierarchy: true };
}

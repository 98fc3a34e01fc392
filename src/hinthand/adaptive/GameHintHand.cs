using System.Collections;
using Kelvo.Engine;
using JollyDishes;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// The hand of the template that <see cref="Hints"/> brings: it shows what the game has named, and keeps out of the child's way.
/// </summary>
public sealed class GameHintHand() : XJ_HelpHandControl(new() { GhostDepth = 100, StripsScripts = true, WavePlace = new(0, 0, 1) })
{
    private const float QuietSeconds = 2, AskAgainSeconds = 0.5f, PressDepth = 0.16f;
    private const float SmallestLight = 360, LargestLight = 900, LightMargin = 1.25f;

    private Hints hints = null!;
    private MaskCreator? spotlight;
    private bool lit, hasAsked;

    /// <summary>Hints since the last right move.</summary>
    private int shown;

    protected override bool GhostStandsUpright => false;

    public override void Enter()
    {
        hints = Owner.GetComponentInParents<Hints>() ?? Owner.AddComponent<Hints>();
        spotlight = hints.GetComponentInChildren<MaskCreator>();
        base.Enter();
    }

    public override void Update()
    {
        Success.Value |= hints.Succeeded;
        var idle = hints.Source == null && TargetPos.Count == 0 || AppState.IfRunning is { IsShowUIView: true };
        var touching = Input.TouchCount > 0;
        if (idle || hints.Withdrawn || touching && InProcess) ResetHand();
        hints.Succeeded = hints.Withdrawn = false;
        if (touching) WaitAtLeast(QuietSeconds);
        if (idle || touching) return;
        ForceHand.Value |= hints.Urgent;
        hints.Urgent = false;
        if (ForceHand.Value) hasAsked = true;
        else if (IsListening()) return;
        base.Update();
    }

    protected override Hint? Describe()
    {
        var hint = hints.Source != null ? hints.Source() : Hint.Stroke([.. TargetPos.Select(point => point.Value)]);
        if (hint != null && IsThere(hint.Thing) && IsThere(hint.Target) && Hints.AreAllowed)
            return AsksFirst() ? null : hint;
        WaitAtLeast(AskAgainSeconds);
        return null;
    }

    protected override Vector3 PointOn(SceneObject o) => BoxOf(o).center;

    protected override void OnShow(Hint hint)
    {
        shown++;
        hasAsked = false;
        if (!hint.Spotlight || !spotlight) return;
        var size = MathF.Max(SizeOf(hint.Thing), SizeOf(hint.Target));
        spotlight.range = Math.Clamp(size * LightMargin, SmallestLight, LargestLight);
        spotlight.mode = MaskCreator.Mode.capsul;
        spotlight.positions = [.. WayOf(hint).Select(point => (Vector2)point)];
        spotlight.CoverCamera(spotlight.Transform.Position.z);
        spotlight.Create();
        lit = true;
    }

    protected override void OnHide()
    {
        if (lit && spotlight) spotlight.Done();
        lit = false;
    }

    // One press reads as taking hold of something, two as tapping it.
    protected override IEnumerator Tap(Hint hint)
    {
        for (var presses = hint.OnlyTap ? 2 : 1; presses > 0; presses--)
        {
            CreateTapEffect();
            foreach (var share in Shares(hint.OnlyTap ? 1.5f * TapSeconds : TapSeconds))
            {
                var size = 1 - PressDepth * MathF.Sin(MathF.Sqrt(share) * MathF.PI);
                Hand.LocalScale = Vector3.Scale(ScaleVector.Value, new(size, size, 1));
                yield return null;
            }
        }
    }

    protected override void OnSuccess() => shown = 0;

    /// <summary>A child who listens is not idle, so the wait begins when all is said. Only the repeated wish is part of the hint.</summary>
    private bool IsListening()
    {
        if (InProcess || !Narrator.IsSpeaking) return false;
        if (!hasAsked) WaitAtLeast(Skill.Delay);
        return true;
    }

    /// <summary>The voice repeats the task before the hand comes; with every second hint, or it would nag.</summary>
    private bool AsksFirst()
    {
        if (hasAsked || shown % 2 == 1) return false;
        hasAsked = Wish.SayAgain();
        return hasAsked;
    }

    private static bool IsThere(SceneObject? named) => named is null or { Alive: true, ActiveInHierarchy: true };
    private static float SizeOf(SceneObject? o) => o ? MathF.Max(BoxOf(o).Size.x, BoxOf(o).Size.y) : 0;

    /// <summary>What the child can touch of an object, else what she sees of it.</summary>
    private static Bounds BoxOf(SceneObject o) =>
        o.GetComponent<Collider2D>()?.Bounds ?? o.GetComponent<Collider>()?.Bounds ?? o.GetComponent<Renderer>()?.Bounds
        ?? new(o.Transform.Position, Vector3.Zero);
}

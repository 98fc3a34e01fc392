using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// Plays one hint each time its state is entered, timed by the graph, and then finishes. A hint that is cut short stays as it is:
/// a state whose hand has an <see cref="appearanceTime"/> of 0 tidies up.
/// </summary>
public abstract partial class SceneHand : MachineAction
{
    private const float LongestEffect = 5;

    public OwnerVar handControl = new();

    /// <summary>The thing to move, and the particles that show the tap.</summary>
    public Var<SceneObject?> OriginalGO = new(), EffectGO = new();

    /// <summary>The end of the drag; its z is the hand's depth.</summary>
    public Var<Vector3> moveTo = new();

    /// <summary>The hand's local angles and scale while it shows.</summary>
    public Var<Vector3> rotateTo = new(), scaleTo = new();
    public Var<float> appearanceTime = new();

    /// <summary>What lies below the hand, the copy too, fades with it.</summary>
    public Var<bool> recursive = new();
    public Var<float> moveSpeed = new();
    public Var<bool> onlyTap = new(), isAnimationPlayingTest = new();

    /// <summary>The seconds before a hint; a start wait of 0 means the loop wait. Without a loop wait there is no wait at all.</summary>
    public Var<float> startWait = new(), loopWait = new();
    public List<Var<string>> destroyComponents = [];
    public string? finishEvent;

    private Transform? hand;
    private SceneRules rules = new();
    private Step step;
    private float elapsed, wait;
    private (Vector3 scale, Vector3 angles) rest;

    private enum Step { Over, WaitForTurn, WaitForStillness, Take, FadeIn, WaitForEffect, Move, FadeOut }

    /// <summary>The first edition fades in game time, fades its copy in with the hand, and turns the hand back as it goes.</summary>
    protected virtual bool FirstEdition => false;
    private bool Instant => appearanceTime.Value <= 0;

    public override void Enter()
    {
        hand = handControl.Value?.Transform;
        var scene = Scenes.Active?.Name ?? "";
        rules = FirstEdition ? SceneRules.ForFirstEdition(scene) : SceneRules.For(scene, hand?.SceneObject.Name ?? "");
        wait = NextWait(wait);
        GoTo(Step.WaitForTurn);
        if (rules.Sorts && hand) TakeAim(hand);
    }

    public override void Update()
    {
        var lostThing = !OriginalGO.Value && !Instant;
        if (!hand || lostThing) GiveUp();
        else Advance(hand, Subtree.Of(hand.SceneObject, recursive.Value));
    }

    public void CustomFinish()
    {
        step = Step.Over;
        Exit();
        Send(finishEvent);
        Finish();
    }

    /// <summary>Runs one frame of the hint, in which only this object fades.</summary>
    public void SetAlphaScaleRotation(SceneObject go)
    {
        if (hand) Advance(hand, Subtree.Of(go, recursive: false));
    }

    /// <summary>Runs one frame of the hint, in which this object and all below it fade.</summary>
    public void RecursiveSetAlphaScaleRotation(SceneObject go)
    {
        if (hand) Advance(hand, Subtree.Of(go));
    }

    /// <summary>The seconds before this hint. Before the previous one they were <paramref name="previous"/>; 0 if there was none.</summary>
    protected virtual float NextWait(float previous) => startWait.Value == 0 ? loopWait.Value : startWait.Value;
    protected virtual void OnTake() { }

    /// <summary>The thing comes back.</summary>
    protected virtual void Wake(SceneObject thing) { }

    private void GoTo(Step next)
    {
        step = next;
        elapsed = 0;
    }

    private void Advance(Transform hand, Subtree fading)
    {
        switch (step)
        {
            case Step.WaitForTurn: WaitForTurn(); break;
            case Step.WaitForStillness: WaitForStillness(hand); break;
            case Step.Take: Take(hand); break;
            case Step.FadeIn when Instant: TidyUp(hand); break;
            case Step.FadeIn: FadeIn(hand, fading); break;
            case Step.WaitForEffect: WaitForEffect(); break;
            case Step.Move: Move(hand); break;
            case Step.FadeOut: FadeOut(hand, fading); break;
        }
    }

    private void WaitForTurn()
    {
        elapsed += Time.Delta;
        if (loopWait.Value == 0 || elapsed >= wait) GoTo(Step.WaitForStillness);
    }

    private void WaitForStillness(Transform hand)
    {
        if (!rules.Sorts) TakeAim(hand);
        var thing = OriginalGO.Value;
        var playing = rules.GripsPart
            ? (thing?.Transform.Parent?.SceneObject).IsAnimationPlaying()
            : thing.IsAnimationPlaying(isRecursive: true);
        if (!isAnimationPlayingTest.Value || !playing) GoTo(onlyTap.Value ? Step.FadeIn : Step.Take);
    }

    private void TakeAim(Transform hand)
    {
        rest = (hand.LocalScale, hand.LocalEulerAngles);
        if (Instant || OriginalGO.Value?.Transform is not { } thing) return;
        var grip = thing;
        if (rules.GripsPart && thing.FirstBelow(3) is { } part) grip = part;
        hand.Position = grip.Position with { z = moveTo.Value.z };
    }

    private void Take(Transform hand)
    {
        GoTo(Step.FadeIn);
        if (OriginalGO.Value is not { } thing) return;
        if (Instant)
        {
            if (rules.HidesThing) thing.RecursiveSetAlpha(1);
            Wake(thing);
            return;
        }
        OnTake();
        MakeCopy(hand, thing);
        if (FirstEdition) return;
        thing.RecursiveResetAnimation();
        copy.RecursiveSetAlpha(1);
        if (!rules.HidesThing) return;
        thing.RecursiveSetAlpha(0);
        thing.SetActive(false);
    }

    private void FadeIn(Transform hand, Subtree fading)
    {
        var share = FadeShare(fading);

        // The copy shows in full from the beginning, except in the first edition.
        SetAlpha(fading, share, sparesOpaque: !FirstEdition);
        hand.LocalScale = Vector3.Lerp(rest.scale, scaleTo.Value, share);
        hand.LocalEulerAngles = Vector3.Lerp(rest.angles, rotateTo.Value, share);
        PoseCopy(hand);
        if (share >= 1) GoTo(Step.WaitForEffect);
    }

    private void WaitForEffect()
    {
        // Without particles a tap goes on like a drag.
        if (EffectGO.Value is not { } effect)
        {
            GoTo(Step.Move);
            return;
        }
        effect.SetActive(true);
        if (rules.GripsHider) SeatHider();
        elapsed += Time.Delta;
        if (effect.GetComponent<Particles>() is { IsAlive: true } && elapsed < LongestEffect) return;
        effect.SetActive(false);
        GoTo(onlyTap.Value ? Step.FadeOut : Step.Move);
    }

    private void Move(Transform hand)
    {
        if (rules.Sorts && elapsed == 0) StateMachine.Broadcast("again");
        elapsed += Time.UnscaledDelta;
        PoseCopy(hand);
        var stride = moveSpeed.Value * Time.Delta;
        hand.Position = Vector3.MoveTowards(hand.Position, moveTo.Value, stride);
        if (moveSpeed.Value > 0 && Vector3.Distance(hand.Position, moveTo.Value) > stride) return;

        // Less than a stride is left, or the hand has no speed and arrives at once.
        hand.Position = moveTo.Value;
        if (copy) copyPlace = copy.Transform.Position;
        GoTo(Step.FadeOut);
        if (OriginalGO.Value is { } thing) Wake(thing);
    }

    private void FadeOut(Transform hand, Subtree fading)
    {
        var share = FadeShare(fading);
        SetAlpha(fading, 1 - share);
        hand.LocalScale = Vector3.Lerp(scaleTo.Value, rest.scale, share);
        if (FirstEdition) hand.LocalEulerAngles = Vector3.Lerp(rotateTo.Value, rest.angles, share);
        PoseCopy(hand);
        if (rules.FadesThingBack) OriginalGO.Value.RecursiveSetAlpha(share);
        if (share < 1) return;
        Withdraw(hand);
        CustomFinish();
    }

    private void Withdraw(Transform hand)
    {
        hand.LocalScale = rest.scale;
        hand.LocalEulerAngles = rest.angles;
        if (copy) copy.Transform.Discard();
        copy = null;
        SetAlpha(Subtree.Of(hand.SceneObject), 0);
    }

    private void GiveUp()
    {
        if (hand && step > Step.Take) Withdraw(hand);
        EffectGO.Value?.SetActive(false);
        CustomFinish();
    }

    private void TidyUp(Transform hand)
    {
        hand.LocalScale = scaleTo.Value;
        hand.LocalEulerAngles = rotateTo.Value;
        SetAlpha(Subtree.Of(hand.SceneObject, recursive: false), 0);
        EffectGO.Value?.SetActive(false);

        // Whatever else lies below the hand is the copy of a hint that was cut short.
        foreach (var child in hand.Children)
            if (child.SceneObject.Name is not ("HAND" or "PS_Wave")) EngineObject.Destroy(child.SceneObject);
        CustomFinish();
    }

    /// <summary>
    /// In a mere tap, time counts once for each part that fades, so a hand with more parts is quicker. Old scenes are timed for it.
    /// </summary>
    private float FadeShare(Subtree fading)
    {
        var parts = 0;
        foreach (var part in fading)
            if (onlyTap.Value && FadingLookOf(part) != null) parts++;
        elapsed += Math.Max(1, parts) * (FirstEdition ? Time.Delta : Time.UnscaledDelta);
        return Mathf.Clamp01(elapsed / appearanceTime.Value);
    }

    private void SetAlpha(Subtree parts, float alpha, bool sparesOpaque = false)
    {
        foreach (var part in parts)
        {
            if (FadingLookOf(part) is not { } renderer) continue;
            if (sparesOpaque && renderer.SharedMaterial!.Color.a == 1) continue;
            Fading.SetColorAlpha(renderer, alpha);
        }
    }

    private Renderer? FadingLookOf(SceneObject part) =>
        Looks.MeshOf(part) is { } renderer && (FirstEdition || renderer.HasColor()) ? renderer : null;
    private static Transform? FirstChild(Transform? parent) => parent is { ChildCount: > 0 } ? parent.GetChild(0) : null;
}

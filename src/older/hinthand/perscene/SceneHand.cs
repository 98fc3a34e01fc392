using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>
/// Plays one hint each time its state is entered, and then finishes. The hand can carry a copy of the thing to drag. When the state is left
/// too early, the hand and the copy stay on the screen. The graph removes them with a state whose action has an
/// <see cref="appearanceTime"/> of 0.
/// </summary>
public abstract partial class SceneHand : MachineAction
{
    /// <summary>After this many seconds the hand no longer waits for the particles to end.</summary>
    private const float LongestEffect = 5;

    public OwnerVar handControl = new();

    /// <summary>The thing to tap or drag.</summary>
    public Var<SceneObject?> OriginalGO = new();

    /// <summary>The particles that show the tap.</summary>
    public Var<SceneObject?> EffectGO = new();

    /// <summary>The end of the drag. Its z is the depth of the hand. Without it, the hand keeps its depth and stays at the thing.</summary>
    public Var<Vector3> moveTo = new();

    /// <summary>The hand's local angles and scale while it shows. What the graph leaves out stays as it is.</summary>
    public Var<Vector3> rotateTo = new(), scaleTo = new();

    /// <summary>
    /// The seconds that the hand takes to fade in, and to fade out. With 0 the action shows no hint, and only removes what an earlier hint
    /// has left.
    /// </summary>
    public Var<float> appearanceTime = new();

    /// <summary>Fades the hand's children together with the hand. The copy is one of these children.</summary>
    public Var<bool> recursive = new();
    public Var<float> moveSpeed = new();
    public Var<bool> onlyTap = new();

    /// <summary>Makes the hint wait while an animation of the thing is playing.</summary>
    public Var<bool> isAnimationPlayingTest = new();

    /// <summary>
    /// The seconds before a hint. For each hint, <see cref="NextWait"/> chooses one of these two times. If <see cref="loopWait"/> is 0,
    /// every hint comes at once.
    /// </summary>
    public Var<float> startWait = new(), loopWait = new();

    /// <summary>Has no effect: <see cref="MakeStripper"/> decides which components the copy loses.</summary>
    public List<Var<string>> destroyComponents = [];
    public string? finishEvent;

    private Transform? hand;
    private SceneRules rules = new();
    private Step step;
    private float elapsed, wait;
    private (Vector3 scale, Quaternion turn) rest;

    /// <summary>Except for <c>Over</c>, the steps follow each other in this order.</summary>
    private enum Step { Over, WaitForTurn, WaitForStillness, Take, FadeIn, WaitForEffect, Move, FadeOut }

    /// <summary>
    /// In the first edition the fades take game time, and the hand turns back while it fades out. The copy fades in with the hand, while
    /// the thing itself stays visible and goes on with its animation.
    /// </summary>
    protected virtual bool FirstEdition => false;

    /// <summary>The graph can change the time while a hint is on its way, so each step asks anew.</summary>
    private bool ShowsNoHint => appearanceTime.Value <= 0;
    private Vector3 ShownScale => scaleTo.Or(rest.scale);
    private Quaternion ShownTurn => Quaternion.Euler(rotateTo.Or(rest.turn.EulerAngles));

    public override void Enter()
    {
        hand = handControl.Value?.Transform;
        var scene = Scenes.Active?.Name ?? "";
        rules = FirstEdition ? SceneRules.ForFirstEdition(scene) : SceneRules.For(scene, hand?.SceneObject.Name ?? "");
        wait = NextWait(wait);
        GoTo(Step.WaitForTurn);
        // All other games take aim in WaitForStillness.
        if (rules.IsSortingGame && hand) TakeAim(hand);
    }

    public override void Update()
    {
        var lostThing = !OriginalGO.Value && !ShowsNoHint;
        if (!hand || lostThing) GiveUp();
        else Advance(hand, Subtree.Of(hand.SceneObject, recursive.Value));
    }

    /// <summary>A thing that had no time to fade in again gets its own look back at once.</summary>
    public override void Exit()
    {
        if (step > Step.Take && rules.FadesThingBack) OwnAlpha.Fade(OriginalGO.Value, 1);
    }

    public void CustomFinish()
    {
        step = Step.Over;

        // Some hands slow the game down during the hint, and their Exit ends the slow motion. The state can last longer than the hint, so
        // Exit is called here too.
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

    /// <summary>Returns the seconds to wait before this hint.</summary>
    /// <param name="previousWait">The seconds before the previous hint, or 0 when this is the first hint.</param>
    protected virtual float NextWait(float previousWait) => startWait.Value == 0 ? loopWait.Value : startWait.Value;
    protected virtual void OnTake() { }

    /// <summary>Makes the thing active again. The first edition does not need this, because it never hides the thing.</summary>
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
        if (!rules.IsSortingGame) TakeAim(hand);
        if (isAnimationPlayingTest.Value && IsPlaying(OriginalGO.Value)) return;
        GoTo(onlyTap.Value ? Step.FadeIn : Step.Take);
    }

    // With GripsPart, only the animation of the thing's parent counts.
    private bool IsPlaying(SceneObject? thing) => rules.GripsPart
        ? (thing?.Transform.Parent?.SceneObject).IsAnimationPlaying()
        : thing.IsAnimationPlaying(isRecursive: true);

    private Vector3 GoalOf(Transform hand) => moveTo.Or(hand.Position);

    private void TakeAim(Transform hand)
    {
        rest = (hand.LocalScale, hand.LocalRotation);
        if (ShowsNoHint || OriginalGO.Value?.Transform is not { } thing) return;
        var grip = thing;
        if (rules.GripsPart && thing.FirstBelow(levels: 3) is { } part) grip = part;
        hand.Position = grip.Position with { z = GoalOf(hand).z };
    }

    private void Take(Transform hand)
    {
        GoTo(Step.FadeIn);
        if (OriginalGO.Value is not { } thing) return;
        if (ShowsNoHint)
        {
            GiveBack(thing);
            return;
        }
        OnTake();
        // In some games the last hint has left the thing invisible, and the copy would be invisible too.
        OwnAlpha.Fade(thing, 1);
        MakeCopy(hand, thing);
        if (FirstEdition) return;
        thing.RecursiveResetAnimation();
        if (!rules.HidesThing) return;
        OwnAlpha.Fade(thing, 0);
        thing.SetActive(false);
    }

    /// <summary>Shows the thing again. An earlier hint that was cut short may have left it hidden.</summary>
    private void GiveBack(SceneObject thing)
    {
        OwnAlpha.Fade(thing, 1);
        Wake(thing);
    }

    private void FadeIn(Transform hand, Subtree fading)
    {
        if (ShowsNoHint)
        {
            TidyUp(hand);
            return;
        }
        var share = FadeShare(fading);

        // In later editions the copy is visible from the beginning, and only the hand fades in.
        SetAlpha(fading, share, skipsVisible: !FirstEdition);
        hand.LocalScale = Vector3.Lerp(rest.scale, ShownScale, share);
        hand.LocalRotation = Quaternion.Slerp(rest.turn, ShownTurn, share);
        PoseCopy(hand);
        if (share >= 1) GoTo(Step.WaitForEffect);
    }

    private void WaitForEffect()
    {
        // Without particles the hand also moves to the end when the hint is only a tap.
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
        // In this step, elapsed only tells which frame is the first.
        var isFirstFrame = elapsed == 0;
        // This event tells all state machines that the drag begins.
        if (rules.IsSortingGame && isFirstFrame) StateMachine.Broadcast("again");
        elapsed += Time.UnscaledDelta;
        PoseCopy(hand);
        var goal = GoalOf(hand);
        var stride = moveSpeed.Value * Time.Delta;
        hand.Position = Vector3.MoveTowards(hand.Position, goal, stride);
        if (moveSpeed.Value > 0 && Vector3.Distance(hand.Position, goal) > stride) return;

        // Less than a stride is left, or the hand has no speed and arrives at once.
        hand.Position = goal;
        PutCopyDown();
        GoTo(Step.FadeOut);
        if (OriginalGO.Value is { } thing) Wake(thing);
    }

    private void FadeOut(Transform hand, Subtree fading)
    {
        var share = FadeShare(fading);
        SetAlpha(fading, 1 - share);
        hand.LocalScale = Vector3.Lerp(ShownScale, rest.scale, share);
        if (FirstEdition) hand.LocalRotation = Quaternion.Slerp(ShownTurn, rest.turn, share);
        PoseCopy(hand);
        if (rules.FadesThingBack) OwnAlpha.Fade(OriginalGO.Value, share);
        if (share < 1) return;
        Withdraw(hand);
        CustomFinish();
    }

    private void Withdraw(Transform hand)
    {
        hand.LocalScale = rest.scale;
        hand.LocalRotation = rest.turn;
        if (copy) copy.Transform.Discard();
        copy = null;
        SetAlpha(Subtree.Of(hand.SceneObject), 0);
    }

    private void GiveUp()
    {
        var hasBegun = step > Step.Take;
        if (hand && hasBegun) Withdraw(hand);
        EffectGO.Value?.SetActive(false);
        CustomFinish();
    }

    private void TidyUp(Transform hand)
    {
        // The hand gets the pose of a visible hand, although it becomes invisible here.
        hand.LocalScale = ShownScale;
        hand.LocalRotation = ShownTurn;
        SetAlpha(Subtree.Of(hand.SceneObject, recursive: false), 0);
        EffectGO.Value?.SetActive(false);

        // Whatever else lies below the hand is the copy of a hint that was cut short.
        foreach (var child in hand.Children)
            if (child.SceneObject.Name is not ("HAND" or "PS_Wave")) EngineObject.Destroy(child.SceneObject);
        CustomFinish();
    }

    /// <summary>
    /// Returns how much of the fade is over. When the hint is only a tap, the time of a frame counts once for each part that fades, so a
    /// hand with more parts fades faster.
    /// </summary>
    private float FadeShare(Subtree fading)
    {
        var parts = 0;
        foreach (var part in fading)
            if (onlyTap.Value && FadingLookOf(part) != null) parts++;
        elapsed += Math.Max(1, parts) * (FirstEdition ? Time.Delta : Time.UnscaledDelta);
        return Mathf.Clamp01(elapsed / appearanceTime.Value);
    }

    private void SetAlpha(Subtree parts, float alpha, bool skipsVisible = false)
    {
        foreach (var part in parts)
        {
            if (FadingLookOf(part) is not { } renderer) continue;
            var isInCopy = copy && part.Transform.IsChildOf(copy.Transform);
            if (skipsVisible && (isInCopy || renderer.SharedMaterial!.Color.a == 1)) continue;
            if (isInCopy) OwnAlpha.Fade(renderer, alpha);
            else Fading.SetColorAlpha(renderer, alpha);
        }
    }

    private Renderer? FadingLookOf(SceneObject part) =>
        Looks.MeshOf(part) is { } renderer && (FirstEdition || renderer.HasColor()) ? renderer : null;
}

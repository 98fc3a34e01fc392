using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// One stage in making a pizza. It finishes when the child has done its task. The pizza lies at the world's origin. Small children often
/// let go halfway, so a thing that was taken goes on by itself to where it belongs.
/// </summary>
public abstract class KitchenStep : MachineAction
{
    public const float PizzaRadius = 320;

    private const float CarryDepth = -300, TapReach = 60, SecondsToTry = 4, DoubleTapSeconds = 0.6f, Never = float.PositiveInfinity;

    /// <summary>The share of the way to the finger that a carried thing moves in each frame.</summary>
    private const float CatchUp = 0.6f;

    /// <summary>The thing that the child should take next. There is none while the stage is busy.</summary>
    [NotCopied] public SceneObject? wanted;

    private Routine? running;
    private Vector2 pressedAt;

    /// <summary>Whether the hint hand has come since the last call of <see cref="Want"/>.</summary>
    private bool wasHelped;

    /// <summary>The time at which the hand comes for a child who needed it for her last move.</summary>
    private double helpAt = Never;

    /// <summary>The thing that the child has chosen last, and the time at which she let go of it.</summary>
    private Transform? chosen;
    private double chosenAt;

    /// <summary>
    /// The thing on which the finger has come down in this frame. A routine asks for it in a loop. Wait.Until looks only from the next
    /// frame on, and would miss a second finger that has just taken over from the first.
    /// </summary>
    protected static SceneObject? Pressed => InputMT.GetMouseButtonDown(0) ? InputMT.Raycast(InputMT.mousePosition) : null;

    /// <summary>Whether the child can take the board with the pizza. Elsewhere, a touch on it shows her what to take.</summary>
    protected virtual bool TakesBoard => false;

    /// <summary>True if the finger has hardly moved.</summary>
    protected bool Tapped => Vector2.Distance(Finger.Point, pressedAt) < TapReach;

    public sealed override void Enter()
    {
        Hints.Next(() => wanted ? HintFor(wanted) : null);
        running = StartRoutine(Steps());
    }

    public override void Update()
    {
        wasHelped |= Hints.IsShowing;
        if (wanted && Time.Now >= helpAt)
        {
            helpAt = Never;
            Hints.ShowNow();
        }
        if (!TakesBoard && Pressed?.Name == "Board") ShowWanted();
        if (running == null || running.Done) Finish();
    }

    public override void Exit()
    {
        running?.Stop();
        wanted = null;
        wasHelped = false;
        Hints.Clear();
    }

    protected abstract IEnumerator Steps();

    protected virtual Hint HintFor(SceneObject thing) => Hint.Drag(thing, Vector3.Zero);

    /// <summary>Tells what the child should take next. If she needed the hint hand for her last move, the hand soon comes again.</summary>
    protected void Want(SceneObject thing)
    {
        wanted = thing;
        helpAt = wasHelped ? Time.Now + SecondsToTry : Never;
        wasHelped = false;
    }

    /// <summary>
    /// Keeps a thing under the finger until the finger lifts. A routine that waits for this goes on in the same frame, so
    /// <see cref="Finger"/> still tells where the finger has let go, and whether the press was broken off.
    /// </summary>
    protected IEnumerator Carry(Transform thing)
    {
        Audio.PlaySound("DRAG");
        pressedAt = Finger.Point;
        while (Finger.IsDown)
        {
            Finger.Keep();
            Vector3 next = Vector2.Lerp(thing.Position, Finger.Point, CatchUp);
            thing.Position = next with { z = CarryDepth };
            yield return null;
        }
    }

    /// <summary>Remembers what the child has chosen, for <see cref="IsTappedAgain"/>.</summary>
    protected void Remember(Transform choice)
    {
        chosen = choice;
        chosenAt = Time.Now;
    }

    /// <summary>Small children often tap twice. The second tap must not count as a mistake.</summary>
    protected bool IsTappedAgain(Transform thing) =>
        thing == chosen && thing.SceneObject != wanted && Time.Now < chosenAt + DoubleTapSeconds;

    /// <summary>Answers a right move. A child who has just corrected herself does not hear "try again" any more.</summary>
    protected static void AnswerRight(SceneObject target)
    {
        Narrator.TakeBack();
        Answers.Right(target, praise: false);
    }

    /// <summary>On its way back, the thing stays in front of everything else. At the end, it gets its own depth again.</summary>
    protected static void PutBack(Transform thing, Vector3 home) =>
        thing.MoveTo(home with { z = thing.Position.z }, 0.3f).Then(() => thing.Position = home);

    protected static void GrowIn(Transform thing, float size = 1)
    {
        Tweens.Complete(thing);
        thing.SceneObject.SetActive(true);
        thing.LocalScale = new(0, 0, 1);
        Resize(thing, size, 0.3f).With(Ease.OutBack);
    }

    protected static void ShrinkAway(Transform thing)
    {
        Tweens.Complete(thing);
        var size = thing.LocalScale;
        Resize(thing, 0, 0.25f).With(Ease.InBack).Then(() =>
        {
            thing.SceneObject.SetActive(false);
            thing.LocalScale = size;
        });
    }

    /// <summary>
    /// Hangs a bubble on a guest's outer side. On the inner side, the bubble could cover the stars that count the rounds.
    /// </summary>
    protected static Transform Bubble(SceneObject template, Transform guest)
    {
        var bubble = EngineObject.Clone(template, guest).Transform;
        if (guest.LocalPosition.x < 0) bubble.LocalPosition = bubble.LocalPosition with { x = -bubble.LocalPosition.x };
        return bubble;
    }

    protected static Tween Resize(Transform thing, float size, float seconds) =>
        thing.ScaleTo(new Vector3(size, size, 1), seconds).As(Wiggles.Resizing);

    protected static void Tint(Transform thing, Color color) => thing.GetComponent<Renderer>()!.Material!.Color = color;

    private void ShowWanted()
    {
        Audio.PlaySound("POP");
        if (wanted) wanted.Transform.Bounce();
    }
}

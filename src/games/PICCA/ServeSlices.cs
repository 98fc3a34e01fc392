using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>The child carries slices to the guests who are hungry.</summary>
public sealed class ServeSlices : KitchenStep
{
    private const float Reach = 150, Apart = 14, CarriedSize = 0.6f;

    /// <summary>When the child has served so many guests, the others help themselves.</summary>
    private const int ServedByHand = 4;

    private static readonly Vector3 Mouth = new(0, -25);

    public SceneObject guests = null!, wish = null!;
    public Var<SceneObject?> pizza = new();

    /// <summary>The scale of a slice after the first bite.</summary>
    public Var<float> pieceScale = 0.3f;

    [NotCopied] public List<Transform> hungry = [];

    protected override Hint HintFor(SceneObject thing) => Hint.Drag(thing, hungry[0].Position + Mouth);

    protected override IEnumerator Steps()
    {
        // From now on, the child touches the slices and not the whole pizza.
        pizza.Value!.GetComponent<PolygonCollider2D>()?.Enabled = false;
        // Each entry is the holder of a slice. The child touches the slice in the holder, and the holder is moved. There are as many slices
        // as hungry guests.
        List<Transform> slices = [.. pizza.Value.GetComponentsInChildren<Renderer>().Where(IsSlice).Select(Loosen)];
        hungry = [.. guests.Transform.Children.Where(guest => PuppetOf(guest).mood != Mood.Asleep)];
        foreach (var guest in hungry)
        {
            PuppetOf(guest).mood = Mood.Hungry;
            var bubble = Bubble(wish, guest);
            // A bubble on the left side of its guest is mirrored.
            bubble.LocalScale = new(MathF.Sign(bubble.LocalPosition.x), 1, 1);
            GrowIn(bubble.GetChild(0));
        }
        Routine? lastMeal = null;
        var served = 0;
        while (slices.Count > 0 && served < ServedByHand)
        {
            Want(slices[0].GetChild(0).SceneObject);
            while (Pressed?.Transform.Parent is not { } touched || !slices.Contains(touched)) yield return null;
            var slice = Pressed!.Transform.Parent!;
            wanted = null;
            // The slice may still be moving to its place on the pizza. Complete puts it there at once, so that home is this place.
            Tweens.Complete(slice);
            var home = slice.Position;
            Resize(slice, CarriedSize, 0.15f);
            yield return Carry(slice);
            if (Finger.IsBrokenOff)
            {
                Return(slice, home);
                continue;
            }
            // A slice that was tapped, or let go beside the guests, goes to the nearest hungry guest by itself.
            var guest = (Tapped ? null : GuestAtFinger()) ?? hungry.MinBy(FromFinger)!;
            if (!hungry.Contains(guest))
            {
                Refuse(guest, slice, home);
                continue;
            }
            hungry.Remove(guest);
            slices.Remove(slice);
            served++;
            AnswerRight(guest.SceneObject);
            lastMeal = StartRoutine(Feed(guest, slice));
        }
        // While the guests eat, a touched guest no longer asks for a slice.
        Hints.Clear();
        foreach (var (guest, slice) in hungry.Zip(slices))
        {
            lastMeal = StartRoutine(Feed(guest, slice));
            yield return Wait.Seconds(0.3f);
        }
        // All meals take equally long, so the other guests have finished by then.
        yield return lastMeal;
    }

    private static Puppet PuppetOf(Transform guest) => guest.GetComponent<Character>()!.Puppet!;

    private static bool IsSlice(Renderer part) => part.Name.StartsWith("Part_", StringComparison.Ordinal);

    /// <summary>
    /// Moves a slice away from the middle of the pizza, which is the world's origin, and puts the slice into a holder. The holder lies in
    /// the middle of the slice, so that the slice can be carried and scaled by its middle.
    /// </summary>
    private Transform Loosen(Renderer part)
    {
        var slice = new SceneObject("Slice").Transform;
        slice.SetParent(pizza.Value!.Transform);
        slice.Position = part.Bounds.center;
        part.Transform.SetParent(slice);
        Vector3 outwards = ((Vector2)slice.Position).Normalized * Apart;
        slice.MoveTo(slice.Position + outwards, 0.3f).With(Ease.OutBack);
        return slice;
    }

    private Transform? GuestAtFinger()
    {
        var nearest = guests.Transform.Children.MinBy(FromFinger);
        return nearest && FromFinger(nearest) < Reach ? nearest : null;
    }

    private float FromFinger(Transform guest) => Vector2.Distance(guest.Position + Mouth, Finger.Point);

    private static void Return(Transform slice, Vector3 home)
    {
        Resize(slice, 1, 0.3f);
        PutBack(slice, home);
    }

    private static void Refuse(Transform guest, Transform slice, Vector3 home)
    {
        Return(slice, home);
        var asleep = PuppetOf(guest).mood == Mood.Asleep;
        Narrator.Hush();
        Narrator.SayNext(asleep ? "PICCA/ASLEEP" : "PICCA/FULL");
        // A sleeping guest keeps still, so the slice wobbles instead.
        Answers.Wrong(asleep ? slice.SceneObject : guest.SceneObject, tryAgain: false);
        // Whoever served a slice before the task was over has not heard all of it.
        Narrator.SayNext("PICCA/SERVE");
    }

    private IEnumerator Feed(Transform guest, Transform slice)
    {
        // The bubble was added to the guest last.
        var bubble = guest.GetChild(guest.ChildCount - 1);
        EngineObject.Destroy(bubble.SceneObject);
        Resize(slice, pieceScale.Value * 1.4f, 0.2f);
        yield return slice.MoveTo((guest.Position + Mouth) with { z = slice.Position.z }, 0.2f);
        PuppetOf(guest).Play("PERS_EAT");
        // The slice arrives a little larger than pieceScale. The bites leave it at pieceScale, then at half of pieceScale, then at nothing.
        for (var left = 2; left >= 0; left--)
        {
            Audio.PlaySound("BITE");
            yield return Resize(slice, pieceScale.Value * left / 2, 0.28f).With(Ease.OutExpo);
        }
        EngineObject.Destroy(slice.SceneObject);
        PuppetOf(guest).mood = Mood.Love;
        PuppetOf(guest).Play("PERS_Love");
    }
}

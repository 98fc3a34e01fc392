using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Actions on the foods that ride on the belt, each in a slot of a group, or swim in the rings of the pool.</summary>
public abstract class PackingAction : InstantAction
{
    protected static readonly Vector3 FoodSize = new(0.35f, 0.35f, 1);

    public Var<SceneObject?> group = new(), pool = new();

    /// <summary>The id of the food that is packed.</summary>
    public Var<string> food = "";

    protected Transform Group => group.Value!.Transform;
    protected IEnumerable<Transform> Rings => pool.Value!.Transform.Children.Select(place => place.GetChildByName("Spot")!.Transform);

    protected Transform NewSlot() => Group.AddChild("Slot");
}

/// <summary>
/// Fills belt and pool anew. Marked rings hold the packed food when the belt has too few, else they are left empty for it.
/// </summary>
public sealed class StockLine : PackingAction
{
    public Var<int> count = 0, wanted = 0;
    public ArrayVar<int> marks = new();

    /// <summary>The ids of those who swim in the other rings.</summary>
    public List<Var<string>> others = [];

    protected override void Work()
    {
        Group.DiscardChildren();
        for (var i = 0; i < count.Value; i++) Add(food.Value, NewSlot());
        foreach (var (ring, mark) in Rings.Zip(marks.Items))
        {
            ring.DiscardChildren();
            if (mark == 0) Add(Rng.Pick(others).Value, ring);
            else if (count.Value < wanted.Value) Add(food.Value, ring);
        }
    }

    private static void Add(string id, Transform place)
    {
        if (Characters.Create(id, place) is not { } character) return;
        character.Transform.LocalScale = FoodSize;
        // A figure this small is hard to hit, so its whole cell counts.
        character.AddComponent<BoxCollider2D>().Size = new(456, 508);
    }
}

/// <summary>Has a touched food jump from the belt into the nearest empty ring, or from the pool onto the belt.</summary>
public sealed class ShiftFood : PackingAction
{
    private const float Seconds = 0.45f, InFront = -60;

    public Var<SceneObject?> touched = new();

    /// <summary>It is another food; there is no room where it would go.</summary>
    public string? stranger, noRoom;

    protected override void Work()
    {
        if (touched.Value?.GetComponent<Character>() is not { Transform: var body } character || character.id != food.Value) Send(stranger);
        else if (body.IsChildOf(Group)) Dive(body);
        else if (Group.ChildCount < FoodWindows.Most) Jump(body, NewSlot(), "LAND");
        else Send(noRoom);
    }

    private void Dive(Transform body)
    {
        if (Rings.Where(each => each.ChildCount == 0).MinBy(each => MathF.Abs(each.Position.x - body.Position.x)) is not { } ring)
        {
            Send(noRoom);
            return;
        }
        var slot = body.Parent!;
        Jump(body, ring, "SPLASH");
        slot.Discard();
    }

    private static void Jump(Transform body, Transform place, string landing)
    {
        var start = body.Position;
        Tweens.Complete(body);
        body.SetParent(place, keepWorld: false);
        body.Position = start with { z = place.Position.z + InFront };
        body.JumpLocalTo(new(0, 0, InFront), 170, 1, Seconds).Then(() =>
        {
            body.LocalPosition = Vector3.Zero;
            Audio.PlaySound(landing);
        });
    }
}

/// <summary>Stores a food whose jump brings the belt nearer to the wanted number, or <see cref="otherwise"/> when it has that.</summary>
public sealed class FindNextJumper : PackingAction
{
    public Var<int> wanted = 0;
    public Var<SceneObject?> otherwise = new(), store = new();

    protected override void Work() => store.Value = Group.ChildCount.CompareTo(wanted.Value) switch
    {
        > 0 => Group.Children.Last().GetChild(0).SceneObject,
        < 0 => pool.Value.GetChildByName(food.Value),
        _ => otherwise.Value,
    };
}

/// <summary>Slides the children of an object to the places of a layout, and empties the array for the next.</summary>
public sealed class SlideToPlaces : InstantAction
{
    public OwnerVar target = new();
    public ArrayVar<Vector3> places = new();
    public float seconds;

    protected override void Work()
    {
        foreach (var (child, place) in (target.Value?.Transform.Children ?? []).Zip(places.Items))
        {
            Tweens.Complete(child);
            if (seconds > 0) child.MoveLocalTo(place, seconds);
            else child.LocalPosition = place;
        }
        places.Items.Clear();
    }
}

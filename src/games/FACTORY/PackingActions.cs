using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// The base of the actions that move foods between the belt, the box and the pool. Each food on the belt or in the box has a slot as its
/// parent. Each food in the pool is in a ring.
/// </summary>
public abstract class PackingAction : InstantAction
{
    protected const string Slot = "Slot";

    protected static readonly Vector3 FoodSize = new(0.35f, 0.35f, 1);

    /// <summary>The parent of the slots on the belt.</summary>
    public Var<SceneObject?> group = new();

    /// <summary>The parent of the slots in the box.</summary>
    public Var<SceneObject?> packed = new();

    /// <summary>The parent of the places in the pool. Each place has a ring.</summary>
    public Var<SceneObject?> pool = new();

    /// <summary>The id of the food that is packed.</summary>
    public Var<string> food = "";

    protected Transform Group => group.Value!.Transform;
    protected Transform Packed => packed.Value!.Transform;
    protected IEnumerable<Transform> Rings => pool.Value!.Transform.Children.Select(place => place.GetChildByName("Spot")!.Transform);
}

/// <summary>
/// Removes all foods and puts new foods onto the belt and into the pool. If there are too few foods on the belt, the foods that are missing
/// are in the marked rings of the pool. Otherwise the marked rings are empty, so that foods from the belt can go there.
/// </summary>
public sealed class StockLine : PackingAction
{
    public Var<int> count = 0, wanted = 0;
    public ArrayVar<int> marks = new();

    /// <summary>The ids of the foods that may be in the rings without a mark.</summary>
    public List<Var<string>> others = [];

    protected override void Work()
    {
        Packed.DiscardChildren();
        Group.DiscardChildren();
        for (var i = 0; i < count.Value; i++) Add(food.Value, Group.AddChild(Slot));
        var hasTooFew = count.Value < wanted.Value;
        foreach (var (ring, mark) in Rings.Zip(marks.Items))
        {
            ring.DiscardChildren();
            if (mark == 0) Add(Rng.Pick(others).Value, ring);
            else if (hasTooFew) Add(food.Value, ring);
        }
    }

    private static void Add(string id, Transform place)
    {
        if (Characters.Create(id, place) is not { } character) return;
        character.Transform.LocalScale = FoodSize;
        // Such a small food is hard to tap, so taps count in the whole cell around it.
        character.AddComponent<BoxCollider2D>().Size = new(456, 508);
    }
}

/// <summary>
/// Lets a food jump to the belt, to the box or into the pool. If the food is there already, or if there is no room, the food jumps up and
/// lands on its old place.
/// </summary>
public sealed class ShiftFood : PackingAction
{
    public enum Goal { Belt, Box, Pool }

    private const float Seconds = 0.45f, InFront = -60, InCell = -2;

    public Var<SceneObject?> touched = new();
    public Goal to;

    /// <summary>The parent of the box's cells. A cell gets the event "Seated" when a food arrives, and "Left" when a food leaves.</summary>
    public Var<SceneObject?> cells = new();
    public string? noRoom;

    private IEnumerable<Transform> Cells => cells.Value!.Transform.Children;

    protected override void Work()
    {
        var body = touched.Value!.Transform;
        var home = body.Parent!;
        var goal = to switch
        {
            Goal.Belt => Group,
            Goal.Box => Packed,
            _ => pool.Value!.Transform,
        };
        var place = home.IsChildOf(goal) ? home : FreePlace(body.Position.x);
        Tweens.Complete(body);
        Tell(home, "Left");
        Jump(body, place ?? home);
        if (place == null) Send(noRoom);
        // The food has left its old slot empty. A ring in the pool is not a slot, and stays.
        else if (place != home && home.Name == Slot) home.Discard();
    }

    private Transform? FreePlace(float x) => to switch
    {
        Goal.Pool => NearestFreeRing(x),
        Goal.Box => SlotInFreeCell(),
        _ => SlotOnBelt(),
    };

    private Transform? NearestFreeRing(float x)
    {
        var free = Rings.Where(ring => ring.ChildCount == 0);
        return free.MinBy(ring => MathF.Abs(ring.Position.x - x));
    }

    private Transform? SlotInFreeCell()
    {
        if (Cells.FirstOrDefault(IsFree) is not { } cell) return null;
        var slot = Packed.AddChild(Slot);
        slot.Position = cell.Position + new Vector3(0, 0, InCell);
        return slot;
    }

    private Transform? SlotOnBelt() => Group.ChildCount < FoodWindows.Most ? Group.AddChild(Slot) : null;

    private bool IsFree(Transform cell) => !Packed.Children.Any(slot => IsAt(slot, cell));

    private static bool IsAt(Transform slot, Transform cell) => Vector2.Distance(slot.Position, cell.Position) < 1;

    private void Jump(Transform body, Transform place)
    {
        var landing = place.IsChildOf(pool.Value!.Transform) ? "SPLASH" : "LAND";
        var start = body.Position;
        body.SetParent(place, keepWorld: false);
        body.Position = start with { z = place.Position.z + InFront };
        body.JumpLocalTo(new(0, 0, InFront), height: 170, count: 1, Seconds).Then(() =>
        {
            body.LocalPosition = Vector3.Zero;
            Audio.PlaySound(landing);
            Tell(place, "Seated");
        });
    }

    /// <summary>Sends an event to the cell at a place. Places on the belt and in the pool have no cell.</summary>
    private void Tell(Transform place, string what)
    {
        var cell = Cells.FirstOrDefault(each => IsAt(place, each));
        if (cell) StateMachine.Send(cell.SceneObject, what);
    }
}

/// <summary>
/// Stores the food that should jump next. If there are too many foods on the belt, this is the last food on the belt. If there are too few,
/// it is a food from the pool. If the number is right, <see cref="otherwise"/> is stored.
/// </summary>
public sealed class FindNextJumper : PackingAction
{
    public Var<int> count = 0, wanted = 0;
    public Var<SceneObject?> otherwise = new(), store = new();

    protected override void Work() => store.Value = count.Value.CompareTo(wanted.Value) switch
    {
        > 0 => Group.Children.Last().GetChild(0).SceneObject,
        < 0 => pool.Value.GetChildByName(food.Value),
        _ => otherwise.Value,
    };
}

/// <summary>Stores two voice lines. The first one compares the belt with the box, and the second one tells the child what to do.</summary>
public sealed class PutIntoWords : InstantAction
{
    public Var<int> count = 0, wanted = 0;
    public Var<string> comparison = "", task = "";

    protected override void Work()
    {
        var missing = wanted.Value - count.Value;
        comparison.Value = missing switch
        {
            > 0 => "less than",
            < 0 => "more than",
            _ => "equal to",
        };
        task.Value = missing switch
        {
            > 1 => "FACTORY/ADD",
            1 => "FACTORY/ADD_ONE",
            0 => "FACTORY/PRESS",
            -1 => "FACTORY/TAKE_ONE",
            _ => "FACTORY/TAKE",
        };
    }
}

/// <summary>
/// Moves the children of an object to the places in an array. If the array is a variable, it is then emptied, so that it can take the next
/// places.
/// </summary>
public sealed class SlideToPlaces : InstantAction
{
    public OwnerVar target = new();
    public ArrayVar<Vector3> places = new();
    public float seconds;

    protected override void Work()
    {
        if (target.Value?.Transform is not { } group) return;
        foreach (var (child, place) in group.Children.Zip(places.Items))
        {
            // A child on its way to an earlier place goes on from where it is.
            Tweens.Stop(child);
            if (seconds > 0) child.MoveLocalTo(place, seconds);
            else child.LocalPosition = place;
        }
        if (places.IsNamed) places.Clear();
    }
}

/// <summary>
/// Tells the hint hand of a right move, but only if less is left to do than ever before in the round. A child who sends the same food to
/// and fro has not understood the task, and the hand must not come later for that.
/// </summary>
public sealed class NoteProgress : InstantAction
{
    public Var<int> count = 0, wanted = 0;

    /// <summary>The least that was left to do: the foods that are missing or too many, and the free places of the box.</summary>
    public Var<int> undone = 0;

    protected override void Work()
    {
        var left = Math.Abs(count.Value - wanted.Value) + wanted.Value;
        if (left >= undone.Value) return;
        undone.Value = left;
        Hints.Success();
    }
}

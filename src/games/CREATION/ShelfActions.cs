using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>Scrolls an endless column of shelves with the finger. When the finger is lifted, broadcasts an event and finishes.</summary>
[AlsoNamed("ScrollShelves")]
public sealed class JW_CRE_scroller : MachineAction
{
    public OwnerVar owner = new();

    /// <summary>The top shelf. It is stored whenever a shelf has moved from one end of the column to the other end.</summary>
    public Var<SceneObject?> LastElement = new();
    public string? SendEvent;

    private ShelfColumn? shelves;
    private float? lastY;

    public override void Enter()
    {
        lastY = null;
        shelves = owner.Value?.GetOrAddComponent<ShelfColumn>();
    }

    public override void Update()
    {
        if (!InputMT.GetMouseButton())
        {
            StateMachine.Broadcast(SendEvent);
            Finish();
            return;
        }
        var y = Finger.Point.y;
        var way = new Vector3(0, y - (lastY ?? y), 0);
        lastY = y;
        if (!shelves) return;
        // The group around the column may be scaled, so the finger's way is converted to the units of the column's position.
        var moved = shelves.Transform.Parent is { } parent ? parent.InverseTransformVector(way).y : way.y;
        if (shelves.Scroll(moved)) LastElement.Value = shelves.Top.SceneObject;
    }
}

/// <summary>Moves an endless column of shelves by some rows. It stops where only whole shelves are in view.</summary>
public sealed class RollShelves : MachineAction
{
    public OwnerVar target = new();

    /// <summary>
    /// The view moves down by this many shelves, or up if the number is negative. With 0 the column only moves until whole shelves are in
    /// view.
    /// </summary>
    public Var<int> rows = 0;
    public Var<float> seconds = 0.4f;

    private Tween? tween;

    public override void Enter()
    {
        if (target.Value?.GetOrAddComponent<ShelfColumn>() is not { } shelves)
        {
            Finish();
            return;
        }
        var rolled = 0f;
        tween = Tweens.To(() => rolled, RollTo, shelves.DistanceTo(rows.Value), seconds.Value).With(Ease.InOutCubic).For(shelves);

        void RollTo(float distance)
        {
            shelves.Scroll(distance - rolled);
            rolled = distance;
        }
    }

    public override void Update()
    {
        if (tween is { Done: true }) Finish();
    }

    public override void Exit() => tween?.Stop();
}

/// <summary>Decides at the beginning of a press whether the child scrolls the shelves or takes the item.</summary>
[AlsoNamed("DecideScrollOrTake")]
public sealed class JW_CRE_foodScrollControl : MachineAction
{
    /// <summary>A press that is longer than scrollerReactionTime times this number takes the item.</summary>
    private const float LongPress = 3.5f;

    /// <summary>Has no effect.</summary>
    public OwnerVar owner = new();
    public Var<float> scrollerReactionTime = 0.08f;
    public Var<int> minDistanceToScrollY = 20, minDistanceToScrollX = 25;
    public string? Scroll, FollowMouse;

    /// <summary>
    /// This event is sent if the finger lifts before the decision and has not flicked the shelves. Without this event, the action goes on
    /// after the finger has lifted.
    /// </summary>
    public string? Tap;

    /// <summary>How far the finger had gone up when the decision was made.</summary>
    public Var<float> rise = new();

    /// <summary>
    /// The press scrolls if the finger's direction is less than this many degrees away from straight up or straight down.
    /// </summary>
    public Var<float> minAngleTake = 45f;

    /// <summary>Where the press began.</summary>
    private Vector2? prevPos;
    private float updateTime;

    public override void Enter()
    {
        prevPos = null;
        updateTime = 0;
    }

    public override void Update()
    {
        prevPos ??= Finger.Point;
        updateTime += Time.Delta;
        var move = Finger.Point - prevPos.Value;
        var hasLifted = Tap != null && !InputMT.GetMouseButton();
        // A quick flick is over before the usual time for the decision.
        var seconds = hasLifted ? float.MaxValue : updateTime;
        if (Scrolls(move, seconds) is not { } scrolls) return;
        rise.Value = move.y;
        var take = hasLifted ? Tap : FollowMouse;
        Send(scrolls ? Scroll : take);
        Finish();
    }

    /// <summary>Returns true if the press scrolls the shelves, false if it takes the item, and null while neither is clear.</summary>
    public bool? Scrolls(Vector2 move, float seconds)
    {
        if (seconds <= scrollerReactionTime.Value) return null;
        var angle = Vector2.Angle(Vector2.Up, move);
        if (MathF.Abs(move.y) > minDistanceToScrollY.Value) return angle < minAngleTake.Value || angle > 180 - minAngleTake.Value;
        var goesAside = MathF.Abs(move.x) >= minDistanceToScrollX.Value;
        var isLong = seconds > LongPress * scrollerReactionTime.Value;
        if (goesAside || isLong) return false;
        return null;
    }
}

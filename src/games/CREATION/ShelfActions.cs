using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Scrolls an endless column of shelves with the finger; broadcasts its event and finishes when the finger lifts.</summary>
public sealed class JW_CRE_scroller : MachineAction
{
    public OwnerVar owner = new();

    /// <summary>The top shelf, after one has changed ends.</summary>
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
        if (!InputMT._GetMouseButton())
        {
            StateMachine.Broadcast(SendEvent);
            Finish();
            return;
        }
        var y = Finger.Point.y;
        var moved = y - (lastY ?? y);
        lastY = y;
        if (shelves?.Scroll(moved) == true) LastElement.Value = shelves.Top.SceneObject;
    }
}

/// <summary>Rolls an endless column of shelves, and leaves it so that whole shelves are in view.</summary>
public sealed class RollShelves : MachineAction
{
    public OwnerVar target = new();

    /// <summary>The column shows so many shelves further down, or up if this is below 0. With 0 it only settles.</summary>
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

/// <summary>Draws only the shelves, children of the first object, that are not below a height. It never finishes.</summary>
public sealed class JW_CRE_switchRenderer : MachineAction
{
    public List<OwnerVar> objs = [];
    public Var<bool> recursive = false;
    public Var<float> minYPos = 0f;

    /// <summary>These two have no effect.</summary>
    public Var<bool> enable = false;
    public string? finishEvent;

    private Transform? column;

    /// <summary>The lowest shelf that is drawn.</summary>
    private int prevIndex;
    private float prevPos;

    public override void Enter()
    {
        column = objs.FirstOrDefault()?.Value?.Transform;
        if (!column) return;
        prevIndex = column.ChildCount - 1;
        while (prevIndex >= 0 && Height(prevIndex) < minYPos.Value)
        {
            // Only here the graph decides about the parts; a shelf that scrolls in or out takes them along.
            Show(prevIndex, shown: false, recursive.Value);
            prevIndex--;
        }
        prevIndex = Math.Max(prevIndex, 0);
        if (column.ChildCount > 0) prevPos = Height(prevIndex);
    }

    public override void Update()
    {
        if (!column || prevIndex >= column.ChildCount) return;
        var y = Height(prevIndex);
        var next = Math.Min(prevIndex + 1, column.ChildCount - 1);
        if (y > prevPos && Height(next) > minYPos.Value) Track(next);
        else if (y < prevPos && y < minYPos.Value)
        {
            Show(prevIndex, shown: false);
            Track(Math.Max(prevIndex - 1, 0));
        }
    }

    private float Height(int shelf) => column!.GetChild(shelf).Position.y;

    private void Track(int shelf)
    {
        prevIndex = shelf;
        prevPos = Height(shelf);
        Show(shelf, shown: true);
    }

    private void Show(int shelf, bool shown, bool withParts = true)
    {
        foreach (var part in Subtree.Of(column!.GetChild(shelf).SceneObject, withParts)) part.GetComponent<MeshRenderer>()?.Enabled = shown;
    }
}

/// <summary>Tells from the first moments of a press whether it scrolls the shelves or takes the item.</summary>
public sealed class JW_CRE_foodScrollControl : MachineAction
{
    private const float LongPress = 3.5f;

    public OwnerVar owner = new();
    public Var<float> scrollerReactionTime = 0f;
    public Var<int> minDistanceToScrollY = 0, minDistanceToScrollX = 0;
    public string? Scroll, FollowMouse;

    /// <summary>A move within so many degrees of upright scrolls.</summary>
    public Var<float> minAngleTake = 0f;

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
        if (Scrolls(prevPos.Value - Finger.Point, updateTime) is not { } scrolls) return;
        Send(scrolls ? Scroll : FollowMouse);
        Finish();
    }

    /// <summary>Tells whether the move scrolls; null while it is too early to tell.</summary>
    public bool? Scrolls(Vector2 move, float seconds)
    {
        if (seconds <= scrollerReactionTime.Value) return null;
        var angle = Vector2.Angle(Vector2.Up, move);
        if (MathF.Abs(move.y) > minDistanceToScrollY.Value) return angle < minAngleTake.Value || angle > 180 - minAngleTake.Value;
        var goesAside = MathF.Abs(move.x) >= minDistanceToScrollX.Value;
        var isLong = seconds > LongPress * scrollerReactionTime.Value;
        return goesAside || isLong ? false : null;
    }
}

/// <summary>Sends an event and finishes once an object has kept its height from one frame to the next.</summary>
public sealed class JW_CRE_checkScroll : MachineAction
{
    public OwnerVar owner = new();
    public string? scrollComplete;

    private float? prevPos;

    public override void Enter() => prevPos = null;

    public override void Update()
    {
        var before = prevPos;
        prevPos = owner.Value?.Transform.Position.y;
        if (prevPos != before) return;
        Send(scrollComplete);
        Finish();
    }
}

/// <summary>
/// Every fifth frame, tells when an object starts to move up or down, with a sound, and when it stops. It never finishes.
/// </summary>
public sealed class JW_CRE_distanceCompar : MachineAction
{
    private const int FramesBetweenLooks = 5;

    public OwnerVar owner = new();
    public EventTarget Hand = new();
    public string? posChanged, posNotChanged;
    public Var<EngineObject?> clip = new();
    public Var<float> volume = 1f, speed = 1f;
    public Var<bool> loop = false;

    /// <summary>Has no effect.</summary>
    public Var<bool> waitForEnd = false;

    private bool rested;
    private float lastY;
    private int frames;

    private float Y => owner.Value?.Transform.Position.y ?? lastY;

    public override void Enter()
    {
        rested = true;
        lastY = Y;
    }

    public override void Update()
    {
        frames = (frames + 1) % FramesBetweenLooks;
        if (frames != 0) return;
        var rests = Y == lastY;
        lastY = Y;
        if (rests == rested) return;
        rested = rests;
        Send(Hand, rests ? posNotChanged : posChanged);
        if (rests) return;
        if (clip.Value is AudioClip sound) Audio.PlaySound(sound, volume.Value, speed.Value, loop: loop.Value);
        else Log.Warning("Missing Audio Clip!");
    }
}

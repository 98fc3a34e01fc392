using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Adds the places around a table to an array, for the given number of guests. Four objects below the table mark its outline: "westPoint",
/// "northPoint", "eastPoint" and "southPoint".
/// </summary>
[AlsoNamed("FindPlacesAtTable")]
public sealed class XJ_RC_FoodCort : InstantAction
{
    public OwnerVar FoodCort = new();
    public ArrayVar<Vector3> vectorArray = new();
    public Var<int> Count = 0;

    protected override void Work()
    {
        if (Point("westPoint") is not { } west || Point("eastPoint") is not { } east) return;
        if (Point("northPoint") is not { } north || Point("southPoint") is not { } south) return;
        vectorArray.Items.AddRange(RoundTable.Places(west, north, east, south, Count.Value));
    }

    private Vector3? Point(string name) => FoodCort.Value.GetChildByName(name)?.Transform.Position;
}

/// <summary>Spreads the guests around a round table, beginning at the place of the first guest.</summary>
[AlsoNamed("SpreadGuests")]
public sealed class XJ_RC_CirclePitResetPos : InstantAction
{
    /// <summary>This field has no effect.</summary>
    public OwnerVar FoodPers = new();

    /// <summary>The number of each guest's place.</summary>
    public ArrayVar<int> IntArray = new();

    /// <summary>This field has no effect.</summary>
    public Var<int> curIndex = new();

    protected override void Work()
    {
        var places = IntArray.Items;
        IntArray.Set(RoundTable.Spread(first: places.FirstOrDefault(), guests: places.Count));
    }
}

/// <summary>
/// Sends <see cref="Exit"/> when one of the targets is near enough to an object. If several targets are near enough, the first one in the
/// array counts. The depth of the objects does not matter.
/// </summary>
[AlsoNamed("FindWithinReach")]
public sealed class XJ_RC_MuliplyGetDistance : MachineAction
{
    public OwnerVar GOfrom = new();

    /// <summary>The targets. They are read when the state begins, and later changes of the array have no effect.</summary>
    public ArrayVar<SceneObject?> GOto = new();
    public Var<int> nearestObjectIndex = new();
    public Var<float> targetDistance = 200f;

    /// <summary>If this is on, the action finishes after the first frame, and does not wait for a target.</summary>
    public Var<bool> Once = false;

    /// <summary>The event. Graphs use the name "Exit", so this field hides the method of the same name.</summary>
    public new string? Exit;

    private SceneObject? dragged;
    private SceneObject?[] targets = [];

    public override void Enter()
    {
        dragged = GOfrom.Value;
        targets = [.. GOto.Items];
    }

    public override void Update()
    {
        if (!dragged)
        {
            Finish();
            return;
        }
        for (var i = 0; i < targets.Length; i++)
        {
            if (targets[i] is not { Alive: true } target) continue;
            if (Vector2.Distance(dragged.Transform.Position, target.Transform.Position) <= targetDistance.Value)
            {
                nearestObjectIndex.Value = i;
                Send(Exit);
                break;
            }
        }
        if (Once.Value) Finish();
    }
}

/// <summary>
/// Makes all eyes below an object look straight ahead, and switches on their lookers. If everyFrame is on, this is repeated in every frame,
/// and only then do the eyes also get their normal size back, for old scenes.
/// </summary>
[AlsoNamed("LookStraightAhead")]
public sealed class XJ_RC_ResetLooker : MachineAction
{
    public OwnerVar GO = new();
    public Var<bool> everyFrame = false;

    private Looker[] lookers = [];

    public override void Enter()
    {
        lookers = GO.Value?.ShownParts<Looker>() ?? [];
        Centre(resize: false);
        if (!everyFrame.Value) Finish();
    }

    public override void Update() => Centre(resize: true);

    private void Centre(bool resize)
    {
        foreach (var looker in lookers)
        {
            if (!looker) continue;
            looker.LookStraightAhead();
            if (resize) looker.Transform.LocalScale = Vector3.One;
            looker.Enabled = true;
        }
    }
}

/// <summary>Moves an object towards a target, and finishes when the object is less than one unit away from the target.</summary>
[AlsoNamed("MoveToObject")]
public sealed class XJ_RC_TrackPos : MoveAction
{
    public OwnerVar sceneObject = new();
    public Var<SceneObject?> targetObject = new();

    /// <summary>The speed in units per second. Without a speed the object arrives at once.</summary>
    public Var<float> Speed = 0f;

    /// <summary>This event is never sent.</summary>
    public string? FinishEvent;

    private SceneObject? target;

    protected override OwnerVar Moved => sceneObject;

    protected override void Begin(Transform moved) => target = targetObject.Value;

    protected override bool Step(Transform moved)
    {
        if (!target) return true;
        var goal = target.Transform.Position;
        moved.Position = Vector3.MoveTowards(moved.Position, goal, Time.StepAt(Speed.Value));
        return Vector3.Distance(moved.Position, goal) < 1;
    }
}

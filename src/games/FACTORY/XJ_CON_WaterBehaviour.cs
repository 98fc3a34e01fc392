using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Makes an object float: it moves up and down around the origin of its parent, and tilts to and fro. The action never finishes.
/// </summary>
[AlsoNamed("FloatOnWater")]
public sealed class XJ_CON_WaterBehaviour : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> speed = 100f;

    /// <summary>True if the object has just fallen into the water. Then its first move goes down and ends without a tilt.</summary>
    public Var<bool> dropped = false;

    private Transform? swimmer;
    private OwnPlace ownPlace = new();
    private Vector3 high, low, from, to;
    private Quaternion fromTurn, toTurn;
    private float rotationZ, progress, step;
    private bool sinksNext, isMoving;

    public override void Enter()
    {
        swimmer = sceneObject.Value?.Transform;
        if (!swimmer) return;

        // The arc of a move leads aside. If each visit began where the last one ended halfway, the object would drift away.
        ownPlace = swimmer.Remembered<OwnPlace>();
        var place = ownPlace.Before(swimmer.LocalPosition);
        high = place with { y = Rng.Range(50f, 100f) };
        low = place with { y = Rng.Range(-100f, -50f) };
        isMoving = false;
        sinksNext = dropped.Value || Rng.Range(0, 2) == 1;
        rotationZ = Rng.Range(8, 16);
        // Each move tilts the object to the other side, so this small tilt decides about the side of the first move.
        var startTilt = Rng.Range(0, 2) == 1 ? 1 : -1;
        swimmer.LocalRotation = Quaternion.Euler(0, 0, startTilt);
    }

    public override void Update()
    {
        // While the game time stands still, the object rests. A move that began then would get the step 0 and never end.
        if (!swimmer || Time.Delta == 0) return;
        if (!isMoving) BeginBob(swimmer);
        progress += step;
        isMoving = progress <= 1;
        // Slerp leads the object on an arc around the origin of its parent, and not on a straight line.
        var next = isMoving ? Vector3.Slerp(from, to, progress) : to;
        ownPlace.Replace(swimmer.LocalPosition, next);
        swimmer.CarryLocallyTo(next);
        swimmer.LocalRotation = Quaternion.Slerp(fromTurn, toTurn, progress);
    }

    private void BeginBob(Transform body)
    {
        from = body.LocalPosition;
        to = sinksNext ? low : high;
        fromTurn = body.LocalRotation;
        var tilt = fromTurn.z >= 0 ? -rotationZ : rotationZ;
        if (dropped.Value)
        {
            tilt = 0;
            // From now on the object floats. The variable of the graph keeps its value.
            dropped = false;
        }
        toTurn = Quaternion.Euler(0, 0, tilt);
        var distance = Vector3.Distance(from, to);
        sinksNext = !sinksNext;
        progress = 0;
        // The duration of the first frame sets the step for the whole move, for old scenes.
        step = distance > 0 ? speed.Value / distance * Time.Delta : 1;
    }

    private sealed class OwnPlace : OwnVector;
}

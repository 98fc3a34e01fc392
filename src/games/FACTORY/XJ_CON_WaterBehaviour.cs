using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Bobs and rocks an object between a point above its parent's origin and one below. Does not finish.</summary>
public sealed class XJ_CON_WaterBehaviour : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<float> speed = 0f;

    /// <summary>True for an object that has just fallen in: its first bob goes down, and keeps it upright.</summary>
    public Var<bool> dropped = false;

    private Transform? swimmer;
    private Vector3 high, low, from, to;
    private Quaternion fromTurn, toTurn;
    private float rotationZ, progress, step;
    private bool sinksNext, isMoving;

    public override void Enter()
    {
        swimmer = sceneObject.Value?.Transform;
        if (!swimmer) return;
        high = swimmer.LocalPosition with { y = Rng.Range(50f, 100f) };
        low = swimmer.LocalPosition with { y = Rng.Range(-100f, -50f) };
        isMoving = false;
        sinksNext = dropped.Value || Rng.Range(0, 2) == 1;
        rotationZ = Rng.Range(8, 16);
        // The first bob tilts to the other side.
        var startTilt = Rng.Range(0, 2) == 1 ? 1 : -1;
        swimmer.LocalRotation = Quaternion.Euler(0, 0, startTilt);
    }

    public override void Update()
    {
        if (!swimmer) return;
        if (!isMoving) BeginBob(swimmer);
        progress += step;
        isMoving = progress <= 1;
        swimmer.LocalPosition = isMoving ? Vector3.Slerp(from, to, progress) : to;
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
            // The field is replaced, not its value, so that the graph's variable stays true.
            dropped = false;
        }
        toTurn = Quaternion.Euler(0, 0, tilt);
        var distance = Vector3.Distance(from, to);
        sinksNext = !sinksNext;
        progress = 0;
        step = distance > 0 ? speed.Value / distance * Time.Delta : 1;
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Flies an object along a curve with a given control point in a given time, nose first if wanted. When the time is over, the object stays
/// where the last frame has put it, just before the end of the curve. Without an end the object flies back to its start.
/// </summary>
public sealed class QY_QuadraticBizie : MoveAction
{
    private const float LookAhead = 0.01f;

    public OwnerVar SceneObject = new();
    public PositionSpace transformPos;
    public Var<Vector3> finishMove = new(), curvePoint = new();
    public Var<float> timeMove = new();
    public Var<bool> rotation = new();

    private Vector3 start, end, control;
    private float seconds;

    protected override OwnerVar Moved => SceneObject;
    protected override PositionSpace Space => transformPos;

    /// <summary>
    /// A point on the curve from <paramref name="point0"/> to <paramref name="point2"/>. The control point <paramref name="point1"/> comes
    /// last.
    /// </summary>
    public static Vector3 CalculationQuadraticBiziePosition(float time, Vector3 point0, Vector3 point2, Vector3 point1) =>
        (1 - time) * (1 - time) * point0 + 2 * (1 - time) * time * point1 + time * time * point2;

    /// <summary>
    /// The direction from one point to another, from 0 to below 360 degrees counter-clockwise from the x axis. Between points of different
    /// depths, the result is the z angle of the rotation in space.
    /// </summary>
    public static float CalculateAngle(Vector3 from, Vector3 to)
    {
        var angle = from.z == to.z ? Vector2.Heading(to - from) : Quaternion.FromTo(Vector3.Right, to - from).EulerAngles.z;
        // Just below the x axis, Repeat rounds the angle up to 360 degrees.
        return Mathf.Repeat(angle, 360) % 360;
    }

    protected override void Begin(Transform moved)
    {
        start = moved.PlaceIn(transformPos);
        end = GoalOrOwnPlace(finishMove, moved);
        control = curvePoint.Or((start + end) / 2);
        seconds = timeMove.Value;
    }

    protected override bool Step(Transform moved)
    {
        if (seconds <= 0 || Elapsed > seconds) return true;
        var share = Elapsed / seconds;
        moved.PutAt(PointAt(share), transformPos);

        if (rotation.Value) TurnNose(moved, PointAt(share + LookAhead));
        return false;
    }

    private void TurnNose(Transform moved, Vector3 ahead)
    {
        var parent = transformPos == PositionSpace.localposition ? moved.Parent : null;
        var placeAhead = parent ? parent.TransformPoint(ahead) : ahead;
        moved.EulerAngles = new(0, 0, CalculateAngle(moved.Position, placeAhead));
    }

    private Vector3 PointAt(float share) => CalculationQuadraticBiziePosition(share, start, end, control);
}

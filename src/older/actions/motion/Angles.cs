using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Measures the angle from an object to a point, and can turn the object to this angle within limits.</summary>
public sealed class QX_AngleBeetwenTwoVectors : MachineAction
{
    public OwnerVar sceneObject = new();
    public Var<Vector3> touchPosition = new();

    /// <summary>In spite of its name, this flag makes the action turn the object. The object does not move.</summary>
    public Var<bool> moveObject = false;
    public Var<float> offsetAngle = new();

    /// <summary>If one of the two limits is 0, neither limit has an effect.</summary>
    public Var<float> minAngle = new(), maxAngle = new();
    public Var<float> storeAngleAxisZ = new();
    public Var<bool> onUpdate = new();

    public override void Enter()
    {
        if (onUpdate.Value) return;
        Update();
        Finish();
    }

    public override void Update()
    {
        if (sceneObject.Value?.Transform is not { } turned) return;
        var way = touchPosition.Value - turned.Position;
        var angle = Vector2.Heading(way) - offsetAngle.Value;
        storeAngleAxisZ.Value = angle;
        if (moveObject.Value && Limited(angle) is { } turn) turned.Rotation = Quaternion.Euler(0, 0, turn);
    }

    /// <summary>If the angle is exactly on a limit, the result is null and the object does not turn.</summary>
    private float? Limited(float angle)
    {
        var min = minAngle.Value;
        var max = maxAngle.Value;
        if (min == 0 || max == 0) return angle;

        // A direction can be written as −170 or as 190 degrees. The number that is nearer to the limits counts.
        var middle = (min + max) / 2;
        angle = middle + Mathf.DeltaAngle(middle, angle);
        if (angle > max) return max;
        if (angle < min) return min;
        var isOnLimit = angle == min || angle == max;
        return isOnLimit ? null : angle;
    }
}

/// <summary>
/// Stores the point at an angle and a distance from an object's local position or from a given point. An angle of 0 degrees points up, and
/// 90 degrees point to the right.
/// </summary>
public sealed class ZJ_GetPosByAngleAndDistance : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<Vector3> startPos = new();
    public Var<float> angle = 0f, distance = 0f;
    public Var<bool> useVectorPos = new();
    public Var<Vector3> vector3Variable = new();

    protected override void Work()
    {
        var own = sceneObject.Value?.Transform.LocalPosition ?? Vector3.Zero;
        var origin = useVectorPos.Value ? startPos.Value : own;
        var (sin, cos) = MathF.SinCos(angle.Value * Mathf.Deg2Rad);
        vector3Variable.Value = origin + new Vector3(sin, cos) * distance.Value;
    }
}

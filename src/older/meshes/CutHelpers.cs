using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Meshes;

/// <summary>In each frame, compares the finger's distance from a line with <see cref="needDistance"/>.</summary>
public sealed class PiccaDistTuPunktir : MachineAction
{
    /// <summary>Without a point, it is the finger's place.</summary>
    public Var<float> mouseX = new(), mouseY = new();
    public Var<float> needDistance = 100f;
    public Var<Vector3> point1 = new(), point2 = new();
    public string? BadDistance, GoodDistance;

    /// <summary>
    /// When true, <see cref="GoodDistance"/> is sent while the finger is nearer. When false, <see cref="BadDistance"/> is sent while the
    /// finger is farther away.
    /// </summary>
    public Var<bool> Good = false;

    public override void Update()
    {
        var finger = new Vector2(mouseX.Or(Finger.Point.x), mouseY.Or(Finger.Point.y));
        var distance = Vector2.Distance(finger, Pizza_FollowMouse.OnLine(finger, point1.Value, point2.Value));
        if (Good.Value && distance < needDistance.Value) Send(GoodDistance);
        if (!Good.Value && distance > needDistance.Value) Send(BadDistance);
    }
}

/// <summary>
/// Compares two numbers with each other. If they are not equal, tells whether both are less or both are greater than <see cref="float3"/>.
/// </summary>
public sealed class Picca_2FloatsCompare : RepeatableAction
{
    public Var<float> float1 = 0f, float2 = 0f, float3 = 0f, tolerance = 0f;
    public string? equal, lessThan, greaterThan;

    public override string? Check() => SendsNothing(equal, lessThan, greaterThan);

    protected override void Work()
    {
        if (MathF.Abs(float1.Value - float2.Value) <= tolerance.Value) Send(equal);
        else if (MathF.Max(float1.Value, float2.Value) < float3.Value) Send(lessThan);
        else if (MathF.Min(float1.Value, float2.Value) > float3.Value) Send(greaterThan);
    }
}

/// <summary>Moves an object's polygon collider to its first grandchild, and the grandchild's box collider to the object.</summary>
public sealed class Ebbot_Cut_ChangeColliders : InstantAction
{
    public OwnerVar owner = new();

    protected override void Work()
    {
        if (owner.Get<PolygonCollider2D>() is not { } polygon) return;
        if (polygon.Transform.Children.FirstOrDefault()?.Children.FirstOrDefault()?.GetComponent<BoxCollider>() is not { } box) return;
        var newPolygon = box.SceneObject.AddComponent<PolygonCollider2D>();
        newPolygon.Offset = polygon.Offset;
        newPolygon.Points = polygon.Points;
        var newBox = polygon.SceneObject.AddComponent<BoxCollider>();
        newBox.Size = box.Size;
        newBox.Center = box.Center;
        EngineObject.Destroy(polygon);
        EngineObject.Destroy(box);
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Turns a wheel as far as its vehicle moves sideways. The vehicle may be scaled or mirrored.</summary>
public sealed class Wheel : Script
{
    public float radius = 50;

    private float lastX;

    protected override void OnEnable() => lastX = Transform.Position.x;

    protected override void OnLateUpdate()
    {
        // The scale of the vehicle is measured at the parent, because the x axis of the wheel itself turns with the wheel.
        var worldRadius = radius * (Transform.Parent?.TransformVector(Vector3.Right).x ?? 1);
        var x = Transform.Position.x;
        if (x != lastX && worldRadius != 0) Transform.Rotate(0, 0, float.RadiansToDegrees((lastX - x) / worldRadius));
        lastX = x;
    }
}

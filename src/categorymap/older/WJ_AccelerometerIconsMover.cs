using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>Turns with the device's tilt while its angle is below 50 degrees.</summary>
public sealed class WJ_AccelerometerIconsMover : Script
{
    public float speed = 50;

    protected override void OnUpdate()
    {
        if (Transform.EulerAngles.z < 50) Transform.EulerAngles += new Vector3(0, 0, Input.Acceleration.x * Time.Delta * speed);
    }
}

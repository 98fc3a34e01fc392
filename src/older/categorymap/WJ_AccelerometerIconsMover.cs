using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Turns its object with the device's tilt, until the object's angle leaves the range from 0 to 50 degrees. From then on the object stands
/// still.
/// </summary>
public sealed class WJ_AccelerometerIconsMover : Script
{
    public float speed = 50;

    protected override void OnUpdate()
    {
        // EulerAngles has only angles from 0 to 360. An angle just below 0 is read as nearly 360, so it is not below 50 either.
        if (Transform.EulerAngles.z < 50) Transform.EulerAngles += new Vector3(0, 0, Input.Acceleration.x * Time.Delta * speed);
    }
}

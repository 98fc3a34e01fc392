using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Turns its object with the device's tilt, until the object's angle leaves the range from 0 to 50 degrees. From then on the object stands
/// still. Old scenes are laid out for this.
/// </summary>
public sealed class WJ_AccelerometerIconsMover : Script
{
    public float speed = 50;

    protected override void OnUpdate()
    {
        if (Transform.EulerAngles.z < 50) Transform.EulerAngles += new Vector3(0, 0, Input.Acceleration.x * Time.Delta * speed);
    }
}

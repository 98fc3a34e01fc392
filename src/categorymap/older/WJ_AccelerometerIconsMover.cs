using JollyDishes;
using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Turns with the device's tilt, but stands still once its angle has left the range from 0 to 50 degrees. Old scenes are laid out for it.
/// </summary>
public sealed class WJ_AccelerometerIconsMover : Script
{
    public float speed = 50;

    protected override void OnUpdate()
    {
        if (Transform.EulerAngles.z < 50) Transform.EulerAngles += new Vector3(0, 0, Input.Acceleration.x * Time.Delta * speed);
    }
}

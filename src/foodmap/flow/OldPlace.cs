using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// The place that a button has left. After a game the next game opens by itself, and the buttons slide away. The child may be about to
/// press a button at this moment. So for half a second, a press on the button's old place still counts.
/// </summary>
internal sealed class OldPlace(Rectangle button)
{
    private const float LateSeconds = 0.5f;

    private readonly double leftTime = Time.Unscaled;
    private readonly Vector3 middle = button.LocalPosition;
    private readonly Vector3 scale = button.LocalScale;

    public bool IsRecent => Time.Unscaled - leftTime < LateSeconds;

    public bool IsPressed => IsRecent && InputMT.GetMouseButtonDown(0) && IsPointerHere();

    private bool IsPointerHere()
    {
        if (Camera.Main is not { } camera) return false;
        var pointer = button.Parent!.InverseTransformPoint(camera.ScreenToWorld(InputMT.mousePosition));
        var way = pointer - middle;
        var reach = button.Size / 2;
        return MathF.Abs(way.x) < reach.x * scale.x && MathF.Abs(way.y) < reach.y * scale.y;
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>Older names for the methods that set one coordinate of the position in the world.</summary>
public static class TransformSetPositionExtensions
{
    public static void SetXPosition(this Transform transform, float value) => transform.SetWorldX(value);
    public static void SetYPosition(this Transform transform, float value) => transform.SetWorldY(value);
    public static void SetZPosition(this Transform transform, float value) => transform.SetWorldZ(value);
}

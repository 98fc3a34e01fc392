using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.DevTools;

/// <summary>
/// Arranges things in rows across the view of the main camera. The places are right for a camera that stands at the origin.
/// </summary>
public static class ScreenRows
{
    public const float Margin = 200, Depth = -1;

    public static Vector2 HalfView => Camera.Main?.HalfView() ?? Vector2.Zero;

    /// <summary>Returns places from the upper left corner on, row by row and without end. The caller takes as many as it needs.</summary>
    public static IEnumerable<Vector3> Places(Vector2 step, float rightMargin)
    {
        var half = HalfView;
        for (var at = new Vector3(Margin - half.x, half.y - Margin, Depth); ; at.x += step.x)
        {
            if (at.x > half.x - rightMargin)
            {
                at.x = Margin - half.x;
                at.y -= step.y;
            }
            yield return at;
        }
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.CategoryMap;

internal static class Corners
{
    /// <summary>The signs of x and y for the corners in the order upper left, upper right, lower left, lower right.</summary>
    public static Vector2 Direction(int corner) => new(corner % 2 == 0 ? -1 : 1, corner < 2 ? 1 : -1);
}

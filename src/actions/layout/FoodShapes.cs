using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>The measuring and bending that layouts of foods share.</summary>
public static class FoodShapes
{
    /// <summary>
    /// The box, in the world, around an object's pivot and the renderers of this type on and below it. A hidden object is measured as if
    /// it were shown.
    /// </summary>
    public static Bounds getBounds<T>(Transform target) where T : Renderer =>
        target.GetComponentsInChildren<T>(includeInactive: true)
            .Where(part => IsShownWith(target, part.Transform))
            .Aggregate(new Bounds(target.Position, Vector3.Zero), (box, shown) => add(box, shown.Bounds));

    public static Bounds add(Bounds first, Bounds second) =>
        Bounds.MinMax(Vector3.Min(first.Min, second.Min), Vector3.Max(first.Max, second.Max));

    private static bool IsShownWith(Transform whole, Transform part) =>
        part == whole || part.SceneObject.ActiveSelf && IsShownWith(whole, part.Parent!);

    /// <summary>Turns the point clockwise, by degrees.</summary>
    public static Vector2 RotateV2(Vector2 point, float angle) => point.Turned(-angle);

    /// <summary>Bends the one or two rows of a laid-out group into arcs: the nearer to an end of its row, the lower a food goes.</summary>
    public static void curveChecker(float curveDelta, Transform group)
    {
        var count = group.ChildCount;
        if (count < 3) return;
        var firstRow = count <= FoodWindows.InRow ? count : (count + 1) / 2;
        Bend(first: 0, firstRow);
        Bend(firstRow, count - firstRow);

        void Bend(int first, int inRow)
        {
            for (var i = 0; i < inRow; i++)
            {
                var fromEnd = Math.Min(i, inRow - 1 - i);

                // A single row keeps its middle food up. Of two rows even the middle ones go down, since the count is that of both.
                var steps = count / 2 - fromEnd;

                // The middle pair of a row of four stays up as well.
                if (count == 4 && fromEnd == 1) steps = 0;
                group.GetChild(first + i).Position += Vector3.Down * (steps * curveDelta);
            }
        }
    }

    /// <summary>Follows the first child so many levels down; null where the tree ends before.</summary>
    public static Transform? FirstBelow(this Transform? parent, int levels = 1)
    {
        if (levels == 0) return parent;
        return parent is { ChildCount: > 0 } ? parent.GetChild(0).FirstBelow(levels - 1) : null;
    }

    /// <summary>The depth is pressed flat, so that the parts of neighbouring foods do not mingle.</summary>
    public static void ScaleFlat(this Transform food, float scale) => food.LocalScale = new(scale, scale, 0.01f);
}

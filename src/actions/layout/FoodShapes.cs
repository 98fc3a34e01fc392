using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Actions;

/// <summary>The measuring and bending that layouts of foods share.</summary>
public static class FoodShapes
{
    /// <summary>
    /// The world box around an object's pivot and its renderers of type <typeparamref name="T"/>, children's renderers included. Hidden
    /// children are left out. The object itself is measured even if it is hidden.
    /// </summary>
    public static Bounds getBounds<T>(Transform target) where T : Renderer =>
        target.SceneObject.ShownParts<T>()
            .Aggregate(new Bounds(target.Position, Vector3.Zero), (box, shown) => add(box, shown.Bounds));

    public static Bounds add(Bounds first, Bounds second) =>
        Bounds.MinMax(Vector3.Min(first.Min, second.Min), Vector3.Max(first.Max, second.Max));

    /// <summary>Turns the point clockwise, by degrees.</summary>
    public static Vector2 RotateV2(Vector2 point, float angle) => point.Turned(-angle);

    /// <summary>Bends the one or two rows of a group into arcs. The foods at the ends of a row are moved down the most.</summary>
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
                group.GetChild(first + i).Position += Vector3.Down * (StepsDown(count, fromEnd) * curveDelta);
            }
        }
    }

    /// <summary>
    /// The foods of a group go down by these steps: three foods by 1 0 1, four by 2 0 0 2, five by 2 1 0 1 2, six by 3 2 3 in both rows,
    /// ten by 5 4 3 4 5 in both rows.
    /// </summary>
    private static int StepsDown(int count, int fromEnd)
    {
        var isMiddleOfFour = count == 4 && fromEnd == 1;
        return isMiddleOfFour ? 0 : count / 2 - fromEnd;
    }

    /// <summary>The depth is pressed flat, so that the parts of neighbouring foods do not mingle.</summary>
    public static void ScaleFlat(this Transform food, float scale) => food.LocalScale = new(scale, scale, 0.01f);

    /// <summary>True after <see cref="ScaleFlat"/>, also while the food is a little enlarged because it is held.</summary>
    public static bool IsFlat(this Transform food) => food.LocalScale.z < 0.1f;
}

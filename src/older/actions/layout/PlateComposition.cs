using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace Kelvo.ToolKit.Actions;

/// <summary>Arranges one to ten foods on a plate, in one row or two curved rows, and fits the group's box collider to the plate.</summary>
public class XJ_Composition : InstantAction
{
    /// <summary>
    /// The depths of the foods in a single row of four or five. The foods in all other rows get their depths from <see cref="Depth"/>.
    /// </summary>
    private static readonly float[] DepthsInOneRow = [-1, -5, -12, -22, -35];

    /// <summary>The distance from the plate's edge to the centre of a row's outermost food, in widths of a food.</summary>
    private const float EdgeDistance = 0.6f;

    /// <summary>The limits for the distance between two neighbours in a row, in widths of a food.</summary>
    private const float LeastStep = 0.9f, LargestStep = 1.3f;

    public OwnerVar sceneObject = new(), plate2 = new();

    /// <summary>All foods of the group unless the graph gives another number.</summary>
    public Var<int> foodCount = new();

    private Transform[] foods = [];

    /// <summary>A food's size at scale 1, times the scale of the plate's parent.</summary>
    private Vector3 foodSize;
    private float foodScale, plateWidth;

    private float Width => foodSize.x * foodScale;
    private float Height => foodSize.y * foodScale;

    /// <summary>In a single row, the middle of each food has this height. So the lower edges lie on the middle of the plate.</summary>
    private float SingleRowY => Height / 2;

    protected override void Work()
    {
        if (sceneObject.Value is not { } group || plate2.Get<MeshFilter>() is not { Transform.Parent: { } table } plate) return;
        foods = [.. group.Transform.Children];
        if (foods.Length == 0) return;

        plate.Transform.SettleSize();
        table.SettleSize();
        foreach (var food in foods) GiveBackScale(food);
        var meshSize = foods[0].FirstBelow(levels: 2)?.GetComponent<MeshFilter>().MeshSize() ?? Vector3.Zero;
        // A mirrored thing has a negative scale, but is as large as before.
        var tableScale = MathF.Abs(table.LocalScale.x);
        foodSize = meshSize * tableScale;
        foodScale = MathF.Abs(foods[0].LocalScale.x);
        plateWidth = plate.MeshSize().x * MathF.Abs(plate.Transform.LocalScale.x) * tableScale;

        var top = DoCompose(foodCount.Or(foods.Length), meshSize.x);
        if (group.GetComponent<BoxCollider>() is not { } box) return;
        var plateSize = plate.MeshSize();
        // The box is as high as plate and foods together, but it is centred on the plate. So the upper foods reach out of the box.
        var height = MathF.Max(plateSize.y, top + plateSize.y / 2);
        box.Size = new(plateSize.x, height, z: 200);
        box.Center = new(0, 0, -1);
    }

    /// <summary>Gives how far each food of the top row lies above the previous food.</summary>
    protected virtual IEnumerable<float> Arch(int count, float height) => Curve(count, 0.08f * height, factor: 1.5f);

    /// <summary>Gives how far each food of the bottom row lies below the previous food.</summary>
    protected virtual IEnumerable<float> Dip(int count, float height) => Curve(count, 0.15f * height, factor: 1 / 1.5f);

    /// <summary>
    /// Returns the difference in height from each food of a row to the next food. The row rises up to its middle and then falls. For
    /// example, five foods with a step of 1 and a factor of 2 give the differences 2, 4, -4 and -2. An even row ends higher than it begins:
    /// six foods give 2, 4, 0, -2 and -1.
    /// </summary>
    private static IEnumerable<float> Curve(int count, float step, float factor)
    {
        var middle = (count + 1) / 2;
        for (var i = 2; i <= count; i++)
        {
            if (i <= middle)
            {
                step *= factor;
                yield return step;
            }
            else if (i > middle + 1)
            {
                step /= factor;
                yield return -step;
            }
            else
            {
                // The two middle foods of an even row have the same height.
                var isEven = count % 2 == 0;
                yield return isEven ? 0 : -step;
            }
        }
    }

    /// <summary>Places the foods, and returns how high they reach above the middle of the plate.</summary>
    private float DoCompose(int count, float meshWidth)
    {
        if (count >= 6) return TwoRows(count);
        if (count >= 4) SpreadRow(count);
        else if (count >= 2) TouchingRow(count);
        else if (count == 1) SingleFood(meshWidth);

        // For a single row, this is the height of its middle, not of its upper edge.
        return SingleRowY;
    }

    /// <summary>
    /// A single food stands in the middle of the plate. The wider the food is, the higher it stands. If the group has further children,
    /// they stand there too.
    /// </summary>
    private void SingleFood(float meshWidth)
    {
        // Width contains the scale of the plate's parent, but a single food's y does not depend on that scale.
        var y = 0.3f * foodScale * meshWidth;
        foreach (var food in foods) food.LocalPosition = new(0, y, -1);
    }

    private void TouchingRow(int count)
    {
        var overflow = count * Width - plateWidth;
        var fits = overflow < 0;
        var step = fits ? Width : plateWidth / count;

        // If the foods do not fit, they overlap in a row that is as wide as the plate. On purpose, this row stands half the overflow
        // too far to the right.
        var start = fits ? -count * Width / 2 : -plateWidth / 2 + overflow / 2;
        for (var i = 0; i < count; i++) Place(i, start + step * (i + 0.5f), SingleRowY, Depth(i));
    }

    private void SpreadRow(int count)
    {
        var (step, start) = Spacing(count);
        for (var i = 0; i < count; i++) Place(i, start + i * step, SingleRowY, DepthsInOneRow[i]);
    }

    private float TwoRows(int count)
    {
        var topCount = count / 2;
        var bottomCount = count - topCount;
        var (step, start) = Spacing(bottomCount);

        // The bottom row begins 30 units lower than a single row would stand.
        var low = SingleRowY - 30;

        // The first children stand in the top row, so the bottom row begins with the child number topCount.
        Row(first: topCount, start, step, low, Dip(bottomCount, Height).Select(drop => -drop));

        // A top row with one food less stands over the gaps of the bottom row. A top row of the same length is only moved a little.
        var shift = topCount == bottomCount ? 0.1f * Width : step / 2;
        var lastY = Row(first: 0, start + shift, step, low + 0.55f * Height, Arch(topCount, Height));
        return lastY + Height / 2;
    }

    /// <summary>Places the foods of one row, and returns the height of the last food.</summary>
    private float Row(int first, float x, float step, float y, IEnumerable<float> rises)
    {
        foreach (var (i, rise) in rises.Prepend(0).Index())
        {
            y += rise;
            Place(first + i, x + i * step, y, Depth(first + i));
        }
        return y;
    }

    /// <summary>Shrinks the foods if they would stand too close together, and closes large gaps between them.</summary>
    private (float step, float start) Spacing(int count)
    {
        float Step() => (plateWidth - 2 * EdgeDistance * Width) / (count - 1);

        // Smaller foods need less room, so the step between them grows until it suffices. On a plate without a width it would never
        // suffice.
        var before = foodScale;
        while (plateWidth > 0 && Step() < LeastStep * Width) foodScale *= 0.9f;
        if (foodScale != before) Array.ForEach(foods, Shrink);
        var step = Step();

        // For foods without a width, every gap would be too large, and the loop below would never end.
        var isGapTooLarge = Width > 0 && step > LargestStep * Width;
        if (!isGapTooLarge) return (step, EdgeDistance * Width - plateWidth / 2);
        while (step > LargestStep * Width) step *= 0.95f;
        return (step, -(count - 1) * step / 2);
    }

    /// <summary>
    /// An earlier layout may have shrunk the food. With fewer foods it has room again, and new foods are as large as the others.
    /// </summary>
    private static void GiveBackScale(Transform food)
    {
        // A bounce has to end first. Otherwise its passing size would become the food's own.
        Tweens.Complete(food);
        food.LocalScale = food.Remembered<Scale>().Before(food.LocalScale);
    }

    private void Shrink(Transform food)
    {
        var own = food.LocalScale;
        food.ScaleFlat(foodScale);
        food.Remembered<Scale>().Replace(own, food.LocalScale);
    }

    private void Place(int index, float x, float y, float z) => foods.ElementAtOrDefault(index)?.LocalPosition = new(x, y, z);

    /// <summary>Each food stands in front of the previous food, at a distance that grows by 1 from food to food.</summary>
    private static float Depth(int index) => -(index + 1) * (index + 2) / 2f;

    private sealed class Scale : OwnVector;
}

/// <summary>
/// Arranges the foods in the same way, with flatter curves. The two halves of a curve may differ a little. For example, the first of three
/// foods in a top row stands a little higher than the last food.
/// </summary>
public sealed class XJ_Composition_TESTSCENE : XJ_Composition
{
    protected override IEnumerable<float> Arch(int count, float height)
    {
        var middle = (count + 1) / 2;
        var step = 0.075f * height;
        var factor = 1.5f;
        for (var i = 1; i < middle; i++)
        {
            step *= factor;
            factor *= 0.75f;
            yield return step;
        }

        // The two middle foods of an even row have the same height.
        var isEven = count % 2 == 0;
        if (isEven) yield return 0;
        else
        {
            // The row falls a little more steeply here than it has risen.
            step *= factor;
            yield return -step;
        }

        for (var i = middle + 1; i < count; i++)
        {
            step /= factor;
            // The factor goes on shrinking on this side too.
            factor *= 0.75f;
            yield return -step;
        }
    }

    protected override IEnumerable<float> Dip(int count, float height)
    {
        var middle = (count + 1) / 2;
        var step = 0.15f * height;
        var divisor = 1.5f;
        for (var i = 1; i < middle; i++)
        {
            step /= divisor;
            divisor *= 0.85f;
            yield return step;
        }

        var isEven = count % 2 == 0;
        yield return isEven ? 0 : -step;

        for (var i = middle + 1; i < count; i++)
        {
            step *= divisor;
            divisor /= 0.85f;
            yield return -step;
        }
    }
}

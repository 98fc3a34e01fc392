using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Fans foods out on one or two arcs above the group's origin, to the left and the right in turn.</summary>
public sealed class JW_SPA_FoodMaskCompose : InstantAction
{
    public OwnerVar FoodGroup = new();

    /// <summary>Has no effect.</summary>
    public ArrayVar<Vector3> vectorArray = new();
    public Var<SceneObject?> ComposeMask = new();
    public Var<int> Count = new();
    public Var<float> scale = 0f, distance = 0f, distanceSecond = 0f, localZPos = 0f;

    /// <summary>The steps along the two arcs, in degrees. Wide foods widen them for good.</summary>
    public Var<float> angle = 0f, angleSecond = 0f;
    public Var<float> minSizeToChangeAngle = 0f, angleDeltaChanger = 0f;

    /// <summary>The way from the mask's first child to its last, for others to read. The fan itself does not depend on the mask.</summary>
    public Vector2 maxScale;

    protected override void Work()
    {
        if (FoodGroup.Value?.Transform is not { } group) return;
        if (ComposeMask.Value?.Transform is { ChildCount: > 0 } mask)
            maxScale = mask.GetChild(mask.ChildCount - 1).Position - mask.GetChild(0).Position;
        var count = group.ChildCount;
        Count.Value = count;
        if (count == 0) return;

        // Narrow foods are shown a little larger.
        var isWide = Widen(group.GetChild(0));
        var size = isWide ? scale.Value : scale.Value * 1.15f;
        foreach (var (i, food) in group.Children.Index())
        {
            // The foods go to the two sides in turn.
            angle.Value = -angle.Value;
            angleSecond.Value = -angleSecond.Value;
            food.LocalPosition = PlaceOf(i, count);
            food.ScaleFlat(size);
            food.SceneObject.SetActive(true);
        }

        // The second angle keeps its sign: after an odd number of foods the next fan begins its second arc on the other side.
        angle.Value = MathF.Abs(angle.Value);
    }

    /// <summary>Widens the steps for a wide food, and tells whether it is one.</summary>
    private bool Widen(Transform food)
    {
        var excess = FoodShapes.getBounds<MeshRenderer>(food).Size.x - minSizeToChangeAngle.Value;
        if (excess <= 0) return false;
        var widening = angleDeltaChanger.Value == 0 ? 0 : excess / angleDeltaChanger.Value;
        angle.Value += widening * 0.95f;
        angleSecond.Value += widening * 0.9f;
        return true;
    }

    private Vector3 PlaceOf(int i, int count)
    {
        // A single arc has the radius of the second one and the steps of the first.
        if (count <= 5) return On(distanceSecond, angle.Value * Steps(i, count, 1.5f), i);

        // The first arc lies behind the second, and is narrower when it holds an even number of foods.
        var half = count / 2;
        var narrowing = half % 2 == 1 ? 1 : 1.4f;
        if (i < half) return On(distance, angle.Value * Steps(i, half, 1.65f) / narrowing, count - i);
        return On(distanceSecond, angleSecond.Value * Steps(i - half, count - half, 1.55f), -i);

        Vector3 On(Var<float> radius, float degrees, int layer) =>
            (Vector3)FoodShapes.RotateV2(Vector2.Up * radius.Value, degrees) + Vector3.Forward * (localZPos.Value + 8 * layer);
    }

    /// <summary>An odd row has a food in its middle; in an even one the inner pair stands closer together.</summary>
    private static float Steps(int i, int inRow, float innerPair)
    {
        if (inRow % 2 == 1) return (i + 1) / 2;
        return i < 2 ? 1 / innerPair : i / 2 + 1;
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Fans foods out on one or two arcs above the group's origin, to the left and the right in turn.</summary>
[AlsoNamed("FanOutFoods")]
public sealed class JW_SPA_FoodMaskCompose : InstantAction
{
    private const int MostOnOneArc = 5;

    /// <summary>The depth from one layer to the next layer behind it.</summary>
    private const float LayerDepth = 8;

    public OwnerVar FoodGroup = new();

    /// <summary>Has no effect.</summary>
    public ArrayVar<Vector3> vectorArray = new();
    public Var<SceneObject?> ComposeMask = new();
    public Var<int> Count = new();
    public Var<float> scale = 1f, distance = 900f, distanceSecond = 800f, localZPos = 0f;

    /// <summary>
    /// The steps along the two arcs, in degrees. If they are variables of the graph, wide foods widen them for all later layouts too, for
    /// old scenes.
    /// </summary>
    public Var<float> angle = 15f, angleSecond = 15f;
    public Var<float> minSizeToChangeAngle = 0f, angleDeltaChanger = 0f;

    /// <summary>The distances from the mask's first child to its last child. The layout stores them here but does not use them.</summary>
    public Vector2 maxScale;

    protected override void Work()
    {
        if (FoodGroup.Value?.Transform is not { } group) return;
        if (ComposeMask.Value?.Transform is { ChildCount: > 0 } mask)
            maxScale = mask.GetChild(mask.ChildCount - 1).Position - mask.GetChild(0).Position;
        Lay(group);

        // Of the graph's variables, only the first angle becomes positive again, for old scenes. The next second arc may therefore begin on
        // the other side.
        angle.Value = MathF.Abs(angle.Value);
        angle.PutBack();
        angleSecond.PutBack();
    }

    private void Lay(Transform group)
    {
        var count = group.ChildCount;
        Count.Value = count;

        // A bounce has to end first. Otherwise its passing size would count as the food's own.
        foreach (var food in group.Children) Tweens.Complete(food);
        var isWide = count > 0 && WidenSteps(group.GetChild(0));

        // Narrow foods are shown a little larger.
        var size = isWide ? scale.Value : scale.Value * 1.15f;
        foreach (var (i, food) in group.Children.Index())
        {
            // Changing the signs puts the foods on the left and on the right in turn.
            angle.Value = -angle.Value;
            angleSecond.Value = -angleSecond.Value;
            var place = PlaceOf(i, count);
            food.LocalPosition = new(place.x, place.y, localZPos.Value + LayerDepth * Layer(i, count));
            food.Remembered<Scale>().Replace(food.LocalScale.x, size);
            food.ScaleFlat(size);
            food.SceneObject.SetActive(true);
        }
    }

    /// <summary>Widens the steps if the food is wide. The result tells whether the food is wide.</summary>
    private bool WidenSteps(Transform food)
    {
        // The food may have been laid out before. It is measured at the scale that it had then.
        food.ScaleFlat(food.Remembered<Scale>().Before(food.LocalScale.x));
        var excess = FoodShapes.getBounds<MeshRenderer>(food).Size.x - minSizeToChangeAngle.Value;
        if (excess <= 0) return false;
        var widening = angleDeltaChanger.Value == 0 ? 0 : excess / angleDeltaChanger.Value;

        // The steps of the second arc widen a little less. If the second angle is still negative, they become narrower, for old scenes.
        angle.Value += widening * 0.95f;
        angleSecond.Value += widening * 0.9f;
        return true;
    }

    private Vector2 PlaceOf(int i, int count)
    {
        // A single arc has the radius of the second arc and the steps of the first, for old scenes.
        if (count <= MostOnOneArc) return On(distanceSecond, angle.Value * Steps(i, count, 1.5f));

        // If the first arc holds an even number of foods, its steps are narrower.
        var onFirst = count / 2;
        var narrowing = onFirst % 2 == 1 ? 1 : 1.4f;
        if (i < onFirst) return On(distance, angle.Value * Steps(i, onFirst, 1.65f) / narrowing);
        return On(distanceSecond, angleSecond.Value * Steps(i - onFirst, count - onFirst, 1.55f));

        static Vector2 On(Var<float> radius, float degrees) => FoodShapes.RotateV2(Vector2.Up * radius.Value, degrees);
    }

    /// <summary>Gives each food a layer of its own, so that overlapping foods do not mingle. Higher layers lie further back.</summary>
    private static int Layer(int i, int count)
    {
        // On a single arc, each food lies behind the previous food.
        if (count <= MostOnOneArc) return i;

        // On two arcs, each food lies in front of the previous food. A gap keeps the first arc well behind the second arc.
        var gap = i < count / 2 ? count : 0;
        return gap - i;
    }

    /// <summary>
    /// How many steps a food is away from the middle of its arc. The foods stand on the left and on the right in turn, so two foods in
    /// succession have the same distance. An odd number of foods has one food in the middle. Of an even number, the two inner foods stand
    /// closer to the middle: their step is divided by <paramref name="innerDivisor"/>.
    /// </summary>
    private static float Steps(int i, int onArc, float innerDivisor)
    {
        // The divisions by 2 drop the remainder, so that two foods in succession get the same whole number of steps.
        var isOdd = onArc % 2 == 1;
        if (isOdd) return (i + 1) / 2;
        return i < 2 ? 1 / innerDivisor : i / 2 + 1;
    }

    private sealed class Scale : OwnNumber;
}

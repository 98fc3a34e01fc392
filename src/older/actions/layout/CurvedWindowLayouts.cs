using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Lays foods out in arcs, if their world scale is 1. Foods with another scale have been laid out before, so nothing happens and
/// <see cref="resize"/> becomes false.
/// </summary>
public abstract class CurvedWindowLayout : ParityWindowLayout
{
    public Var<bool> resize = new();
    public Var<float> curveDelta = 0f;

    /// <summary>Has no effect.</summary>
    public Var<float> localZPos = 0f;

    protected sealed override void Lay(Transform group, FoodWindows windows, int count)
    {
        var isFirstLayout = count > 0 && group.GetChild(0).WorldScale == Vector3.One;
        resize.Value = isFirstLayout;
        if (!isFirstLayout) return;

        // In its wrapper, each food has the local scale 1, which FitScale needs. When the graph only wants to know the places, the foods
        // stay together where the wrapping has put them, for old scenes.
        foreach (var food in group.Children) Wrap(food);
        Arrange(group, windows);

        // In spite of its name, this method bends the rows into arcs.
        FoodShapes.curveChecker(curveDelta.Value, group);
    }

    protected abstract void Arrange(Transform group, FoodWindows windows);

    protected void PlaceWrappers(Transform group, FoodWindows windows, float spread)
    {
        var firstFood = group.GetChild(0).GetChild(0);
        var scale = windows.FitScale(firstFood);
        foreach (var (i, wrapper) in group.Children.Take(FoodWindows.Most).Index())
        {
            if (resetScale.Value) wrapper.GetChild(0).ScaleFlat(scale);
            PlaceOrSave(wrapper, Vector3.Scale(windows.PlaceOf(i), new(spread, spread, 1)), SaveVectorArray);
            var isPlaced = !SaveVectorArray.Bound;
            if (isPlaced) wrapper.LocalRotation = Quaternion.Identity;
        }
    }

    protected static void Unwrap(Transform group, Transform[] wrappers)
    {
        foreach (var wrapper in wrappers)
        {
            var food = wrapper.GetChild(0);
            food.SetParent(group);

            // A food that was hidden before the layout appears now.
            food.SceneObject.SetActive(true);
            EngineObject.DestroyNow(wrapper.SceneObject);
        }
    }

    /// <summary>Puts the group below its parent's pivot, and puts the centre of the group's collider above the group's pivot.</summary>
    protected static void Settle(Transform group, float drop, float colliderRise)
    {
        group.LocalPosition = Vector3.Down * drop;
        group.GetComponent<BoxCollider2D>()?.Offset = new(0, colliderRise);
    }

    private static void Wrap(Transform food)
    {
        var group = food.Parent;
        var wrapper = new SceneObject("Wrapper").Transform;
        food.SetParent(wrapper);
        food.LocalPosition = Vector3.Zero;
        wrapper.SetParent(group);
    }
}

/// <summary>
/// Makes arcs that have the same size in the world, whatever the scale of the group's parents. If a small group has nine or ten foods, the
/// group's grandparent is enlarged.
/// </summary>
public sealed class testFoodMaskComposeV3 : CurvedWindowLayout
{
    private const float SmallBelow = 0.6f, MiddleBelow = 0.9f, Enlargement = 1.4f;

    protected override void Arrange(Transform group, FoodWindows windows)
    {
        var parent = group.Parent;
        var isSmall = group.WorldScale.x < SmallBelow;
        var isMiddle = !isSmall && group.WorldScale.x < MiddleBelow;

        // Outside its parents and at scale 1, the group is laid out in world units.
        group.SetParent(null);
        group.LocalScale = Vector3.One;
        PlaceWrappers(group, windows, spread: 1);

        // The foods leave the group while the scales of the group and its grandparent change, so they keep their size.
        Transform[] wrappers = [.. group.Children];
        group.DetachChildren();
        var isEnlarged = isSmall && wrappers.Length >= 9;
        if (isEnlarged) parent?.Parent?.LocalScale *= Enlargement;
        group.SetParent(parent);
        group.LocalScale = Vector3.One;
        Unwrap(group, wrappers);

        // An enlarged group counts as a group of middle size.
        if (isMiddle || isEnlarged) Settle(group, drop: 70, colliderRise: 100);
        else if (isSmall) Settle(group, drop: 260, colliderRise: 145);
        else Settle(group, drop: 0, colliderRise: 180);
    }
}

/// <summary>Makes wider arcs than <see cref="testFoodMaskComposeV3"/>, and leaves the group upright.</summary>
public sealed class JW_SPA_FoodMaskCompose_V2 : CurvedWindowLayout
{
    protected override void Arrange(Transform group, FoodWindows windows)
    {
        PlaceWrappers(group, windows, spread: 1.1f);
        Unwrap(group, [.. group.Children]);
        group.LocalScale = Vector3.One;
        group.Rotation = Quaternion.Identity;
        Settle(group, drop: 0, colliderRise: 180);

        // The arcs get wider once more, but not higher.
        foreach (var food in group.Children) food.LocalPosition = Vector3.Scale(food.LocalPosition, new(1.15f, 1, 1));
    }
}

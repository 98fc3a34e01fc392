using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Puts a group's foods in the windows of a mask. The foods follow the outline of the place that the group is named after, such as a hill.
/// </summary>
[AlsoNamed("LineUpOnUnevenGround")]
public sealed class XJ_HELI_MakeFoodGroups : ParityWindowLayout
{
    protected override void Lay(Transform group, FoodWindows windows, int count)
    {
        if (group.FirstBelow() is not { } first) return;
        var scale = windows.FitScale(first);
        Transform[] foods = [.. group.Children.Take(FoodWindows.Most)];
        foreach (var food in foods) Prepare(food, resetScale.Value ? scale : null);

        // The bounds already include the scale, so it counts twice, for old scenes.
        var picture = first.FirstBelow(2)?.GetComponent<MeshRenderer>();
        var halfHeight = picture ? picture.Bounds.Size.y * picture.Transform.WorldScale.y / 2 : 0;

        var lifts = LiftsOf(group.SceneObject.Name);
        foreach (var (i, food) in foods.Index())
        {
            var lift = lifts[windows.ColumnOf(i)] + halfHeight;
            PlaceOrSave(food, windows.PlaceOf(i) + Vector3.Up * lift, SaveVectorArray);
        }

        if (makeBoxCollider.Value && picture) FitBox(group.SceneObject, windows, count, picture.Bounds.Size);
    }

    private void FitBox(SceneObject group, FoodWindows windows, int count, Vector3 food)
    {
        // The first window is that of the ordinary mask, even if the second belongs to the parity mask, for old scenes.
        var firstWindow = ComposeMask.Value!.Transform.GetChild(0);
        var secondWindow = windows[1];
        var pitch = MathF.Abs(secondWindow.Position.x - firstWindow.Position.x);
        group.GetOrAddComponent<BoxCollider>().Size = count switch
        {
            1 => new(food.x * 1.5f, food.y * 1.5f, 100),
            // Only 1 is subtracted here instead of the pitch, so the box is too wide, for old scenes.
            <= FoodWindows.InRow => new(pitch * count - 1 + food.x, food.y * 1.5f, 100),
            _ => new(pitch * ((count + 1) / 2 - 1) + food.x, MathF.Abs(windows.RowOffset) + food.y, 100),
        };
    }

    /// <summary>How far the foods in each of the five columns are lifted.</summary>
    private static float[] LiftsOf(string group) => group switch
    {
        "CaveFoodGroup" => [0, 5, 10, 12, 10],
        "HillFoodGroup" or "UFOFoodGroup" => [0, -10, -20, -10, 0],
        "BridgeFoodGroup" => [0, -5, -10, -5, 0],
        "BushFoodGroup" or "Palm2FoodGroup" or "Palm3FoodGroup" or "WhaleFoodGroup" => [0, 10, 15, 10, 0],
        "HillTreeFoodGroup" => [0, 10, -5, -15, -30],
        "CaveTreeFoodGroup" or "GreySharkFoodGroup" or "BlueSharkFoodGroup" => [0, 5, 10, 5, 0],
        _ => [0, 0, 0, 0, 0],
    };
}

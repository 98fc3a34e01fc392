using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stands a group's foods in the windows of a mask, along the curve of the thing that the group is named after.</summary>
public sealed class XJ_HELI_MakeFoodGroups : ParityWindowLayout
{
    protected override void Lay(Transform group, FoodWindows windows, int count)
    {
        if (group.FirstBelow() is not { } first) return;
        var scale = windows.FitScale(first);
        var lifts = LiftsOf(group.SceneObject.Name);
        var picture = first.FirstBelow(2)?.GetComponent<MeshRenderer>();
        foreach (var (i, food) in group.Children.Take(FoodWindows.Most).Index())
        {
            Prepare(food, resetScale.Value ? scale : null);

            // The picture belongs to the first food, which has its scale by now. That scale is in the bounds and counts once more.
            var halfHeight = picture ? picture.Bounds.Size.y * picture.Transform.WorldScale.y / 2 : 0;
            PlaceOrSave(food, windows.PlaceOf(i) + Vector3.Up * (lifts[windows.ColumnOf(i)] + halfHeight), SaveVectorArray);
        }

        if (makeBoxCollider.Value && picture) FitBox(group.SceneObject, windows, count, picture.Bounds.Size);
    }

    /// <summary>A group that is laid out again keeps its collider: a second one would leave the stale one to be found first.</summary>
    private void FitBox(SceneObject group, FoodWindows windows, int count, Vector3 food)
    {
        // With a parity mask the second window is that mask's, and the step includes the shift between the two masks.
        var pitch = windows[1].Position.x - ComposeMask.Value!.Transform.GetChild(0).Position.x;
        group.GetOrAddComponent<BoxCollider>().Size = count switch
        {
            1 => new(food.x * 1.5f, food.y * 1.5f, 100),
            // A single row gets a box that is nearly a step wider than its foods.
            <= 5 => new(pitch * count - 1 + food.x, food.y * 1.5f, 100),
            _ => new(pitch * ((count + 1) / 2 - 1) + food.x, windows[9].Position.y - windows[0].Position.y + food.y, 100),
        };
    }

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

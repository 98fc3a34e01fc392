using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>The places in the camera's view where lorries park, and the places outside the view where they start.</summary>
public static class LorryGrid
{
    private const int TwoWayLevel = 3;

    /// <summary>
    /// Finds the place and the start of a lorry. Only the two-way level has lorries from the left. In all other levels,
    /// <paramref name="fromRight"/> has no effect, and the lorries come from the right.
    /// </summary>
    public static (Vector3 place, Vector3 start) Find(int level, int column, int row, bool fromRight)
    {
        if (SceneCamera.GetMainCamera() is not { } camera) return default;
        var centre = camera.Transform.Position;
        var halfWidth = camera.HalfView().x;
        var halfHeight = camera.Size;
        var columnNumber = column + 1;
        var rowNumber = row + 1;
        var (across, side) = Across(level, columnNumber, fromRight);
        var x = centre.x + across * halfWidth;
        // The first row lies a third of halfHeight below the centre, and each further row lies a sixth higher.
        var y = centre.y - halfHeight / 2 + halfHeight / 6 * rowNumber;
        // Each column of lorries stands 100 units in front of the column before.
        var place = new Vector3(x, y, -100 * columnNumber - 300);
        // The start lies outside the view, at a distance of halfHeight from its edge.
        return (place, place with { x = centre.x + side * (halfWidth + halfHeight) });
    }

    /// <summary>
    /// The place, as a share of half the view's width, and the side from which the lorry comes: -1 is the left side, and 1 is the right
    /// side.
    /// </summary>
    private static (float across, int side) Across(int level, int columnNumber, bool fromRight)
    {
        if (level != TwoWayLevel) return (0.8f * columnNumber - 1, 1);
        return fromRight ? (0.5f * columnNumber - 0.75f, 1) : (0.8f - 0.5f * columnNumber, -1);
    }
}

/// <summary>Finds where a lorry parks and where it starts. In level 3, the lorry comes from the left.</summary>
public sealed class LorrysPos : InstantAction
{
    public Var<int> Level = 0, IndexX = 0, IndexY = 0;
    public Var<Vector3> LorryPos = new(), StartLorryPos = new();

    protected override void Work() =>
        (LorryPos.Value, StartLorryPos.Value) = LorryGrid.Find(Level.Value, IndexX.Value, IndexY.Value, fromRight: false);
}

/// <summary>
/// Does the same as <see cref="LorrysPos"/>, but in level 3 the lorry comes from the right. The action never finishes, for old scenes.
/// </summary>
public sealed class LorrysPosRight : MachineAction
{
    public Var<int> LevelR = 0, IndexXR = 0, IndexYR = 0;
    public Var<Vector3> LorryPosR = new(), StartLorryPosR = new();

    public override void Enter() =>
        (LorryPosR.Value, StartLorryPosR.Value) = LorryGrid.Find(LevelR.Value, IndexXR.Value, IndexYR.Value, fromRight: true);
}

/// <summary>
/// Finds the points above and inside a lorry's loading space. In level 2 the loading space is on the right side of the lorry, and in all
/// other levels on the left side. The action does not finish, so its state can only be left by an event.
/// </summary>
public sealed class FoodMovingToKuzov : MachineAction
{
    public Var<SceneObject?> Lorry = new();
    public Var<Vector3> FoodPosUp = new(), FoodPosDown = new();

    /// <summary>The depth of <see cref="FoodPosDown"/>, and a depth that is 200 further back, for old scenes.</summary>
    public Var<float> DownPosZ = new(), ResPosZ = new();
    public Var<int> Level = 0;

    public override void Enter()
    {
        if (Lorry.Value?.Transform.Position is not { } at) return;
        var aside = Level.Value == 2 ? 100 : -100;
        FoodPosUp.Value = at + new Vector3(aside, 600, -800);
        FoodPosDown.Value = at + new Vector3(aside, 300, 100);
        DownPosZ.Value = at.z + 100;
        ResPosZ.Value = at.z + 300;
    }
}

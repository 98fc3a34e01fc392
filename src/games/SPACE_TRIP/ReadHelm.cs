using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Stores in every frame where the finger pulls the ship. Some children pull a planet to the ship instead. So while the finger is on the
/// ship, the last place counts.
/// </summary>
public sealed class ReadHelm : MachineAction
{
    private const float ShipRadius = 230;

    public Var<float> storeX = new(), storeY = new();
    public Var<bool> everyFrame = false;

    /// <summary>The ship stays near the world's origin.</summary>
    public static bool IsFingerOnShip => Finger.Point.Magnitude < ShipRadius;

    public override void Enter()
    {
        Update();
        if (!everyFrame.Value) Finish();
    }

    public override void Update()
    {
        if (IsFingerOnShip) return;
        storeX.Value = Finger.Point.x;
        storeY.Value = Finger.Point.y;
    }
}

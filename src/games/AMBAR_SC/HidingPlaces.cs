using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves a point towards a side and stores the new point. The side has one of the codes below. With any other code, nothing is stored.
/// </summary>
[AlsoNamed("ShiftPointToSide")]
public class QZ_AMBAR_SetDeltaPosToMove : InstantAction
{
    /// <summary>Without a value, it is the place of the machine's own object.</summary>
    public Var<Vector3> finishPos = new();
    public Var<float> dX = 70f, dY = 185f;
    public Var<string> sideToLook = "";
    public Var<Vector3> storeNewFinishPos = new();

    protected override void Work()
    {
        if (WayTo(sideToLook.Value) is not { } way) return;
        var from = finishPos.Bound ? finishPos.Value : Owner.Transform.Position;
        storeNewFinishPos.Value = from + Vector3.Scale(way, new(dX.Value, dY.Value));
    }

    private static Vector3? WayTo(string side) => side switch
    {
        "RS" => new(1, 0),
        "LS" => new(-1, 0),
        "TS" => new(0, 1),
        "BS" => new(0, -1),
        "TR" => new(1, 1),
        "TL" => new(-1, 1),
        "BR" => new(1, -1),
        "BL" => new(-1, -1),
        _ => null,
    };
}

/// <summary>Puts this object just behind the object that hides it.</summary>
[AlsoNamed("HiddenBehind")]
public sealed class QZ_AMBAR_GetAppropriateHideObject : Script
{
    public SceneObject? appropriateHideObject;
    public int zDistance = 5;

    protected override void OnWake()
    {
        if (appropriateHideObject)
            Transform.Position = Transform.Position with { z = appropriateHideObject.Transform.Position.z + zDistance };
    }
}

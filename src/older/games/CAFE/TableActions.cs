using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Puts a small table to the left of a character's mouth, and tilts the thing that stands on the table.</summary>
public sealed class XJ_RC_SetTablePosition : InstantAction
{
    private const float Depth = -2000;

    public OwnerVar TableGO = new();

    protected override void Work()
    {
        if (TableGO.Value?.Transform is not { Parent: { } control } table) return;
        // The names are Russian: "rot" is a mouth, and "golova" is a head.
        if (control.GetChildByName("ROT_CONTROL")?.Transform is not { } mouth) return;
        var head = control.GetChildByName("GOLOVA");
        var lips = mouth.FirstBelow().GetChildByName("ROT_1");
        var widths = Width(head) + Width(lips);
        // The scale of the character's holder counts twice on purpose: the holder also scales this position, because the table is its
        // descendant. A character may also stand without a holder.
        var holderScale = control.Parent?.Parent?.LocalScale.x ?? 1;
        var left = -holderScale * widths / 2;
        table.LocalPosition = new(left, mouth.LocalPosition.y, Depth);
        table.FirstBelow()?.LocalRotation = Quaternion.Euler(0, 0, Rng.Range(10f, 25f));
    }

    private static float Width(SceneObject? part) => part?.GetComponent<MeshFilter>()?.SharedMesh?.Bounds.Size.x ?? 0;
}

/// <summary>
/// Stores the depth for the next thing on a stack. It is the depth of the last child plus addingFloat, or 400 for an empty stack.
/// </summary>
public sealed class XJ_RC_CalculateZ : InstantAction
{
    private const float FirstDepth = 400;

    public OwnerVar sceneObject = new();
    public Var<float> addingFloat = 0f, newZ = new();

    protected override void Work()
    {
        var last = sceneObject.Value?.Transform.Children.LastOrDefault();
        newZ.Value = last ? last.Position.z + addingFloat.Value : FirstDepth;
    }
}

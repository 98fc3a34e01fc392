using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Moves one food from a buffer into each slot of an object, and scales the food down to fit the slot. Hidden slots stay empty.
/// </summary>
public sealed class JW_SPA_CountControlo : InstantAction
{
    private static readonly Vector3 InFrontOfSlot = new(0, 0, -10);

    public OwnerVar owner = new();
    public Var<SceneObject?> foodBuffer = new();

    /// <summary>Has no effect.</summary>
    public Var<int> count = 0;

    protected override void Work()
    {
        if (owner.Value is not { } holder || foodBuffer.Value is not { } buffer) return;
        foreach (var slot in holder.Transform.Children)
        {
            if (!slot.SceneObject.ActiveInHierarchy) continue;
            if (buffer.Transform.FirstBelow() is not { } food) return;
            food.SetParent(slot);
            food.LocalPosition = InFrontOfSlot;
            food.LocalScale = Vector3.One / 10;
            food.SceneObject.ActiveSelf = true;
        }
    }
}

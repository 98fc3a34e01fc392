using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Puts another object to the left of the owner, with a gap of <see cref="offsetX"/> between the colliders.</summary>
public sealed class XQ_AZB_AttachColliderToAnotherCollider : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<float> offsetX = new();
    public Var<SceneObject?> additionalColliderGO = new();

    protected override void Work()
    {
        if (sceneObject.Get<Collider2D>() is not { } own || additionalColliderGO.Value?.GetComponent<Collider2D>() is not { } other) return;
        var at = own.Transform.Position;
        other.Transform.Position = new(at.x - (own.Bounds.Size.x + other.Bounds.Size.x) / 2 - offsetX.Value, at.y, 0);
    }
}

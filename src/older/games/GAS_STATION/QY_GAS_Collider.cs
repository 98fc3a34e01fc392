using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Pipes;
using OldPipeSystem = JollyDishes.PipeSystem;

namespace Kelvo.ToolKit.Games;

/// <summary>A round target for taps. When a chain has activated the target, a tap on the target starts the next chain.</summary>
public sealed class QY_GAS_Collider : Script, IPipeTapTarget
{
    public SceneObject? activatePS;
    public bool active;

    public void ActivateCollider() => active = true;

    public void PipeActive()
    {
        if (active && activatePS && activatePS.GetComponent<JD4_PipeSystem>() is { } chain)
        {
            chain.activated = true;
            active = false;
        }
    }

    public bool RayCast(Vector3 screenPoint)
    {
        if (Camera.Main is not { } camera || GetComponent<CircleCollider2D>() is not { } circle) return false;
        if (Physics.Raycast2D(camera.ScreenRay(screenPoint), out var hit) && hit.Collider2D?.SceneObject == SceneObject) return true;
        // The ray misses the target if another object lies in front of it. So a tap near the middle counts even without the ray. The ray is
        // still needed, because a scaled circle can be larger than circle.Radius.
        return Vector2.Distance((Vector2)camera.ScreenToWorld(screenPoint), (Vector2)Transform.Position) < circle.Radius;
    }

    protected override void OnUpdate()
    {
        if (active && InputMT.GetMouseButtonDown() && RayCast(InputMT.mousePosition)) PipeActive();
    }
}

/// <summary>Switches on the older kind of chain, on the object whose state machine runs this action.</summary>
public sealed class QY_ActivePipeSystem : InstantAction
{
    protected override void Work()
    {
        // Both messages are misspelt on purpose.
        Log.Info("Start activatr PIPE!!!!!!!!!!!!!");
        Owner.GetComponent<OldPipeSystem>()?.Enabled = true;
        Log.Info("Finish activatr PIPE!!!!!!!!!!!!!");
    }
}

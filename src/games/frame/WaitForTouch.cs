using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>Waits for a press on the collider of an object or of anything below it, so that these need no machines of their own.</summary>
public sealed class WaitForTouch : MachineAction
{
    public OwnerVar among = new();

    /// <summary>A finger that slides onto it counts too.</summary>
    public bool held;
    public Var<SceneObject?> store = new();
    public string? touched;

    public override void Update()
    {
        var isTouching = held ? InputMT.GetMouseButton(0) : InputMT.GetMouseButtonDown(0);
        if (!isTouching || among.Value is not { } group) return;
        if (InputMT.Raycast(InputMT.mousePosition) is not { } hit || !hit.Transform.IsChildOf(group.Transform)) return;
        store.Value = hit;
        Send(touched);
        Finish();
    }
}

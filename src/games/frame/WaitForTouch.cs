using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Waits for a press on an object or on anything below it, and stores what was pressed. After a tap on a wrong thing, a second tap that
/// follows quickly does not count.
/// </summary>
public sealed class WaitForTouch : MachineAction
{
    public OwnerVar among = new();

    /// <summary>Also counts a finger that was pressed elsewhere and slides onto an object.</summary>
    public bool held;

    /// <summary>Goes on after a touch, so that the last touch is stored.</summary>
    public bool goesOn;
    public Var<SceneObject?> store = new();
    public string? touched;

    public override void Update()
    {
        var isTouching = held ? InputMT.GetMouseButton(0) : InputMT.GetMouseButtonDown(0);
        if (!isTouching || among.Value is not { } group) return;
        if (InputMT.Raycast(InputMT.mousePosition) is not { } hit || !hit.Transform.IsChildOf(group.Transform)) return;
        if (Answers.HasJustRefused(hit)) return;
        store.Value = hit;
        Send(touched);
        if (!goesOn) Finish();
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

public sealed class GetMouseButtonWithOnEnter : WJ_GetMouseButton;

/// <summary>Sends one event on each press and another on each release.</summary>
public class WJ_OnMouseButtonSpy : ButtonEvents
{
    public string? OnMouseButtonDown, OnMouseButtonUp;

    public override void Update()
    {
        SendIfHappened(isPress: true, OnMouseButtonDown);
        SendIfHappened(isPress: false, OnMouseButtonUp);
    }
}

public sealed class JD2_WJ_OnMouseButtonSpy : WJ_OnMouseButtonSpy;

public sealed class JD3_WJ_OnMouseButtonSpy : WJ_OnMouseButtonSpy;

/// <summary>
/// Branches on whether a touch may begin. No touch may begin while a button on the screen is held or while the parental gate is open.
/// </summary>
public sealed class QZ_CheckCountTouchInProcess : InstantAction
{
    public string? isTrue, isFalse;

    protected override void Work()
    {
        var isGateOpen = AppState.IfRunning is { IsShowParentalGate: true };
        var isBusy = isGateOpen || Search.All<ButtonWidget>().Any(button => button.IsTouched);
        Send(isBusy ? isFalse : isTrue);
    }
}

/// <summary>Broadcasts an event when a press lands anywhere but on the owner's 2D collider.</summary>
public sealed class ZX_MouseMTDownOnOtherObject : MachineAction
{
    public string? mouseDownEvent;

    public override void Update()
    {
        if (!InputMT.GetMouseButtonDown() || Camera.Main is not { } camera) return;
        var onOwner = Physics.Raycast2D(camera.ScreenRay(InputMT.mousePosition), out var hit) && hit.SceneObject == Owner;
        if (!onOwner) StateMachine.Broadcast(mouseDownEvent);
    }
}

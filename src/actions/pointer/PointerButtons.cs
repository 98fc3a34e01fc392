using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>A touch by a finger counts as the left button. The button None is never pressed.</summary>
public enum MouseButton { None = -1, Left, Right, Middle }

/// <summary>Stores in each frame whether a button is held.</summary>
public class WJ_GetMouseButton : MachineAction
{
    public MouseButton button;
    public Var<bool> storeResult = new();

    public override void Enter() => Update();
    public override void Update() => storeResult.Value = InputMT.GetMouseButton((int)button);
}

public sealed class GetMouseButtonWithOnEnter : WJ_GetMouseButton;

/// <summary>Waits for a button to change, anywhere on the screen.</summary>
public abstract class ButtonChange : MachineAction
{
    public MouseButton button;
    public string? sendEvent;
    public Var<bool> storeResult = new();

    /// <summary>When true, a press or release in the frame in which the state is entered does not count.</summary>
    public bool inUpdateOnly = true;

    protected abstract bool Happened { get; }

    public override void Enter()
    {
        if (!inUpdateOnly) Update();
    }

    public override void Update()
    {
        storeResult.Value = Happened;
        if (Happened) Send(sendEvent);
    }
}

/// <summary>Sends an event on a press anywhere.</summary>
public sealed class WJ_GetMouseButtonDown : ButtonChange
{
    protected override bool Happened => InputMT.GetMouseButtonDown((int)button);
}

/// <summary>Sends an event on a release anywhere.</summary>
public sealed class WJ_GetMouseButtonUp : ButtonChange
{
    protected override bool Happened => InputMT.GetMouseButtonUp((int)button);
}

/// <summary>Sends one event on each press and another on each release.</summary>
public class WJ_OnMouseButtonSpy : MachineAction
{
    public MouseButton button;
    public string? OnMouseButtonDown, OnMouseButtonUp;

    public override void Enter() => Update();

    public override void Update()
    {
        if (InputMT.GetMouseButtonDown((int)button)) Send(OnMouseButtonDown);
        if (InputMT.GetMouseButtonUp((int)button)) Send(OnMouseButtonUp);
    }
}

public sealed class JD2_WJ_OnMouseButtonSpy : WJ_OnMouseButtonSpy;

public sealed class JD3_WJ_OnMouseButtonSpy : WJ_OnMouseButtonSpy;

/// <summary>
/// Stores the pointer's place as a share of the screen. Without <see cref="normalize"/> the place is stored in pixels or, with
/// <see cref="ScreenToWorldPoint"/>, as a point of the world.
/// </summary>
public sealed class WJ_GetMouseXY : VariableRepeatAction
{
    public Var<float> storeResultX = new(), storeResultY = new();
    public bool normalize = true;
    public Var<bool> ScreenToWorldPoint = new();

    protected override void Work()
    {
        Vector2 place = InputMT.mousePosition;
        if (normalize) place = new(place.x / Screen.Width, place.y / Screen.Height);

        // The camera expects pixels, so ScreenToWorldPoint gives a useful result only when normalize is false.
        if (ScreenToWorldPoint.Value && Camera.Main is { } camera) place = camera.ScreenToWorld(place);
        storeResultX.Value = place.x;
        storeResultY.Value = place.y;
    }
}

/// <summary>
/// Branches on whether a touch may begin. No touch may begin while a button on the screen is held or while the parental gate is open.
/// </summary>
public sealed class QZ_CheckCountTouchInProcess : InstantAction
{
    public string? isTrue, isFalse;

    protected override void Work()
    {
        var isGateOpen = AppState.IfRunning is { IsShowParentalGate: true };
        var isBusy = isGateOpen || ButtonWidget.countTouchInProcess > 0;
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

using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>A finger and every button of the mouse also count as the left button. The button None is never pressed.</summary>
public enum MouseButton { None = -1, Left, Right, Middle }

/// <summary>Stores in each frame whether a button is held.</summary>
[AlsoNamed("WatchMouseButton")]
public class WJ_GetMouseButton : MachineAction
{
    public MouseButton button;
    public Var<bool> storeResult = new();

    public override void Enter() => Update();
    public override void Update() => storeResult.Value = InputMT.GetMouseButton((int)button);
}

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
[AlsoNamed("SendOnPress")]
public sealed class WJ_GetMouseButtonDown : ButtonChange
{
    protected override bool Happened => InputMT.GetMouseButtonDown((int)button);
}

/// <summary>Sends an event on a release anywhere.</summary>
[AlsoNamed("SendOnRelease")]
public sealed class WJ_GetMouseButtonUp : ButtonChange
{
    protected override bool Happened => InputMT.GetMouseButtonUp((int)button);
}

/// <summary>
/// Stores the pointer's place as a share of the screen. Without <see cref="normalize"/> the place is stored in pixels or, with
/// <see cref="ScreenToWorldPoint"/>, as a point of the world.
/// </summary>
[AlsoNamed("GetMousePosition")]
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

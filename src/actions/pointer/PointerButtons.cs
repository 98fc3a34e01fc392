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

/// <summary>The base of actions that send an event when a button is pressed or released, anywhere on the screen.</summary>
public abstract class ButtonEvents : MachineAction
{
    public MouseButton button;

    private bool isEntering;

    public override void Enter()
    {
        isEntering = true;
        Update();
        isEntering = false;
    }

    /// <summary>Whether the button was pressed, or else released, in this frame.</summary>
    protected bool Happened(bool isPress) =>
        isPress ? InputMT.GetMouseButtonDown((int)button) : InputMT.GetMouseButtonUp((int)button);

    protected void SendIfHappened(bool isPress, string? sendEvent)
    {
        if (!Machine || string.IsNullOrEmpty(sendEvent) || !Happened(isPress)) return;
        var frames = Machine.Remembered<SentFrames>();
        var change = (button, isPress);
        // The same press may have led to this state from one that waited for it. It must not count again here.
        if (isEntering && frames.GetValueOrDefault(change, -1) == Time.FrameCount) return;
        frames[change] = Time.FrameCount;
        Send(sendEvent);
    }

    /// <summary>The frames in which a machine last got an event for a press or a release.</summary>
    private sealed class SentFrames : Dictionary<(MouseButton button, bool isPress), int>;
}

/// <summary>Waits for one kind of change.</summary>
public abstract class ButtonChange(bool isPress) : ButtonEvents
{
    public string? sendEvent;
    public Var<bool> storeResult = new();

    /// <summary>When true, a press or release in the frame in which the state is entered does not count.</summary>
    public bool inUpdateOnly = true;

    public override void Enter()
    {
        if (!inUpdateOnly) base.Enter();
    }

    public override void Update()
    {
        storeResult.Value = Happened(isPress);
        SendIfHappened(isPress, sendEvent);
    }
}

/// <summary>Sends an event on a press anywhere.</summary>
[AlsoNamed("SendOnPress")]
public sealed class WJ_GetMouseButtonDown() : ButtonChange(isPress: true);

/// <summary>Sends an event on a release anywhere.</summary>
[AlsoNamed("SendOnRelease")]
public sealed class WJ_GetMouseButtonUp() : ButtonChange(isPress: false);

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

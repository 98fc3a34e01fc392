using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>The frame step: merges touches and mouse, finds the object under the pointer and tells it.</summary>
public sealed partial class InputMT
{
    private static bool tracking;
    private static int keptUntilFrame;
    private static int trackingId;
    private static SceneObject? prevHitObj, dragObj;

    /// <summary>What the pointer last went down on; it may be gone by now.</summary>
    public static SceneObject? LastPressed { get; private set; }

    /// <summary>No other finger takes the pointer from the present one in the next frame. A drag asks for it in every frame.</summary>
    public static void KeepFinger() => keptUntilFrame = Time.FrameCount + 1;

    private static void Refresh()
    {
        if (lastFrame == Time.FrameCount) return;
        lastFrame = Time.FrameCount;
        Input.TouchesActAsMouse = trackingMode == TrackingMode.Engine;
        var usesMouse = trackingMode == TrackingMode.Engine || MouseIsHeld();
        var (found, switched) = usesMouse ? ReadMouse() : ReadTouches();
        prevCountHeldButtons = countHeldButtons;
        countHeldButtons = CountHeldButtons();
        var keysChanged = ReadKeys();
        if (IsTouchOverUI()) return;
        var menu = Navigate(keysChanged);
        Tell(ObjectUnderPointer(found, menu), switched);
    }

    private static bool MouseIsHeld() => Input.MouseHeld(0) || Input.MouseHeld(1) || Input.MouseHeld(2);

    /// <summary>A mouse always has a place, and no finger takes the pointer from it.</summary>
    private static (bool found, bool switched) ReadMouse()
    {
        pointerPosition = Input.MousePosition;
        mouseButton0.Read(0);
        mouseButton1.Read(1);
        mouseButton2.Read(2);
        ForgetStylus();
        ForgetFinger();
        return (found: true, switched: false);
    }

    /// <summary>
    /// Found: the pointer has a place in this frame. Switched: another finger takes the pointer from one that is still down, whose press
    /// then ends without a click.
    /// </summary>
    private static (bool found, bool switched) ReadTouches()
    {
        int? next = null;
        var tracked = Tracked();
        var lifted = tracked is { Over: true };
        if (Input.TouchCount == 0) ForgetFinger();
        else if (!tracking) StartTracking();
        else next = NextFinger(lifted);

        // When a child drums, one finger lands in the frame in which another lifts. That is no switch, so the lifting finger still clicks.
        var switched = next != null && !lifted;
        var found = !switched && FollowFinger();
        // A finger that took over last frame and has already lifted counts as a tap.
        var tapped = next == null && !mouseButton0.held && tracked is { Phase: TouchPhase.Ended };
        // A finger that has lifted is no longer tracked here, so one that is tracked is down.
        var isDown = tracking && !switched;
        if (tapped || isDown) mouseButton0.Press();
        else
        {
            mouseButton0.Unpress();
            ForgetStylus();
        }
        mouseButton1.Unpress();
        mouseButton2.Unpress();
        // The old finger is released in this frame, the new one presses in the next.
        if (next is { } finger)
        {
            tracking = true;
            trackingId = finger;
        }
        return (found, switched);
    }

    private static void StartTracking()
    {
        int? began = null, down = null;
        for (var i = 0; i < Input.TouchCount; i++)
        {
            var touch = Input.GetTouch(i);
            if (touch.Phase == TouchPhase.Began) began = touch.Finger;
            else if (!touch.Over) down ??= touch.Finger;
        }
        var chosen = trackingMode == TrackingMode.Any ? down ?? began : began;
        if (chosen is not { } finger) return;
        tracking = true;
        trackingId = finger;
    }

    /// <summary>
    /// Finds the finger that lands in this frame and takes over the pointer. After a lift any finger may do so, else mode and condition
    /// decide; of several the last one is taken.
    /// </summary>
    private static int? NextFinger(bool lifted)
    {
        if (trackingMode == TrackingMode.Any) return null;
        if (!lifted && !MaySwitch()) return null;
        int? next = null;
        for (var i = 0; i < Input.TouchCount; i++)
        {
            var touch = Input.GetTouch(i);
            if (touch.Phase != TouchPhase.Began) continue;
            if (lifted || switchingCondition != SwitchingCondition.OnCollider || Raycast(touch.Position)) next = touch.Finger;
        }
        return next;
    }

    /// <summary>Another finger may take the pointer from one that is still down.</summary>
    private static bool MaySwitch()
    {
        if (trackingMode != TrackingMode.Last || Time.FrameCount <= keptUntilFrame) return false;
        return switchingCondition != SwitchingCondition.NotWhileDrag || !dragObj;
    }

    private static Touch? Tracked()
    {
        if (!tracking) return null;
        for (var i = 0; i < Input.TouchCount; i++)
        {
            var touch = Input.GetTouch(i);
            if (touch.Finger == trackingId) return touch;
        }
        return null;
    }

    /// <summary>Takes the pointer to the tracked finger, and forgets a finger that has lifted. The result is false without one.</summary>
    private static bool FollowFinger()
    {
        if (Tracked() is not { } touch) return false;
        pointerPosition = touch.Position;
        if (touch.Kind == TouchKind.Pen)
        {
            pointerPressure = touch.Pressure;
            pointerAltitude = touch.Altitude * Mathf.Deg2Rad;
            pointerAzimuth = touch.Azimuth * Mathf.Deg2Rad;
        }
        else ForgetStylus();
        if (touch.Over) ForgetFinger();
        return true;
    }

    private static SceneObject? ObjectUnderPointer(bool found, InputMTMenu? menu)
    {
        if (found)
        {
            var under = Raycast(pointerPosition);
            if (menu) menu.Selected = under;
            return under;
        }
        return menu ? menu.Selected : prevHitObj;
    }

    private static void Tell(SceneObject? under, bool switched)
    {
        // A destroyed object counts as none.
        if (!under) under = null;
        if (!prevHitObj) prevHitObj = null;
        if (under != prevHitObj)
        {
            TrySendMessage(prevHitObj, "OnMouseExitMT");
            TrySendMessage(under, "OnMouseEnterMT");
            TellBus(prevHitObj, under);
        }
        TrySendMessage(under, "OnMouseOverMT");
        if (under && _GetMouseButtonDown())
        {
            dragObj = under;
            LastPressed = under;
            TrySendMessage(dragObj, "OnMouseDownMT");
        }
        prevHitObj = under;
        if (!dragObj) dragObj = null;
        else if (!_GetMouseButtonUp() && _GetMouseButton()) TrySendMessage(dragObj, "OnMouseDragMT");
        else
        {
            // A receiver may load a scene or query the pointer, so the press is ended before any message is sent.
            var pressed = dragObj;
            dragObj = null;
            // An object that was hidden while the finger rested on it gets no click.
            if (pressed == under && pressed.ActiveInHierarchy && !switched && !IsBrokenOff())
                TrySendMessage(pressed, "OnMouseUpAsButtonMT");
            TrySendMessage(pressed, "OnMouseUpMT");
        }
    }

    /// <summary>The system has cancelled a touch, as it does when the window loses the focus. Such a press is no click.</summary>
    private static bool IsBrokenOff()
    {
        for (var i = 0; i < Input.TouchCount; i++)
            if (Input.GetTouch(i).Phase == TouchPhase.Cancelled) return true;
        return false;
    }

    /// <summary>An exception in a listener must not swallow the tap.</summary>
    private static void TellBus(SceneObject? from, SceneObject? to) =>
        Listeners.Raise(() => Messenger.Dispatch("OnHightlightChange", from, to));

    private static void ForgetFinger()
    {
        tracking = false;
        trackingId = -1;
    }

    private static void ForgetObjects()
    {
        prevHitObj = null;
        dragObj = null;
        LastPressed = null;
    }
}

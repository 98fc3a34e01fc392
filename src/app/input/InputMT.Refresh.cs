using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>Once per frame, a refresh reads the mouse and the touches, and sends messages to the object under the pointer.</summary>
public sealed partial class InputMT
{
    private static bool tracking;
    private static int keptUntilFrame;
    private static int trackingId;
    private static SceneObject? prevHitObj, dragObj;

    /// <summary>The object on which the pointer was pressed most recently. The object may be destroyed already.</summary>
    public static SceneObject? LastPressed { get; private set; }

    /// <summary>
    /// Until the end of the next frame, no new finger can take over the pointer from a finger that is still down. A drag calls this method
    /// in every frame.
    /// </summary>
    public static void KeepFinger() => keptUntilFrame = Time.FrameCount + 1;

    private static void Refresh()
    {
        if (lastFrame == Time.FrameCount) return;
        lastFrame = Time.FrameCount;
        Input.TouchesActAsMouse = trackingMode == TrackingMode.Engine;
        // Outside the mode Engine, the mouse counts only while one of its buttons is held. Afterwards, ReadTouches releases the buttons.
        var usesMouse = trackingMode == TrackingMode.Engine || MouseIsHeld();
        var (found, switched) = usesMouse ? ReadMouse() : ReadTouches();
        heldBeforeRefresh = heldAfterRefresh;
        heldAfterRefresh = CountHeldButtons();
        ReadDirectionKeys();

        // Objects get no messages while the pointer is over the interface. A pressed object is told of the release afterwards.
        if (IsTouchOverUI()) return;
        var menu = Navigate();
        Tell(ObjectUnderPointer(found, menu), switched);
    }

    private static bool MouseIsHeld() => Input.MouseHeld(0) || Input.MouseHeld(1) || Input.MouseHeld(2);

    /// <summary>The mouse always has a position, so the pointer is always found. The mouse never hands the pointer to a finger.</summary>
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
    /// In the result, <c>found</c> is true when the pointer has a position in this frame. <c>switched</c> is true when a new finger takes
    /// over the pointer while the old finger is still down. The press of the old finger then ends without a click.
    /// </summary>
    private static (bool found, bool switched) ReadTouches()
    {
        mouseButton1.Unpress();
        mouseButton2.Unpress();
        var finger = Tracked();
        var lifted = finger is { Over: true };
        if (tracking && NextFinger(lifted) is { } next) return HandOver(next, lifted);

        if (Input.TouchCount == 0) ForgetFinger();
        else if (!tracking) StartTracking();
        var found = FollowFinger();
        if (lifted) ForgetFinger();

        // HandOver leaves the button up for one frame. If the new finger lifts in the next frame, the button is pressed in that frame all
        // the same, so that the short tap is not lost.
        var isShortTap = finger is { Phase: TouchPhase.Ended } && !mouseButton0.held;
        if (tracking || isShortTap) mouseButton0.Press();
        else ReleasePointer();
        return (found, switched: false);
    }

    /// <summary>
    /// Gives the pointer to another finger. The button is up for this frame, so that the press of the new finger counts as a new press.
    /// </summary>
    private static (bool found, bool switched) HandOver(int next, bool lifted)
    {
        // When a child drums with two fingers, one finger may land in the frame in which the other finger lifts. The lifted finger must
        // still click at the point where it lifted, so the pointer goes there, and this case does not count as a switch.
        if (lifted) FollowFinger();
        ReleasePointer();
        tracking = true;
        trackingId = next;
        return (found: lifted, switched: !lifted);
    }

    private static void ReleasePointer()
    {
        mouseButton0.Unpress();
        ForgetStylus();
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
        // Of several new fingers, the last counts. Of several fingers that were down already, the first counts. The mode Any prefers a
        // finger that was down already, and the other modes accept only a new finger.
        var chosen = trackingMode == TrackingMode.Any ? down ?? began : began;
        if (chosen is not { } finger) return;
        tracking = true;
        trackingId = finger;
    }

    /// <summary>
    /// Returns a finger that lands in this frame and takes over the pointer. When the old finger lifts, any new finger may take over. While
    /// the old finger is down, the tracking mode and the switching condition decide. Of several new fingers, the last finger takes over.
    /// </summary>
    private static int? NextFinger(bool lifted)
    {
        // In the mode Any, no finger takes over at once. StartTracking chooses a finger in the frame after the old finger has lifted.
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

    /// <summary>Returns whether a new finger may take over the pointer while the old finger is still down.</summary>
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

    /// <summary>Moves the pointer to the tracked finger. Returns false when no finger is tracked.</summary>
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
        // Without a position, the pointer stays on the object that it was on before.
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
        else if (_GetMouseButton()) TrySendMessage(dragObj, "OnMouseDragMT");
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

    /// <summary>Returns whether the system has cancelled a touch, for example because the window has lost the focus.</summary>
    public static bool IsBrokenOff()
    {
        for (var i = 0; i < Input.TouchCount; i++)
            if (Input.GetTouch(i).Phase == TouchPhase.Cancelled) return true;
        return false;
    }

    /// <summary>Notifies the listeners on the message bus. If a listener fails, the refresh still goes on and handles the tap.</summary>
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

using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>The frame step: merges touches and mouse, finds the object under the pointer and tells it.</summary>
public sealed partial class InputMT
{
    private static bool tracking;
    private static int tracking_id;
    private static SceneObject? prev_hit_obj, drag_obj;

    private static void Refresh()
    {
        if (last_frame == Time.FrameCount) return;
        last_frame = Time.FrameCount;
        Input.TouchesActAsMouse = trackingMode == TrackingMode.Engine;
        var (found, switched) = trackingMode == TrackingMode.Engine || MouseIsHeld() ? ReadMouse() : ReadTouches();
        _prev_count_held_buttons = _count_held_buttons;
        _count_held_buttons = CountHeldButtons();
        var keysChanged = ReadKeys();
        if (IsTouchOverUI()) return;
        var menu = Navigate(keysChanged);
        Tell(ObjectUnderPointer(found, menu), switched);
    }

    private static bool MouseIsHeld() => Input.MouseHeld(0) || Input.MouseHeld(1) || Input.MouseHeld(2);

    private static (bool found, bool switched) ReadMouse()
    {
        _mousePosition = Input.MousePosition;
        _mouseButton0.Read(0);
        _mouseButton1.Read(1);
        _mouseButton2.Read(2);
        ForgetStylus();
        ForgetFinger();
        return (true, false);
    }

    private static (bool found, bool switched) ReadTouches()
    {
        int? next = null;
        // Drumming fingers land in the very frame in which others lift: a finger that lifts by itself has clicked.
        var tracked = Tracked();
        var lifted = tracked is { Over: true };
        if (Input.TouchCount == 0) ForgetFinger();
        else if (!tracking) StartTracking();
        else next = NextFinger(lifted);

        var switched = next != null && !lifted;
        var found = !switched && FollowFinger();
        // One that took over a frame ago and is gone already has tapped all the same.
        var tapped = next == null && !_mouseButton0.held && tracked is { Phase: TouchPhase.Ended };
        if (tapped || tracking && !switched) _mouseButton0.Press();
        else
        {
            _mouseButton0.Unpress();
            ForgetStylus();
        }
        _mouseButton1.Unpress();
        _mouseButton2.Unpress();
        // The old finger is released in this frame, the new one presses in the next.
        if (next is { } finger) (tracking, tracking_id) = (true, finger);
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
        if ((trackingMode == TrackingMode.Any ? down ?? began : began) is { } finger) (tracking, tracking_id) = (true, finger);
    }

    /// <summary>One that lands now and takes over: after a lifted finger any, from a held one as mode and condition allow.</summary>
    private static int? NextFinger(bool lifted)
    {
        if (trackingMode == TrackingMode.Any) return null;
        if (!lifted && (trackingMode != TrackingMode.Last || switchingCondition == SwitchingCondition.NotWhileDrag && drag_obj)) return null;
        int? next = null;
        for (var i = 0; i < Input.TouchCount; i++)
        {
            var touch = Input.GetTouch(i);
            if (touch.Phase != TouchPhase.Began) continue;
            if (lifted || switchingCondition != SwitchingCondition.OnCollider || Raycast(touch.Position)) next = touch.Finger;
        }
        return next;
    }

    private static Touch? Tracked()
    {
        for (var i = 0; tracking && i < Input.TouchCount; i++)
            if (Input.GetTouch(i) is var touch && touch.Finger == tracking_id) return touch;
        return null;
    }

    private static bool FollowFinger()
    {
        if (Tracked() is not { } touch) return false;
        _mousePosition = touch.Position;
        if (touch.Kind == TouchKind.Pen)
            (_touchPressure, _touchAltitude, _touchAzimuth) = (touch.Pressure, touch.Altitude * Mathf.Deg2Rad, touch.Azimuth * Mathf.Deg2Rad);
        else ForgetStylus();
        if (touch.Over) ForgetFinger();
        return true;
    }

    private static SceneObject? ObjectUnderPointer(bool found, InputMTMenu? menu)
    {
        var under = trackingMode == TrackingMode.Engine || found ? Raycast(_mousePosition)
            : menu ? menu.Selected
            : prev_hit_obj;
        if (menu) menu.Selected = under;
        return under;
    }

    private static void Tell(SceneObject? under, bool switched)
    {
        if (!under) under = null;
        if (!prev_hit_obj) prev_hit_obj = null;
        if (under != prev_hit_obj)
        {
            TrySendMessage(prev_hit_obj, "OnMouseExitMT");
            TrySendMessage(under, "OnMouseEnterMT");
            TellBus(prev_hit_obj, under);
        }
        TrySendMessage(under, "OnMouseOverMT");
        if (under && _GetMouseButtonDown())
        {
            drag_obj = under;
            TrySendMessage(drag_obj, "OnMouseDownMT");
        }
        prev_hit_obj = under;
        if (!drag_obj) drag_obj = null;
        else if (!_GetMouseButtonUp() && _GetMouseButton()) TrySendMessage(drag_obj, "OnMouseDragMT");
        else
        {
            // A receiver may load a scene or ask for the pointer again: the press is over before anyone hears of it.
            var pressed = drag_obj;
            drag_obj = null;
            // What was hidden under a resting finger is not clicked by it.
            if (pressed == under && pressed.ActiveInHierarchy && !switched && !IsBrokenOff()) TrySendMessage(pressed, "OnMouseUpAsButtonMT");
            TrySendMessage(pressed, "OnMouseUpMT");
        }
    }

    /// <summary>Whoever loses the window in the middle of a press has not chosen anything.</summary>
    private static bool IsBrokenOff()
    {
        for (var i = 0; i < Input.TouchCount; i++)
            if (Input.GetTouch(i).Phase == TouchPhase.Cancelled) return true;
        return false;
    }

    /// <summary>A listener that fails must not cost the child the tap.</summary>
    private static void TellBus(SceneObject? from, SceneObject? to) =>
        Listeners.Raise(() => Messenger.Dispatch("OnHightlightChange", from, to));

    private static void ForgetFinger() => (tracking, tracking_id) = (false, -1);
    private static void ForgetObjects() => (prev_hit_obj, drag_obj) = (null, null);
}

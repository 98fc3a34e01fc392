using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.App;

/// <summary>Once per frame, a refresh reads the mouse and the touches, and sends messages to the object under the pointer.</summary>
public sealed partial class InputMT
{
    /// <summary>A finger counts as moving once it has moved by this share of the screen's height.</summary>
    private const float NoticeableMove = 0.02f;

    /// <summary>A finger that has not moved noticeably for this many frames is resting. It may tremble.</summary>
    private const int FramesUntilRest = 45;

    private static readonly FingerTracker fingers = new(MayTakeOver);
    private static int keptUntilFrame;

    /// <summary>The frame in which the pointer last moved noticeably. It is null until the pointer has done so since its press.</summary>
    private static int? movedInFrame;

    /// <summary>The place to which the pointer moved then. Before its first noticeable move, this is where it was pressed.</summary>
    private static Vector3 movedTo;
    private static SceneObject? prevHitObj, dragObj;
    private static PointerStep latestStep;

    /// <summary>
    /// When the mouse is pressed while a finger holds the pointer, it counts as one more finger until its release. Otherwise the thing
    /// under the finger would leap to the mouse.
    /// </summary>
    private static bool isMouseFinger;

    /// <summary>The object on which the pointer was pressed most recently. The object may be destroyed already.</summary>
    public static SceneObject? LastPressed { get; private set; }

    /// <summary>
    /// Whether the latest press has ended without a lifted finger: another finger has taken over, the system has cancelled a touch, or the
    /// window has lost the focus. It is false again from the next press on.
    /// </summary>
    internal static bool IsBrokenOff { get; private set; }

    /// <summary>Whether the finger has moved lately. A hand that only rests on the screen does not move.</summary>
    internal static bool IsMoving => Time.FrameCount <= movedInFrame + FramesUntilRest;

    /// <summary>
    /// Until the end of the next frame, no new finger can take over the pointer from a finger that is still down and has moved.
    /// </summary>
    internal static void KeepFinger()
    {
        if (movedInFrame != null) keptUntilFrame = Time.FrameCount + 1;
    }

    /// <summary>
    /// Ends the highlight of the object that was touched last. Otherwise the object would keep its highlight until the next touch.
    /// </summary>
    public static void LeaveObject() => Tell(under: null, isPressed: false);

    private static void Refresh()
    {
        if (lastFrame == Time.FrameCount) return;
        lastFrame = Time.FrameCount;
        // A finger that has pressed the mouse must also release it, so the fingers that are down keep their role.
        if (Input.TouchCount == 0) Input.TouchesActAsMouse = trackingMode == TrackingMode.Engine;
        latestStep = FollowsMouse() ? ReadMouse() : ReadTouches();
        heldBeforeRefresh = heldAfterRefresh;
        heldAfterRefresh = CountHeldButtons();
        NoticeMove();
        if (_GetMouseButtonDown()) IsBrokenOff = false;
        if (_GetMouseButtonUp()) IsBrokenOff = HasEndedUnlifted();
        ReadDirectionKeys();

        // Objects get no messages while the pointer is over the interface. A pressed object is told of the release afterwards.
        if (IsTouchOverUI()) return;
        // This is read before Navigate, which may press the pointer for a menu. Such a menu tells its buttons of the press itself.
        var isPressed = _GetMouseButtonDown();
        var menu = Navigate();
        Tell(ObjectUnderPointer(latestStep, menu), isPressed);
    }

    private static void NoticeMove()
    {
        if (mouseButton0.down)
        {
            movedTo = pointerPosition;
            movedInFrame = null;
        }
        // A finger that has begun to move goes on with shorter moves while it colours a small spot.
        var noticeableMove = IsMoving ? NoticeableMove / 4 : NoticeableMove;
        if (Vector3.Distance(pointerPosition, movedTo) <= noticeableMove * Screen.Height) return;
        movedTo = pointerPosition;
        movedInFrame = Time.FrameCount;
    }

    private static bool FollowsMouse()
    {
        // In the mode Engine, the touches move the mouse.
        if (Input.TouchesActAsMouse) return true;
        // In the other modes, the mouse counts only while a button is held. The release counts too, because it can be at a new place.
        var isUsed = Input.MouseHeld() || Input.MouseReleased();
        isMouseFinger = isUsed && (isMouseFinger || fingers.IsTracking);
        return isUsed && !isMouseFinger;
    }

    private static PointerStep ReadMouse()
    {
        pointerPosition = Input.MousePosition;
        mouseButton0.Read(0);
        mouseButton1.Read(1);
        mouseButton2.Read(2);
        ForgetStylus();
        fingers.Forget();
        return PointerStep.Followed;
    }

    private static PointerStep ReadTouches()
    {
        mouseButton1.Unpress();
        mouseButton2.Unpress();
        var step = fingers.Next(Input.Touches, trackingMode, isPressed: mouseButton0.held);
        if (HasPosition(step)) MoveTo(fingers.Touch);
        if (step is PointerStep.Followed or PointerStep.Waited) mouseButton0.Press();
        else
        {
            mouseButton0.Unpress();
            ForgetStylus();
        }
        return step;
    }

    /// <summary>Returns whether the mouse or a finger tells where the pointer is in this frame.</summary>
    private static bool HasPosition(PointerStep step) => step is PointerStep.Followed or PointerStep.Lifted;

    /// <summary>Returns whether a new finger may take over the pointer while the old finger is still down.</summary>
    private static bool MayTakeOver(Touch landed)
    {
        if (Time.FrameCount <= keptUntilFrame) return false;
        // A hand can lie on the screen by accident, but a mouse is pressed on purpose.
        if (landed.Kind == TouchKind.Mouse) return true;
        return switchingCondition switch
        {
            SwitchingCondition.NotWhileDrag => !dragObj,
            SwitchingCondition.OnCollider => Raycast(landed.Position),
            _ => true,
        };
    }

    private static void MoveTo(Touch touch)
    {
        pointerPosition = touch.Position;
        ForgetStylus();
        if (touch.Kind != TouchKind.Pen) return;
        pointerPressure = touch.Pressure;
        pointerAltitude = touch.Altitude * Mathf.Deg2Rad;
        pointerAzimuth = touch.Azimuth * Mathf.Deg2Rad;
    }

    private static SceneObject? ObjectUnderPointer(PointerStep step, InputMTMenu? menu)
    {
        if (HasPosition(step))
        {
            var under = Raycast(pointerPosition);
            if (menu) menu.Selected = under;
            return under;
        }
        // Without a position, the pointer stays on the object that it was on before.
        return menu ? menu.Selected : prevHitObj;
    }

    private static void Tell(SceneObject? under, bool isPressed)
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
        if (under && isPressed)
        {
            dragObj = under;
            LastPressed = under;
            TrySendMessage(dragObj, "OnMouseDownMT");
        }
        prevHitObj = under;
        if (!dragObj) dragObj = null;
        else if (_GetMouseButton()) TrySendMessage(dragObj, "OnMouseDragMT");
        else EndPress(dragObj, under);
    }

    private static void EndPress(SceneObject pressed, SceneObject? under)
    {
        // A receiver may load a scene or query the pointer, so the press is ended before any message is sent.
        dragObj = null;
        if (IsClick(pressed, under)) TrySendMessage(pressed, "OnMouseUpAsButtonMT");
        TrySendMessage(pressed, "OnMouseUpMT");
    }

    private static bool IsClick(SceneObject pressed, SceneObject? under)
    {
        // When an ad takes the input, a held finger is gone without having lifted.
        var isGone = latestStep == PointerStep.None && !fingers.Touch.Over;
        // After a release over the interface, the object is told only when the pointer has left the interface.
        var isLate = !_GetMouseButtonUp();
        if (isGone || isLate || IsBrokenOff) return false;
        // An object that was hidden while the finger rested on it gets no click.
        return pressed == under && pressed.ActiveInHierarchy;
    }

    private static bool HasEndedUnlifted()
    {
        if (latestStep == PointerStep.HandedOver || Input.FocusLost) return true;
        for (var i = 0; i < Input.TouchCount; i++)
            if (Input.GetTouch(i).Phase == TouchPhase.Cancelled) return true;
        return false;
    }

    /// <summary>Notifies the listeners on the message bus. If a listener fails, the refresh still goes on and handles the tap.</summary>
    private static void TellBus(SceneObject? from, SceneObject? to) =>
        Listeners.Raise(() => Messenger.Dispatch("OnHightlightChange", from, to));

    private static void ForgetObjects()
    {
        prevHitObj = null;
        dragObj = null;
        LastPressed = null;
    }
}

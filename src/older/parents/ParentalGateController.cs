using System.Collections;
using Kelvo.Engine;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The gate for touch screens. Two fingers that move down pass the gate, and a tap rejects it.</summary>
public sealed class ParentalGateController : BaseParentalGateController
{
    public Camera? workCamera;

    /// <summary>The area where a tap with two fingers rejects the gate too. Null means the collider of this object.</summary>
    public BoxCollider? closeBtnBound;

    private readonly PanGesture recognizer = new() { Touches = 2, MinMoveCm = 0.5f };

    /// <summary>A tap may move so far that a quick swipe with one finger counts as a tap too, and rejects the gate.</summary>
    private readonly TapGesture recognizerTap = new() { Touches = 1, MaxSeconds = 0.7f, MaxMoveCm = 6 };
    private readonly TapGesture twoFingerTap = new() { Touches = 2, MaxSeconds = 0.7f, MaxMoveCm = 6 };
    private bool isMoving, hadMultiTouch, watches;
    private float startPosY, currentPosY;

    private Gesture[] Watched => [recognizer, recognizerTap, twoFingerTap];

    /// <summary>How many pixels the fingers must move down to pass the gate. Depends on the height of the screen, within limits.</summary>
    private static int MagnitudeMoving => Math.Clamp(Screen.Height / 30, 16, 32);

    protected override void OnStart()
    {
        if (!workCamera) workCamera = Camera.Main;
        if (!closeBtnBound) closeBtnBound = GetComponent<BoxCollider>();
        StartRoutine(AsyncInit());
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        if (!watches) return;
        foreach (var gesture in Watched) Gestures.Remove(gesture);
        Input.MultiTouch = hadMultiTouch;
        Gestures.Release();
    }

    private IEnumerator AsyncInit()
    {
        // The gestures begin in the next frame, so the touch that opened the gate doesn't count.
        yield return null;
        hadMultiTouch = Input.MultiTouch;
        Input.MultiTouch = true;
        watches = true;
        recognizer.Recognised += Follow;
        recognizer.Completed += End;
        recognizerTap.Recognised += _ => DoAction(false);
        twoFingerTap.Recognised += RejectOnCloseButton;
        // Until the gate closes, the gestures of the game behind it are off.
        Gestures.Hold();
        foreach (var gesture in Watched) Gestures.Add(gesture);
    }

    private void Follow(Gesture pan)
    {
        currentPosY = pan.Location.y;
        if (isMoving) return;
        isMoving = true;
        startPosY = currentPosY;
    }

    private void End(Gesture pan)
    {
        // The fingers rarely lift together, and the pan's location is then that of the last finger. So the way ends at the last movement.
        var passed = isMoving && pan.State != GestureState.Failed && startPosY - currentPosY > MagnitudeMoving;
        isMoving = false;
        if (passed) DoAction(true);
    }

    private void RejectOnCloseButton(Gesture tap)
    {
        if (workCamera && closeBtnBound && closeBtnBound.Bounds.IntersectRay(workCamera.ScreenRay(tap.Location))) DoAction(false);
    }
}

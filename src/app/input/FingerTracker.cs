using Kelvo.Engine;

namespace Kelvo.ToolKit.App;

/// <summary>What happens to the pointer in one frame.</summary>
public enum PointerStep
{
    /// <summary>Nothing moves the pointer, and its button is up.</summary>
    None,

    /// <summary>The pointer follows the mouse or a finger.</summary>
    Followed,

    /// <summary>The finger's touch is missing in this frame. The pointer stays pressed and waits for the finger.</summary>
    Waited,

    /// <summary>The finger has lifted, and the pointer is released there.</summary>
    Lifted,

    /// <summary>A new finger takes over while the old finger is still down. The old press ends without a click.</summary>
    HandedOver,
}

/// <summary>Remembers which finger moves the pointer, and decides when another finger takes over.</summary>
/// <param name="mayTakeOver">
/// Returns whether a new finger may take over while the old finger is still down. Only the mode <see cref="TrackingMode.Last"/> asks this.
/// </param>
public sealed class FingerTracker(Func<Touch, bool> mayTakeOver)
{
    private int? finger;

    /// <summary>Whether a finger moves the pointer, or waits to do so from the next frame on.</summary>
    public bool IsTracking => finger != null;

    /// <summary>The touch to which the pointer moved most recently.</summary>
    public Touch Touch { get; private set; }

    public void Forget()
    {
        finger = null;
        Touch = default;
    }

    /// <summary>Decides what the touches of a new frame do to the pointer.</summary>
    /// <param name="isPressed">Whether the pointer's button was down at the end of the frame before.</param>
    public PointerStep Next(Touch[] touches, TrackingMode mode, bool isPressed)
    {
        // The last touch is kept, because it tells whether the finger has lifted or has only vanished.
        if (touches.Length == 0) finger = null;
        if (finger == null) return Start(touches, mode, isPressed);

        var current = Find(touches, finger.Value);
        if (current is { Over: true } lifted) return Lift(lifted, touches, mode, isPressed);
        if (mode == TrackingMode.Last && LastLanded(touches, mayTakeOver) is { } next)
        {
            // The pointer is up for this frame, so that the new finger's press counts as a new press in the next frame.
            finger = next.Finger;
            return PointerStep.HandedOver;
        }
        if (current is not { } touch) return PointerStep.Waited;
        return Follow(touch);
    }

    private PointerStep Start(Touch[] touches, TrackingMode mode, bool isPressed)
    {
        // Only the mode Any accepts a finger that was down already, and even prefers it to a new finger.
        var resting = mode == TrackingMode.Any ? FirstResting(touches) : null;
        var chosen = resting ?? LastLanded(touches);
        if (chosen is not { } touch) return PointerStep.None;
        if (!isPressed) return Follow(touch);

        // The frame before was a short tap, see Lift. It is released in this frame, and the new finger presses in the next one.
        finger = touch.Finger;
        return PointerStep.None;
    }

    private PointerStep Follow(Touch touch)
    {
        finger = touch.Finger;
        Touch = touch;
        return PointerStep.Followed;
    }

    private PointerStep Lift(Touch lifted, Touch[] touches, TrackingMode mode, bool isPressed)
    {
        Touch = lifted;

        // When a child drums with two fingers, one finger may land in the frame in which the other finger lifts. The lifted finger still
        // clicks in this frame, and the new finger presses in the next frame. In the mode Any, Start chooses the new finger.
        var next = mode == TrackingMode.Any ? null : LastLanded(touches);
        finger = next?.Finger;
        if (next != null) return PointerStep.Lifted;

        // A finger that took over in the frame before has not pressed yet. If it lifts now, it presses in this frame all the same, so that
        // the short tap is not lost.
        var isShortTap = lifted.Phase == TouchPhase.Ended && !isPressed;
        return isShortTap ? PointerStep.Followed : PointerStep.Lifted;
    }

    private static Touch? Find(Touch[] touches, int finger)
    {
        foreach (var touch in touches)
            if (touch.Finger == finger) return touch;
        return null;
    }

    private static Touch? FirstResting(Touch[] touches)
    {
        foreach (var touch in touches)
            if (touch.Phase is TouchPhase.Moved or TouchPhase.Stationary) return touch;
        return null;
    }

    /// <summary>Returns the last of the fingers that land in this frame. With a condition, only the fingers that meet it count.</summary>
    private static Touch? LastLanded(Touch[] touches, Func<Touch, bool>? condition = null)
    {
        Touch? last = null;
        foreach (var touch in touches)
        {
            if (touch.Phase != TouchPhase.Began) continue;
            if (condition == null || condition(touch)) last = touch;
        }
        return last;
    }
}

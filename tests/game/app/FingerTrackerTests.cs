using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace JollyDish.Tests.App;

public sealed class FingerTrackerTests
{
    private const int FingerOnEmptyGround = 9;

    /// <summary>
    /// Each text is a frame: its touches, and then what the pointer does with which finger. "1+" lands, "1" rests, "1-" lifts, and "1x" is
    /// cancelled. Finger 9 lands on empty ground, where it may not take over from a finger that is down.
    /// </summary>
    [Theory]
    [InlineData(TrackingMode.First, "1+: Followed 1", "1 2+: Followed 1", "1- 2: Lifted 1", "2: None", "2 3+: Followed 3")]
    [InlineData(TrackingMode.Any, "1+: Followed 1", "1 2+: Followed 1", "1- 2 3+: Lifted 1", "2 3 4+: Followed 2")]
    [InlineData(TrackingMode.Last, "1+ 2+: Followed 2", "1 2 3+: HandedOver", "1 2 3: Followed 3", "1 2 3-: Lifted 3", "1 2: None")]
    [InlineData(TrackingMode.Last, "1+: Followed 1", "1 9+: Followed 1", "1- 9: Lifted 1", "9: None", ": None")]
    // Drumming fingers: one lands while the other lifts.
    [InlineData(TrackingMode.First, "1+: Followed 1", "1- 2+: Lifted 1", "2: Followed 2", "2- 9+: Lifted 2", "9: Followed 9")]
    // A finger that takes over for one frame only still presses, unless it is cancelled.
    [InlineData(TrackingMode.Last, "1+: Followed 1", "1 2+: HandedOver", "1 2-: Followed 2", "1: None")]
    [InlineData(TrackingMode.Last, "1+: Followed 1", "1 2+: HandedOver", "1 2-: Followed 2", "1 3+: None", "1 3: Followed 3")]
    [InlineData(TrackingMode.Last, "1+: Followed 1", "1 2+: HandedOver", "1 2x: Lifted 2", "1: None")]
    [InlineData(TrackingMode.Last, "1+: Followed 1", "1 2+: HandedOver", "1 2- 3+: Lifted 2", "1 3: Followed 3")]
    // A finger that is not reported for a while keeps the pointer, as long as there are other touches.
    [InlineData(TrackingMode.Last, "1+ 2+: Followed 2", "1: Waited", "1 2: Followed 2", ": None", "2: None")]
    public void One_finger_at_a_time_moves_the_pointer(TrackingMode mode, params string[] frames)
    {
        var tracker = new FingerTracker(mayTakeOver: touch => touch.Finger != FingerOnEmptyGround);
        var isPressed = false;
        foreach (var frame in frames)
        {
            var touches = frame[..frame.IndexOf(':')].Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(TouchOf).ToArray();
            var step = tracker.Next(touches, mode, isPressed);
            isPressed = step is PointerStep.Followed or PointerStep.Waited;
            var hasPosition = step is PointerStep.Followed or PointerStep.Lifted;
            var answer = hasPosition ? $"{step} {tracker.Touch.Finger}" : $"{step}";
            Assert.EndsWith(": " + answer, frame);
        }
    }

    private static Touch TouchOf(string text)
    {
        var phase = text[^1] switch
        {
            '+' => TouchPhase.Began,
            '-' => TouchPhase.Ended,
            'x' => TouchPhase.Cancelled,
            _ => TouchPhase.Stationary,
        };
        var finger = int.Parse(text.TrimEnd('+', '-', 'x'));
        return new(finger, Position: default, Delta: default, phase);
    }
}

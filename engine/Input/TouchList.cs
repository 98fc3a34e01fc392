namespace Kelvo.Engine;

/// <summary>
/// Touches in the order in which they began. Fingers get the lowest free number. In the frame in which a touch begins,
/// <see cref="InputState"/> neither moves nor ends it, so that the game can see the phase Began.
/// </summary>
internal sealed class TouchList
{
    /// <summary>The device id of the held mouse button.</summary>
    public const long MouseId = long.MinValue;

    private readonly List<(long device, Touch touch)> items = [];

    public int Count => items.Count;
    public bool AnyBegan => items.Exists(static i => i.touch.Phase == TouchPhase.Began);
    public Touch this[int index] => items[index].touch;

    public bool IsFirst(long device) => items.Count > 0 && items[0].device == device;

    /// <param name="pen">Holds the pressure and the angles of a pen. Its other values are not used.</param>
    public void Begin(long device, Vector2 at, TouchKind kind, Touch pen)
    {
        var isAlreadyDown = FindHeld(device) >= 0;
        if (isAlreadyDown) return;
        var finger = 0;
        while (items.Exists(i => i.touch.Finger == finger)) finger++;
        var touch = new Touch(finger, at, default, TouchPhase.Began, kind);
        items.Add((device, WithPen(touch, pen)));
    }

    public void Move(long device, Vector2 at, Touch pen)
    {
        var i = FindHeld(device);
        if (i < 0) return;
        var touch = items[i].touch;
        touch = touch with { Position = at, Delta = touch.Delta + at - touch.Position, Phase = TouchPhase.Moved };
        items[i] = (device, WithPen(touch, pen));
    }

    public void End(long device, Vector2 at)
    {
        var i = FindHeld(device);
        if (i < 0) return;
        var touch = items[i].touch;
        items[i] = (device, touch with { Position = at, Delta = touch.Delta + at - touch.Position, Phase = TouchPhase.Ended });
    }

    public void Cancel(long device)
    {
        var i = FindHeld(device);
        if (i >= 0) items[i] = (device, items[i].touch with { Phase = TouchPhase.Cancelled });
    }

    public void CancelAll()
    {
        foreach (var (device, _) in items.ToArray()) Cancel(device);
    }

    public void NextFrame()
    {
        items.RemoveAll(static i => i.touch.Over);
        for (var i = 0; i < items.Count; i++)
            items[i] = (items[i].device, items[i].touch with { Phase = TouchPhase.Stationary, Delta = default });
    }

    public void Clear() => items.Clear();

    private static Touch WithPen(Touch touch, Touch pen)
    {
        if (touch.Kind != TouchKind.Pen) return touch;
        return touch with { Pressure = pen.Pressure, Altitude = pen.Altitude, Azimuth = pen.Azimuth };
    }

    /// <summary>Returns the index of the device's touch that has not ended yet, or −1.</summary>
    private int FindHeld(long device) => items.FindIndex(i => i.device == device && !i.touch.Over);
}

namespace Kelvo.Engine;

/// <summary>
/// Cuts the movements of fingers and of a held mouse into equal steps, so that several frames can share them. Some systems report only one
/// long movement for the whole time since the last picture. In a single frame, a strip of pages could not follow it.
/// </summary>
internal static class LateDrags
{
    public static void Cut(Queue<InputEvent> events, int steps)
    {
        var held = InputState.Touches.HeldPlaces();
        for (var left = events.Count; left > 0; left--)
        {
            var e = events.Dequeue();
            var device = DeviceOf(e);
            var isMove = e.Kind is InputKind.MouseMove or InputKind.TouchMove;
            if (isMove && held.TryGetValue(device, out var from))
            {
                for (var step = 1; step < steps; step++)
                    events.Enqueue(e with { At = Vector2.Lerp(from, e.At, (float)step / steps) });
                held[device] = e.At;
            }
            events.Enqueue(e);
            if (e.Kind is InputKind.MouseDown or InputKind.TouchDown) held[device] = e.At;
            if (e.Kind is InputKind.MouseUp or InputKind.TouchUp or InputKind.TouchCancel) held.Remove(device);
        }
    }

    /// <summary>Returns the id that the event's mouse or finger has in the <see cref="TouchList"/>.</summary>
    private static long DeviceOf(InputEvent e) =>
        e.Kind is InputKind.MouseMove or InputKind.MouseDown or InputKind.MouseUp ? TouchList.MouseId : e.Id;
}

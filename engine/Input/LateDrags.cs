namespace Kelvo.Engine;

/// <summary>
/// Cuts the movements of a held mouse into equal steps, so that several frames can share them. Some systems report only one long movement
/// for the whole time since the last picture. In a single frame, a strip of pages could not follow it.
/// </summary>
internal static class LateDrags
{
    public static void Cut(Queue<InputEvent> events, int steps)
    {
        var isHeld = InputState.Buttons.AnyHeld;
        var from = InputState.Mouse;
        for (var left = events.Count; left > 0; left--)
        {
            var e = events.Dequeue();
            if (isHeld && e.Kind == InputKind.MouseMove)
                for (var step = 1; step < steps; step++)
                    events.Enqueue(e with { At = Vector2.Lerp(from, e.At, (float)step / steps) });
            events.Enqueue(e);
            if (e.Kind is InputKind.MouseMove or InputKind.MouseDown) from = e.At;
            if (e.Kind == InputKind.MouseDown) isHeld = true;
            if (e.Kind == InputKind.MouseUp) isHeld = false;
        }
    }
}

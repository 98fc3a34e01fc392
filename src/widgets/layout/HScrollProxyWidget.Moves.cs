using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

// How the strip moves by itself.
public sealed partial class HScrollProxyWidget
{
    /// <summary>
    /// Settling: the strip glides to an item after a drag. Items: the strip glides to an item for any other reason, such as a tap.
    /// Scrolling: the strip scrolls because of a long press on a side zone.
    /// </summary>
    private enum Motion { None, Settling, Items, Scrolling }

    private Motion motion;
    private Routine? move;

    /// <summary>
    /// Moves the strip by <paramref name="count"/> items. If <paramref name="moveType"/> is 0, the strip always ends on a whole item.
    /// Otherwise a strip that starts between two items also ends between two items.
    /// </summary>
    public void MoveItems(int count, float seconds, int moveType = 0)
    {
        if (motion != Motion.None || count == 0 || !IsActiveAndEnabled) return;
        var item = CurrentItem;
        var end = moveType != 0 ? X + ItemPitch * count : ItemPitch * (item + count);
        // Listeners must find the strip in motion, so the motion is set before they are called. A listener may also hide the strip, which
        // ends the motion at once.
        motion = Motion.Items;
        Tell(AMEvents.uiSPTapNavItem, item, count);
        if (motion == Motion.Items) Glide(Motion.Items, end, seconds, settings.moving.At);
    }

    private void Glide(Motion kind, float end, float seconds, Func<float, float> ease)
    {
        motion = kind;
        move = StartRoutine(Steps(end, seconds, ease));
    }

    private IEnumerator Steps(float end, float seconds, Func<float, float> ease)
    {
        var start = X;
        var way = end - X;
        float t = seconds > 0 ? 0 : 1;
        while (t < 1)
        {
            t = MathF.Min(1, t + Time.Smoothed / seconds);
            var next = start + way * ease(t);
            var isPastEnd = (next - end) * way > 0;
            if (isPastEnd)
            {
                // Some eases swing past the end and come back. The strip does not: it goes the rest of the way in two equal steps.
                var half = (end - X) / 2;
                X += half;
                yield return null;
                X += half;
                yield return null;
                break;
            }
            X = next;
            yield return null;
        }
        X = end;
        Finish();
    }

    /// <summary>
    /// Scrolls as long as a side zone is held. Listeners are called at the start, after each cycle and at the end. In the frame between two
    /// cycles, the strip stands still.
    /// </summary>
    private IEnumerator Scroll(int direction)
    {
        var cycle = MathF.Max(settings.moving.minTime, Time.FrameLength);
        // ItemPitch is in units already, but is converted from pixels to units again, for old scenes.
        var speed = Gestures.UnitsPerPixel.x * settings.scaleLongTapVelocity * ItemPitch * direction / cycle;
        Tell(AMEvents.uiSPLongTapNavItem, CurrentItem, direction);
        var t = 0f;
        while (isZoneHeld)
        {
            if (t < 1)
            {
                t += Time.Smoothed / cycle;
                X += speed * Time.Smoothed;
            }
            else
            {
                t = 0;
                Tell(AMEvents.uiSPLongTapNavItem, CurrentItem, direction);
            }
            yield return null;
        }
        var item = CurrentItem;
        Tell(AMEvents.uiSPLongTapNavItem, item, direction);
        // A listener may have hidden the strip, which ends the motion at once.
        if (motion != Motion.Scrolling) yield break;
        var seconds = settings.moving.minTime + settings.moving.stepTime;
        Glide(Motion.Items, ItemPitch * (item + direction), seconds, static t => Ease.OutQuad.At(t));
    }

    /// <summary>Ends the present motion, and leaves the strip where it stands.</summary>
    private void Finish()
    {
        var wasGliding = motion is Motion.Settling or Motion.Items;
        motion = Motion.None;
        move?.Stop();
        if (wasGliding && settings.sendMoveFinishedEvent) Listeners.Raise(static () => Messenger.Dispatch(AMEvents.uiSPMoveFinished));
    }

    private void Rest()
    {
        isZoneHeld = false;
        isDragged = false;
        Finish();
        X = CurrentItem * ItemPitch;
    }

    /// <summary>Listeners.Raise catches exceptions. An exception in a listener would otherwise leave the strip locked for ever.</summary>
    private static void Tell(string name, int item, int count) => Listeners.Raise(() => Messenger.Dispatch(name, item, count));
}

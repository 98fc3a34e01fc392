using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Small movements that bring an object back to where it was, even when a new movement starts before the old one has ended.
/// </summary>
public static class Wiggles
{
    /// <summary>The id of tweens that give an object a new size. The action <see cref="Glide"/> gives its tweens such ids too.</summary>
    internal static readonly object Resizing = PlaceKind.Scale;

    private static readonly object Turning = PlaceKind.Turn;

    /// <summary>An object that is being turned bounces instead, because a wobble would leave it askew.</summary>
    public static void Wobble(this Transform thing)
    {
        if (thing.GetComponent<Sway>() is { degrees: not 0 } || Tweens.Any(thing, Turning))
        {
            thing.Bounce();
            return;
        }
        thing.StopWiggling();
        Vector3? rest = null;
        var givesWay = false;
        Tweens.Run(0, 1, 0.6f, Tilt).With(Ease.Linear).For(thing).As(nameof(Wiggles));

        void Tilt(float share)
        {
            // A glide may have begun meanwhile. The wobble must not bring the old angles back after it.
            givesWay |= Tweens.Any(thing, Turning);
            if (givesWay) return;
            // Whoever starts a wobble may still turn the object in the same frame, so its angles are not read before.
            rest ??= thing.LocalEulerAngles;
            thing.LocalEulerAngles = rest.Value + new Vector3(0, 0, 12 * PlaceTweens.SwingAt(share, vibrations: 7));
        }
    }

    /// <summary>
    /// Does nothing while the object grows or shrinks to a new size. If the object is given a new size at once, the bounce goes on from
    /// that size.
    /// </summary>
    public static void Bounce(this Transform thing)
    {
        if (IsResizing(thing)) return;
        thing.StopWiggling();
        var stretched = StretchedObject.Of(thing.SceneObject);
        Tweens.Run(0, 1, 0.4f, Stretch).With(Ease.Linear).For(thing).As(nameof(Wiggles));

        void Stretch(float share)
        {
            var growth = 1 + 0.18f * PlaceTweens.SwingAt(share, vibrations: 5);
            stretched.Stretch(new(growth, growth, 1));
        }
    }

    /// <summary>A flight of the same object goes on.</summary>
    public static void StopWiggling(this Transform thing) => CompleteSoftly(thing, nameof(Wiggles), seconds: 0.1f);

    /// <summary>
    /// Gives an object that bounces, grows or shrinks the size that it will have afterwards. Call this before measuring it.
    /// </summary>
    public static void SettleSize(this Transform thing)
    {
        thing.StopWiggling();
        CompleteSoftly(thing, Resizing, seconds: 0.2f);
    }

    /// <summary>
    /// Does the same for the object and for everything above it. Call this before measuring the object in the world.
    /// </summary>
    public static void SettleWorldSize(this Transform thing)
    {
        for (var each = thing; each != null; each = each.Parent) each.SettleSize();
    }

    internal static bool IsWiggle(this Tween tween) => Equals(tween.Id, nameof(Wiggles));

    /// <summary>Ends the object's tweens with this id. The child sees no jump, even when drumming on the object.</summary>
    private static void CompleteSoftly(Transform thing, object id, float seconds)
    {
        foreach (var running in Tweens.Of(thing))
        {
            if (!Equals(running.Id, id)) continue;
            SoftChange.Begin(thing, seconds);
            running.Complete();
        }
    }

    private static bool IsResizing(Transform thing)
    {
        if (Tweens.Any(thing, Resizing)) return true;
        var playing = thing.GetComponent<Animation>()?.Where(state => state.Playing) ?? [];
        return playing.Any(state => state.Clip.Tracks.Exists(track => track is { Path: "self", Member: "scale" }));
    }
}

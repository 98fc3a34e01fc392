namespace Kelvo.Engine;

/// <summary>
/// Starts tweens of any value, finds and stops those on their way. Placement has its own in <see cref="PlaceTweens"/>, colour, size and
/// volume in <see cref="LookTweens"/>.
/// </summary>
public static class Tweens
{
    private static readonly List<Tween> Live = [];

    static Tweens() => Statics.OnReset(Live.Clear);

    public static Tween<T> To<T>(Func<T> get, Action<T> set, T end, float seconds) => new(get, set, end, seconds);

    /// <summary>A tween that ends when its target is destroyed.</summary>
    internal static Tween<T> On<T>(object target, Func<T> get, Action<T> set, T end, float seconds)
    {
        var tween = new Tween<T>(get, set, end, seconds);
        tween.For(target);
        return tween;
    }

    /// <summary>Runs from one number to another over time.</summary>
    public static Tween<float> Run(float from, float to, float seconds, Action<float> set) =>
        new Tween<float>(() => from, set, to, seconds);

    /// <summary>The tweens whose target or id is exactly this object, oldest first.</summary>
    public static Tween[] Of(object targetOrId) => [.. Live.Where(t => Is(t, targetOrId))];
    public static bool Any(object targetOrId) => Live.Exists(t => Is(t, targetOrId));

    /// <summary>The tweens stop where they are, without calling their callbacks.</summary>
    public static void Stop(object targetOrId)
    {
        foreach (var tween in Of(targetOrId)) tween.Stop();
    }

    public static void Complete(object targetOrId)
    {
        foreach (var tween in Of(targetOrId)) tween.Complete();
    }

    public static void StopAll() => Live.ForEach(static t => t.Stop());

    internal static void Start(Tween tween) => Live.Add(tween);

    internal static void Advance(float seconds)
    {
        var someLeave = false;
        // A tween may start others, which move from the next frame on, or cause a reset, which empties the list.
        var count = Live.Count;
        for (var i = 0; i < count && i < Live.Count; i++)
        {
            var tween = Live[i];
            try
            {
                if (!tween.Driven) tween.Advance(seconds);
            }
            catch (Exception e)
            {
                EngineConsole.Exception(e, tween.Target as EngineObject);
                tween.Stop();
            }
            someLeave |= tween.Done || tween.Driven;
        }
        if (someLeave) Live.RemoveAll(static t => t.Done || t.Driven);
    }

    private static bool Is(Tween tween, object key)
    {
        if (tween.Done || tween.Driven) return false;
        return ReferenceEquals(tween.Target, key) || tween.Id?.Equals(key) == true;
    }
}

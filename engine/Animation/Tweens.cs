namespace Kelvo.Engine;

/// <summary>
/// Starts tweens of any value, and finds and stops running tweens. There are ready-made tweens for transforms in <see cref="PlaceTweens"/>,
/// and for colours, sizes and volumes in <see cref="LookTweens"/>.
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

    /// <summary>Calls <paramref name="set"/> in each frame with a number that goes from one value to another.</summary>
    public static Tween<float> Run(float from, float to, float seconds, Action<float> set) =>
        new Tween<float>(() => from, set, to, seconds);

    /// <summary>The running tweens with this target or id, oldest first.</summary>
    public static Tween[] Of(object targetOrId) => [.. Live.Where(t => Matches(t, targetOrId))];
    public static bool Any(object targetOrId) => Live.Exists(t => Matches(t, targetOrId));

    /// <summary>Whether a tween with both this target and this id is running. The search makes no garbage.</summary>
    public static bool Any(object target, object id)
    {
        foreach (var tween in Live)
            if (Matches(tween, target) && Matches(tween, id)) return true;
        return false;
    }

    /// <summary>Leaves the values as they are and ends the tweens without callbacks.</summary>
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
        var needsCleanup = false;
        // Tweens that start during this loop move from the next frame on. A reset during this loop empties the list.
        var count = Live.Count;
        for (var i = 0; i < count && i < Live.Count; i++)
        {
            var tween = Live[i];
            try
            {
                // A driven tween is moved by its sequence, or by other code.
                if (!tween.Driven) tween.Advance(seconds);
            }
            catch (Exception e)
            {
                EngineConsole.Exception(e, tween.Target as EngineObject);
                tween.Stop();
            }
            needsCleanup |= tween.Done || tween.Driven;
        }
        if (needsCleanup) Live.RemoveAll(static t => t.Done || t.Driven);
    }

    private static bool Matches(Tween tween, object key)
    {
        if (tween.Done || tween.Driven) return false;
        return ReferenceEquals(tween.Target, key) || tween.Id?.Equals(key) == true;
    }
}

namespace Kelvo.Engine;

/// <summary>Advances everything that moves by itself, in each frame.</summary>
internal static class AnimationStep
{
    public static readonly Players<Animation> Clips = new(static (a, seconds) => a.Advance(seconds));
    public static readonly Players<Animator> Animators = new(static (a, seconds) => a.Evaluate(seconds));
    public static readonly Players<TimelineDirector> Timelines = new(static (t, seconds) => t.Advance(seconds));

    static AnimationStep() => Statics.OnReset(() =>
    {
        Clips.Clear();
        Animators.Clear();
        Timelines.Clear();
    });

    public static void Run(float seconds)
    {
        Clips.Advance(seconds);
        Animators.Advance(seconds);
        Timelines.Advance(seconds);
        Tweens.Advance(seconds);
    }

    /// <summary>
    /// Poses the objects whose clips have begun since <see cref="Run"/>. Otherwise a panel that grows in would first be drawn at its full
    /// size.
    /// </summary>
    public static void PoseNewClips() => Clips.VisitNew(static a => a.Sample());
}

/// <summary>The running components of one kind. Components may be added and removed while Advance goes through them.</summary>
internal sealed class Players<T>(Action<T, float> advance) where T : Component
{
    private readonly List<T?> items = [];
    private bool hasGaps;

    /// <summary>The players from this index on were added after the latest <see cref="Advance"/>.</summary>
    private int firstNew;

    public void Add(T player) => items.Add(player);

    public void Remove(T player)
    {
        var place = items.IndexOf(player);
        if (place < 0) return;
        items[place] = null;
        hasGaps = true;
    }

    public void Clear()
    {
        items.Clear();
        firstNew = 0;
    }

    public void VisitNew(Action<T> visit)
    {
        for (; firstNew < items.Count; firstNew++)
        {
            if (items[firstNew] is not { Steps: true } player) continue;
            try { visit(player); }
            catch (Exception e) { EngineConsole.Exception(e, player); }
        }
    }

    public void Advance(float seconds)
    {
        if (hasGaps) items.RemoveAll(static p => p == null);
        hasGaps = false;
        for (var i = 0; i < items.Count; i++)
        {
            // A component that is marked for destruction is still in the list, but it does not step any more.
            if (items[i] is not { Steps: true } player) continue;
            try { advance(player, seconds); }
            catch (Exception e) { EngineConsole.Exception(e, player); }
        }
        firstNew = items.Count;
    }
}

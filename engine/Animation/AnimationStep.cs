namespace Kelvo.Engine;

/// <summary>Advances all that is animated: clips and animators, then timelines, then tweens.</summary>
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
}

/// <summary>The running players of one kind. They may be added and removed while the list is iterated.</summary>
internal sealed class Players<T>(Action<T, float> advance) where T : Component
{
    private readonly List<T?> items = [];
    private bool holes;

    public void Add(T player) => items.Add(player);

    public void Remove(T player)
    {
        var place = items.IndexOf(player);
        if (place < 0) return;
        items[place] = null;
        holes = true;
    }

    public void Clear() => items.Clear();

    public void Advance(float seconds)
    {
        if (holes) items.RemoveAll(static p => p == null);
        holes = false;
        for (var i = 0; i < items.Count; i++)
        {
            if (items[i] is not { Steps: true } player) continue;
            try { advance(player, seconds); }
            catch (Exception e) { EngineConsole.Exception(e, player); }
        }
    }
}

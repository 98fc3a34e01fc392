namespace Kelvo.Engine;

/// <summary>Tweens one after the other or side by side; as a whole it is a tween too.</summary>
public sealed class Sequence : Tween
{
    private readonly List<(float at, Tween tween)> items = [];
    private float duration, lastStart, shown;

    public override float Duration => duration;

    /// <summary>The tween begins after all that is there.</summary>
    public Sequence Append(Tween tween) => Insert(duration, tween);

    /// <summary>The tween begins together with the one added last.</summary>
    public Sequence Join(Tween tween) => Insert(lastStart, tween);

    public Sequence Insert(float at, Tween tween)
    {
        tween.Driven = true;
        var place = items.Count;
        while (place > 0 && items[place - 1].at > at) place--;
        items.Insert(place, (at, tween));
        duration = MathF.Max(duration, at + tween.DurationWithDelay);
        lastStart = at;
        return this;
    }

    /// <summary>An empty stretch at the end.</summary>
    public Sequence Wait(float seconds)
    {
        duration += seconds;
        return this;
    }

    public Sequence Call(Action call) => Append(new Tween<float>(static () => 0, static _ => { }, 0, 0).Then(call));

    /// <summary>Moves only by <see cref="Tween.GoTo"/> and stays usable after its end.</summary>
    public Sequence ByHand()
    {
        Driven = true;
        return this;
    }

    private protected override void Pose(float seconds)
    {
        // On the way back, tweens that have not begun yet at this time return to their starts, the last one first.
        if (seconds < shown)
            for (var i = items.Count - 1; i >= 0; i--)
                if (items[i].at > seconds) items[i].tween.Follow(-1);
        shown = seconds;
        for (var i = 0; i < items.Count; i++)
            if (items[i].at <= seconds) items[i].tween.Follow(seconds - items[i].at);
    }
}

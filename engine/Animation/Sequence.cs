namespace Kelvo.Engine;

/// <summary>Plays several tweens one after the other or at the same time. The sequence is itself a tween.</summary>
public sealed class Sequence : Tween
{
    /// <summary>The tweens in the order in which they start. A tween starts when its delay is over.</summary>
    private readonly List<(float start, Tween tween)> items = [];
    private float duration, shownTime;

    /// <summary>The time in the sequence at which <see cref="Join"/> inserts the next tween.</summary>
    private float joinTime;

    public override float Duration => duration;

    /// <summary>The tween begins when everything before it has ended.</summary>
    public Sequence Append(Tween tween) => Insert(duration, tween);

    /// <summary>The tween begins together with the tween that was added before it.</summary>
    public Sequence Join(Tween tween) => Insert(joinTime, tween);

    public Sequence Insert(float at, Tween tween)
    {
        tween.Driven = true;
        var start = at + tween.Delay;
        var place = items.Count;
        while (place > 0 && items[place - 1].start > start) place--;
        items.Insert(place, (start, tween));
        duration = MathF.Max(duration, start + tween.TotalDuration);
        joinTime = at;
        return this;
    }

    /// <summary>Adds a pause at the end.</summary>
    public Sequence Wait(float seconds)
    {
        duration += seconds;
        return this;
    }

    public Sequence Call(Action call)
    {
        var emptyTween = new Tween<float>(static () => 0, static _ => { }, end: 0, seconds: 0);
        return Append(emptyTween.Then(call));
    }

    /// <summary>From now on only <see cref="Tween.GoTo"/> moves the sequence. It can also move it back.</summary>
    public Sequence ByHand()
    {
        Driven = true;
        return this;
    }

    private protected override void Pose(float seconds)
    {
        // When the sequence goes back, tweens that start after this time return to their start values, the last tween first.
        if (seconds < shownTime)
            for (var i = items.Count - 1; i >= 0; i--)
                if (items[i].start > seconds) items[i].tween.ReturnToStart();
        shownTime = seconds;
        for (var i = 0; i < items.Count; i++)
            if (items[i].start <= seconds) items[i].tween.Follow(seconds - items[i].start);
    }
}

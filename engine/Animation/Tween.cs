namespace Kelvo.Engine;

/// <summary>
/// Changes a value over time, as in <c>transform.MoveTo(place, 0.5f).With(Ease.OutBack).After(1).Then(Finish)</c>.
/// A tween runs in game time, on inactive objects too. When its target is destroyed, the tween stops without callbacks. A routine can wait
/// for a tween.
/// </summary>
public abstract class Tween : IKeepsWaiting
{
    private const float Epsilon = (float)Wrapping.Epsilon;
    private Action? done, looped, update;
    private float delay;

    /// <summary>The seconds since the end of the delay. During the delay the time is negative.</summary>
    private float time;
    private int loops = 1, currentLoop;
    private bool goesBack, begun, isInRealTime;

    private protected Tween() => Tweens.Start(this);

    /// <summary>
    /// The object that <see cref="For"/> has set. A tween made by <c>transform.MoveTo</c> has the Transform as its target, not the
    /// SceneObject.
    /// </summary>
    public object? Target { get; private set; }
    public object? Id { get; private set; }

    /// <summary>The seconds of one loop, without the delay.</summary>
    public abstract float Duration { get; }
    public float TotalDuration => loops < 0 ? float.PositiveInfinity : Duration * loops;

    /// <summary>The seconds since the end of the delay, or 0 during the delay.</summary>
    public float Elapsed => MathF.Max(0, time);
    public bool Done { get; private set; }

    /// <summary>True when the tween was stopped before its end. Its callbacks are not called, and no sequence moves it any more.</summary>
    internal bool Stopped { get; private set; }
    public bool Paused { get; private set; }

    /// <summary>True while the tween is neither over nor paused, also during the delay.</summary>
    public bool IsPlaying => !Done && !Paused;
    public bool KeepWaiting => !Done;

    /// <summary>True when a sequence or other code moves the tween. The frame loop then leaves the tween alone.</summary>
    internal bool Driven;
    internal float Delay => delay;
    private bool Orphaned => Target is EngineObject { Alive: false };

    public Tween For(object? target) { Target = target; return this; }
    public Tween As(object? id) { Id = id; return this; }

    /// <summary>Sets the seconds to wait before the tween begins.</summary>
    public Tween After(float seconds)
    {
        // The time begins at minus the delay. If After was called before, the earlier delay no longer counts.
        time += delay - seconds;
        delay = seconds;
        return this;
    }

    /// <summary>Runs the tween this many times, each time from the start. −1 means for ever, and 0 counts as 1.</summary>
    public Tween Repeat(int times = -1)
    {
        loops = times == 0 ? 1 : times;
        goesBack = false;
        return this;
    }

    /// <summary>Runs the tween this many times, alternately forwards and backwards. −1 means for ever, and 0 counts as 1.</summary>
    public Tween BackAndForth(int times = -1)
    {
        loops = times == 0 ? 1 : times;
        goesBack = true;
        return this;
    }

    /// <summary>A sequence ignores the ease. Set eases on the tweens in the sequence.</summary>
    public virtual Tween With(Ease ease) => this;
    public virtual Tween With(Curve ease) => this;

    /// <summary>Runs on while game time is slowed or stopped. In a sequence, this has no effect.</summary>
    public Tween InRealTime() { isInRealTime = true; return this; }

    /// <summary>Calls back when the tween is over.</summary>
    public Tween Then(Action call) { done += call; return this; }

    /// <summary>Calls back at the end of each loop.</summary>
    public Tween EachLoop(Action call) { looped += call; return this; }

    /// <summary>Calls back after each change of the value.</summary>
    public Tween EachFrame(Action call) { update += call; return this; }

    public void Pause() => Paused = true;

    /// <summary>Leaves the value as it is and ends the tween without callbacks.</summary>
    public void Stop()
    {
        if (Done) return;
        Stopped = true;
        Done = true;
    }

    /// <summary>Jumps to the end. An endless tween jumps to the end of its present loop.</summary>
    public void Complete()
    {
        if (Done) return;
        // The present loop becomes the last loop of an endless tween.
        if (loops < 0) loops = currentLoop + 1;
        GoTo(TotalDuration);
        End();
    }

    /// <summary>Shows the value at a time, counted from the end of the delay. EachLoop and Then are not called.</summary>
    public void GoTo(float seconds)
    {
        EnsureBegun();
        time = seconds;
        currentLoop = LoopAt(seconds);
        Show();
    }

    internal void Advance(float gameSeconds)
    {
        var seconds = isInRealTime ? Time.UnscaledDelta : gameSeconds;
        if (Orphaned) Stop();
        if (!IsPlaying) return;
        // While game time stands still, a new tween shows its start value, and all others wait.
        if (seconds == 0 && begun) return;
        time += seconds;
        if (time < -Epsilon) return;
        EnsureBegun();
        if (time >= TotalDuration - Epsilon) time = TotalDuration;
        var loopBefore = currentLoop;
        currentLoop = LoopAt(time);
        Show();
        CallEndedLoops(loopBefore);
        if (time >= TotalDuration && !Done) End();
    }

    /// <summary>Called by the sequence that contains this tween. The seconds count from the end of this tween's delay.</summary>
    internal void Follow(float seconds)
    {
        if (Orphaned)
        {
            Stop();
            return;
        }
        if (Stopped) return;
        var isOver = seconds >= TotalDuration - Epsilon;
        if (isOver && Done) return;
        // A sequence can also run backwards. A tween that had reached its end then plays again.
        Done = false;
        var loopBefore = currentLoop;
        GoTo(isOver ? TotalDuration : seconds);
        CallEndedLoops(loopBefore);
        if (isOver && !Stopped) End();
    }

    /// <summary>Shows the start value again, because the sequence has gone back to a time before this tween.</summary>
    internal void ReturnToStart()
    {
        if (Orphaned)
        {
            Stop();
            return;
        }
        if (Stopped) return;
        if (begun) GoTo(0);
        Done = false;
    }

    /// <summary>Reads the start value.</summary>
    private protected virtual void Begin() { }

    /// <summary>Shows the value at a time within one loop.</summary>
    private protected abstract void Pose(float seconds);

    /// <summary>Calls back for each loop that has ended since the loop with this number.</summary>
    private void CallEndedLoops(int loopBefore)
    {
        var ended = currentLoop - loopBefore;
        for (var i = 0; i < ended && !Done; i++) Call(looped);
    }

    private void End()
    {
        Done = true;
        // The end of the tween is also the end of its last loop.
        Call(looped);
        Call(done);
    }

    private void Call(Action? calls)
    {
        if (calls == null) return;
        try { calls(); }
        catch (Exception e) { EngineConsole.Exception(e, Target as EngineObject); }
    }

    private int LoopAt(float seconds)
    {
        // A tween without a duration is in its last loop at once. An endless tween without a duration completes one loop in each frame.
        if (Duration <= 0) return loops < 0 ? currentLoop + 1 : loops - 1;
        var at = (int)MathF.Floor((seconds + Epsilon) / Duration);
        return loops < 0 ? at : Math.Clamp(at, 0, loops - 1);
    }

    private void EnsureBegun()
    {
        if (begun) return;
        begun = true;
        Begin();
    }

    private void Show()
    {
        var within = Math.Clamp(time - currentLoop * Duration, 0, Duration);
        var isOnWayBack = goesBack && currentLoop % 2 == 1;
        Pose(isOnWayBack ? Duration - within : within);
        Call(update);
    }
}

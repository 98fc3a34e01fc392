namespace Kelvo.Engine;

/// <summary>
/// A movement on its way: <c>transform.MoveTo(place, 0.5f).With(Ease.OutBack).After(1).Then(Finish)</c>.
/// It runs in game time, on inactive objects too, and ends silently with its target. A routine can wait for it.
/// </summary>
public abstract class Tween : IKeepsWaiting
{
    private const float Epsilon = (float)Wrapping.Epsilon;
    private Action? done, looped, update;
    private float delay;

    /// <summary>The seconds since the delay was over; while it lasts they are negative.</summary>
    private float time;
    private int loops = 1, loop;
    private bool back, begun;

    private protected Tween() => Tweens.Start(this);

    /// <summary>The very object that was given to the call: a transform's tweens are not its object's.</summary>
    public object? Target { get; private set; }
    public object? Id { get; private set; }

    /// <summary>The seconds of one loop, without the delay.</summary>
    public abstract float Duration { get; }
    public float TotalDuration => loops < 0 ? float.PositiveInfinity : Duration * loops;

    /// <summary>The seconds since the delay was over.</summary>
    public float Elapsed => MathF.Max(0, time);
    public bool Done { get; private set; }
    public bool Paused { get; private set; }

    /// <summary>The tween is neither over nor paused; this is true during the delay too.</summary>
    public bool IsPlaying => !Done && !Paused;
    public bool KeepWaiting => !Done;

    /// <summary>A sequence or other code advances it, not the frame loop.</summary>
    internal bool Driven;
    internal float DurationWithDelay => delay + TotalDuration;
    private bool Orphaned => Target is EngineObject { Alive: false };

    public Tween For(object? target) { Target = target; return this; }
    public Tween As(object? id) { Id = id; return this; }

    /// <summary>Waits this long before it begins; a second call replaces the first delay.</summary>
    public Tween After(float seconds)
    {
        time += delay - seconds;
        delay = seconds;
        return this;
    }

    /// <summary>Runs so often, at least once, each time from the start; −1 for ever.</summary>
    public Tween Repeat(int times = -1)
    {
        loops = times == 0 ? 1 : times;
        back = false;
        return this;
    }

    /// <summary>Runs so often, at least once, to and fro by turns; −1 for ever.</summary>
    public Tween BackAndForth(int times = -1)
    {
        loops = times == 0 ? 1 : times;
        back = true;
        return this;
    }

    /// <summary>A sequence ignores this: only its tweens have eases.</summary>
    public virtual Tween With(Ease ease) => this;
    public virtual Tween With(Curve ease) => this;

    /// <summary>The call comes when the tween is over. Several calls add up, also while it runs.</summary>
    public Tween Then(Action call) { done += call; return this; }

    /// <summary>The call comes at the end of each loop.</summary>
    public Tween EachLoop(Action call) { looped += call; return this; }

    /// <summary>The call comes after each change of the value.</summary>
    public Tween EachFrame(Action call) { update += call; return this; }

    public void Pause() => Paused = true;
    public void Resume() => Paused = false;

    /// <summary>Stops where it is, without calling the callbacks.</summary>
    public void Stop() => Done = true;

    /// <summary>Jumps to the end; an endless tween ends with its present loop.</summary>
    public void Complete()
    {
        if (Done) return;
        if (loops < 0) loops = loop + 1;
        GoTo(TotalDuration);
        End();
    }

    /// <summary>Shows the value at a time after the delay, without calls for loops passed over.</summary>
    public void GoTo(float seconds)
    {
        EnsureBegun();
        time = seconds;
        loop = LoopAt(seconds);
        Show();
    }

    internal void Advance(float seconds)
    {
        if (Orphaned) Stop();
        if (!IsPlaying) return;
        // While time stands still, a tween only takes its first value.
        if (seconds == 0 && begun) return;
        time += seconds;
        if (time < -Epsilon) return;
        EnsureBegun();
        if (time >= TotalDuration - Epsilon) time = TotalDuration;
        var passed = LoopAt(time) - loop;
        loop += passed;
        Show();
        for (var i = 0; i < passed && !Done; i++) Call(looped);
        if (time >= TotalDuration && !Done) End();
    }

    /// <summary>A sequence moves it by this, forwards or backwards.</summary>
    internal void Follow(float seconds)
    {
        if (Orphaned) return;
        if (seconds < delay)
        {
            if (begun) GoTo(0);
            Done = false;
            return;
        }
        var over = seconds - delay >= TotalDuration - Epsilon;
        if (over && Done) return;
        Done = false;
        GoTo(over ? TotalDuration : seconds - delay);
        if (over) End();
    }

    /// <summary>Reads where the movement starts from.</summary>
    private protected virtual void Begin() { }

    /// <summary>Shows the state at a time within one loop.</summary>
    private protected abstract void Pose(float seconds);

    private void End()
    {
        Done = true;
        // The last loop ends with the tween; the end of each earlier one was told when it passed.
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
        // Without a duration, an endless tween passes a loop each time, and any other is in its last loop at once.
        if (Duration <= 0) return loops < 0 ? loop + 1 : loops - 1;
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
        var within = Math.Clamp(time - loop * Duration, 0, Duration);
        var isOnWayBack = back && loop % 2 == 1;
        Pose(isOnWayBack ? Duration - within : within);
        Call(update);
    }
}

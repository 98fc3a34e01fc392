namespace Kelvo.Engine;

/// <summary>Runs the states of an <see cref="AnimatorPlan"/>: one clip at a time, changed by triggers and by the end of clips.</summary>
public sealed class Animator : Component
{
    internal const string Layer = "Base Layer.";
    private const string ClipEnd = "end";

    private readonly HashSet<string> triggers = [];
    private readonly Dictionary<string, float> numbers = [];
    private AnimatorPlan? plan;
    private AnimatorState? state;
    private ClipRun? run;
    private string name = "";

    /// <summary>The time in the state as a share of its clip; it grows past 1 in loops.</summary>
    private double progress;

    /// <summary>The object itself has not been active yet, or was deactivated since.</summary>
    private bool wasHidden = true;

    [Authored]
    public AnimatorPlan? Plan
    {
        get => plan;
        set
        {
            plan = value;
            state = null;
            run = null;
        }
    }

    /// <summary>The speed of all states; a negative one runs backwards.</summary>
    [Authored] public float Speed { get; set; } = 1;

    // The value is stored and has no effect.
    [Authored] public bool ApplyRootMotion { get; set; }

    /// <summary>Tells how the present state goes on at its clip's end. Each state begins with Default, the clip's own mode.</summary>
    public WrapMode Wrap { get; set; }

    public AnimatorInfo Current
    {
        get
        {
            EnsureStarted();
            return new(name, state?.Clip, (float)progress);
        }
    }

    /// <summary>The state that the next frame will enter; null when no transition is due.</summary>
    public AnimatorInfo? Next
    {
        get
        {
            if (FindNext(out _) is not { } next) return null;
            return plan!.States.TryGetValue(next, out var found) ? new(next, found.Clip, 0) : null;
        }
    }

    /// <summary>The clips of the plan, each once.</summary>
    public Clip[] Clips => plan == null ? [] : [.. plan.States.Values.Select(s => s.Clip).OfType<Clip>().Distinct()];

    /// <summary>
    /// The hash that <see cref="AnimatorInfo.Hash"/> and <see cref="Play(int, float)"/> use, with or without "Base Layer.".
    /// </summary>
    public static int HashOf(string state)
    {
        var bareName = state.AsSpan();
        if (bareName.StartsWith(Layer)) bareName = bareName[Layer.Length..];
        // This is the FNV-1a hash, which is the same in every run.
        var hash = 2166136261u;
        foreach (var c in bareName) hash = (hash ^ c) * 16777619u;
        return (int)hash;
    }

    public bool HasState(int hash) => NameOf(hash) != null;
    public bool HasState(string state) => HasState(HashOf(state));

    /// <summary>Stays set until a state takes it.</summary>
    public void SetTrigger(string trigger) => triggers.Add(trigger);
    public void SetFloat(string parameter, float value) => numbers[parameter] = value;
    public float GetFloat(string parameter) => numbers.GetValueOrDefault(parameter);

    /// <summary>Enters a state at once, at a share of its clip. An unknown one is an exception.</summary>
    public void Play(string state, float normalizedTime = 0) => Play(HashOf(state), normalizedTime);

    public void Play(int hash, float normalizedTime = 0)
    {
        Enter(NameOf(hash) ?? throw new ArgumentException($"The animator of {SceneObject.Name} has no such state"));
        progress = normalizedTime;
        // The clip begins there, so the events before that place are not raised.
        if (run != null) run.Time = progress * run.Clip.Length;
    }

    /// <summary>Runs on and poses at once; 0 only poses.</summary>
    public void Evaluate(float seconds)
    {
        EnsureStarted();
        if (FindNext(out var cause) is { } next)
        {
            triggers.Remove(cause);
            Enter(next);
        }
        if (state == null) return;
        if (state.Time is { } parameter)
        {
            progress = GetFloat(parameter);
            if (run != null) Show(run, WrapMode.ClampForever);
            return;
        }
        if (run == null) return;
        if (run.Clip.Length > 0) progress += seconds * Speed * state.Speed / run.Clip.Length;
        var wrap = Wrap != WrapMode.Default ? Wrap : run.Clip.Wrap;
        if (wrap == WrapMode.Default) wrap = WrapMode.ClampForever;
        if (seconds == 0) Show(run, wrap);
        else run.MoveTo(progress * run.Clip.Length, wrap);
    }

    protected override void OnEnable()
    {
        AnimationStep.Animators.Add(this);
        if (wasHidden)
        {
            state = null;
            run = null;
        }
        wasHidden = false;
        EnsureStarted();
    }

    protected override void OnDisable()
    {
        AnimationStep.Animators.Remove(this);
        // A component that is still enabled here was hidden with its object.
        wasHidden = Enabled;
    }

    /// <summary>Poses without raising the clip's events.</summary>
    private void Show(ClipRun clip, WrapMode wrap)
    {
        clip.Time = progress * clip.Clip.Length;
        clip.Refresh();
        clip.Show(wrap);
    }

    private void EnsureStarted()
    {
        if (state == null && plan?.States.Count > 0) Enter(plan.Start ?? plan.States.Keys.First());
    }

    private void Enter(string next)
    {
        if (!plan!.States.TryGetValue(next, out var entered)) throw new ArgumentException($"{plan.Name} has no state \"{next}\"");
        Tell(state, static (b, a) => b.OnLeave(a));
        state = entered;
        name = next;
        progress = 0;
        Wrap = WrapMode.Default;
        run = entered.Clip is { } clip ? new(clip, SceneObject) : null;
        Tell(entered, static (b, a) => b.OnEnter(a));
    }

    private string? FindNext(out string trigger)
    {
        trigger = "";
        if (state == null) return null;
        foreach (var (cause, next) in state.On)
        {
            trigger = cause;
            var hasHappened = cause == ClipEnd ? IsClipOver() : triggers.Contains(cause);
            if (hasHappened) return next;
        }
        return null;
    }

    private bool IsClipOver()
    {
        if (run is not { Clip.Length: > 0 }) return true;
        var runsBackwards = Speed * state!.Speed < 0;
        return !runsBackwards && progress >= 1 - Wrapping.Epsilon;
    }

    private string? NameOf(int hash)
    {
        foreach (var candidate in plan?.States.Keys ?? Enumerable.Empty<string>())
            if (HashOf(candidate) == hash) return candidate;
        return null;
    }

    private void Tell(AnimatorState? target, Action<AnimatorBehaviour, Animator> call)
    {
        foreach (var behaviour in target?.Behaviours ?? [])
        {
            try { call(behaviour, this); }
            catch (Exception e) { EngineConsole.Exception(e, this); }
        }
    }
}

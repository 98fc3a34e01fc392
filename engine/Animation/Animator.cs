namespace Kelvo.Engine;

/// <summary>Runs the states of an <see cref="AnimatorPlan"/>: one clip at a time, changed by triggers and by the end of clips.</summary>
public sealed class Animator : Component
{
    /// <summary>Code may name a state with or without this prefix.</summary>
    internal const string Layer = "Base Layer.";

    /// <summary>In a plan, this trigger stands for the end of the state's clip. A clip that runs backwards never sets it off.</summary>
    private const string ClipEndTrigger = "end";

    private readonly HashSet<string> triggers = [];
    private readonly Dictionary<string, float> numbers = [];
    private AnimatorPlan? plan;
    private AnimatorState? state;
    private ClipRun? run;
    private string stateName = "";

    /// <summary>How much of the state's clip has played: 0 at its start, 1 at its end, and more than 1 when the clip loops.</summary>
    private double progress;
    private bool objectWasInactive = true;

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

    /// <summary>The speed of all states. A negative speed plays their clips backwards.</summary>
    public float Speed { get; set; } = 1;

    // Code and files may set this value, but it has no effect.
    public bool ApplyRootMotion { get; set; }

    /// <summary>
    /// What the present state does at the end of its clip. Entering a state sets Default, which means the mode of the clip.
    /// </summary>
    public WrapMode Wrap { get; set; }

    public AnimatorInfo Current
    {
        get
        {
            EnsureStarted();
            return new(stateName, state?.Clip, (float)progress, state?.Speed ?? 1);
        }
    }

    /// <summary>The state that the next frame will enter; null when no transition is due.</summary>
    public AnimatorInfo? Next
    {
        get
        {
            if (FindNext(out _) is not { } next) return null;
            return plan!.States.TryGetValue(next, out var found) ? new(next, found.Clip, 0, found.Speed) : null;
        }
    }

    /// <summary>The clips of the plan, each once.</summary>
    public Clip[] Clips => plan == null ? [] : [.. plan.States.Values.Select(s => s.Clip).OfType<Clip>().Distinct()];

    /// <summary>
    /// The number that <see cref="AnimatorInfo.Hash"/> gives and <see cref="Play(int, float)"/> takes for a state's name. The name has the
    /// same number with and without the prefix.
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

    /// <summary>The trigger stays set until it leads from one state to another.</summary>
    public void SetTrigger(string trigger) => triggers.Add(trigger);
    public void SetFloat(string parameter, float value) => numbers[parameter] = value;
    public float GetFloat(string parameter) => numbers.GetValueOrDefault(parameter);

    /// <summary>
    /// Enters a state at once, by its name with or without the prefix. Its clip begins at normalizedTime, from 0 (start) to 1 (end).
    /// </summary>
    public void Play(string state, float normalizedTime = 0) => Play(HashOf(state), normalizedTime);

    public void Play(int hash, float normalizedTime = 0)
    {
        Enter(NameOf(hash) ?? throw new ArgumentException($"The animator of {SceneObject.Name} has no such state"));
        progress = normalizedTime;
        // Events before this time are not raised.
        if (run != null) run.Time = progress * run.Clip.Length;
    }

    /// <summary>
    /// A clip that has ended is normally held at its last pose. From now on that pose is no longer shown, so that other code can move the
    /// object until the next state begins. A clip that repeats goes on.
    /// </summary>
    public void LetGo()
    {
        if (run != null && WrapOf(run.Clip) is not (WrapMode.Loop or WrapMode.PingPong)) run = null;
    }

    /// <summary>Moves on by some seconds and poses the object at once. With 0 seconds no events of the clip are raised.</summary>
    public void Evaluate(float seconds)
    {
        EnsureStarted();
        if (FindNext(out var cause) is { } next)
        {
            triggers.Remove(cause);
            Enter(next);
        }
        if (state == null) return;
        // A state with a Time parameter does not run by itself: the parameter says how much of the clip has played.
        if (state.Time is { } parameter)
        {
            progress = GetFloat(parameter);
            if (run != null) Show(run, WrapMode.ClampForever);
            return;
        }
        if (run == null) return;
        if (run.Clip.Length > 0) progress += seconds * Speed * state.Speed / run.Clip.Length;
        var wrap = WrapOf(run.Clip);
        if (seconds == 0) Show(run, wrap);
        else run.MoveTo(progress * run.Clip.Length, wrap);
    }

    protected override void OnEnable()
    {
        AnimationStep.Animators.Add(this);
        // The plan starts again when the object becomes active. When only the component was switched off and on, the state continues.
        if (objectWasInactive)
        {
            state = null;
            run = null;
        }
        objectWasInactive = false;
        EnsureStarted();
    }

    protected override void OnDisable()
    {
        AnimationStep.Animators.Remove(this);
        // If Enabled is still true here, the whole object is deactivated, and not only this component.
        objectWasInactive = Enabled;
    }

    private WrapMode WrapOf(Clip clip)
    {
        var wrap = Wrap != WrapMode.Default ? Wrap : clip.Wrap;
        // When no mode is set, the object keeps the last pose of the clip until the next state begins.
        return wrap == WrapMode.Default ? WrapMode.ClampForever : wrap;
    }

    /// <summary>Poses without raising the clip's events.</summary>
    private void Show(ClipRun clip, WrapMode wrap)
    {
        clip.Time = progress * clip.Clip.Length;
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
        stateName = next;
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
            var hasHappened = cause == ClipEndTrigger ? IsClipOver() : triggers.Contains(cause);
            if (!hasHappened) continue;
            trigger = cause;
            return next;
        }
        return null;
    }

    private bool IsClipOver()
    {
        if (state!.Clip is not { Length: > 0 }) return true;
        var runsBackwards = Speed * state.Speed < 0;
        if (runsBackwards) return false;
        return progress >= 1 - Wrapping.Epsilon;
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

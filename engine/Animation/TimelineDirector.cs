namespace Kelvo.Engine;

/// <summary>What happens at the end: Hold keeps showing the last frame, Loop begins again, and None stops.</summary>
public enum TimelineWrap { Hold = 0, Loop = 1, None = 2 }

/// <summary>Plays a <see cref="Timeline"/> on objects of the scene.</summary>
public sealed class TimelineDirector : Component
{
    private readonly Dictionary<string, EngineObject> references = [];
    private readonly List<Part> parts = [];

    /// <summary>A new timeline stops the old one. It is not played until <see cref="Play()"/> is called.</summary>
    public Timeline? Timeline
    {
        get;
        set
        {
            if (value != field) Stop();
            field = value;
        }
    }

    public TimelineWrap Wrap { get; set; } = TimelineWrap.None;
    public bool PlayOnEnable { get; set; } = true;

    public bool IsPlaying { get; private set; }
    public bool Paused { get; private set; }
    public float Duration => Timeline?.Length ?? 0;

    /// <summary>The seconds since the start. A new value shows in the next frame.</summary>
    [NotCopied] public double Time { get; set; }

    public event Action<TimelineDirector>? Played, Stopped;

    public void Play(Timeline timeline, TimelineWrap? wrap = null)
    {
        Stop();
        Timeline = timeline;
        if (wrap is { } chosen) Wrap = chosen;
        Play();
    }

    /// <summary>Plays from the start, or goes on after a pause.</summary>
    public void Play()
    {
        if (Timeline == null) return;
        var isRunning = IsPlaying && !Paused;
        if (isRunning) return;
        if (!IsPlaying) Build(Timeline);
        IsPlaying = true;
        Paused = false;
        Played.Raise(this);
    }

    public void Pause() => Paused = IsPlaying;

    public void Stop()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        Paused = false;
        Time = 0;
        foreach (var part in parts) part.SetActive(false);
        foreach (var part in parts) part.Guard(static p => p.Behaviour.GraphStop());
        foreach (var part in parts) part.Guard(static p => p.Behaviour.Destroy());
        parts.Clear();
        Stopped.Raise(this);
    }

    /// <summary>From now on, an <see cref="ExposedReference"/> with this id gives the target.</summary>
    public void SetReference(string id, EngineObject target) => references[id] = target;

    internal object? Resolve(string id, Type kind)
    {
        if (references.TryGetValue(id, out var known) && known) return Values.Convert(known, kind);
        return id.Length == 0 ? null : ObjectPath.Find(SceneObject, id, kind, out _);
    }

    /// <summary>Shows the present moment at once.</summary>
    public void Evaluate()
    {
        // An item may put back what it has changed when it ends, so it ends before the next item sees the object. Any part may stop the
        // timeline, which empties the list.
        for (var i = 0; i < parts.Count; i++) parts[i].EndIfOver(Time);
        for (var i = 0; i < parts.Count; i++) parts[i].Show(Time);
    }

    internal void Advance(float seconds)
    {
        if (!IsPlaying || Paused) return;
        Time += seconds;
        var over = Time >= Duration - Wrapping.Epsilon;
        if (!over)
        {
            Evaluate();
            return;
        }
        // The end counts as reached a moment early, so the difference may be slightly negative.
        var secondsBeyondEnd = Math.Max(0, Time - Duration);
        Time = Duration;
        Evaluate();
        if (Wrap == TimelineWrap.None)
        {
            Stop();
            return;
        }
        // An item may have stopped the timeline.
        var beginsAgain = IsPlaying && Wrap == TimelineWrap.Loop && Duration > 0;
        if (!beginsAgain) return;
        Time = secondsBeyondEnd;
        Evaluate();
    }

    protected override void OnEnable()
    {
        AnimationStep.Timelines.Add(this);
        if (PlayOnEnable) Play();
    }

    protected override void OnDisable()
    {
        AnimationStep.Timelines.Remove(this);
        Stop();
    }

    private void Build(Timeline timeline)
    {
        foreach (var track in timeline.Tracks)
        {
            var bound = Resolve(track.Target, typeof(SceneObject)) as SceneObject;
            List<TimelineBehaviour> inputs = [];
            foreach (var item in track.AllItems)
            {
                var behaviour = item.Create(this);
                behaviour.Director = this;
                behaviour.Item = item;
                inputs.Add(behaviour);
                parts.Add(new(behaviour, bound, item.At, item.At + item.Length));
            }
            if (track.CreateMixer() is not { } mixer) continue;
            mixer.Director = this;
            mixer.Inputs = inputs;
            parts.Add(new(mixer, bound, 0, double.PositiveInfinity));
        }
    }

    /// <summary>One behaviour and the time in which it is active.</summary>
    private sealed class Part(TimelineBehaviour behaviour, SceneObject? bound, double from, double to)
    {
        private bool active;
        private float secondsInItem;

        public TimelineBehaviour Behaviour => behaviour;

        public void Show(double time)
        {
            if (Contains(time)) ShowAt(time);
        }

        public void EndIfOver(double time)
        {
            if (Contains(time)) return;
            // An item that has ended since the last frame still shows its final moment.
            var hasJustEnded = active && time >= to;
            if (hasJustEnded) ShowAt(to);
            SetActive(false);
        }

        /// <summary>At its end time an item is no longer active, unless the whole timeline ends at that time.</summary>
        private bool Contains(double time)
        {
            var isLastFrame = time == to && to >= behaviour.Director.Duration;
            return time >= from && (time < to || isLastFrame);
        }

        private void ShowAt(double time)
        {
            var secondsBefore = secondsInItem;
            secondsInItem = (float)(time - from);
            var beginsAgain = active && secondsInItem < secondsBefore;
            SetActive(true);
            if (beginsAgain) Guard(static p => p.Behaviour.BeginAgain());
            Guard(static p => p.RunFrame());
        }

        private void RunFrame() => behaviour.Frame(bound, secondsInItem);

        public void SetActive(bool value)
        {
            if (active == value) return;
            active = value;
            Guard(value ? static p => p.Behaviour.Play() : static p => p.Behaviour.Pause());
        }

        public void Guard(Action<Part> call)
        {
            try { call(this); }
            catch (Exception e) { EngineConsole.Exception(e, behaviour.Director); }
        }
    }
}

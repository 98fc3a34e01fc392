using System.Collections;

namespace Kelvo.Engine;

/// <summary>Plays clips on its object and those below it.</summary>
public sealed class Animation : Component, IEnumerable<AnimationState>
{
    private readonly List<AnimationState> states = [];

    /// <summary>The object itself has not been active yet, or was deactivated since.</summary>
    private bool wasHidden = true;

    /// <summary>Played by <see cref="Play()"/> and when the object becomes active.</summary>
    [Authored] public Clip? Clip { get; set; }

    /// <summary>The clips by the names of their states.</summary>
    [Authored] public Dictionary<string, Clip> Clips { get; private set; } = [];
    [Authored] public bool PlayOnEnable { get; set; } = true;

    /// <summary>A clip that plays automatically starts at a random time, so that characters do not breathe in step.</summary>
    [Authored] public bool StartAnywhere { get; set; }

    /// <summary>The wrap mode of states and clips that do not set one.</summary>
    [Authored] public WrapMode Wrap { get; set; }

    // These two values are stored and have no effect.
    [Authored] public bool AnimatesPhysics { get; set; }
    [Authored] public int Culling { get; set; }

    public bool IsPlaying
    {
        get
        {
            foreach (var state in States)
                if (state.Enabled) return true;
            return false;
        }
    }

    public int ClipCount => States.Count;

    /// <summary>This is null for an unknown name.</summary>
    public AnimationState? this[string name]
    {
        get
        {
            foreach (var state in States)
                if (state.Name == name) return state;
            return null;
        }
    }

    /// <summary>The states stand in the order in which the clips were given.</summary>
    public AnimationState this[int index] => States[index];

    public bool IsPlayingState(string name) => this[name] is { Enabled: true };

    /// <summary>Replaces a clip that already has this name.</summary>
    public void AddClip(Clip clip, string? name = null)
    {
        name ??= clip.Name;
        states.RemoveAll(s => s.Name == name);
        Clips[name] = clip;
    }

    public void RemoveClip(string name)
    {
        Clips.Remove(name);
        states.RemoveAll(s => s.Name == name);
    }

    public bool Play() => Clip != null && Play(StateOf(Clip).Name);

    /// <summary>Stops and rewinds the other clips; a clip that is already playing continues. False for an unknown name.</summary>
    public bool Play(string name)
    {
        if (this[name] is not { } state) return false;
        foreach (var other in states)
            if (other != state) Stop(other);
        state.Start();
        return true;
    }

    public void Stop()
    {
        foreach (var state in States) Stop(state);
    }

    public void Stop(string name)
    {
        if (this[name] is { } state) Stop(state);
    }

    /// <summary>Poses the object at once from all enabled states, without running on; also while it is inactive.</summary>
    public void Sample()
    {
        foreach (var state in States)
            if (state.Enabled) state.Show();
    }

    public IEnumerator<AnimationState> GetEnumerator() => States.ToList().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected override void OnEnable()
    {
        AnimationStep.Clips.Add(this);
        // Re-enabling the component resumes the clip; only re-activating the object restarts it.
        if (wasHidden && PlayOnEnable) PlayByItself();
        wasHidden = false;
    }

    protected override void OnDisable()
    {
        AnimationStep.Clips.Remove(this);
        // A component that is still enabled here was hidden with its object.
        wasHidden = Enabled;
    }

    private void PlayByItself()
    {
        var plays = Play();
        if (plays && StartAnywhere) StateOf(Clip!).NormalizedTime = Rng.Value;
    }

    internal void Advance(float seconds)
    {
        for (var i = 0; i < states.Count; i++)
            if (states[i].Enabled) states[i].Advance(seconds);
    }

    /// <summary>The states are made when first asked for, so that copies and templates can be read before they wake.</summary>
    private List<AnimationState> States
    {
        get
        {
            // The main clip need not be among the named ones; its state is then made here.
            if (Clip != null) StateOf(Clip);
            if (states.Count < Clips.Count)
                foreach (var (name, clip) in Clips)
                    if (!states.Exists(s => s.Name == name)) states.Add(new(this, name, clip));
            return states;
        }
    }

    private AnimationState StateOf(Clip clip)
    {
        foreach (var state in states)
            if (state.Clip == clip) return state;
        if (!Clips.ContainsValue(clip)) AddClip(clip);
        var made = new AnimationState(this, NameOf(clip), clip);
        states.Add(made);
        return made;
    }

    private string NameOf(Clip clip) => Clips.First(c => c.Value == clip).Key;

    private static void Stop(AnimationState state)
    {
        state.Enabled = false;
        state.Time = 0;
    }
}

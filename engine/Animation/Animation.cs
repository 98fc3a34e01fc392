using System.Collections;

namespace Kelvo.Engine;

/// <summary>Plays clips that move the component's object and the objects below it.</summary>
public sealed class Animation : Component, IEnumerable<AnimationState>
{
    /// <summary>The states that exist so far. The property <see cref="States"/> adds the missing states.</summary>
    private readonly List<AnimationState> states = [];
    private bool objectWasInactive = true;

    /// <summary>Played by <see cref="Play()"/> and when the object becomes active.</summary>
    public Clip? Clip { get; set; }

    /// <summary>The clips by the names of their states.</summary>
    [Authored] public Dictionary<string, Clip> Clips { get; private set; } = [];
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>
    /// With this set, PlayOnEnable starts the clip at a random time, so that a group of characters does not breathe in step.
    /// </summary>
    public bool StartAnywhere { get; set; }

    /// <summary>The wrap mode of states and clips that do not set one.</summary>
    public WrapMode Wrap { get; set; }

    // Code and files may set these two values, but they have no effect.
    public bool AnimatesPhysics { get; set; }
    public int Culling { get; set; }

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

    /// <summary>Returns null for an unknown name.</summary>
    public AnimationState? this[string name]
    {
        get
        {
            foreach (var state in States)
                if (state.Name == name) return state;
            return null;
        }
    }

    public AnimationState this[int index] => States[index];

    public bool IsPlayingState(string name) => this[name] is { Enabled: true };

    /// <summary>Replaces another clip that already has this name.</summary>
    public void AddClip(Clip clip, string? name = null)
    {
        name ??= clip.Name;
        // Replacing a clip by itself would stop it while it plays.
        if (Clips.GetValueOrDefault(name) == clip) return;
        if (IsMainClip(name)) Clip = clip;
        Store(clip, name);
    }

    public void RemoveClip(string name)
    {
        if (IsMainClip(name)) Clip = null;
        Clips.Remove(name);
        states.RemoveAll(s => s.Name == name);
    }

    public bool Play() => Clip != null && Play(StateOf(Clip).Name);

    /// <summary>
    /// Stops and rewinds all other clips. If the named clip is already playing, it continues, but a clip that is held at an end begins
    /// anew. Returns false for an unknown name.
    /// </summary>
    public bool Play(string name)
    {
        if (this[name] is not { } state) return false;
        foreach (var other in States)
            if (other != state) other.Stop();
        state.Start();
        return true;
    }

    public void Stop()
    {
        foreach (var state in States) state.Stop();
    }

    public void Stop(string name)
    {
        this[name]?.Stop();
    }

    /// <summary>Poses the object from all enabled states at their present times. This also works on an inactive object.</summary>
    public void Sample()
    {
        foreach (var state in States)
            if (state.Enabled) state.Show();
    }

    // The enumeration goes through a copy of the list, so that code may add and remove clips meanwhile.
    public IEnumerator<AnimationState> GetEnumerator() => States.ToList().GetEnumerator();
    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();

    protected override void OnEnable()
    {
        AnimationStep.Clips.Add(this);
        // The clip starts when the object becomes active. When only the component was switched off and on, the clip continues.
        if (objectWasInactive && PlayOnEnable) PlayMainClip();
        objectWasInactive = false;
    }

    protected override void OnDisable()
    {
        AnimationStep.Clips.Remove(this);
        // If Enabled is still true here, the whole object is deactivated, and not only this component.
        objectWasInactive = Enabled;
    }

    private void PlayMainClip()
    {
        var plays = Play();
        if (plays && StartAnywhere) StateOf(Clip!).NormalizedTime = Rng.Value;
    }

    internal void Advance(float seconds)
    {
        // An event of a clip may add and remove states, which foreach does not allow.
        for (var i = 0; i < states.Count; i++)
            if (states[i].Enabled) states[i].Advance(seconds);
    }

    /// <summary>States are made when they are first needed, because code also reads the states of templates, which never wake up.</summary>
    private List<AnimationState> States
    {
        get
        {
            // StateOf adds the main clip to Clips if it is missing there.
            if (Clip != null) StateOf(Clip);
            if (states.Count < Clips.Count)
                foreach (var (name, clip) in Clips)
                    if (!states.Exists(s => s.Name == name)) states.Add(new(this, name, clip));
            return states;
        }
    }

    private bool IsMainClip(string name) => Clip != null && StateOf(Clip).Name == name;

    private AnimationState StateOf(Clip clip)
    {
        foreach (var state in states)
            if (state.Clip == clip) return state;
        if (!Clips.ContainsValue(clip)) Store(clip, clip.Name);
        var made = new AnimationState(this, NameOf(clip), clip);
        states.Add(made);
        return made;
    }

    private void Store(Clip clip, string name)
    {
        states.RemoveAll(s => s.Name == name);
        Clips[name] = clip;
    }

    private string NameOf(Clip clip) => Clips.First(c => c.Value == clip).Key;
}

namespace Kelvo.Engine;

/// <summary>The states that animators run, and what leads from one to another.</summary>
public sealed class AnimatorPlan : EngineObject
{
    /// <summary>
    /// The name of the state that animators begin in; when it is not set, they begin in the first of <see cref="States"/>.
    /// </summary>
    public string? Start;
    public Dictionary<string, AnimatorState> States = [];
}

public sealed class AnimatorState
{
    public Clip? Clip;
    public float Speed = 1;

    /// <summary>A float parameter that tells the share of the clip to show; the state then does not run by itself.</summary>
    public string? Time;
    public List<AnimatorBehaviour> Behaviours = [];

    /// <summary>Trigger → state; "end" is the end of the clip, which a clip that runs backwards never reaches.</summary>
    public Dictionary<string, string> On = [];
}

/// <summary>Code beside a state. One object serves all animators of the plan.</summary>
public abstract class AnimatorBehaviour
{
    public virtual void OnEnter(Animator animator) { }
    public virtual void OnLeave(Animator animator) { }
}

/// <summary>An animator's current state and its time in it.</summary>
public readonly record struct AnimatorInfo(string Name, Clip? Clip, float NormalizedTime)
{
    public float Length => Clip?.Length ?? 0;

    public int Hash => Animator.HashOf(Name);
    public bool Is(string name) => name == Name || name == Animator.Layer + Name;
}

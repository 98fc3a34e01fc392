namespace Kelvo.Engine;

/// <summary>The states of an <see cref="Animator"/>, and the triggers that lead from one state to another.</summary>
public sealed class AnimatorPlan : EngineObject
{
    /// <summary>The name of the first state. When Start is not set, animators begin with the first entry of <see cref="States"/>.</summary>
    public string? Start;
    public Dictionary<string, AnimatorState> States = [];
}

public sealed class AnimatorState
{
    public Clip? Clip;
    public float Speed = 1;

    /// <summary>
    /// The name of a float parameter, or null. With a name, the clip does not run by itself: the parameter says how much of it has played.
    /// </summary>
    public string? Time;
    public List<AnimatorBehaviour> Behaviours = [];

    /// <summary>The next state for each trigger. The trigger "end" is the end of the clip.</summary>
    public Dictionary<string, string> On = [];
}

/// <summary>Code that runs when a state is entered or left. All animators with the same plan share one behaviour object.</summary>
public abstract class AnimatorBehaviour
{
    public virtual void OnEnter(Animator animator) { }
    public virtual void OnLeave(Animator animator) { }
}

/// <summary>An animator's current state and its time in it. The speed is the state's own, without the speed of the animator.</summary>
public readonly record struct AnimatorInfo(string Name, Clip? Clip, float NormalizedTime, float Speed = 1)
{
    /// <summary>The seconds that the state takes while the animator has the speed 1.</summary>
    public float Length
    {
        get
        {
            var clipLength = Clip?.Length ?? 0;
            return Speed == 0 ? clipLength : Math.Abs(clipLength / Speed);
        }
    }

    public int Hash => Animator.HashOf(Name);

    /// <summary>The name may have the prefix "Base Layer.", which changes nothing.</summary>
    public bool Is(string name) => name == Name || name == Animator.Layer + Name;
}

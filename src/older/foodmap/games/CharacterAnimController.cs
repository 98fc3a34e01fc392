using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Plays a timeline or, if there is none, an animator state. The animation is played <see cref="loops"/> + 1 times. The action finishes
/// when the last of these rounds begins, so the graph already goes on during this round. When the state is left earlier, the character
/// still plays all rounds and the event still comes.
/// </summary>
public sealed class CharacterAnimController : MachineAction
{
    public Var<SceneObject?> characterObject = new();
    public Var<Timeline?> timelineAsset = new();
    public Var<string> animationName = "";
    public Var<int> loops = 0;
    public Var<float> animationDelay = 0f;
    public string? OnAnimationFinished, OnAnimationFailed;

    public override void Enter()
    {
        var character = characterObject.Value;
        var director = timelineAsset.Value ? character?.GetComponentInChildren<TimelineDirector>() : null;
        var animator = character?.GetComponentInChildren<Animator>();
        director?.Timeline = timelineAsset.Value;
        if (director || (animator && animationName.Value != "")) StartRoutine(Repeat(director, animator));
        else End(OnAnimationFailed);
    }

    private IEnumerator Repeat(TimelineDirector? director, Animator? animator)
    {
        for (var currentLoop = 1; ; currentLoop++)
        {
            yield return Wait.Seconds(animationDelay.Value);
            var length = Play(director, animator);
            if (length == null)
            {
                End(OnAnimationFailed);
                yield break;
            }
            if (currentLoop > loops.Value)
            {
                End(OnAnimationFinished);
                yield break;
            }
            yield return Wait.Seconds(length.Value);
        }
    }

    /// <summary>Starts one round. Returns its length in seconds, or null if the animation cannot be played.</summary>
    private float? Play(TimelineDirector? director, Animator? animator)
    {
        if (director)
        {
            director.Time = 0;
            director.Play();
            return director.Duration;
        }
        // The character was removed while it waited to be animated.
        if (!animator) return null;
        if (animator.HasState(animationName.Value))
        {
            animator.Play(animationName.Value);
            // Play may begin a transition to another state. Then the state that will be seen is animator.Next.
            var shown = animator.Next ?? animator.Current;
            return PlayTime.At(animator.Speed, shown.Length);
        }
        Log.Error("Animator doesn`t have animation " + animationName.Value);
        return null;
    }

    private void End(string? sendEvent)
    {
        Send(sendEvent);
        Finish();
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Plays with full volume whenever the volume is above 0. Without a finish event, and when it need not wait, the action finishes at once.
/// The animation then plays on.
/// </summary>
public sealed class WJ_PlayWithSound : VoicedClip
{
    protected override LineKind FaultKind => LineKind.Warning;

    /// <summary>
    /// When no other animation is playing, <c>waitForEndAnim</c> makes the action wait for the end of its own animation. A looping
    /// animation has no end.
    /// </summary>
    protected override bool WaitsWithoutEvent => waitForEndAnim.Value && !loopMode.Value;

    public override void Enter()
    {
        MakeFullVolume();
        base.Enter();
    }
}

/// <summary>
/// Plays the voice in the group <see cref="mixerGroup"/>. The tag is taken from the animated object, not from the owner. The voice of a
/// looping animation plays on when the state is left.
/// </summary>
public sealed class JD4_WJ_PlayWithSound : VoicedClip
{
    public AudioMixerGroup mixerGroup;

    protected override SceneObject Tagged => Target!;
    protected override bool VoiceEndsWithLoop => false;

    /// <summary>When no object is given, the object from the previous visit to the state is animated again.</summary>
    protected override SceneObject? FindTarget() => sceneObject.Value ?? Target;

    protected override string GroupOf(string found) => mixerGroup.ToString();
}

/// <summary>Plays a clip of an animator together with a voice clip. Leaving the state stops the voice.</summary>
public sealed class QY_PlayWithSoundInAnimator : VoicedAnimation
{
    private AnimBasic? animation;

    public override void Enter()
    {
        MakeFullVolume();
        animation = Find(animationName.Value);
        if (animation == null)
        {
            Finish();
            return;
        }
        var clip = JW_SoundLoader.GetAudioclip(tag.Value + animationName.Value, out var group);
        Speak(clip, loop: false, group);
        animation.Play(animationSpeed.Value);
        // Here, waitForEndAnim makes the action wait for its own animation, even without a finish event. No started event is sent then.
        if (waitForEndAnim.Value) return;
        Send(startedEvent);
        if (!HasFinishEvent) Finish();
    }

    public override void Update()
    {
        if (!animation!.gameObject) Finish();
        // A hidden animation stands still, and would keep the graph waiting for ever.
        else if (!animation.isPlaying || !animation.isActive) End();
    }

    public override void Exit()
    {
        if (stopOnExit && animation is { gameObject.Alive: true }) animation.Stop();
        Silence();
    }

    private AnimBasic? Find(string name)
    {
        if (sceneObject.Value is not { } target) return null;
        if (target.GetComponent<Animator>()?.Clips.Any(clip => clip.Name == name) == true) return AnimBasic.Create(target, name);
        EngineConsole.Log(name == "" ? NoName : NoAnimation + name);
        return null;
    }
}

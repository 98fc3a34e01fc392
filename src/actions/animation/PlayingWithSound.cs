using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>The base of actions that play an animation with the voice clip named by <see cref="tag"/> and the animation's name.</summary>
public abstract class VoicedAnimation : MachineAction
{
    protected const string NoName = "Missing animName or no GO!", NoAnimation = "Missing animation: ";

    public OwnerVar sceneObject = new();
    public Var<string> animationName = "", tag = "";
    public Var<float> animationSpeed = 1f, audioVolume = 1f;
    public string? finishEvent, startedEvent;

    /// <summary>Lets what is playing end first.</summary>
    public Var<bool> waitForEndAnim = false;
    public bool stopOnExit;

    protected AudioClip? Voice { get; set; }
    protected bool HasFinishEvent => !string.IsNullOrEmpty(finishEvent);

    protected void MakeFullVolume()
    {
        if (audioVolume.Value > 0) audioVolume.Value = 1;
    }

    protected void Silence()
    {
        if (Voice) Audio.AbortSound(Voice);
    }

    protected void End()
    {
        Send(finishEvent);
        Finish();
    }
}

/// <summary>Plays a clip with the sound of its name and its voice clip.</summary>
public abstract class VoicedClip : VoicedAnimation
{
    public Var<bool> loopMode = false;

    /// <summary>Writes the owner's tag into <see cref="VoicedAnimation.tag"/>.</summary>
    public Var<bool> getOwnerTag = false;

    private Animation? player;
    private bool started;

    /// <summary>The value that <c>waitForEndAnim</c> gets back on leaving; the flag itself is false once the wait is over.</summary>
    private bool askedToWait;

    protected SceneObject? Target { get; private set; }
    protected virtual LineKind FaultKind => LineKind.Error;
    protected virtual float EffectVolume => audioVolume.Value;
    protected virtual SceneObject Tagged => Owner;

    /// <summary>Whether leaving the state silences the voice of a looping clip.</summary>
    protected virtual bool VoiceEndsWithLoop => true;

    public override void Enter()
    {
        started = false;
        askedToWait = waitForEndAnim.Value;
        Target = FindTarget();
        player = Target?.GetComponent<Animation>();
        if (!CanPlay())
        {
            Finish();
            return;
        }
        if (askedToWait && player!.IsPlaying) return;
        Start();
        if (loopMode.Value && !HasFinishEvent) Finish();
    }

    public override void Update()
    {
        if (!player)
        {
            Finish();
            return;
        }
        if (player.IsPlaying) return;
        if (started)
        {
            End();
            return;
        }
        waitForEndAnim.Value = false;
        Start();
        // The earlier clip was waited for. This one is only waited for when its end has an event to send.
        if (!HasFinishEvent) Finish();
    }

    public override void Exit()
    {
        waitForEndAnim.Value = askedToWait;
        if (stopOnExit && player) player.ResetAnimation();
        if (stopOnExit || loopMode.Value && VoiceEndsWithLoop) Silence();
    }

    protected virtual SceneObject? FindTarget() => sceneObject.Value;

    protected virtual string GroupOf(string found) => found;

    private bool CanPlay()
    {
        if (!Target) return false;
        var name = animationName.Value;
        if (!player)
        {
            // The message keeps its old form, without spaces between its pieces.
            var text = $"Havent Animation/Animator Component! obj.name = {Target.Name}animClipName = {name}fsmOwnerName = {Owner?.Name}";
            EngineConsole.Write(FaultKind, text, "");
            return false;
        }
        player.Wrap = WrapMode.Once;
        player.Enabled = true;
        if (name == "")
        {
            Log.Warning(NoName);
            return false;
        }
        if (player[name] != null) return true;
        Log.Write(FaultKind, NoAnimation + name);
        return false;
    }

    private void Start()
    {
        var name = animationName.Value;
        var speed = animationSpeed.Value;
        var loop = loopMode.Value;
        if (getOwnerTag.Value) tag.Value = Tagged.Tag;
        Voice = JW_SoundLoader.GetAudioclip(tag.Value + name, out var group);
        // The voice clip is the animation's own sound when there is no tag, and must not be heard twice.
        var effectVolume = Voice && tag.Value == "" ? 0 : EffectVolume;
        var wrap = loop ? WrapMode.Loop : WrapMode.Once;
        Anim.PlayWithSound(Target, name, speed, speed_is_time: false, wrap, effectVolume, time_start: null, align_sound: loop);
        Audio.PlaySound(Voice, audioVolume.Value, speed, loop: loop, group_name: GroupOf(group));
        started = true;
        Send(startedEvent);
    }
}

/// <summary>
/// Any volume above 0 is full volume. Unless it has a finish event or has to wait, the action finishes at once, while the clip plays on.
/// </summary>
public sealed class WJ_PlayWithSound : VoicedClip
{
    protected override LineKind FaultKind => LineKind.Warning;

    public override void Enter()
    {
        MakeFullVolume();
        base.Enter();
        if (!waitForEndAnim.Value && !HasFinishEvent) Finish();
    }
}

/// <summary>The clip plays with only its voice to be heard.</summary>
public sealed class PlayWithSound : VoicedClip
{
    protected override float EffectVolume => 0;
}

/// <summary>The voice plays in the group that the action names. The tag is taken from the animated object, not from the owner.</summary>
public sealed class JD4_WJ_PlayWithSound : VoicedClip
{
    public AudioMixerGroup mixerGroup;

    protected override SceneObject Tagged => Target!;
    protected override bool VoiceEndsWithLoop => false;

    /// <summary>Without an object, the last one is animated again.</summary>
    protected override SceneObject? FindTarget()
    {
        if (sceneObject.Value is { } given) return given;
        return Target ? Target : null;
    }

    protected override string GroupOf(string found) => mixerGroup.ToString();
}

/// <summary>Plays an animator's clip with its voice clip, which ends with the state.</summary>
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
        Voice = JW_SoundLoader.GetAudioclip(tag.Value + animationName.Value, out var group);
        Audio.PlaySound(Voice, audioVolume.Value, animationSpeed.Value, group_name: group);
        animation.Play(animationSpeed.Value);
        // Here the flag waits for the animation that has just begun, and nobody is told of the start.
        if (waitForEndAnim.Value) return;
        Send(startedEvent);
        if (!HasFinishEvent) Finish();
    }

    public override void Update()
    {
        if (!animation!.gameObject) Finish();
        else if (!animation.isPlaying) End();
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

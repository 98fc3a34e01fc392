using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// The base of actions that play an animation together with a voice clip. The name of the voice clip is <see cref="tag"/> followed by the
/// name of the animation.
/// </summary>
public abstract class VoicedAnimation : MachineAction
{
    protected const string NoName = "Missing animName or no GO!", NoAnimation = "Missing animation: ";

    public OwnerVar sceneObject = new();
    public Var<string> animationName = "", tag = "";
    public Var<float> animationSpeed = 1f, audioVolume = 1f;
    public string? finishEvent, startedEvent;

    /// <summary>When true, the action waits until the animation that is already playing has ended.</summary>
    public Var<bool> waitForEndAnim = false;
    public bool stopOnExit;

    /// <summary>The voice that this action has started last.</summary>
    protected AudioController.Sound? Voice { get; private set; }

    protected bool HasFinishEvent => !string.IsNullOrEmpty(finishEvent);

    /// <summary>Any volume above 0 becomes 1. An action with the volume 0 stays silent.</summary>
    protected void MakeFullVolume()
    {
        if (audioVolume.Value > 0) audioVolume.Value = 1;
    }

    protected void Speak(AudioClip? clip, bool loop, string group) =>
        Voice = Audio.PlaySound(clip, audioVolume.Value, animationSpeed.Value, loop: loop, group_name: group);

    /// <summary>Stops only the voice of this action. Other characters may be saying the same.</summary>
    protected void Silence() => Voice?.Destroy();

    protected void End()
    {
        Send(finishEvent);
        Finish();
    }
}

/// <summary>Plays an animation with two sounds: the sound that has the same name as the animation, and the voice clip.</summary>
public abstract class VoicedClip : VoicedAnimation
{
    public Var<bool> loopMode = false;

    /// <summary>When true, the tag of <see cref="Tagged"/> is written into <see cref="VoicedAnimation.tag"/>.</summary>
    public Var<bool> getOwnerTag = false;

    private Animation? player;
    private bool started;

    /// <summary>
    /// The value that <c>waitForEndAnim</c> has on entering the state. When the wait is over, <c>waitForEndAnim</c> becomes false for the
    /// graph to read. Leaving the state restores the value.
    /// </summary>
    private bool askedToWait;

    /// <summary>
    /// Whether the voice also serves as the animation's own sound. In a loop, that sound plays on as long as the animation.
    /// </summary>
    private bool isOwnSound;

    protected SceneObject? Target { get; private set; }
    protected virtual LineKind FaultKind => LineKind.Error;
    protected virtual float EffectVolume => audioVolume.Value;

    /// <summary>The object whose tag is taken when <see cref="getOwnerTag"/> is true.</summary>
    protected virtual SceneObject Tagged => Owner;

    /// <summary>Whether an action without a finish event waits for the end of the animation. A looping animation has no end.</summary>
    protected virtual bool WaitsWithoutEvent => !loopMode.Value;

    /// <summary>When true, leaving the state stops the voice of a looping animation.</summary>
    protected virtual bool VoiceEndsWithLoop => true;

    public override void Enter()
    {
        started = false;
        askedToWait = waitForEndAnim.Value;
        Target = FindTarget();
        player = Target?.GetComponent<Animation>();
        if (!TryPrepare())
        {
            Finish();
            return;
        }
        if (askedToWait && player!.IsPlaying) return;
        Start();
        if (!HasFinishEvent && !WaitsWithoutEvent) Finish();
    }

    public override void Update()
    {
        if (!player)
        {
            Finish();
            return;
        }
        // A hidden animation stands still, and would keep the graph waiting for ever.
        if (player is { IsPlaying: true, IsActiveAndEnabled: true }) return;
        if (started)
        {
            End();
            return;
        }
        waitForEndAnim.Value = false;
        Start();
        // After another animation, only an action with an event waits for its own animation, for old scenes.
        if (!HasFinishEvent) Finish();
    }

    public override void Exit()
    {
        waitForEndAnim.Value = askedToWait;
        if (stopOnExit && player) player.ResetAnimation();
        var endsWithLoop = loopMode.Value && VoiceEndsWithLoop && !isOwnSound;
        if (stopOnExit || endsWithLoop) Silence();
    }

    protected virtual SceneObject? FindTarget() => sceneObject.Value;

    /// <summary>Returns the mixer group for the voice. <paramref name="found"/> is the group that belongs to the voice clip.</summary>
    protected virtual string GroupOf(string found) => found;

    private bool TryPrepare()
    {
        if (!Target) return false;
        var name = animationName.Value;
        if (!player)
        {
            // This message keeps its old form, without spaces between its parts and without the names that Log would put in front.
            var text = $"Havent Animation/Animator Component! obj.name = {Target.Name}animClipName = {name}fsmOwnerName = {Owner?.Name}";
            EngineConsole.Write(FaultKind, text);
            return false;
        }
        // The player may already play another animation. That one ends after this pass, unless its clip has a mode of its own.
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
        var clip = JW_SoundLoader.GetAudioclip(tag.Value + name, out var group);
        // Without a tag, the voice clip is the same as the animation's own sound. It must not be heard twice.
        var isSame = clip && tag.Value == "";
        isOwnSound = isSame && EffectVolume > 0;
        var effectVolume = isSame ? 0 : EffectVolume;
        var wrap = loop ? WrapMode.Loop : WrapMode.Once;
        Target!.GetComponent<LoopSounds>()?.End();
        Anim.PlayWithSound(out var effect, Target, name, speed, speed_is_time: false, wrap, effectVolume, time_start: null,
            align_sound: loop);
        if (isSame) effect?.Destroy();
        Speak(clip, loop, GroupOf(group));
        if (loop) Target.GetOrAddComponent<LoopSounds>().Begin(player!, name, effect, Voice);
        started = true;
        Send(startedEvent);
    }
}

/// <summary>Plays the animation with the voice clip, but without the sound that has the same name as the animation.</summary>
public sealed class PlayWithSound : VoicedClip
{
    protected override float EffectVolume => 0;
}

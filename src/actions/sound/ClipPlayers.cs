using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>Plays a clip, once or in a loop. With <see cref="waitForEnd"/> the action finishes only when the sound stops.</summary>
public abstract class ClipPlayer : SoundAction
{
    protected const string Missing = "Missing Audio Clip!";

    public Var<float> volume = 1f, speed = 1f;
    public Var<bool> loop = false, waitForEnd = false;

    /// <summary>Starts the sound in a group of the mixer. Without a group, the sound plays as an effect.</summary>
    protected AudioSource? Start(AudioClip? clip, string? group = null) =>
        Audio.PlaySound(clip, volume.Value, speed.Value, loop: loop.Value, group_name: group)?.source;

    protected AudioSource? PlayOrWarn(AudioClip? clip, string? group = null, string warning = Missing)
    {
        if (!clip) Log.Warning(warning);
        var source = clip ? Start(clip, group) : null;
        FinishWith(source, waitForEnd.Value);
        return source;
    }
}

/// <summary>Plays the clip at a path below "Sounds/". With <see cref="dontDestroy"/> the sound goes on when the scene changes.</summary>
[AlsoNamed("StartSound")]
public sealed class WJ_PlaySoundByName : ClipPlayer
{
    public Var<string> clipName = "";
    public Var<bool> dontDestroy = false;

    public override void Enter()
    {
        var clip = JW_SoundLoader.GetAudioclip(clipName.Value, out var group);
        var source = clip ? Play(clip, group) : null;
        FinishWith(source, waitForEnd.Value);
    }

    private AudioSource? Play(AudioClip clip, string group) =>
        dontDestroy.Value ? PlayAcrossScenes(clip, group, GlobalObject(MigrationObject)) : Start(clip, group);
}

/// <summary>
/// Plays the clip whose path is <see cref="tag"/> followed by <see cref="clipName"/>. No slash is added between the two texts. Other code
/// may create this action without a graph and call <see cref="DoPlaySound"/>.
/// </summary>
public sealed class JD4_WJ_PlaySoundByName : ClipPlayer
{
    public Var<string> clipName = "", tag = "";

    /// <summary>Without a value, the sound plays in its clip's own group.</summary>
    public AudioMixerGroup? mixerGroup;
    public Var<bool> muteOnExit = false;

    [NotCopied] public AudioSource? audioSource;

    public override void Enter() => DoPlaySound(tag.Value, clipName.Value, mixerGroup?.ToString());

    public void DoPlaySound(string folder, string clipName, string? groupName = null)
    {
        // The folder may be the name of a language. A language without voices is replaced by English. The clip's name has its own slash if
        // it needs one.
        if (CheckUnsupportedLangJD4.IsUnvoiced(folder)) folder = "en";
        var path = folder + clipName;
        var clip = JW_SoundLoader.GetAudioclip(path, out var ownGroup);
        audioSource = PlayOrWarn(clip, groupName ?? ownGroup, $"{Missing} {path}");
    }

    public override void Exit()
    {
        if (muteOnExit.Value && audioSource) audioSource.Pause();
    }
}

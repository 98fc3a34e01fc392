using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Plays the clip at a path below "Sounds/" and sends an event afterwards. The wait is as long as the clip at normal speed, even when the
/// clip plays faster or slower.
/// </summary>
public abstract class TimedClipPlayer : SoundAction
{
    public Var<string> clipName = "";
    public Var<float> volume = 1f, speed = 1f;
    public string? finishEvent;

    protected AudioClip? Find(out string group) => JW_SoundLoader.GetAudioclip(clipName.Value, out group);

    protected void Start(AudioClip clip, string group) => Audio.PlaySound(clip, volume.Value, speed.Value, group_name: group);
}

/// <summary>Plays a clip, and sends <see cref="noClipEvent"/> when the clip is missing.</summary>
[AlsoNamed("PlaySound")]
public sealed class PlayClipByName : TimedClipPlayer
{
    public string? noClipEvent;

    public override void Enter()
    {
        if (Find(out var group) is { } clip)
        {
            Start(clip, group);
            ReportAfter(clip.Length, finishEvent);
            return;
        }
        Send(noClipEvent);
        Finish();
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Actions;

/// <summary>Players of a path below "Sounds/" that send an event after the clip's own length, whatever the speed.</summary>
public abstract class TimedClipPlayer : SoundAction
{
    public Var<string> clipName = "";
    public Var<float> volume = 1f, speed = 1f;
    public string? finishEvent;

    protected AudioClip? Find(out string group) => JW_SoundLoader.GetAudioclip(clipName.Value, out group);

    protected void Start(AudioClip clip, string? group) => Audio.PlaySound(clip, volume.Value, speed.Value, group_name: group);
}

/// <summary>Plays a clip; waits for it only when there is a finish event. A missing clip has an event of its own.</summary>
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

/// <summary>Plays a clip, with an event at its start and one at its end.</summary>
[AlsoNamed("JD2_PlayAudioClip")]
public sealed class JD1_PlayAudioClip : TimedClipPlayer
{
    public string? startEvent;

    public override void Enter()
    {
        if (Find(out var group) is not { } clip)
        {
            Finish();
            return;
        }
        Start(clip, group);
        Send(startEvent);
        ReportAfter(clip.Length, finishEvent);
    }
}

/// <summary>Plays a clip, or its variant with "HE" before the name. The finish event also comes without a clip.</summary>
public sealed class JD2_WJ_PlayClipByName : TimedClipPlayer
{
    public Var<bool> dontDestroy = false;

    public override void Enter()
    {
        var clip = Find(out var group);
        var slash = clipName.Value.IndexOf('/');
        if (!clip && slash >= 0) clip = JW_SoundLoader.GetAudioclip(clipName.Value.Insert(slash + 1, "HE"), out group);
        if (clip && dontDestroy.Value) PlayAcrossScenes(clip, group, GlobalObject("JD2/MigrationObjects").GetChildByName("GUICamera"));
        else if (clip) Start(clip, group);
        ReportAfter(clip?.Length ?? 0, finishEvent);
    }
}

/// <summary>Plays a clip as an effect and always waits for it.</summary>
public sealed class JD3_WJ_PlayClipByName : TimedClipPlayer
{
    public Var<bool> dontDestroy = false;

    public override void Enter()
    {
        if (Find(out var group) is not { } clip)
        {
            Finish();
            return;
        }
        if (dontDestroy.Value) PlayAcrossScenes(clip, group, GlobalObject(MigrationObject));
        else Start(clip, group: null);
        FinishAfter(clip.Length, finishEvent);
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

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

/// <summary>
/// Plays a clip. When the clip is missing, the action looks for a clip with "HE" before the name. The names of many clips for foods of
/// masculine gender begin like this. Without either clip, the finish event comes in the next frame.
/// </summary>
public sealed class JD2_WJ_PlayClipByName : TimedClipPlayer
{
    public Var<bool> dontDestroy = false;

    /// <summary>
    /// The object that plays the sound across scenes. It is another object than in <see cref="JD3_WJ_PlayClipByName"/>.
    /// </summary>
    private static SceneObject? KeptObject => GlobalObject("JD2/MigrationObjects").GetChildByName("GUICamera");

    public override void Enter()
    {
        var clip = JW_SoundLoader.GetNameClip(clipName.Value, out var group);

        // A sound that goes on across scenes ignores the volume and the speed.
        if (clip && dontDestroy.Value) PlayAcrossScenes(clip, group, KeptObject);
        else if (clip) Start(clip, group);
        ReportAfter(clip?.Length ?? 0, finishEvent);
    }
}

/// <summary>Plays a clip. The action waits for the end of the clip even without a finish event.</summary>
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
        else Start(clip, group);
        FinishAfter(clip.Length, finishEvent);
    }
}

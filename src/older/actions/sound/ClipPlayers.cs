using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Plays a clip from a variable as an effect.</summary>
public class QZ_PlaySound : ClipPlayer
{
    public Var<AudioClip?> clip = new();

    public override void Enter() => PlayOrWarn(clip.Value);
}

/// <summary>Plays a clip from a variable. Every volume above 0 counts as full volume.</summary>
public sealed class WJ_PlaySound : QZ_PlaySound
{
    public override void Enter()
    {
        if (volume.Value > 0) volume.Value = 1;
        base.Enter();
    }
}

/// <summary>Plays the clip at a path below "Sounds/". A missing clip gives a warning.</summary>
public sealed class QZ_PlaySoundByName : ClipPlayer
{
    public Var<string> clipName = "";

    public override void Enter()
    {
        var clip = JW_SoundLoader.GetAudioclip(clipName.Value, out var group);
        PlayOrWarn(clip, group);
    }
}

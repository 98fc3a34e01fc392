using Kelvo.Engine;

namespace Kelvo.ToolKit.Content;

/// <summary>Plays the audio source of its object at the start.</summary>
public sealed class QZ_StartBackgroundSound : Script
{
    protected override void OnStart() => GetComponent<AudioSource>()?.Play();
}

/// <summary>Gives the audio source of its object a clip from below "Sounds/" and enables it.</summary>
public sealed class QV_PlayAudioSourceClip : Script
{
    public string clipPath = "";

    protected override void OnStart()
    {
        if (GetComponent<AudioSource>() is not { } source) return;
        source.Clip = JW_SoundLoader.GetAudioclip(clipPath);
        source.Enabled = true;
    }
}

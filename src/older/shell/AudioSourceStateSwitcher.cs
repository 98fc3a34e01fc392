using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Events in scene files can call these methods to change a sound.</summary>
public sealed class AudioSourceStateSwitcher : Script
{
    public AudioSource Source = null!;

    public void SetMuteState(bool muted) => Source.Mute = muted;
    public void SetVolume(float volume) => Source.Volume = volume;
    public void SetLoop(bool loop) => Source.Loop = loop;
}

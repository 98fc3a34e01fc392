/*
 * Passes each value straight on to one AudioSource and keeps no copy of it.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Lets scene events reach a sound's switches.</summary>
public sealed class AudioSourceStateSwitcher : Script
{
    /// <summary>
    /// Must be assigned before a call, since no setter checks for null.
    /// </summary>
    public AudioSource Source = null!;

    public void SetMuteState(bool muted) => Source.Mute = muted;
    public void SetVolume(float volume) => Source.Volume = volume;
    public void SetLoop(bool loop) => Source.Loop = loop;
}

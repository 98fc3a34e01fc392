using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Mutes the sound effects while a view is open. The music goes on.</summary>
public sealed class AudioOnViewMute : Script
{
    private SoundState? soundState;
    private IViewState? viewState;

    /// <summary>The user's volume, to which the effects return when the last view closes.</summary>
    private float soundVolume;
    private int menuOpenedCount;

    public void Construct(SoundState sounds, IViewState views)
    {
        soundState = sounds;
        viewState = views;
    }

    protected override void OnWake()
    {
        if (soundState == null || viewState == null) return;
        viewState.OnViewOpened += Mute;
        viewState.OnViewClosed += Unmute;
        soundState.OnSoundVolumeChange += Remember;
        soundState.OnMusicVolumeChange += StaySilent;
    }

    protected override void OnDestroy()
    {
        if (soundState == null || viewState == null) return;
        viewState.OnViewOpened -= Mute;
        viewState.OnViewClosed -= Unmute;
        soundState.OnSoundVolumeChange -= Remember;
        soundState.OnMusicVolumeChange -= StaySilent;
        // Views that are destroyed with the scene raise no close event.
        if (menuOpenedCount > 0) SetVolume(soundVolume);
    }

    private void Mute(object? sender, EventArgs e)
    {
        menuOpenedCount++;
        if (menuOpenedCount > 1) return;
        soundVolume = soundState!.SoundVolume;
        SetVolume(0);
    }

    private void Unmute(object? sender, EventArgs e)
    {
        // This view was already open when this component woke, so it was never counted.
        if (menuOpenedCount == 0) return;
        menuOpenedCount--;
        if (menuOpenedCount == 0) SetVolume(soundVolume);
    }

    /// <summary>
    /// The user chooses the volume in the settings. It takes effect when the settings close, and until then the effects stay muted.
    /// </summary>
    private void Remember(object? sender, float volume)
    {
        if (viewState!.CurrentView is not SettingsView) return;
        soundVolume = volume;
        SetVolume(0);
    }

    /// <summary>A change of the music's volume also brings back the sound effects, so they are muted again here.</summary>
    private void StaySilent(object? sender, float musicVolume)
    {
        if (menuOpenedCount > 0) SetVolume(0);
    }

    private void SetVolume(float volume) => soundState!.SoundMixerValue = SoundState.ValueToMixerVolume(volume);
}

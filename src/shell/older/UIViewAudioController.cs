using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Mutes effects and background voices while any view is open, also for a view that asks only for half the volume. With 0 stored
/// under "voice_back" it mutes neither.
/// </summary>
public sealed class UIViewAudioController : IViewAudioController
{
    private const string sfxParam = "sfx", sfxVolume = "sfxVolume", voiceBackParam = "voice_back", voiceBackVolume = "voiceBackVolume";
    private const float Silent = -80, Usual = 0;
    private readonly AudioController.Group voiceBack = AudioController.GetGroup(voiceBackParam), sfx = AudioController.GetGroup(sfxParam);

    public void DisableInGameSound(bool reduceToHalfVolume) => SetVolumes(Silent);
    public void EnableInGameSound() => SetVolumes(Usual);

    private void SetVolumes(float decibels)
    {
        if (Settings.GetInt(voiceBackParam, 1) != 1) return;
        voiceBack.mixer_group?.Mixer.SetFloat(voiceBackVolume, decibels);
        sfx.mixer_group?.Mixer.SetFloat(sfxVolume, decibels);
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>
/// Mutes sound effects and background voices while a view is open. Views that ask for half the volume mute them too. Nothing is muted if
/// the setting "voice_back" is off.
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

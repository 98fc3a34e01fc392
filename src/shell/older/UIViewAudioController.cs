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

    private bool isMuted;

    private static bool IsSwitchedOn => Settings.GetInt(voiceBackParam, 1) == 1;

    public void DisableInGameSound(bool reduceToHalfVolume)
    {
        if (!IsSwitchedOn) return;
        isMuted = true;
        SetVolumes(Silent);
    }

    public void EnableInGameSound()
    {
        // Muted sounds come back even if the setting was switched off while the view was open.
        if (!isMuted && !IsSwitchedOn) return;
        isMuted = false;
        SetVolumes(Usual);
    }

    private void SetVolumes(float decibels)
    {
        voiceBack.mixer_group?.Mixer.SetFloat(voiceBackVolume, decibels);
        sfx.mixer_group?.Mixer.SetFloat(sfxVolume, decibels);
    }
}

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

    public void DisableInGameSound(bool reduceToHalfVolume) => SetMuted(true);
    public void EnableInGameSound() => SetMuted(false);

    private void SetMuted(bool muted)
    {
        // The setting is only asked while nothing is muted, so muted sounds always come back.
        if (!isMuted && !IsSwitchedOn) return;
        isMuted = muted;
        var decibels = muted ? Silent : Usual;
        voiceBack.mixer_group?.Mixer.SetFloat(voiceBackVolume, decibels);
        sfx.mixer_group?.Mixer.SetFloat(sfxVolume, decibels);
    }
}

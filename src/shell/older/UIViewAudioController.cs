using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

/// <summary>Mutes effects and background voices while any view is open. The stored switch "voice_back" turns that off for both.</summary>
public sealed class UIViewAudioController : IViewAudioController
{
    private const string sfxParam = "sfx", sfxVolume = "sfxVolume", voiceBackParam = "voice_back", voiceBackVolume = "voiceBackVolume";
    private readonly AudioController.Group voiceBack = AudioController.GetGroup(voiceBackParam), sfx = AudioController.GetGroup(sfxParam);

    public void DisableInGameSound(bool reduceToHalfVolume) => SetVolumes(-80);

    public void EnableInGameSound() => SetVolumes(0);

    private void SetVolumes(float decibels)
    {
        if (Settings.GetInt(voiceBackParam, 1) != 1) return;
        voiceBack.mixer_group?.Mixer.SetFloat(voiceBackVolume, decibels);
        sfx.mixer_group?.Mixer.SetFloat(sfxVolume, decibels);
    }
}

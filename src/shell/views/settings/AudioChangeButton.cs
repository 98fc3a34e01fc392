using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Shell;

public enum AudioButtonType { Music = 0, Sound = 1 }

/// <summary>Switches the music or the sound effects on and off.</summary>
public sealed class AudioChangeButton : SwitchButton
{
    /// <summary>
    /// A volume up to this value counts as off, so a click on the button turns a lowered volume up to 1. The button itself sets only the
    /// volumes 0 and 1.
    /// </summary>
    private const float Quiet = 0.9f;

    public AudioButtonType Type;

    [Inject] private SoundState? soundState;

    /// <summary>
    /// Tells whether anything can be heard at the new volume. That is also true for a lowered volume, which the button itself shows as off.
    /// </summary>
    public Notice<bool> OnVolumeChanged { get; set; } = new();

    public bool AudioEnabled => Volume > Quiet;

    public float Volume
    {
        get => Type switch
        {
            AudioButtonType.Music => soundState!.MusicVolume,
            AudioButtonType.Sound => soundState!.SoundVolume,
            _ => throw new ArgumentOutOfRangeException(nameof(Type), Type, "There is no such volume"),
        };
        set
        {
            switch (Type)
            {
                case AudioButtonType.Music: soundState!.MusicVolume = value; break;
                case AudioButtonType.Sound: soundState!.SoundVolume = value; break;
                default: throw new ArgumentOutOfRangeException(nameof(Type), Type, "There is no such volume");
            }
            OnVolumeChanged.Raise(value > 0);
        }
    }

    protected override bool IsOn
    {
        get => AudioEnabled;
        set => Volume = value ? 1 : 0;
    }
}

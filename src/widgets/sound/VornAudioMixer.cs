using Kelvo.Engine;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// The app's one mixer: its groups by name and its exposed levels. Without its file there is no group and no level, and no error.
/// </summary>
public static class VornAudioMixer
{
    public const string resource_path = "AudioMixers/VornAudioMixer";

    private const float Silence = -144;
    private static Mixer? loadedMixer;

    static VornAudioMixer() => Statics.OnReset(() => loadedMixer = null);

    public static Mixer? mixer
    {
        get
        {
            Init();
            return loadedMixer;
        }
    }

    /// <summary>Loads the mixer once; a missing one is looked for again each time.</summary>
    public static void Init() => loadedMixer ??= Assets.Load<Mixer>(resource_path);

    /// <summary>The first of several groups of one name counts; an unknown name gives null.</summary>
    public static MixerGroup? GetGroup(string name) => mixer?.Group(name);

    /// <summary>
    /// The level is in decibels, or a linear gain with <paramref name="convert_dB"/>. The result is false when there is no such level.
    /// </summary>
    public static bool GetFloat(string name, out float value, bool convert_dB = false)
    {
        value = 0;
        if (mixer?.GetFloat(name, out value) != true) return false;
        if (convert_dB) value = dB_to_lin(value);
        return true;
    }

    public static bool SetFloat(string name, float value, bool convert_dB = false) =>
        mixer?.SetFloat(name, convert_dB ? lin_to_dB(value) : value) == true;

    /// <summary>Goes back to the authored level.</summary>
    public static bool ClearFloat(string name) => mixer?.ClearFloat(name) == true;

    public static float lin_to_dB(float v) => v > 0 ? 20 * MathF.Log10(v) : Silence;

    public static float dB_to_lin(float v) => MathF.Pow(10, v / 20);
}

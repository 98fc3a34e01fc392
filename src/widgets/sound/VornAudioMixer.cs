using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Widgets;

/// <summary>
/// Gives access to the groups and the levels of the app's mixer. If the mixer's file is missing, there are no groups and levels, but no
/// error is reported.
/// </summary>
public static class VornAudioMixer
{
    public const string resource_path = "AudioMixers/VornAudioMixer";

    /// <summary>The level in decibels for a volume of 0, for which the formula would give minus infinity.</summary>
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

    /// <summary>Loads the mixer if it is not loaded yet. If its file is missing, the next call tries again.</summary>
    public static void Init()
    {
        if (loadedMixer != null) return;
        loadedMixer = Assets.Load<Mixer>(resource_path);
        if (loadedMixer != null) ReportEqualNames(loadedMixer);
    }

    /// <summary>Gives the first group with this name, or null if there is none.</summary>
    public static MixerGroup? GetGroup(string name) => mixer?.Group(name);

    /// <summary>
    /// Reads a level in decibels. With <paramref name="convert_dB"/>, the level is converted to a factor for the volume. The result is
    /// false when there is no such level.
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

    /// <summary>Sets the level back to the value in the mixer's file.</summary>
    public static bool ClearFloat(string name) => mixer?.ClearFloat(name) == true;

    public static float lin_to_dB(float v) => v > 0 ? 20 * MathF.Log10(v) : Silence;

    public static float dB_to_lin(float v) => MathF.Pow(10, v / 20);

    private static void ReportEqualNames(Mixer loaded)
    {
        foreach (var group in loaded.Groups)
        {
            // A search by name only ever finds the first of several groups with the same name.
            var canBeFound = loaded.Group(group.Name) == group;
            if (!canBeFound) EngineConsole.Error("Audio mixer groups must have unique names".WithTime());
        }
    }
}

namespace Kelvo.Engine;

/// <summary>
/// Holds the volume of all sound. Scenes have a listener on the main camera, but its position has no effect, because all sound is 2D.
/// </summary>
public sealed class AudioListener : Component
{
    static AudioListener() => Statics.OnReset(() => Volume = 1);

    /// <summary>The volume of all sound, from 0 to 1.</summary>
    public static float Volume { get; set; } = 1;
}

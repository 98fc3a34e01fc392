namespace Kelvo.Engine;

/// <summary>Marks the listener, on each scene's main camera. Sound is 2D, so its position does not matter.</summary>
public sealed class AudioListener : Component
{
    static AudioListener() => Statics.OnReset(() => Volume = 1);

    /// <summary>The volume of everything, 0 to 1.</summary>
    public static float Volume { get; set; } = 1;
}

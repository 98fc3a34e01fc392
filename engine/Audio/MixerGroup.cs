namespace Kelvo.Engine;

/// <summary>A named group of sounds with its own level, in decibels.</summary>
public sealed class MixerGroup : EngineObject
{
    internal MixerGroup(Mixer mixer, string name, MixerGroup? parent) => (Mixer, Name, Parent) = (mixer, name, parent);

    public Mixer Mixer { get; }
    public MixerGroup? Parent { get; }

    /// <summary>From the topmost group down, as in "Master/sounds/music".</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";
    public float Decibels { get; set; }

    /// <summary>−80 dB and less is silence.</summary>
    internal float Gain => (Decibels <= -80 ? 0 : MathF.Pow(10, Decibels / 20)) * (Parent?.Gain ?? 1);
}

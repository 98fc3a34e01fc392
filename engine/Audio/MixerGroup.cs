namespace Kelvo.Engine;

/// <summary>A named group of sounds with its own level, in decibels.</summary>
public sealed class MixerGroup : EngineObject
{
    internal MixerGroup(Mixer mixer, string name, MixerGroup? parent)
    {
        Mixer = mixer;
        Name = name;
        Parent = parent;
    }

    public Mixer Mixer { get; }
    public MixerGroup? Parent { get; }

    /// <summary>The path from the topmost group down, as in "Master/sounds/music".</summary>
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";
    public float Decibels { get; set; }

    /// <summary>The factor for samples. A level of −80 dB or less is silent, and levels above 20 dB count as 20 dB.</summary>
    internal float Gain
    {
        get
        {
            const float silent = -80, loudest = 20;
            // Each 20 decibels make the samples ten times as large.
            var own = Decibels > silent ? MathF.Pow(10, MathF.Min(Decibels, loudest) / 20) : 0;
            return Parent == null ? own : own * Parent.Gain;
        }
    }
}

namespace Kelvo.Engine;

/// <summary>A named group of sounds with its own level, in decibels.</summary>
public sealed class MixerGroup : EngineObject
{
    internal MixerGroup(string name, MixerGroup? parent, float decibels) => (Name, Parent, Decibels) = (name, parent, decibels);

    public MixerGroup? Parent { get; }
    public string Path => Parent == null ? Name : $"{Parent.Path}/{Name}";
    public float Decibels { get; set; }

    /// <summary>−80 dB and less is silence.</summary>
    internal float Gain => (Decibels <= -80 ? 0 : MathF.Pow(10, Decibels / 20)) * (Parent?.Gain ?? 1);
}

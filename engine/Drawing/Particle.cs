namespace Kelvo.Engine;

/// <summary>One particle. Its position is relative to the effect's object unless <see cref="Particles.InWorldSpace"/> is set.</summary>
public struct Particle
{
    public Vector3 position, velocity;
    public Color32 startColor;
    public float startSize, rotation, age, lifetime;

    /// <summary>
    /// The id of the object that the particle touched in the last frame, or 0. A hit is reported only when the id changes.
    /// </summary>
    internal int LastHit;
}

/// <summary>Values for one new particle. Where a value is null, the settings of the effect count.</summary>
public struct EmitValues
{
    /// <summary>Position and velocity are used like those of a <see cref="Particle"/>.</summary>
    public Vector3? position, velocity;
    public float? rotation, size, lifetime;
    public Color? color;
}

public enum ForceSpace { Local, World }

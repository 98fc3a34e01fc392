namespace Kelvo.Engine;

/// <summary>One particle, in the effect's own space or in the world's, as <see cref="Particles.InWorldSpace"/> says.</summary>
public struct Particle
{
    public Vector3 position, velocity;
    public Color32 startColor;
    public float startSize, rotation, age, lifetime;

    /// <summary>The id of the object that it touches, or 0, so that a lasting contact is reported once.</summary>
    internal int LastHit;
}

/// <summary>The values that one particle gets in place of the effect's own.</summary>
public struct EmitValues
{
    /// <summary>Both are in the space of the particles.</summary>
    public Vector3? position, velocity;
    public float? rotation, size, lifetime;
    public Color? color;
}

public enum ForceSpace { Local, World }

using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// A drain that removes particles from an effect when it is hit. The effect always keeps its first particles, as many as it had at the
/// start.
/// </summary>
public sealed class Dirka : Script
{
    private const float Epsilon = 0.0001f;

    /// <summary>The object that has the effect.</summary>
    public SceneObject? PS;

    private Particles? effect;

    private Particle[] roomForKept = [];
    private bool wasHit;

    protected override void OnStart()
    {
        effect = PS ? PS.GetComponent<Particles>() : null;
        roomForKept = new Particle[effect?.Count ?? 0];
    }

    protected override void OnUpdate()
    {
        if (wasHit && effect) Drain(effect);
        wasHit = false;
    }

    private void OnParticleHit() => wasHit = true;

    /// <summary>Removes the later particles, but only while one of the kept particles is in reach of the drain.</summary>
    private void Drain(Particles from)
    {
        // There is room only for the first particles, as many as the effect had at the start.
        var count = from.GetParticles(roomForKept);
        var kept = roomForKept.AsSpan(0, count);
        if (AnyIsInReach(kept, from.Transform)) from.SetParticles(kept);
    }

    private bool AnyIsInReach(ReadOnlySpan<Particle> particles, Transform space)
    {
        foreach (var particle in particles)
            if (IsInReach(space.TransformPoint(particle.position))) return true;
        return false;
    }

    /// <summary>On purpose, a drain at y = 100 or y = -100 reaches the particles from y = -100 to y = 100.</summary>
    private bool IsInReach(Vector3 particle)
    {
        var reach = MathF.Abs(Transform.Position.y);
        return MathF.Abs(particle.y) - reach < Epsilon;
    }
}

/// <summary>Shows the splash, the first child of its object, when particles hit something with a 3D box collider.</summary>
public sealed class Brizgi : Script
{
    private void OnParticleHit(SceneObject other)
    {
        if (other.GetComponent<BoxCollider>() && Transform.ChildCount > 0) Transform.GetChild(0).SceneObject.SetActive(true);
    }
}

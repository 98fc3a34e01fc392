using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>A drain that particles fall into. The drain has no visible effect. Old scenes may still contain it.</summary>
public sealed class Dirka : Script
{
    private const float Epsilon = 0.0001f;

    public SceneObject? PS;

    private Particles? effect;
    private Particle[] buffer = [];
    private bool wasHit;

    protected override void OnStart()
    {
        effect = PS ? PS.GetComponent<Particles>() : null;
        buffer = new Particle[effect?.Count ?? 0];
    }

    protected override void OnUpdate()
    {
        if (wasHit && effect) WriteBack(effect);
        wasHit = false;
    }

    private void OnParticleHit() => wasHit = true;

    /// <summary>Kept for old scenes: when any particle is near enough, all particles are written back as they are.</summary>
    private void WriteBack(Particles from)
    {
        if (buffer.Length < from.Count) buffer = new Particle[2 * from.Count];
        var particles = buffer.AsSpan(0, from.GetParticles(buffer));
        foreach (var particle in particles)
        {
            var place = from.Transform.TransformPoint(particle.position);
            // A particle is near enough when it is no farther from the height 0 than the drain is.
            var isNearEnough = MathF.Abs(place.y) - MathF.Abs(Transform.Position.y) < Epsilon;
            if (!isNearEnough) continue;
            from.SetParticles(particles);
            return;
        }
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

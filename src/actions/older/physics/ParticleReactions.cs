using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// A drain that particles fall into. After a hit, when a particle is no farther from the height 0 than the drain, it reads all particles
/// and writes them back as they are. Nothing is seen of that; it is kept for old scenes.
/// </summary>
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

    private void WriteBack(Particles from)
    {
        if (buffer.Length < from.Count) buffer = new Particle[2 * from.Count];
        var particles = buffer.AsSpan(0, from.GetParticles(buffer));
        foreach (var particle in particles)
        {
            var place = from.Transform.TransformPoint(particle.position);
            var isFartherOff = MathF.Abs(place.y) - MathF.Abs(Transform.Position.y) >= Epsilon;
            if (isFartherOff) continue;
            from.SetParticles(particles);
            return;
        }
    }
}

/// <summary>Shows its first child, the splash, when particles hit something with a 3D box collider.</summary>
public sealed class Brizgi : Script
{
    private void OnParticleHit(SceneObject other)
    {
        if (other.GetComponent<BoxCollider>() && Transform.ChildCount > 0) Transform.GetChild(0).SceneObject.SetActive(true);
    }
}

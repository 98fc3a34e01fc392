/*
 * Steps a headless host and checks particle effects by their count, bounds and hit messages
 * instead of by pictures. Scripts receive hits in OnParticleHit, which is expected on both the
 * effect's object and the object hit, with the other one passed in. Tests that need one particle
 * at a known place turn PlayOnEnable off and call Emit themselves.
 */
namespace Kelvo.Engine.Tests;

public sealed class ParticleTests : HeadlessTest
{
    private sealed class Ear : Script
    {
        public readonly List<string> Heard = [];
        private void OnParticleHit(SceneObject other) => Heard.Add(other.Name);
    }

    [Fact]
    public void A_burst_flies_forward_ends_and_tells_whom_it_hits()
    {
        var effect = new SceneObject("Rain").AddComponent<Particles>(p =>
        {
            p.Loop = false;
            p.Duration = 0.1f;
            p.Burst = 3;
            p.Rate = 0;
            p.Lifetime = 1;
            p.StartSpeed = 600;
            p.Hits = true;
        });
        // Turns forward to up, so a step of 1/60 s at speed 600 puts the particles at y = 10.
        effect.Transform.EulerAngles = new(-90, 0, 0);
        var ear = effect.SceneObject.AddComponent<Ear>();
        var wall = new SceneObject("Cloud", typeof(BoxCollider), typeof(Ear));
        // Stands 500 away in depth, yet particles that rise from z = 0 are expected to hit it.
        wall.Transform.Position = new(0, 300, 500);
        wall.Transform.LocalScale = new(100, 50, 1);

        Host.Step();
        Assert.Equal(3, effect.Count);
        Assert.Equal(10, effect.Bounds.center.y, 0.1f);
        Host.Step(10);
        // Eleven steps are 0.18 s, past the Duration of 0.1 but within the Lifetime of 1: emission
        // is over while particles still fly.
        Assert.False(effect.Playing);
        Assert.True(effect.IsAlive);
        Host.StepUntil(() => !effect.IsAlive, 40);
        Assert.Equal(["Cloud", "Cloud", "Cloud"], ear.Heard);
        Assert.Equal(3, wall.GetComponent<Ear>()!.Heard.Count);
        Assert.Empty(Host.Errors);
    }

    private sealed class Wiper : Script
    {
        /// <summary>
        /// Empties the effect from inside its own hit message, so the engine has to bear losing the
        /// particles at that moment.
        /// </summary>
        private void OnParticleHit(SceneObject other) => other.GetComponent<Particles>()!.Clear();
    }

    [Fact]
    public void Whoever_is_hit_may_clear_the_effect()
    {
        var wall = new SceneObject("Cloud", typeof(BoxCollider), typeof(Wiper));
        wall.Transform.LocalScale = new(100, 100, 1);
        var effect = new SceneObject("Rain").AddComponent<Particles>(p =>
        {
            p.Burst = 3;
            p.Rate = 0;
            p.Hits = true;
        });
        Host.Step(2);
        Assert.Equal(0, effect.Count);
        Assert.Empty(Host.Errors);
    }

    [Fact]
    public void Particles_of_the_world_stay_behind_and_own_ones_follow()
    {
        foreach (var inWorld in (bool[])[true, false])
        {
            var effect = new SceneObject("Trail").AddComponent<Particles>(p =>
            {
                p.PlayOnEnable = false;
                p.InWorldSpace = inWorld;
            });
            effect.Emit(new EmitValues { rotation = 30, velocity = Vector3.Zero });
            effect.Transform.Position = new(500, 0, 0);
            // No step lies between Emit and here, so the move alone decides: a world particle
            // stays at 0, an own one goes along to 500.
            Assert.Equal(inWorld ? 0 : 500, effect.Bounds.center.x);
            var all = new Particle[5];
            Assert.Equal(1, effect.GetParticles(all));
            Assert.Equal(30, all[0].rotation);
            // The second entry was never filled in; Count has to follow the span's length of 2,
            // not the one particle before or the array's 5.
            effect.SetParticles(all.AsSpan(0, 2));
            Assert.Equal(2, effect.Count);
        }
    }

    /// <summary>
    /// A local (1000, -1000) turned by 90 degrees is (1000, 1000), and the group's x scale of -1
    /// makes it (-1000, 1000), the direction (-1, 1). A world force skips both steps, and
    /// InWorldSpace must change neither result.
    /// </summary>
    [Theory]
    [InlineData(ForceSpace.World, true, 1, -1)]
    [InlineData(ForceSpace.World, false, 1, -1)]
    [InlineData(ForceSpace.Local, true, -1, 1)]
    [InlineData(ForceSpace.Local, false, -1, 1)]
    public void In_a_mirrored_group_only_a_local_force_is_mirrored(ForceSpace space, bool inWorld, float x, float y)
    {
        var group = new SceneObject("Mirrored").Transform;
        group.LocalScale = new(-1, 1, 1);
        var effect = group.AddChild("Fountain").SceneObject.AddComponent<Particles>(p =>
        {
            p.PlayOnEnable = false;
            p.InWorldSpace = inWorld;
            p.Force = new(1000, -1000);
            p.ForceSpace = space;
        });
        effect.Transform.LocalEulerAngles = new(0, 0, 90);
        effect.Emit(new EmitValues { velocity = Vector3.Zero });
        Host.Step();
        var way = effect.Bounds.center.Normalized;
        Assert.True(Vector3.Distance(new Vector3(x, y).Normalized, way) < 0.01f, $"{way}");
    }
}

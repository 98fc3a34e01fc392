/*
 * Builds small scenes and steps Host frame by frame to check water surfaces and the tracker that
 * gives moved objects a velocity. AquariumWater is judged by its mesh vertices and renderer
 * bounds, Water by its node heights and the particles it spawns. Each test sets up its own scene
 * and then advances Host, since components react as frames pass.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Meshes;

namespace JollyDish.Tests.Meshes;

public sealed class WaterTests : GameTest
{
    [Theory]
    [InlineData(true, 50, 0, -5, -1, -1)]
    [InlineData(true, 50, 5, 0, -1, 1)]
    [InlineData(false, 50, 0, -5, 0, 0)]
    [InlineData(true, 0, 0, -5, 0, 0)]
    // Mirrored water has its left points on the right.
    [InlineData(true, 50, 5, 0, 1, -1, -1)]
    // Water may feel only the swimmers that touch its surface.
    [InlineData(true, 50, 0, -5, -1, -1, 1, 0)]
    public void A_tracked_swimmer_pushes_the_surface(
        bool tracked, float radius, float x, float y, int left, int right, float scaleX = 1, float attenuationLength = 50)
    {
        var tank = Card("Tank", 0, -200, 1000, 400);
        tank.Transform.LocalScale = new(scaleX, 1, 1);
        tank.AddComponent<AquariumWater>(w =>
        {
            w.WaveResolution = 100;
            w.InfluenceAttenuationLength = attenuationLength;
        });
        tank.AddComponent<BoxCollider2D>(box =>
        {
            box.Size = new(1000, 500);
            box.IsTrigger = true;
        });
        var swimmer = new SceneObject("Swimmer");
        swimmer.AddComponent<CircleCollider2D>().Radius = radius;
        swimmer.AddComponent<Body>().IsKinematic = true;
        if (tracked) swimmer.AddComponent<KinematicVelocityTracker>();
        for (var i = 0; i < 5; i++)
        {
            swimmer.Transform.Translate(new(x, y));
            Host.Step();
        }
        var surface = tank.GetComponent<MeshFilter>()!.SharedMesh!.Vertices;
        // Vertices come in columns of three, and the second of a column lies on the surface, which
        // rests at y 200 in the tank's own space. The sign reads 1 for raised, -1 for lowered, 0
        // for still. A scale of -1 swaps the two sides.
        Assert.Equal((left, right), (Math.Sign(surface[3 * 47 + 1].y - 200), Math.Sign(surface[3 * 55 + 1].y - 200)));
        Assert.Equal(new(-500, 200), surface[1]);
    }

    [Fact]
    public void Water_that_appears_by_growing_has_its_full_size()
    {
        var tank = Card("Tank", 0, 0, 1000, 400);
        // The component starts at zero scale, so a size measured once at the start would stay
        // wrong after growing.
        tank.Transform.LocalScale = new(0, 0, 1);
        tank.AddComponent<AquariumWater>();
        Host.Step();
        tank.Transform.LocalScale = Vector3.One;
        Host.Step();
        Assert.Equal(new(1000, 400), tank.GetComponent<Renderer>()!.Bounds.Size);
    }

    [Fact]
    public void A_swimmer_that_is_hidden_and_shown_elsewhere_has_not_swum_there()
    {
        var swimmer = new SceneObject("Swimmer").AddComponent<KinematicVelocityTracker>();
        Host.Step(2);
        swimmer.SceneObject.SetActive(false);
        // The jump of 500 happens while the tracker is inactive, so it must not count as movement.
        swimmer.Transform.Position = new(500, 0);
        swimmer.SceneObject.SetActive(true);
        Host.Step();
        Assert.Equal(Vector3.Zero, swimmer.velocity);
    }

    [Fact]
    public void A_falling_body_makes_waves_that_die_down_and_a_splash_that_ends()
    {
        var spray = SceneObject.Dormant("Spray").AddComponent<Particles>().SceneObject;
        var water = new SceneObject("Pond").AddComponent<Water>(w => w.splash = spray);
        Host.Step();
        Assert.Equal((78, -1850, 1260), (water.Nodes.Length, water.Nodes[0].x, water.Nodes[^1].x));
        // The last node is at 1260, so a splash at 1300 misses the water and spawns nothing.
        water.Splash(1300, -1, playSound: false);
        Assert.Empty(Search.All<Particles>());

        var stone = new SceneObject("Stone");
        // 78 nodes across 3110 units stand about 40.4 apart, which puts x -295 between nodes 38
        // and 39. The stone's lower edge starts at -520, 6 above the rest level of -526.
        stone.Transform.Position = new(-295, -515);
        stone.AddComponent<CircleCollider2D>().Radius = 5;
        var body = stone.AddComponent<Body>();
        body.Mass = 2;
        body.GravityScale = 0;
        body.Velocity = new(0, -20);
        Host.StepUntil(() => Search.First<Particles>());
        Assert.Equal(11, Search.First<Particles>()!.StartSpeed, 0.01f);
        Host.Step(5);
        Assert.True(water.Nodes[38].y < -526.2f);
        Host.StepSeconds(8);
        Assert.Equal(-526, water.Nodes[38].y, 0.02f);
        Assert.Empty(Search.All<Particles>());
    }
}

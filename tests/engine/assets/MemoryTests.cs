/*
 * Checks when memory is given back: what hung below a destroyed object, assets that only a graph
 * variable refers to, and the samples of a sound. The tests destroy or unload, step the host so
 * that deferred work is done, and then look at weak references, Alive or Has.
 */
using System.Runtime.CompilerServices;

namespace Kelvo.Engine.Tests;

public sealed class MemoryTests : HeadlessTest
{
    [Fact]
    public void A_destroyed_object_that_is_still_held_keeps_nothing_below_it_in_memory()
    {
        var held = new SceneObject("Held");
        var (child, component) = Furnish(held);
        EngineObject.Destroy(held);
        Host.Step(3);
        GC.Collect();
        Assert.Equal((false, false), (child.IsAlive, component.IsAlive));
        // Without this the runtime may collect the parent early, and the test would pass without
        // proving anything.
        GC.KeepAlive(held);
    }

    [Fact]
    public void What_a_variable_of_a_graph_holds_outlives_the_object_that_it_was_made_for()
    {
        var picture = new Texture(4, 4);
        var material = new Material("SVG/Color") { MainTexture = picture };
        var mesh = new Mesh();
        var graph = new Graph().Variable("look", material);
        graph.Variables["shapes"] = _ => new ArrayVar<Mesh>([mesh]);
        var holder = new SceneObject("Holder");
        holder.AddComponent<StateMachine>().Graph = graph;
        // None may go yet: the holder's graph reaches the mesh through its array, the material
        // directly and the picture through the material.
        foreach (var asset in (EngineObject[])[picture, material, mesh]) EngineObject.DestroyIfUnused(asset);
        Host.Step();
        Assert.Equal((true, true, true), (picture.Alive, material.Alive, mesh.Alive));
        EngineObject.Destroy(holder);
        Host.Step();
        Assert.Equal((false, false, false), (picture.Alive, material.Alive, mesh.Alive));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_tune_gives_up_its_samples_unless_it_plays_and_has_them_again_when_played(bool playing)
    {
        var tune = new AudioClip("tune", GameSound("Music/START"));
        var source = new SceneObject("Radio").AddComponent<AudioSource>();
        source.Clip = tune;
        if (playing) source.Play();
        AwaitSamples(tune);
        // The samples must have arrived before this, or a missing first sample would not show that
        // unloading took it.
        Assets.UnloadUnused();
        Assert.Equal(playing, tune.Has(0));
        source.Play();
        AwaitSamples(tune);
    }

    /// <summary>
    /// Polls without stepping the host, so decoding has to finish without frames.
    /// </summary>
    private static void AwaitSamples(AudioClip clip) => Assert.True(SpinWait.SpinUntil(() => clip.IsDecoded, Patience));

    // Apart, so that no local of the test keeps them alive.
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (WeakReference, WeakReference) Furnish(SceneObject parent)
    {
        var child = new SceneObject("Child");
        child.Transform.Parent = parent.Transform;
        return (new(child), new(parent.AddComponent<AudioSource>()));
    }
}

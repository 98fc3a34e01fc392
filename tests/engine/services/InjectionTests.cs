/*
 * Checks how Context fills scripts from Autofac bindings, at the level of the project and of a
 * single scene. Each test installs the project's bindings first, then creates a scene and adds
 * scripts, whose injected members are filled as they are added. Kitchen supplies the usual
 * bindings, and Stall overrides one of them for its scene.
 */
using Autofac;

namespace Kelvo.Engine.Tests;

public sealed class InjectionTests : HeadlessTest
{
    private interface IOven { int Heat { get; } }

    private sealed class Oven : IOven
    {
        /// <summary>
        /// Static, so it outlives a test; the test that counts sets it back to 0 first.
        /// </summary>
        public static int Made;
        public Oven() => Made++;
        public int Heat => 200;
    }

    private sealed class Cook : Script
    {
        [Inject] private IOven oven = null!;
        [Inject("salt")] private string spice = null!;
        public string Spice => spice;
        public int SeenInWake;
        public string Constructed = "";
        private void Construct(IOven o) => Constructed = o.GetType().Name;
        protected override void OnWake() => SeenInWake = oven.Heat + spice.Length;
    }

    private sealed class Kitchen : IInstaller
    {
        public void Install(ContainerBuilder bindings)
        {
            bindings.Eager<Oven>();
            bindings.Instance("pinch", "salt");
        }
    }

    [Fact]
    public void Scripts_are_filled_before_they_wake_and_singles_are_made_once()
    {
        Oven.Made = 0;
        Context.InstallProject(new Kitchen());
        // The oven exists before anything asks for it, because its binding is eager.
        Assert.Equal(1, Oven.Made);
        Scenes.Create("Test");
        var cook = new SceneObject("Cook").AddComponent<Cook>();
        // OnWake saw 200 from the oven plus the 5 letters of "pinch", so both members were filled
        // before it ran.
        Assert.Equal((205, nameof(Oven), 1), (cook.SeenInWake, cook.Constructed, Oven.Made));
        Assert.Same(Context.Resolve<IOven>(), Context.Resolve<Oven>());
        // Cook was never bound, and being a script in the scene does not make it resolvable.
        Assert.Throws<InvalidOperationException>(() => Context.Resolve<Cook>());
    }

    private abstract class Baker : Script
    {
        [Inject] protected IOven Oven { get; set; } = null!;
    }

    private sealed class BreadBaker : Baker
    {
        public int Heat;
        /// <summary>
        /// Throws on a null Oven unless the base class's property has been filled before this call.
        /// </summary>
        private void Construct() => Heat = Oven.Heat;
    }

    [Fact]
    public void Injected_methods_can_use_the_injected_members_of_a_base_class()
    {
        Context.InstallProject(new Kitchen());
        Scenes.Create("Test");
        Assert.Equal(200, new SceneObject("Baker").AddComponent<BreadBaker>().Heat);
    }

    private class Waiter : Script
    {
        public readonly List<string> Calls = [];
        protected virtual void Construct() => Calls.Add("waiter");
    }

    private sealed class HeadWaiter : Waiter
    {
        protected override void Construct()
        {
            base.Construct();
            Calls.Add("head waiter");
        }
    }

    [Fact]
    public void An_overridden_method_is_called_once()
    {
        Context.InstallProject();
        Scenes.Create("Test");
        // Calling Construct once for each class that declares it would run the override twice and
        // list four entries.
        Assert.Equal(["waiter", "head waiter"], new SceneObject("Waiter").AddComponent<HeadWaiter>().Calls);
    }

    private sealed class Stall : Script, IInstaller
    {
        public void Install(ContainerBuilder bindings) => bindings.Instance("sugar", "salt");
    }

    [Fact]
    public void A_scene_has_bindings_of_its_own_as_long_as_it_lasts()
    {
        Context.InstallProject(new Kitchen());
        var scene = Scenes.Create("Market");
        var cook = new SceneObject("Cook").AddComponent<Cook>();
        new SceneObject("Context", typeof(Stall), typeof(SceneContext));
        Assert.Equal("sugar", Context.Resolve<string>("salt"));
        Assert.Equal("sugar", new SceneObject("Late").AddComponent<Cook>().Spice);
        // This cook was added while only "pinch" was bound, so the scene's context must also
        // refill scripts that already exist.
        Assert.Equal("sugar", cook.Spice);
        Scenes.Unload(scene);
        // After the scene has gone, the project's own binding applies again.
        Host.Step();
        Assert.Equal("pinch", Context.Resolve<string>("salt"));
    }
}

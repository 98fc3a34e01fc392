using Autofac;
using Kelvo.Engine;

namespace Kelvo.Engine.Tests;

public class InjectionTests
{
    public InjectionTests() => Statics.ResetAll();

    private interface IOven { int Heat { get; } }

    private sealed class Oven : IOven
    {
        public static int Made;
        public Oven() => Made++;
        public int Heat => 200;
    }

    private sealed class Cook : Script
    {
        [Inject] private IOven oven = null!;
        [Inject("salt")] private string spice = null!;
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
        Assert.Equal(1, Oven.Made);
        Scenes.Create("Test");
        var cook = new SceneObject("Cook").AddComponent<Cook>();
        Assert.Equal((205, nameof(Oven), 1), (cook.SeenInWake, cook.Constructed, Oven.Made));
        Context.InstallScene([]);
        Assert.Same(Context.Resolve<IOven>(), Context.Resolve<Oven>());
        Assert.Throws<InvalidOperationException>(() => Context.Resolve<Cook>());
    }
}

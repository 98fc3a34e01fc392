/*
 * Checks three kinds of singleton: global services made on demand, lazy components that never
 * return once destroyed, and scene singletons that are looked up and made only if an attribute
 * asks for it. The nested classes are one or more samples of each kind, and some record what they
 * see while waking or dying. Much depends on timing: Release and Destroy take effect at the end of
 * a frame, so old and new instances can exist side by side until Host.Step.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace JollyDish.Tests.Core;

public sealed class SingletonTests : GameTest
{
    private sealed class Global : GlobalSingletonBehaviour<Global>
    {
        /// <summary>
        /// Static fields outlive a test, so a test that relies on one resets it first.
        /// </summary>
        public static int Woken;
        public static Global? SeenAtEnd;
        protected override void DoAwake() => Woken++;
        /// <summary>
        /// Records which instance is visible while this one is being destroyed.
        /// </summary>
        protected override void DoDestroy() => SeenAtEnd = instance;
    }

    private sealed class OtherGlobal : GlobalSingletonBehaviour<OtherGlobal>;

    private sealed class Lazy : SingletonComponent<Lazy>;

    public sealed class Plain : SceneSingleton<Plain>;

    /// <summary>
    /// The attribute sits on the generic base, so Pointer gets its settings only by inheriting
    /// them.
    /// </summary>
    [SceneSingleton(OnlyActive: true, AutoCreate: true, DontDestroyOnLoad: true)]
    private abstract class Made<T> : SceneSingleton<T> where T : Made<T>;

    private sealed class Pointer : Made<Pointer>;

    /// <summary>Asks for the singleton before it wakes, and again after it is gone.</summary>
    public sealed class Guest : Script
    {
        public Plain? Found;
        protected override void OnWake() => Found = Plain.Instance;
        protected override void OnDestroy() => Found = Plain.Instance;
    }

    private sealed class LateCaller : Script
    {
        public readonly List<Script?> Found = [];
        /// <summary>
        /// Runs while the game is ending, when asking for a singleton must not create one.
        /// </summary>
        protected override void OnDisable() => Found.AddRange([Pointer.Instance, Global.instance]);
    }

    [Fact]
    public void Global_services_are_made_once_under_one_kept_root()
    {
        Global.Woken = 0;
        var first = Global.instance;
        Assert.True(OtherGlobal.Run());
        Assert.Equal("_autoGlobal_Global", first.SceneObject.Name);
        // Two services were made, yet there is one kept root, so they share it.
        Assert.Equal(["_autoGlobal_Singleton"], Scenes.KeptRoots.Select(root => root.Name));

        var second = new SceneObject("second").AddComponent<Global>();
        Host.Step();
        // The duplicate is removed within a frame, and DoAwake is not called for it, as the count
        // of 1 shows.
        Assert.False(second);
        Assert.Same(first, Global.instance);
        Assert.Equal(1, Global.Woken);

        Global.Release(justComponent: true);
        Host.Step();
        // The service still finds itself while it is being destroyed; asking afterwards makes a
        // new one.
        Assert.Same(first, Global.SeenAtEnd);
        Assert.NotSame(first, Global.instance);
    }

    [Fact]
    public void A_global_service_of_the_scene_is_used_as_it_is()
    {
        var own = new SceneObject("own").AddComponent<Global>();
        Assert.Same(own, Global.instance);
        // A service placed in the scene is not moved under the kept root.
        Assert.Empty(Scenes.KeptRoots);
    }

    [Fact]
    public void A_global_service_can_be_replaced_within_a_frame()
    {
        var old = new SceneObject("home").AddComponent<Global>();
        Global.SeenAtEnd = null;
        Global.Release(justComponent: true);
        // The old component is still there until the step, yet the new one must not be taken for a
        // duplicate, and the end of the old one must not clear it.
        var next = old.SceneObject.AddComponent<Global>();
        Host.Step();
        Assert.Same(old, Global.SeenAtEnd);
        Assert.True(next);
        Assert.Same(next, Global.instance);
    }

    [Fact]
    public void A_lazy_service_is_gone_for_good_once_it_was_destroyed()
    {
        var service = Lazy.Instance;
        Assert.Equal("(singleton) " + typeof(Lazy).FullName, service.SceneObject.Name);

        // Destroying a second component leaves the registered service in place.
        EngineObject.DestroyNow(new SceneObject("duplicate").AddComponent<Lazy>());
        Assert.Same(service, Lazy.Instance);

        EngineObject.DestroyNow(service);
        // Access after the end throws instead of quietly making a replacement.
        Assert.Throws<ObjectDisposedException>(() => Lazy.Instance);
    }

    [Fact]
    public void A_scene_singleton_is_found_whatever_the_scene_before_had()
    {
        Author("scenes/Street.yaml", "- { name: Guest, with: { Guest: {} } }");
        // Guest stands before Keeper, so it asks for Plain before Plain has woken and the lookup
        // has to search the scene.
        Author("scenes/Inn.yaml", """
            - { name: Guest, with: { Guest: {} } }
            - { name: Keeper, with: { Plain: {} } }
            """);
        // Loading Inn twice checks that the second guest does not get the keeper of the scene just
        // left, which the first guest asked for again in OnDestroy.
        foreach (var scene in (string[])["Street", "Inn", "Inn"])
        {
            Scenes.Load(scene);
            Host.Step();
            Assert.Equal(scene == "Inn", (bool)Search.First<Guest>()!.Found);
        }
    }

    [Fact]
    public void Scene_singletons_are_made_only_when_they_ask_for_it()
    {
        Scenes.Create("Test");
        Assert.Null(Plain.Instance);
        var hidden = new SceneObject("hidden");
        hidden.SetActive(false);
        // On an inactive object the component does not wake and is not found.
        hidden.AddComponent<Plain>();
        Assert.Null(Plain.Instance);
        hidden.SetActive(true);
        Assert.Same(hidden, Plain.Instance!.SceneObject);

        new SceneObject("twin").AddComponent<Plain>();
        // The first instance stays in charge, and the log names both by their path in the scene.
        Assert.Same(hidden, Plain.Instance.SceneObject);
        Assert.Contains("Current: Test/hidden\nNew: Test/twin", Host.Console[^1].Text);

        Assert.Equal(typeof(Pointer).FullName, Pointer.Instance!.SceneObject.Name);
        Assert.True(Scenes.IsKept(Pointer.Instance.SceneObject));
    }

    [Fact]
    public void A_scene_singleton_can_be_replaced_within_a_frame()
    {
        var old = new SceneObject("old").AddComponent<Plain>();
        EngineObject.Destroy(old.SceneObject);
        var next = new SceneObject("next").AddComponent<Plain>();
        Assert.Same(next, Plain.Instance);
        Host.Step();
        Assert.Same(next, Plain.Instance);
        // Replacing an instance already marked for destruction is no conflict, so nothing may be
        // logged.
        AssertSilent();
    }

    [Fact]
    public void Nothing_is_made_anew_when_the_game_ends()
    {
        var late = new SceneObject("late").AddComponent<LateCaller>();
        Game.Quit();
        Host.Step();
        // Both kinds answer null during shutdown, although Pointer and Global are otherwise made
        // on demand.
        Assert.Equal([null, null], late.Found);
    }
}

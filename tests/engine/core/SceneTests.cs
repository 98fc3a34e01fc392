/*
 * Checks in which order scene loads, unloads and script callbacks follow each other. The
 * constructor writes two scenes whose roots carry a Diary and subscribes to the scene events; both
 * write into one shared log. Load and Unload act during a later step, so a test makes its requests
 * first and then calls Frames, which clears the log, steps the host and returns the new lines.
 */
namespace Kelvo.Engine.Tests;

public sealed class SceneTests : HeadlessTest
{
    /// <summary>
    /// Static because the scene loader creates the Diary scripts, which hold no reference to the
    /// test; the constructor empties it for each test.
    /// </summary>
    private static readonly List<string> log = [];

    public SceneTests()
    {
        log.Clear();
        foreach (var name in (string[])["A", "B"])
            Author($"scenes/{name}.yaml", $"- {{ name: Root{name}, with: {{ Diary: {{}} }} }}");
        Scenes.Loaded += (scene, mode) => log.Add($"loaded {scene} {mode}");
        Scenes.Unloaded += scene => log.Add($"unloaded {scene}");
        Scenes.ActiveChanged += (old, now) => log.Add($"active {old} {now}");
    }

    public sealed class Diary : Script
    {
        protected override void OnWake() => log.Add($"wake {Name}: {Scenes.All[^1]} is last, {Scenes.Active} active");
        protected override void OnStart() => log.Add("start " + Name);

        protected override void OnDisable()
        {
            log.Add($"disable {Name}, unloading: {Game.SceneUnloading}");
            // Made while the scene is going down; the single-load test later finds RootB as the
            // sole root, so this object must not survive into the new scene.
            _ = new SceneObject("Left behind");
        }
    }

    private string[] Frames(int count = 1)
    {
        log.Clear();
        Host.Step(count);
        // A copy, so that later log lines do not change an array already returned.
        return [.. log];
    }

    [Fact]
    public void A_single_load_ends_the_old_scene_before_the_new_one_wakes()
    {
        Scenes.Load("A");
        Frames(2);
        // The exception must neither stop the load nor hide the other listener's line; it ends up
        // as one console entry.
        Scenes.Loaded += (_, _) => throw new InvalidOperationException("clumsy listener");
        // The scene is found by the last part of the path without its extension, here B.
        Scenes.Load("Some/Other/Path/B.scene");
        // B is already active while its objects wake, but ActiveChanged is raised after that.
        Assert.Equal(["disable RootA, unloading: True", "unloaded A", "wake RootB: B is last, B active", "active A B", "loaded B Single"],
            Frames());
        Assert.Equal(["start RootB"], Frames());
        Assert.Equal(["RootB"], Scenes.All.SelectMany(s => s.Roots).Select(o => o.Name));
        Assert.Contains("clumsy", Assert.Single(Host.Console).Text);
    }

    public sealed class TakesOver : Script
    {
        protected override void OnWake() => Scenes.SetActive(SceneObject.Scene!);
    }

    [Fact]
    public void A_scene_that_makes_itself_active_while_it_opens_is_reported_once()
    {
        Author("scenes/C.yaml", "- { name: RootC, with: { TakesOver: {} } }");
        Scenes.Load("A");
        Frames();
        Scenes.Load("C", LoadMode.Additive);
        // RootA starts one frame after it woke, so its start line falls into this frame and is
        // filtered out.
        Assert.Equal(["active A C", "loaded C Additive"], Frames().Where(line => !line.StartsWith("start")));
    }

    [Fact]
    public void Unloading_the_active_scene_makes_the_first_remaining_one_active()
    {
        Scenes.Load("A");
        Frames();
        Scenes.Load("B", LoadMode.Additive);
        Assert.Equal(["start RootA", "wake RootB: B is last, A active", "loaded B Additive"], Frames());
        Scenes.Unload("A");
        // Starts run before the unload within the frame, and the active scene moves on to B before
        // A is reported as unloaded.
        Assert.Equal(["start RootB", "disable RootA, unloading: True", "active A B", "unloaded A"], Frames());
    }

    [Fact]
    public void A_scene_can_be_unloaded_while_another_one_is_being_unloaded()
    {
        Scenes.Load("A");
        Scenes.Load("B", LoadMode.Additive);
        Frames();
        Scenes.Unloaded += scene =>
        {
            // The request comes from inside the handling of A's unload; the name check keeps B's
            // own unload from asking again.
            if (scene.Name == "A") Scenes.Unload("B");
        };
        Scenes.Unload("A");
        Frames();
        Assert.Null(Scenes.ByName("B"));
    }
}

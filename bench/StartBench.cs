/*
 * Measures copying a template, starting its state machine and destroying the copy. Prepare writes
 * the template as YAML into a temporary folder and loads it once, so reading and parsing stay out
 * of the figure.
 */
namespace Kelvo.Bench;

/// <summary>What it costs when a copied character's machine begins: all its actions are made.</summary>
[MemoryDiagnoser]
public class StartBench
{
    private SceneObject template = null!;

    [GlobalSetup]
    public void Prepare()
    {
        Statics.ResetAll();
        var folder = Directory.CreateTempSubdirectory("bench").FullName;
        Directory.CreateDirectory(Path.Combine(folder, "resources"));
        // Five pairs of actions make ten a state, and the ten states below bring them to 100.
        var state = "do: ["
            + string.Join(", ", Enumerable.Repeat("Calculate: { store: $n, left: $n, add: 1 }, Delay: { seconds: 2.5, sendEvent: GO }", 5))
            + "]";
        File.WriteAllText(Path.Combine(folder, "resources", "Food.yaml"),
            "with:\n  StateMachine:\n    variables: { n: 1 }\n    states:\n"
                + string.Concat(Enumerable.Range(0, 10).Select(i => $"      S{i}: {{ {state} }}\n")));
        Assets.Folder = folder;
        template = Assets.Load<SceneObject>("Food")!;
    }

    [Benchmark(Description = "Copy and start a machine of 100 actions")]
    public void Start()
    {
        var copy = EngineObject.Clone(template);
        FrameLoop.Run(draw: false);
        // Destroyed at once, so that copies do not pile up and slow the later frames.
        EngineObject.DestroyNow(copy);
    }
}

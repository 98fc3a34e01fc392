using JollyDishes;
using Kelvo.Engine;

namespace JollyDish.Tests;

/// <summary>Runs actions in a graph, with the game's own globals and scenes of the test's making.</summary>
public abstract class FlowTest : GameTest
{
    private readonly string globals = File.ReadAllText(Path.Combine(Assets.Folder, "globals.yaml"));
    private int graphs;

    protected FlowTest() => Author("globals.yaml", globals);

    /// <summary>The real folder, from which a test may copy into its own.</summary>
    protected string GameAssets { get; } = Assets.Folder;

    /// <summary>The per-game events so far, each on one line: the name and its parameters.</summary>
    protected static string[] Reports =>
    [
        .. EventLog.Events.Where(e => e.Service == QX_Analytics.WarningLog).Select(e => e.Name
            .Replace("Event = ", "").Replace("\n     * parameter = ", " ").Replace(", value = ", "=").Replace("'", "")),
    ];

    protected void Restart()
    {
        Host.Restart();
        Author("globals.yaml", globals);
    }

    protected void Open(string scene)
    {
        Author($"scenes/{scene}.yaml",
            "- { name: Camera, tag: MainCamera, with: { Camera: { size: 300 }, BoxCollider: { enabled: false } } }");
        Host.Load(scene);
    }

    /// <summary>The events A to D and FINISHED lead to states of their names; $text, $flag and $point take results.</summary>
    protected StateMachine Run(params string[] actions)
    {
        var name = $"Graph{graphs++}";
        Author($"resources/{name}.yaml", $$"""
            with:
              StateMachine:
                variables: { text: "", flag: false, point: { kind: vector } }
                states:
                  Go: { do: [ {{string.Join(", ", actions)}} ], on: { A: A, B: B, C: C, D: D, FINISHED: Finished } }
                  A: {}
                  B: {}
                  C: {}
                  D: {}
                  Finished: {}
            """);
        var machine = EngineObject.Clone(Assets.Load<SceneObject>(name)!).GetComponent<StateMachine>()!;
        Host.Step();
        return machine;
    }
}

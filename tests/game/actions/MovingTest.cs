using Kelvo.Engine;

namespace JollyDish.Tests;

/// <summary>A scene in which a world unit is a pixel, with the origin in the middle of the window.</summary>
public abstract class MovingTest : GameTest
{
    private int templates;

    protected MovingTest() => AddCamera().Size = 384;

    protected static Vector2 Pixel(float x, float y) => new(512 + x, 384 + y);

    protected static void AssertNear(Vector3 expected, Vector3 actual, float tolerance = 0.1f) =>
        Assert.True(Vector3.Distance(expected, actual) <= tolerance, $"expected {expected}, found {actual}");

    protected static string StateOf(SceneObject o) => o.GetComponent<StateMachine>()!.ActiveState;

    protected SceneObject Make(string yaml)
    {
        var name = $"Thing{templates++}";
        Author($"resources/{name}.yaml", yaml);
        return EngineObject.Clone(Assets.Load<SceneObject>(name)!);
    }

    /// <summary>
    /// An object, usually on the origin, whose machine has entered a state with this action; the event "DONE" leads to "Done".
    /// </summary>
    protected SceneObject Run(string action, string at = "[0, 0]")
    {
        var o = Make($$"""
            at: {{at}}
            with:
              StateMachine:
                variables: { out: 0.0, point: { kind: vector, value: [0, 0, 0] } }
                states:
                  Go: { do: [ {{action}} ], on: { DONE: Done, FINISHED: Finished } }
                  Done: {}
                  Finished: {}
            """);
        Host.Step();
        return o;
    }
}

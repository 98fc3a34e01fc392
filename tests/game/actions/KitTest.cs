/*
 * Builds a fresh table from YAML for a test, runs a list of actions in the state Go of its state
 * machine, and lets the test read the outcome. Run has to come first, since it creates Machine, on
 * which the later checks and visits depend. Expect then compares variables or the active state,
 * while Again and Visits send the machine back into Go to show what a repeated visit does.
 */
using Kelvo.Engine;

namespace JollyDish.Tests;

/// <summary>Runs actions, written as in a file, on the machine of a small table with a plate of food.</summary>
public abstract class KitTest : GameTest
{
    /// <summary>
    /// Numbers the table files, so that a second Run in the same test writes and loads a file of
    /// its own.
    /// </summary>
    private int tables;

    protected KitTest() => Rng.Seed(7);

    protected StateMachine Machine { get; private set; } = null!;
    protected SceneObject Table => Machine.SceneObject;

    /// <summary>
    /// Compares the distance between the points, not single coordinates, so small float errors on
    /// several axes add up towards the 0.002.
    /// </summary>
    protected static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.002f, $"expected {expected}, found {actual}");

    protected SceneObject Part(string path) => Table.Transform.Find(path)!.SceneObject;

    /// <summary>
    /// Actions are separated by " + ". YES and NO lead to the states Yes and No, finishing to Done.
    /// The plate and its children count the PINGs they get.
    /// </summary>
    protected void Run(string actions)
    {
        Author("resources/Counter.graph.yaml", """
            variables: { pings: 0, thing: { kind: object }, spot: { kind: vector } }
            any: { PING: Count }
            states: { Idle: {}, Count: { do: [ Calculate: { store: $pings, left: $pings, add: 1 } ] } }
            """);
        // With two dollar signs only doubled braces insert a value, so the single braces stay
        // YAML. The Replace makes list items: "A: {} + B: {}" becomes "[ A: {}, B: {} ]". A " + "
        // inside a text value would be replaced as well.
        Author($"resources/Table{++tables}.yaml", $$"""
            children:
              - name: Plate
                at: [10, 20, 30]
                with: { StateMachine: { graph: Counter }, BoxCollider: { size: [2, 1, 1] } }
                children:
                  - name: A
                    at: [5, 0]
                    with: { StateMachine: { graph: Counter } }
                    children: [ { name: C, tag: Deep, turn: [0, 0, 70], with: { StateMachine: { graph: Counter } } } ]
                  - { name: B, at: [40, 0], active: false, children: [ { name: Seed } ] }
                  - { name: C, at: [20, 0], scale: [3, 3, 1], with: { BoxCollider: { size: [2, 1, 1] } } }
              - name: Bowl
            with:
              StateMachine:
                variables:
                  n: 0
                  m: 0
                  k: 0
                  x: 0.125
                  text: carrot
                  flag: false
                  thing: { kind: object, value: Bowl }
                  other: { kind: object }
                  spot: { kind: vector }
                  flat: { kind: vector2 }
                  words: { kind: array of text, value: [a, b, a] }
                  numbers: { kind: array of int }
                  spare: { kind: array of int }
                  things: { kind: array of object }
                any: { AGAIN: Go }
                states:
                  Go:
                    do: [ {{actions.Replace(" + ", ", ")}} ]
                    on: { YES: Yes, NO: No, FINISHED: Done }
                  Yes: {}
                  No: {}
                  Done: {}
            """);
        Machine = EngineObject.Clone(Assets.Load<SceneObject>($"Table{tables}")!).GetComponent<StateMachine>()!;
        Host.Step();
    }

    /// <summary>Expectations are separated by ";": "variable=value", or the name of a state.</summary>
    protected void Expect(string expectations)
    {
        // Errors are checked first, because a failed action could leave a variable at the expected
        // value by chance.
        Assert.Empty(Host.Errors);
        foreach (var expected in expectations.Split(';'))
            Assert.Equal(expected, expected.Split('=') is [var name, _] ? $"{name}={Machine.Find(name)}" : Machine.ActiveState);
    }

    /// <summary>What a variable holds now and after each further visit.</summary>
    protected List<string> Visits(int count, string variable)
    {
        // The value left by Run counts as the first visit, so a count of 3 raises AGAIN only
        // twice.
        List<string> seen = [$"{Machine.Find(variable)}"];
        while (seen.Count < count)
        {
            Again();
            seen.Add($"{Machine.Find(variable)}");
        }
        return seen;
    }

    protected void Again()
    {
        // AGAIN is accepted in any state, so Go is entered anew even after the machine has reached
        // Done.
        Machine.RaiseEvent("AGAIN");
        Host.Step();
    }
}

/*
 * Sets up what the tests of the hand share: a lemon at x = -200, half size and tilted by 30
 * degrees, under a table, and a basket at x = 100. Tests that need a state machine call GiveHand,
 * which places the hand and runs the given actions in a small graph, and then watch Hand, Ghost
 * and AlphaOf while the host steps frames.
 */
using Kelvo.Engine;

namespace JollyDish.Tests;

/// <summary>A tilted lemon on a table, a basket, and a hand whose machine runs what a test gives it.</summary>
public abstract class HandTest : MovingTest
{
    protected HandTest()
    {
        Table = new SceneObject("Table");
        Lemon = Place("Prefabs/LEMON", "Lemon", -200, 0);
        Lemon.Transform.SetParent(Table.Transform);
        Lemon.Transform.LocalScale = new(0.5f, 0.5f, 1);
        Lemon.Transform.EulerAngles = new(0, 0, 30);
        Basket = new SceneObject("Basket");
        Basket.Transform.Position = new(100, 0);
    }

    protected SceneObject Table { get; }
    protected SceneObject Lemon { get; }
    protected SceneObject Basket { get; }
    protected SceneObject Hand => Host.Find("HAND");
    /// <summary>
    /// The search starts at the parent of the hand, so it finds the dragged copy and not the real
    /// lemon under the table; it gives null while there is no copy.
    /// </summary>
    protected SceneObject? Ghost => Hand.Transform.Parent!.FindDescendant("Lemon")?.SceneObject;

    protected static float AlphaOf(SceneObject o) => o.GetComponentInChildren<MeshRenderer>(includeInactive: true)!.SharedMaterial!.Color.a;

    protected static SceneObject Place(string template, string name, float x = 0, float y = 0)
    {
        var o = EngineObject.Clone(Assets.Load<SceneObject>(template)!);
        o.Name = name;
        o.Transform.Position += new Vector3(x, y);
        return o;
    }

    /// <summary>The machine begins in "Help"; "AGAIN" enters that anew, "TIDY" and "DONE" lead to states of their names.</summary>
    protected StateMachine GiveHand(string actions, string tidy = "")
    {
        // The hand is placed before Author is called, because its template comes from the shipped
        // folder. That folder is put back once the graph is loaded, so later loads read from it
        // again.
        Place("Prefabs/HAND/Hand", "Container");
        var graph = $$"""
            variables:
              { on: true, force: false, success: false, wait: 2.0, points: { kind: array of vector2, value: [[0, 100], [200, 0]] } }
            any: { AGAIN: Help, TIDY: Tidy }
            states:
              Help: { do: [ {{actions}} ], on: { DONE: Done } }
              Tidy: { do: [ {{tidy}} ] }
              Done: {}
            """;
        var shipped = Assets.Folder;
        Author("resources/Hand.graph.yaml", graph);
        var machine = Hand.AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>("Hand");
        Assets.Folder = shipped;
        Host.Step();
        return machine;
    }

    /// <summary>
    /// Counts frames from this call until the hand is no longer fully transparent, at 60 a second
    /// and with 0.1 seconds of leeway. The limit of 2000 frames is about 33 seconds.
    /// </summary>
    protected void AssertComesAfter(float seconds) => Assert.Equal(seconds, Host.StepUntil(() => AlphaOf(Hand) > 0, 2000) / 60f, 0.1f);
}

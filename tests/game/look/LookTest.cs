using Kelvo.Engine;

namespace JollyDish.Tests.Look;

/// <summary>A test of actions on a small tree of quads that share one material: Root, with Arm and its Hand, and Leg.</summary>
public abstract class LookTest : GameTest
{
    protected LookTest()
    {
        Shared = new("KelvoUber/RGBA/TC/Blend: Alpha") { Name = "Skin", Color = Color.Red };
        Root = Dress(new("Root"));
        Dress(Child(Dress(Child(Root, "Arm")), "Hand"));
        Dress(Child(Root, "Leg"));
    }

    protected Material Shared { get; }
    protected SceneObject Root { get; }
    protected Material[] Shown => [.. Root.GetComponentsInChildren<Renderer>().Select(r => r.SharedMaterial!)];
    protected float[] Alphas => [.. Shown.Select(m => MathF.Round(m.Color.a, 3))];

    /// <summary>Enters a state with the action on the root; its event DONE leads to "Done", finishing without one to "Finished".</summary>
    protected StateMachine Run(string action, string variables = "")
    {
        var name = $"graph{Guid.NewGuid():N}";
        Author($"resources/{name}.graph.yaml", $$"""
            variables: { {{variables}} }
            any: { AGAIN: Work }
            states:
              Work:
                do:
                  - {{action}}
                on: { DONE: Done, FINISHED: Finished }
              Done:
              Finished:
            """);
        var machine = Root.AddComponent<StateMachine>();
        machine.Graph = Assets.Load<Graph>(name);
        Host.StepUntil(() => machine.ActiveState != "");
        return machine;
    }

    private SceneObject Dress(SceneObject part)
    {
        part.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(200, 100);
        part.AddComponent<MeshRenderer>().SharedMaterial = Shared;
        return part;
    }
}

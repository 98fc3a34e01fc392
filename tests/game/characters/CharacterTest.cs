using Kelvo.Engine;

namespace JollyDish.Tests;

/// <summary>With the game's own characters and a camera.</summary>
public abstract class CharacterTest : GameTest
{
    protected CharacterTest()
    {
        RemoteFile.StartServices();
        Rng.Seed(3);
        Camera = AddCamera();
    }

    protected Camera Camera { get; }

    protected static Transform Part(SceneObject character, string name) => character.Transform.FindDescendant(name)!;

    protected static string[] ChildNames(SceneObject parent) => [.. parent.Transform.Children.Select(child => child.Name)];

    /// <summary>Runs the action in the state Go, which DONE leaves for Told, finishing for Finished and STOP for Stopped.</summary>
    protected StateMachine Run(MachineAction action, SceneObject? owner = null)
    {
        var machine = (owner ?? new SceneObject("Game")).AddComponent<StateMachine>();
        machine.Graph = new Graph().State("Go", _ => action).On("DONE", "Told").On("FINISHED", "Finished").On("STOP", "Stopped")
            .State("Told").State("Finished").State("Stopped").Any("AGAIN", "Go");
        Host.Step();
        return machine;
    }
}

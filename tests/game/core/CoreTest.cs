using Kelvo.Engine;

namespace JollyDish.Tests.Core;

/// <summary>Starts every test with an empty game and one empty scene, and steps frames without a window.</summary>
public abstract class CoreTest
{
    protected readonly List<ConsoleLine> Console = [];

    protected CoreTest()
    {
        Statics.ResetAll();
        EngineConsole.WrittenAnyThread += line => { lock (Console) Console.Add(line); };
        Scenes.Create("Test");
        Step();
    }

    protected static void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            FrameLoop.Run(draw: false);
    }

    protected static void OnThread(Action action)
    {
        var thread = new Thread(() => action());
        thread.Start();
        thread.Join();
    }

    /// <summary>An object below another, by name.</summary>
    protected static SceneObject Child(SceneObject parent, string name, bool active = true)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform, keepWorld: false);
        child.SetActive(active);
        return child;
    }
}

using Kelvo.Engine;

namespace JollyDish.Tests.Core;

/// <summary>Starts every test with an empty game and one empty scene, and steps frames without a window.</summary>
public abstract class CoreTest : IDisposable
{
    protected readonly HeadlessHost Host = new();
    protected readonly List<ConsoleLine> Console = [];

    protected CoreTest() => Begin();

    public virtual void Dispose() => Host.Dispose();

    protected IReadOnlyList<string> OpenedLinks => Host.OpenedLinks;

    protected void Step(int frames = 1) => Host.Step(frames);

    /// <summary>Forgets all that is in memory, as a new start of the game does; stored files stay.</summary>
    protected void Restart()
    {
        var folder = Folders.Persistent;
        Statics.ResetAll();
        Folders.Persistent = folder;
        Begin();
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

    private void Begin()
    {
        EngineConsole.WrittenAnyThread += line => { lock (Console) Console.Add(line); };
        Scenes.Create("Test");
        Step();
    }
}

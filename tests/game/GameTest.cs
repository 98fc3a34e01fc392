using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests;

/// <summary>A test that runs the frame loop, without a window. Each begins with an empty game; <see cref="Host"/> steps it, taps, and knows what the console said.</summary>
public abstract class GameTest : IDisposable
{
    protected GameTest(int width = 1024, int height = 768)
    {
        Host = new(width, height);
        TypeRegistry.Register(typeof(ProjectContext).Assembly);
    }

    protected HeadlessHost Host { get; }

    public virtual void Dispose() => Host.Dispose();

    /// <summary>Starts the game as the program does; the scene is there after the next frame.</summary>
    protected static void StartGame(string scene)
    {
        ProjectContext.Prepare();
        Launch.Begin(scene);
    }

    /// <summary>The main camera, where scenes have it.</summary>
    protected static Camera AddCamera(float x = 0, float y = 0)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        camera.Transform.Position = new(x, y, -1000);
        return camera;
    }

    /// <summary>An object below another.</summary>
    protected static SceneObject Child(SceneObject parent, string name, bool active = true)
    {
        var child = new SceneObject(name);
        child.Transform.SetParent(parent.Transform, keepWorld: false);
        child.SetActive(active);
        return child;
    }

    /// <summary>A silent clip.</summary>
    protected static AudioClip Clip(float seconds, string name = "clip") => new(name, new float[(int)(seconds * 1000)], channels: 1, rate: 1000);
}

using Kelvo.Engine;
using Kelvo.Engine.Tests;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Shell;

namespace JollyDish.Tests;

/// <summary>A test that runs the game, or a part of it, frame by frame.</summary>
public abstract class GameTest : HeadlessTest
{
    protected GameTest(int width = 1024, int height = 768, bool draw = false) : base(new HeadlessHost(width, height, draw)) =>
        TypeRegistry.Register(typeof(ProjectContext).Assembly);

    protected static DeploymentSettings Deployment => DataAsset.LoadOrNew<DeploymentSettings>("Settings/Deployment");

    /// <summary>As a publisher would; the game ships without any.</summary>
    protected static void SetAddresses()
    {
        Deployment.supportEmail = "support@example.com";
        Deployment.storeUrl = "https://example.com";
        Deployment.homeUrl = "https://example.com/";
        Deployment.privacyPolicyUrl = "https://example.com/privacy";
    }

    /// <summary>Starts the game as the program does; the scene is there after the next frame.</summary>
    protected static void StartGame(string scene)
    {
        ProjectContext.Prepare();
        Launch.Begin(scene);
    }

    /// <summary>In a healthy game the console has neither errors nor warnings.</summary>
    protected void AssertSilent()
    {
        Assert.Empty(Host.Errors);
        Assert.Empty(Host.Warnings);
    }

    /// <summary>Plays a script, which must not fail. It can include those in tests/play.</summary>
    protected void PlayToEnd(string text)
    {
        using var script = new PlayScript(text, Path.Combine(Assets.Folder, "../tests/play/test.play"));
        while (!script.Done)
        {
            script.NextFrame();
            Host.Step();
        }
        Assert.Null(script.Failure);
    }

    /// <summary>The main camera, where scenes have it.</summary>
    protected static Camera AddCamera(float x = 0, float y = 0)
    {
        var camera = new SceneObject("Camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        camera.Transform.Position = new(x, y, -1000);
        return camera;
    }

    /// <summary>A white rectangle.</summary>
    internal static SceneObject Card(string name, float x, float y, float width, float height, SceneObject? parent = null)
    {
        var card = new SceneObject(name);
        card.Transform.SetParent(parent?.Transform);
        card.Transform.Position = new(x, y);
        card.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(width, height);
        card.AddComponent<MeshRenderer>().SharedMaterial = new(Shaders.Picture);
        return card;
    }

    /// <summary>A silent clip.</summary>
    protected static AudioClip Clip(float seconds, string name = "clip") =>
        new(name, new float[(int)(seconds * 1000)], channels: 1, rate: 1000);
}

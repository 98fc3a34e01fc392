namespace Kelvo.Engine;

/// <summary>The order of a launch: hooks at load, the project's own context, the first scene, hooks after it.</summary>
public static class Launch
{
    private static readonly List<Action> AtLoad = [], AfterFirstScene = [];

    static Launch() => Statics.OnReset(() =>
    {
        AtLoad.Clear();
        AfterFirstScene.Clear();
        Project = null;
    });

    /// <summary>Runs between the hooks at load and the first scene.</summary>
    public static Action? Project { get; set; }

    public static void OnLoad(Action hook) => AtLoad.Add(hook);

    /// <summary>The first scene is awake then, but nothing in it has started.</summary>
    public static void OnFirstScene(Action hook) => AfterFirstScene.Add(hook);

    /// <summary>The scene is there after the next frame.</summary>
    public static void Begin(string scene)
    {
        MainThread.Adopt();
        foreach (var hook in AtLoad.ToArray()) Guard(hook);
        if (Project is { } project) Guard(project);
        Scenes.Loaded += Finish;
        Scenes.Load(scene);
    }

    private static void Finish(Scene scene, LoadMode mode)
    {
        Scenes.Loaded -= Finish;
        foreach (var hook in AfterFirstScene.ToArray()) Guard(hook);
    }

    private static void Guard(Action hook)
    {
        try { hook(); }
        catch (Exception e) { EngineConsole.Exception(e); }
    }
}

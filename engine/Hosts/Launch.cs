namespace Kelvo.Engine;

/// <summary>Starts the game: the OnLoad hooks run, then Project, then the first scene loads, and then the OnFirstScene hooks run.</summary>
public static class Launch
{
    private static readonly List<Action> AtLoad = [], AfterFirstScene = [];

    static Launch() => Statics.OnReset(() =>
    {
        AtLoad.Clear();
        AfterFirstScene.Clear();
        Project = null;
    });

    /// <summary>Sets up the services that the game needs in all scenes.</summary>
    public static Action? Project { get; set; }

    public static void OnLoad(Action hook) => AtLoad.Add(hook);

    /// <summary>The hook runs when the components of the first scene have woken, but before they start.</summary>
    public static void OnFirstScene(Action hook) => AfterFirstScene.Add(hook);

    /// <summary>Launches the game with this scene, which is loaded after the next frame.</summary>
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

using Kelvo.Engine;
using Kelvo.ToolKit.CategoryMap;
using Kelvo.ToolKit.Shell;

namespace JollyDishes;

/// <summary>The category map as an app that the shell hosts.</summary>
public sealed class LifeCycle : IContributorLifeCycle
{
    /// <summary>This scene leads to the map when all that the map needs is there.</summary>
    private const string StartScene = "Bootstrap";

    public event Action<ContributorLifeCycleState>? OnStateChanged;

    public ContributorLifeCycleState State { get; private set; }

    public void Open() => ChangeState(ContributorLifeCycleState.Opening);

    public void Close() => ChangeState(ContributorLifeCycleState.Closing);

    public void OnOpened() => ChangeState(ContributorLifeCycleState.Opened);

    public void OnClosed() => ChangeState(ContributorLifeCycleState.Closed);

    /// <summary>
    /// Opening loads the scene that leads to the map, and then becomes Opened. Closing unloads the map and then becomes Closed.
    /// </summary>
    public void ChangeState(ContributorLifeCycleState state)
    {
        State = state;
        // The previous state may still be waiting for its scene.
        Scenes.Loaded -= Loaded;
        Scenes.Unloaded -= Unloaded;
        OnStateChanged.Raise(state);
        if (state == ContributorLifeCycleState.Opening) LoadMap();
        if (state == ContributorLifeCycleState.Closing) UnloadMap();
    }

    private void LoadMap()
    {
        Scenes.Loaded += Loaded;
        Scenes.LoadInBackground(StartScene);
    }

    private void UnloadMap()
    {
        // The only loaded scene cannot be unloaded. The host's next scene will replace it.
        if (Scenes.All.Count < 2 || Scenes.ByName(QJ_SceneLoader.MapSceneName) is not { } map)
        {
            OnClosed();
            return;
        }
        Scenes.Unloaded += Unloaded;
        Scenes.Unload(map);
    }

    private void Loaded(Scene scene, LoadMode mode)
    {
        if (scene.Name == StartScene) OnOpened();
    }

    private void Unloaded(Scene scene)
    {
        if (scene.Name == QJ_SceneLoader.MapSceneName) OnClosed();
    }
}

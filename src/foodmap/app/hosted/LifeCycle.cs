using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap.Contribution;

/// <summary>The app is open from the moment when the first map is loaded until the home button leads back to the shell.</summary>
public sealed class LifeCycle(string defaultMapScene, string platformMainScreenScene) : LifeCycleBase
{
    private const float StepSeconds = 0.5f;

    public override void Open()
    {
        Change(ContributorLifeCycleState.Opening);
        Scenes.Loaded -= WatchForMap;
        Scenes.Loaded += WatchForMap;
    }

    public override void Close()
    {
        if (State is ContributorLifeCycleState.Closed or ContributorLifeCycleState.Closing) return;
        Scenes.Loaded -= WatchForMap;
        Change(ContributorLifeCycleState.Closing);
        if (ApplicationManager.Instance is { } manager) manager.StartRoutine(Leave(manager));
        else Change(ContributorLifeCycleState.Closed);
    }

    public void OpenInitializeScene() => Scenes.LoadInBackground(defaultMapScene);

    /// <summary>Blocks the whole game for the given time. Only old code calls this.</summary>
    public static void WaitForSeconds(float seconds) => Thread.Sleep(TimeSpan.FromSeconds(seconds));

    private void WatchForMap(Scene scene, LoadMode mode)
    {
        if (scene.Name != defaultMapScene && SceneManager.GetSceneType(scene.Name) != SceneType.Map) return;
        Scenes.Loaded -= WatchForMap;
        Change(ContributorLifeCycleState.Opened);
    }

    private IEnumerator Leave(ApplicationManager manager)
    {
        // Leaving takes two steps. A tap on a game's icon must not open the game in this time. Opening is blocked for a third step too,
        // because a step can take a little longer.
        SceneManager.Instance?.FreezeSceneManagement(3 * StepSeconds);
        NavigationButtonsManager.Instance?.HideAllNavigationButtons();
        Scenes.Preload(platformMainScreenScene);
        yield return Wait.RealSeconds(StepSeconds);
        // From now on nothing can pause the game time. A paused map would stop the fader, and then the shell.
        SceneManager.Instance?.Leaving = true;
        manager.Fader.Show();
        yield return Wait.RealSeconds(StepSeconds);
        manager.SceneLoader.Load(platformMainScreenScene, manager.Destroy);
        Change(ContributorLifeCycleState.Closed);
    }
}

using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.AppFlow;
using static JollyDishes.QX_AnalyticsActions.MiniGamesAction;
using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController.ActionTypes;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>
/// Reports the start and the win of each game to the trackers and counters, so that the games need not do it. This object belongs to the
/// app that the play button opens. The app ends when the child goes back to the start screen.
/// </summary>
public sealed class GameTracking : Script
{
    private string lastScene = "";

    protected override void OnWake()
    {
        Scenes.Loaded += SceneLoaded;
        MiniGameManager.FanfaresStarted += NoteWin;
        MiniGameManager.FanfaresFinished += NoteCelebrated;
    }

    protected override void OnDestroy()
    {
        Scenes.Loaded -= SceneLoaded;
        MiniGameManager.FanfaresStarted -= NoteWin;
        MiniGameManager.FanfaresFinished -= NoteCelebrated;
        QX_Analytics.SetSourceStartScene(nameof(QX_AnalyticsActions.StartScene.Source.go_home));
        QX_Analytics.ResetInGameTime();
    }

    private void SceneLoaded(Scene scene, LoadMode mode)
    {
        if (mode == LoadMode.Additive) return;
        if (scene.Name == lastScene) Notify(MiniGameRestarted, scene.Name);
        lastScene = scene.Name;
        StartReport.Send(scene.Name);
        if (SceneManager.GetSceneType(scene.Name) == SceneType.Game) FirstLaunchReport.Send(scene.Name);
    }

    private static void NoteWin(Scene scene) => Notify(MiniGameCompleted, scene.Name);

    private static void NoteCelebrated(Scene scene) => QX_Analytics.SetEscapeStage(nameof(EscapeStage.after_fanfar));

    /// <summary>
    /// Notifies the trackers only if the game is LastPlayedMiniGameName, which is the last game that the child opened on a map. The
    /// trackers add everything they are notified of to that game, so they must not hear of other games.
    /// </summary>
    private static void Notify(ZX_AnalyticsController.ActionTypes action, string game)
    {
        var trackers = ZX_AnalyticsController.IfRunning;
        if (trackers?.SharedData?.LastPlayedMiniGameName == game) trackers.Notify(action, game);
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

public enum MiniGameState { None = 0, GameStarted = 1, FanfaresStarted = 2, FanfaresFinished = 3, GameEnded = 4 }

/// <summary>Where the running game stands. The fader tells its start and its end, the game itself its celebration.</summary>
public sealed class MiniGameManager : KeptModule<MiniGameManager>
{
    private const string CelebratesByItself = "CAKE_FOR_MOMMY";

    /// <summary>It lies in the game's scene and ends with it.</summary>
    private SceneObject? celebration;
    private IFader? fader;

    static MiniGameManager() => Statics.OnReset(() =>
    {
        GameStarted = null;
        FanfaresStarted = null;
        FanfaresFinished = null;
        GameEnded = null;
        ExitBeforeFanfares = null;
        ExitAfterFanfares = null;
        GameState = MiniGameState.None;
    });

    public static event Action<Scene>? GameStarted, FanfaresStarted, FanfaresFinished, GameEnded;
    public static event Action<Scene>? ExitBeforeFanfares, ExitAfterFanfares;

    /// <summary>
    /// After a game this reads GameStarted again: when the fader has closed, the game's scene is still there and counts as started once
    /// more. On the map nothing changes that.
    /// </summary>
    public static MiniGameState GameState { get; private set; }

    public static void OnFanfareFinish()
    {
        if (GameState == MiniGameState.FanfaresStarted || SceneManager.CurrentName == CelebratesByItself)
            Enter(MiniGameState.FanfaresFinished, FanfaresFinished);
    }

    public void StartFanfares()
    {
        // A game that ends while the child is leaving it has nobody to celebrate.
        if (SceneManager.IsLoading) return;
        Enter(MiniGameState.FanfaresStarted, FanfaresStarted);
        Destroy(celebration);
        celebration = Celebration.Play(OnFanfareFinish);
    }

    public void LevelCompleteButtonPressed()
    {
        if (GameState == MiniGameState.GameStarted) StartFanfares();
    }

    protected override void Begin() => Celebration.Preload();

    protected override void OnEnable()
    {
        fader = ApplicationManager.Instance?.Fader;
        fader?.Started += FadeStarted;
        fader?.Ended += FadeEnded;
    }

    protected override void OnDisable()
    {
        fader?.Started -= FadeStarted;
        fader?.Ended -= FadeEnded;
    }

    private void FadeEnded(Scene scene, LoadMode mode)
    {
        if (SceneManager.GetSceneType(scene.Name) != SceneType.Game) return;
        var hasLifted = !SceneManager.IsLoading;
        // A game that was won while the fader still lifted stays won.
        if (hasLifted && celebration) return;
        Enter(MiniGameState.GameStarted, GameStarted);
    }

    private static void FadeStarted(Scene scene)
    {
        if (SceneManager.GetSceneType(scene.Name) != SceneType.Game) return;
        if (GameState == MiniGameState.GameStarted) ExitBeforeFanfares.Raise(scene);
        else if (GameState != MiniGameState.None) ExitAfterFanfares.Raise(scene);
        Enter(MiniGameState.GameEnded, GameEnded);
    }

    private static void Enter(MiniGameState state, Action<Scene>? listeners)
    {
        if (state == GameState) return;
        GameState = state;
        EngineConsole.Log($"MiniGameManager : {state}");
        listeners.Raise(Scenes.Active!);
    }
}

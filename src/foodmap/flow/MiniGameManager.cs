using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.FoodMap;

public enum MiniGameState { None = 0, GameStarted = 1, FanfaresStarted = 2, FanfaresFinished = 3, GameEnded = 4 }

/// <summary>
/// Knows how far the current game has come. The fader reports that a game starts or ends, and the game reports that it is won.
/// </summary>
public sealed class MiniGameManager : KeptModule<MiniGameManager>
{
    private const string CelebratesByItself = "CAKE_FOR_MOMMY";

    /// <summary>The celebration is part of the game's scene and is destroyed with that scene.</summary>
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

    /// <summary>Listeners get the active scene.</summary>
    public static event Action<Scene>? GameStarted, FanfaresStarted, FanfaresFinished, GameEnded;
    public static event Action<Scene>? ExitBeforeFanfares, ExitAfterFanfares;

    public static MiniGameState GameState { get; private set; }

    public static void OnFanfareFinish()
    {
        if (GameState == MiniGameState.FanfaresStarted || SceneManager.CurrentName == CelebratesByItself)
            Enter(MiniGameState.FanfaresFinished, FanfaresFinished);
    }

    /// <summary>
    /// Celebrates, and then leads on to the next game. With <paramref name="afterwards"/>, it calls that instead. Then the game leads on by
    /// <see cref="OnFanfareFinish"/> when the child is done.
    /// </summary>
    public void StartFanfares(Action? afterwards = null)
    {
        // If the child is already leaving the game, there is no celebration.
        if (SceneManager.IsLoading) return;
        Enter(MiniGameState.FanfaresStarted, FanfaresStarted);
        Destroy(celebration);
        celebration = Celebration.Play(afterwards ?? OnFanfareFinish);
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

    /// <summary>
    /// The fader calls this half a second after it has uncovered a scene, or sooner if the child leaves the scene sooner. It calls this
    /// again when it has covered the scene that the child leaves.
    /// </summary>
    private void FadeEnded(Scene scene, LoadMode mode)
    {
        if (SceneManager.GetSceneType(scene.Name) != SceneType.Game) return;
        if (SceneManager.IsLoading) ReportAfterLeaving();
        else ReportUncoveredGame();
    }

    /// <summary>Old listeners expect the event GameStarted also when a game has been left, for the map or for another game.</summary>
    private static void ReportAfterLeaving() => Enter(MiniGameState.GameStarted, GameStarted);

    private void ReportUncoveredGame()
    {
        // A quick child can win in the half second after the game is uncovered. The game then stays won.
        if (!celebration) Enter(MiniGameState.GameStarted, GameStarted);
    }

    /// <summary>The fader calls this when it begins to cover the scene that the child leaves.</summary>
    private static void FadeStarted(Scene scene)
    {
        if (SceneManager.GetSceneType(scene.Name) != SceneType.Game) return;
        switch (GameState)
        {
            // No game has been uncovered yet.
            case MiniGameState.None: break;
            case MiniGameState.GameStarted: ExitBeforeFanfares.Raise(scene); break;
            default: ExitAfterFanfares.Raise(scene); break;
        }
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

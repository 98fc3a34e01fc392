using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>All that a game needs of the app around it. If there is no app, the calls do nothing.</summary>
public static class GameFlow
{
    /// <summary>True while the fader hides the game or is about to hide it.</summary>
    public static bool IsCovered => SceneManager.IsLoading;

    /// <summary>Tells the app that the game is set up. The app then lifts the fader.</summary>
    public static void Ready() => SceneManager.Instance?.gameLoaded = true;

    /// <summary>
    /// Tells the app that the game is won. The app then celebrates, may ask for a rating, and opens the next scene. A game that goes on
    /// after the celebration gives <paramref name="afterwards"/>, as in <see cref="MiniGameManager.StartFanfares"/>.
    /// </summary>
    public static void Won(Action? afterwards = null) => MiniGameManager.Instance?.StartFanfares(afterwards);
}

public sealed class SceneManagerGameLoaded : MachineAction
{
    public override void Enter()
    {
        GameFlow.Ready();
        Finish();
    }
}

public sealed class MiniGameManagerStartFanfaresAction : MachineAction
{
    /// <summary>
    /// Lets the child play on after the celebration. Then all machines get "Game/Encore", and the next game opens only after a
    /// <see cref="MiniGameManagerFanfaresEndedAction"/>.
    /// </summary>
    public Var<bool> hasEncore = false;

    public override void Enter()
    {
        GameFlow.Won(hasEncore.Value ? () => StateMachine.Broadcast("Game/Encore") : null);
        Finish();
    }
}

public sealed class MiniGameManagerFanfaresEndedAction : MachineAction
{
    public override void Enter()
    {
        MiniGameManager.OnFanfareFinish();
        Finish();
    }
}

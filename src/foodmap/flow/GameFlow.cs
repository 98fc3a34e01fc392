using Kelvo.Engine;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>All that a game needs of the app around it. Safe to call where there is no app.</summary>
public static class GameFlow
{
    /// <summary>The fader hides the game, or is closing over it.</summary>
    public static bool IsCovered => SceneManager.IsLoading;

    /// <summary>The game is set up: the fader may lift.</summary>
    public static void Ready() => SceneManager.Instance?.gameLoaded = true;

    /// <summary>The game is won. The celebration, the rating prompt and the next game follow by themselves.</summary>
    public static void Won() => MiniGameManager.Instance?.StartFanfares();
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
    public override void Enter()
    {
        GameFlow.Won();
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

using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using static JollyDishes.QX_AnalyticsActions;
using static JollyDishes.QX_AnalyticsConst;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Names the running game and counts its start.</summary>
public sealed class QX_AnalBaseForAllGame : InstantAction
{
    /// <summary>The action always overwrites this value.</summary>
    public string gameName = "";

    protected override void Work()
    {
        gameName = ActiveScene.Name;
        QX_Analytics.SetMiniGameName(gameName);
        QX_Analytics.SetMiniGameNumberAllGames();
    }
}

/// <summary>Names the running game and starts its timer.</summary>
public sealed class QX_AnalyticsStartGame : InstantAction
{
    public string sceneName = "";

    protected override void Work()
    {
        sceneName = ActiveScene.Name;
        QX_Analytics.SetMiniGameName(sceneName);
        new SceneObject(TimerObject).AddComponent<QX_AnalyticsMiniGameTime>();
    }
}

/// <summary>Counts a start in the chosen counters.</summary>
public sealed class QX_AnalyticsMiniGamesPIVO : InstantAction
{
    public Var<string> sceneName = new();
    public Var<bool> sendGameNumber = new(), sendAllGameNumber = new(), sendGameNumberSession = new();

    protected override void Work()
    {
        if (sendAllGameNumber.Value && sceneName.Value != "") QX_Analytics.SetAllCountMiniGame(sceneName.Value);
        if (sendGameNumberSession.Value && sceneName.Value != "") QX_Analytics.SetGameNumberSession(sceneName.Value);
        if (sendGameNumber.Value) QX_Analytics.SetGameNumber();
    }
}

/// <summary>Reports a press of the back or restart button. Only four games have such a report.</summary>
public sealed class QX_AnalEscapeButtonMiniGame : InstantAction
{
    public MiniGame.ButtonEscape buttonEscape;
    public Var<string> gameName = new();

    protected override void Work()
    {
        var game = ActiveScene.NameUnlessGiven(gameName);
        // Other actions may read the name from this variable afterwards.
        gameName.Value = game;
        EscapeReport.Send(game, buttonEscape);
    }
}

/// <summary>Reports how a game was left, with its time.</summary>
public sealed class QX_AnalyticsEscapeSource : InstantAction
{
    public MiniGamesAction.EscapeSource escapeSource;

    protected override void Work() => EscapeReport.SendPassing(escapeSource);
}

/// <summary>Reports a start, restart or exit under the game's code.</summary>
public sealed class QX_AnalyticsJD3EventPM : InstantAction
{
    public EventJD3.EscapeSource escapeSource;
    public Var<string> gameName = new();

    protected override void Work()
    {
        QX_Analytics.SetMiniGameName(ActiveScene.NameUnlessGiven(gameName));
        StartReport.ReportAction(escapeSource);
    }
}

using static JollyDishes.QX_AnalyticsActions;
using static JollyDishes.QX_AnalyticsConst;
using static JollyDishes.QX_AnalyticsModelType;

namespace JollyDishes;

/// <summary>Reports how far the child came in a game when the child goes back, restarts the game, or goes on to the next game.</summary>
public static class EscapeReport
{
    /// <summary>Reports only the four games that have a model of their own.</summary>
    public static void Send(string game, MiniGame.ButtonEscape button)
    {
        SendModel(game, button.ToString());
        // Going back ends the session in which the starts of each game are counted.
        if (button == MiniGame.ButtonEscape.back) QX_Analytics.ResetMiniGameNumberSession();
    }

    /// <summary>Works like <see cref="Send"/>, and also reports the stage and the time of every game that has a short code.</summary>
    public static void SendAll(string game, MiniGame.ButtonEscape button)
    {
        Send(game, button);
        if (!StartReport.HasCode(game)) return;
        var isBack = button == MiniGame.ButtonEscape.back;
        SendPassing(isBack ? MiniGamesAction.EscapeSource.back_button : MiniGamesAction.EscapeSource.restart_button);
        StartReport.ReportAction(isBack ? EventJD3.EscapeSource.exit : EventJD3.EscapeSource.restart_button);
    }

    /// <summary>Reports that the child goes on to the next game.</summary>
    public static void SendNext(string game)
    {
        // Neither of the two buttons for back and restart was pressed.
        SendModel(game, "");
        if (!StartReport.HasCode(game)) return;
        SendPassing(MiniGamesAction.EscapeSource.autorestart);
        StartReport.ReportAction(EventJD3.EscapeSource.autorestart);
    }

    public static void SendPassing(MiniGamesAction.EscapeSource source)
    {
        QX_Analytics.SetEscapeSource(source.ToString());
        // Graphs can give "nothing" to forget the source of an earlier exit. This is no exit, so nothing is reported.
        if (source == MiniGamesAction.EscapeSource.nothing) return;
        QX_AnalyticsSceneTimeFactory.StoreTime(QX_AnalyticsSceneTimeType.MINI_GAME_SCENE_TIME);
        QX_Analytics.Report(MINI_GAME);
    }

    private static void SendModel(string game, string button)
    {
        QX_Analytics.SetEscapeButtonAllGames(button);
        if (ModelOf(game) is { } model) QX_Analytics.Report(model);
    }

    private static QX_AnalyticsModelType? ModelOf(string game) => game switch
    {
        MiniGameFullName.FactoryOfCookies => MINI_GAME_FOC,
        MiniGameFullName.GasStation => MINI_GAME_GSS,
        MiniGameFullName.SuperHero => MINI_GAME_SRH,
        MiniGameFullName.JellyRope => MINI_GAME_JYR,
        _ => null,
    };
}

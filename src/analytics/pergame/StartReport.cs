using Kelvo.Engine;
using static JollyDishes.QX_AnalyticsActions;

namespace JollyDishes;

/// <summary>Counts the start of a game and starts the game's timer. Games without a short code are not reported.</summary>
public static class StartReport
{
    public static void Send(string game)
    {
        if (!HasCode(game)) return;
        QX_Analytics.SetMiniGameName(game);
        QX_Analytics.SetAllCountMiniGame(game);
        QX_Analytics.SetGameNumberSession(game);
        QX_Analytics.SetGameNumber();
        QX_Analytics.SetMiniGameNumberAllGames();

        // If the child leaves the game at once, the game's report says that the child only went in and out.
        QX_Analytics.SetEscapeStage(nameof(MiniGamesAction.EscapeStage.in_and_out));
        // If the app is closed during the game, the report must not name the button that ended the game before.
        QX_Analytics.SetEscapeSource(nameof(MiniGamesAction.EscapeSource.nothing));
        new SceneObject(QX_AnalyticsConst.TimerObject).AddComponent<QX_AnalyticsMiniGameTime>();
        ReportAction(EventJD3.EscapeSource.start);
    }

    internal static bool HasCode(string game) => QX_Analytics.names.Any(row => row.GetFullName() == game);

    internal static void ReportAction(EventJD3.EscapeSource action)
    {
        QX_Analytics.SetMiniGameActionJD3(action.ToString());
        QX_Analytics.Report(QX_AnalyticsModelType.JD3_EVENT);
    }
}

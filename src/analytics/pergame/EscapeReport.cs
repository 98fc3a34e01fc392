using static JollyDishes.QX_AnalyticsActions;
using static JollyDishes.QX_AnalyticsConst;
using static JollyDishes.QX_AnalyticsModelType;

namespace JollyDishes;

/// <summary>A press of back or restart: the four games that have a model of their own tell how far the child came.</summary>
public static class EscapeReport
{
    public static void Send(string game, MiniGame.ButtonEscape button)
    {
        QX_Analytics.SetEscapeButtonAllGames(button.ToString());
        if (ModelOf(game) is { } model) QX_Analytics.Report(model);
        if (button == MiniGame.ButtonEscape.back) QX_Analytics.ResetMiniGameNumberSession();
    }

    /// <summary>The same, and for every game that has a code also its stage and time.</summary>
    public static void SendAll(string game, MiniGame.ButtonEscape button)
    {
        Send(game, button);
        if (!StartReport.HasCode(game)) return;
        var isBack = button == MiniGame.ButtonEscape.back;
        SendPassing(isBack ? MiniGamesAction.EscapeSource.back_button : MiniGamesAction.EscapeSource.restart_button);
        StartReport.Tell(isBack ? EventJD3.EscapeSource.exit : EventJD3.EscapeSource.restart_button);
    }

    public static void SendPassing(MiniGamesAction.EscapeSource source)
    {
        QX_Analytics.SetEscapeSource(source.ToString());
        if (source == MiniGamesAction.EscapeSource.nothing) return;
        QX_AnalyticsSceneTimeFactory.RetrunModel(QX_AnalyticsSceneTimeType.MINI_GAME_SCENE_TIME)!.GetTime();
        QX_Analytics.Report(MINI_GAME);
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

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

    private static QX_AnalyticsModelType? ModelOf(string game) => game switch
    {
        MiniGameFullName.FactoryOfCookies => MINI_GAME_FOC,
        MiniGameFullName.GasStation => MINI_GAME_GSS,
        MiniGameFullName.SuperHero => MINI_GAME_SRH,
        MiniGameFullName.JellyRope => MINI_GAME_JYR,
        _ => null,
    };
}

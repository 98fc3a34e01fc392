using Kelvo.ToolKit.Analytics;
using static JollyDishes.QX_AnalyticsConst;

namespace JollyDishes;

public enum QX_AnalyticsModelType
{
    MINI_GAME = 0, MAP_ONE_SESSION = 1, MAP_ALL_SESSION = 2, MAP_START_SCENE = 3, JD3_EVENT = 5,
    MINI_GAME_GAS_STATION = 6, MINI_GAME_FOC = 7, MINI_GAME_GSS = 8, MINI_GAME_SRH = 9, MINI_GAME_JYR = 10,
}

/// <summary>One kind of event: the two halves of its name, and how its parameters come from the facts.</summary>
public abstract class QX_AnalyticsBaseModel(string firstName, string lastName)
{
    /// <summary>The parameters as they were last built, or read from a file.</summary>
    internal Dictionary<string, object?> miniGamesParamAnal = [];

    protected static PerGameFacts Facts => QX_Analytics.Facts;

    /// <summary>When true, the information log also gets the number of parameters.</summary>
    protected virtual bool TellsCount => false;

    /// <summary>The parameters with which most events begin.</summary>
    protected static Dictionary<string, object?> Launch => new()
    {
        [ForAll.AppVersionLang] = QX_Analytics.GetAppVersionAndLang(),
        [MiniGameConst.GameLaunchNumber] = VnkSomeAnalytics.GameLaunchCount,
    };

    /// <summary>The name of its file.</summary>
    public string ReturnName() => GetType().Name + ".QX";

    /// <summary>New parameters from the facts as they are now.</summary>
    public abstract Dictionary<string, object?> SetDictionary();

    public void SaveDictionaryToVariable()
    {
        miniGamesParamAnal = SetDictionary();
        if (TellsCount) QX_Analytics.Inform("miniGamesParamAnal.Count = " + miniGamesParamAnal.Count);
    }

    public Dictionary<string, object?> ReturnDictionary(bool initDictionary)
    {
        if (initDictionary) SaveDictionaryToVariable();
        return miniGamesParamAnal;
    }

    public QX_AnalyticsBaseModel GetInstance() => this;
    public string RetrunFirstName() => firstName;
    public string RetrunLastName() => lastName;

    /// <summary>Appends each game's short code with the value for its scene name.</summary>
    protected static Dictionary<string, object?> WithGames(Func<string, object> valueOf, Dictionary<string, object?> parameters)
    {
        foreach (var game in QX_Analytics.names) parameters[game.GetName()] = valueOf(game.GetFullName());
        return parameters;
    }

    /// <summary>Appends where and how the game was left.</summary>
    protected static Dictionary<string, object?> WithEscape(string? stage, Dictionary<string, object?> parameters) => new(parameters)
    {
        [MiniGames.EscapeStage] = stage,
        [MiniGames.EscapeButton] = Facts.escapeButtonMiniGames,
        [MiniGames.GameNumber] = Facts.gameNumberMiniGames,
    };
}

public static class QX_AnalyticsFactory
{
    /// <summary>A new model on every call; null for an unknown kind.</summary>
    public static QX_AnalyticsBaseModel? ReturnModel(QX_AnalyticsModelType type) => type switch
    {
        QX_AnalyticsModelType.MINI_GAME => new QX_AnalyticsMiniGameModel(),
        QX_AnalyticsModelType.MAP_ONE_SESSION => new QX_AnalyticsMapSessionModel(),
        QX_AnalyticsModelType.MAP_ALL_SESSION => new QX_AnalyticsMapAllModel(),
        QX_AnalyticsModelType.MAP_START_SCENE => new QX_AnalyticsStartModel(),
        QX_AnalyticsModelType.JD3_EVENT => new QX_AnalyticsJD3Event(),
        QX_AnalyticsModelType.MINI_GAME_GAS_STATION => new QX_AnalyticsGasGas(),
        QX_AnalyticsModelType.MINI_GAME_FOC => new QX_AnalyticsFactoryOfCookie(),
        QX_AnalyticsModelType.MINI_GAME_GSS => new QX_AnalyticsGasStation(),
        QX_AnalyticsModelType.MINI_GAME_SRH => new QX_AnalyticsSuperHero(),
        QX_AnalyticsModelType.MINI_GAME_JYR => new QX_AnalyticsJellyRope(),
        _ => null,
    };
}

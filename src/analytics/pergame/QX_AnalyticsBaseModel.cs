using Kelvo.ToolKit.Analytics;
using static JollyDishes.QX_AnalyticsConst;

namespace JollyDishes;

public enum QX_AnalyticsModelType
{
    MINI_GAME = 0, MAP_ONE_SESSION = 1, MAP_ALL_SESSION = 2, MAP_START_SCENE = 3, JD3_EVENT = 5,
    MINI_GAME_GAS_STATION = 6, MINI_GAME_FOC = 7, MINI_GAME_GSS = 8, MINI_GAME_SRH = 9, MINI_GAME_JYR = 10,
}

/// <summary>One kind of event. A model has the two halves of the event's name and builds the event's parameters from the facts.</summary>
public abstract class QX_AnalyticsBaseModel(string firstName, string lastName)
{
    /// <summary>The parameters that were built or read from a file most recently.</summary>
    internal Dictionary<string, object?> miniGamesParamAnal = [];

    protected static PerGameFacts Facts => QX_Analytics.Facts;

    /// <summary>When true, the number of parameters is written to the information log.</summary>
    protected virtual bool TellsCount => false;

    /// <summary>The parameters with which most events begin.</summary>
    protected static Dictionary<string, object?> Launch => new()
    {
        [ForAll.AppVersionLang] = QX_Analytics.GetAppVersionAndLang(),
        [MiniGameConst.GameLaunchNumber] = VnkSomeAnalytics.GameLaunchCount,
    };

    /// <summary>Returns a model of the same kind with other parameters.</summary>
    internal QX_AnalyticsBaseModel With(Dictionary<string, object?> parameters)
    {
        var copy = (QX_AnalyticsBaseModel)MemberwiseClone();
        copy.miniGamesParamAnal = parameters;
        return copy;
    }

    /// <summary>Returns the name of the file in which the event is stored.</summary>
    public string ReturnName() => GetType().Name + ".QX";

    /// <summary>Builds the parameters from the present facts.</summary>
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

    /// <summary>Only old code calls this.</summary>
    public QX_AnalyticsBaseModel GetInstance() => this;

    public string RetrunFirstName() => firstName;
    public string RetrunLastName() => lastName;

    /// <summary>Adds one parameter for each game. The short code is the parameter's name, and valueOf gets the game's scene name.</summary>
    protected static Dictionary<string, object?> WithGames(Func<string, object> valueOf, Dictionary<string, object?> parameters)
    {
        foreach (var game in QX_Analytics.names) parameters[game.GetName()] = valueOf(game.GetFullName());
        return parameters;
    }

    /// <summary>Adds the stage at which the game was left, the button that was used, and the game's number.</summary>
    protected static Dictionary<string, object?> WithEscape(string? stage, Dictionary<string, object?> parameters) => new(parameters)
    {
        [MiniGames.EscapeStage] = stage,
        [MiniGames.EscapeButton] = Facts.escapeButtonMiniGames,
        [MiniGames.GameNumber] = Facts.gameNumberMiniGames,
    };
}

public static class QX_AnalyticsFactory
{
    /// <summary>Returns a new model on every call. An unknown type gives null.</summary>
    public static QX_AnalyticsBaseModel? ReturnModel(QX_AnalyticsModelType type) => type switch
    {
        QX_AnalyticsModelType.MINI_GAME => new QX_AnalyticsMiniGameModel(),
        QX_AnalyticsModelType.MAP_ONE_SESSION => new QX_AnalyticsMapSessionModel(),
        QX_AnalyticsModelType.MAP_ALL_SESSION => new QX_AnalyticsMapAllModel(),
        QX_AnalyticsModelType.MAP_START_SCENE => new QX_AnalyticsStartModel(),
        QX_AnalyticsModelType.JD3_EVENT => new QX_AnalyticsJD3Event(),
        // This event reports only the fuel. The event of MINI_GAME_GSS reports the whole game at the gas station.
        QX_AnalyticsModelType.MINI_GAME_GAS_STATION => new QX_AnalyticsGasGas(),
        QX_AnalyticsModelType.MINI_GAME_FOC => new QX_AnalyticsFactoryOfCookie(),
        QX_AnalyticsModelType.MINI_GAME_GSS => new QX_AnalyticsGasStation(),
        QX_AnalyticsModelType.MINI_GAME_SRH => new QX_AnalyticsSuperHero(),
        QX_AnalyticsModelType.MINI_GAME_JYR => new QX_AnalyticsJellyRope(),
        _ => null,
    };
}

using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using static JollyDishes.QX_AnalyticsConst;

namespace JollyDishes;

/// <summary>How far the child came in a game, and how it was left.</summary>
public sealed class QX_AnalyticsMiniGameModel() : QX_AnalyticsBaseModel("gp", "passing")
{
    public override Dictionary<string, object?> SetDictionary() => new(Launch)
    {
        [MiniGameConst.Name] = Facts.miniGameName,
        [MiniGameConst.Start] = Facts.allGameCount,
        [MiniGameConst.GameNumber] = Facts.gameNumber,
        [MiniGameConst.EscapeSource] = Facts.escapeSource,
        [MiniGameConst.EscapeStage] = Facts.escapeStage,
        [MiniGameConst.MiniGameTime] = Facts.miniGameTime,
        [MiniGameConst.InGameTime] = Facts.inGameTime,
    };
}

/// <summary>How often each game was started in this run.</summary>
public sealed class QX_AnalyticsMapSessionModel() : QX_AnalyticsBaseModel("map", "ses")
{
    protected override bool TellsCount => true;

    public override Dictionary<string, object?> SetDictionary() => WithGames(game => LocalPrefs.GetInt(game + Session), new()
    {
        [MiniGameConst.GameLaunchNumber] = VnkSomeAnalytics.GameLaunchCount,
        // In this event the version stands alone. In the other events, the language and the country follow the version.
        [ForAll.AppVersionLang] = Device.App.Version,
    });
}

/// <summary>How often each game was started in this run and in all runs.</summary>
public sealed class QX_AnalyticsMapAllModel() : QX_AnalyticsBaseModel("gp", "map")
{
    protected override bool TellsCount => true;

    public override Dictionary<string, object?> SetDictionary() =>
        WithGames(game => $"{LocalPrefs.GetInt(game + Session)}_{LocalPrefs.GetInt(game + All)}", new(Launch));
}

/// <summary>What happened in the start scene.</summary>
public sealed class QX_AnalyticsStartModel() : QX_AnalyticsBaseModel("gp", "start")
{
    public override Dictionary<string, object?> SetDictionary() => new(Launch)
    {
        [StartScene.TimeStart] = Facts.timeStart,
        [StartScene.TapInteractive] = Facts.tapInteractive,
        [StartScene.TapInfo] = Facts.tapInfo,
        [StartScene.TapExit] = Facts.tapExit,
        [StartScene.SourceExit] = Facts.sourceExit,
        [StartScene.Source] = Facts.source,
    };
}

/// <summary>One start, restart or exit of a game. The parameter is named after the game's short code.</summary>
public sealed class QX_AnalyticsJD3Event() : QX_AnalyticsBaseModel("gp", "minigame")
{
    public override Dictionary<string, object?> SetDictionary() => new(Launch) { [Facts.miniGameName ?? ""] = Facts.miniGameActionJD3 };
}

/// <summary>The fuel that was chosen.</summary>
public sealed class QX_AnalyticsGasGas() : QX_AnalyticsBaseModel("gm", "gas")
{
    public override Dictionary<string, object?> SetDictionary() => new() { [MiniGames.GasInGasStation] = Facts.gasInGasStation };
}

// The facts escapeSourceFOC, escapeSourceGSS, escapeSourceSRH and escapeSourceJYR hold stages, in spite of their names.
public sealed class QX_AnalyticsFactoryOfCookie() : QX_AnalyticsBaseModel("gp", "FOC")
{
    public override Dictionary<string, object?> SetDictionary() => new(Launch)
    {
        [MiniGames.EscapeStage] = Facts.escapeSourceFOC,
        [MiniGames.Passing] = Facts.passingFOC,
        [MiniGames.EscapeButton] = Facts.escapeButtonMiniGames,
        [MiniGames.GameNumber] = Facts.gameNumberMiniGames,
    };
}

public sealed class QX_AnalyticsGasStation() : QX_AnalyticsBaseModel("gp", "GSS")
{
    public override Dictionary<string, object?> SetDictionary() => WithEscape(Facts.escapeSourceGSS, new(Launch)
    {
        [MiniGames.FuelType] = Facts.fuelType,
        [MiniGames.FuelOptions] = Facts.fuelOptions,
    });
}

public sealed class QX_AnalyticsSuperHero() : QX_AnalyticsBaseModel("gp", "SRH")
{
    public override Dictionary<string, object?> SetDictionary() => WithEscape(Facts.escapeSourceSRH, new(Launch)
    {
        [MiniGames.Hints] = Facts.hintsSRH,
        [MiniGames.Cloak] = Facts.cloakSRH,
        [MiniGames.Letter] = Facts.letterSRH,
    });
}

public sealed class QX_AnalyticsJellyRope() : QX_AnalyticsBaseModel("gp", "JYR")
{
    public override Dictionary<string, object?> SetDictionary() => WithEscape(Facts.escapeSourceJYR, new(Launch)
    {
        [MiniGames.Skip] = Facts.skipJYR,
        [MiniGames.Accelerometer] = Facts.accelerometerJYR,
        [MiniGames.Tap] = Facts.tapJYR,
        [MiniGames.Swipe] = Facts.swipeJYR,
    });
}

using System.Text.Json;
using Kelvo.Engine;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>The game in progress.</summary>
public sealed class MiniGameData
{
    public string Name { get; set; } = "";
    public DateTime StartDate { get; set; }
    public int LaunchesInARow { get; set; }
    public bool FanfaresStarted { get; set; }
}

public sealed class AllTimeLaunchesData
{
    /// <summary>The number of launches of each game, by the name of its scene. The dictionary is null before the first game.</summary>
    public Dictionary<string, int>? miniGameLaunchesAllTime { get; set; }

    /// <summary>Returns the number of launches of the game, with this launch.</summary>
    public int CountLaunch(string game)
    {
        miniGameLaunchesAllTime ??= [];
        var count = miniGameLaunchesAllTime.GetValueOrDefault(game) + 1;
        miniGameLaunchesAllTime[game] = count;
        return count;
    }
}

/// <summary>
/// Reports the start and the end of each game. If the app is closed during a game, the end of the game is reported at the app's next start.
/// </summary>
public sealed class ConfigureAnalyticsDataForMiniGames : KeptInstance<ConfigureAnalyticsDataForMiniGames>
{
    public const string MiniGameDataPrefsKey = "AnalyticsMiniGameData", AllTimeLaunchesDataPrefsKey = "AnalyticsAllTimeLaunchesData";
    private static readonly ILog log = LogFactory.CreateFor<ConfigureAnalyticsDataForMiniGames>();

    private ShowAdsGate? showAdsGate;
    private MiniGameData? activeMiniGameData;
    private AllTimeLaunchesData allTimeLaunchesData = new();

    public void Construct(ShowAdsGate gate) => showAdsGate = gate;

    protected override void OnWake()
    {
        if (!Claim()) return;
        allTimeLaunchesData = Stored<AllTimeLaunchesData>(AllTimeLaunchesDataPrefsKey) ?? new();
        activeMiniGameData = Stored<MiniGameData>(MiniGameDataPrefsKey);
        // If a game is stored here, the app was closed during this game.
        Finish("gamePause");
        Scenes.ActiveChanged += Follow;
        MiniGameManager.FanfaresStarted += NoteFanfares;
    }

    protected override void OnDestroy()
    {
        Scenes.ActiveChanged -= Follow;
        MiniGameManager.FanfaresStarted -= NoteFanfares;
    }

    protected override void OnFocus(bool focused)
    {
        if (!focused) Store();
    }

    /// <summary>Returns null if nothing is stored under this key, or if the stored text cannot be read.</summary>
    private static T? Stored<T>(string key) where T : class
    {
        try { return JsonMapper.Read<T>(Settings.GetText(key, "null")); }
        catch (JsonException) { return null; }
    }

    private void Store()
    {
        Settings.SetText(MiniGameDataPrefsKey, JsonMapper.Write(activeMiniGameData));
        Settings.SetText(AllTimeLaunchesDataPrefsKey, JsonMapper.Write(allTimeLaunchesData));
    }

    private void Follow(Scene? previous, Scene next)
    {
        if (SceneManager.GetSceneType(next.Name) != SceneType.Game)
        {
            Finish("close");
            return;
        }
        var launchesBefore = activeMiniGameData?.Name == next.Name ? activeMiniGameData.LaunchesInARow : 0;
        Finish(launchesBefore > 0 ? "restart" : "next");
        Start(next.Name, launchesBefore + 1);
    }

    private void Start(string game, int inARow)
    {
        activeMiniGameData = new() { Name = game, StartDate = Time.UtcNow, LaunchesInARow = inARow };
        AnalyticsSender.Send(new AnalyticsGpByGameStart
        {
            ["minigame"] = game,
            ["minigameNumber"] = inARow,
            ["minigameNumberAll"] = allTimeLaunchesData.CountLaunch(game),
        });
    }

    private void Finish(string action)
    {
        if (activeMiniGameData is not { } game) return;
        AnalyticsSender.Send(new AnalyticsGpByGameFinish
        {
            ["minigame"] = game.Name,
            // As in older builds, if the app was closed during the game, the time until the next start counts too.
            ["time"] = (int)(Time.UtcNow - game.StartDate).TotalSeconds,
            ["stage"] = game.FanfaresStarted ? "finished" : "started",
            ["action"] = action,
        });
        // The end of the game is stored at once. Otherwise the next start of the app could report it again.
        activeMiniGameData = null;
        Store();
    }

    private void NoteFanfares(Scene scene)
    {
        if (activeMiniGameData == null) return;
        activeMiniGameData.FanfaresStarted = true;
        // The celebration is shown without an advertisement.
        showAdsGate?.InvokeHideBannerAd();
        log.Info("Fanfares started - close banner");
    }
}

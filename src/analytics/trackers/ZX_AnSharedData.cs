using System.Text.Json.Nodes;
using Kelvo.Engine;
using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController;

namespace Kelvo.ToolKit.Analytics;

/// <summary>Counts launches and seconds across runs, and turns scene loads into notifications about games.</summary>
public sealed class ZX_AnSharedData : Tracker, IDisposable
{
    private static readonly TimeSpan Second = TimeSpan.FromSeconds(1), SessionGap = TimeSpan.FromMinutes(30);

    private string? activeMiniGameName;
    private bool activeMiniGameIsInFavourites;
    private string lastLoadedSceneName = Scenes.Active?.Name ?? "";

    public ZX_AnSharedData(ZX_AnalyticsController controller) : base(controller, "shared")
    {
        Scenes.Loaded += SceneLoaded;
        // Remote settings may arrive during a game, and the controller then creates a new tracker.
        if (IsGame(lastLoadedSceneName)) SetActiveGame(lastLoadedSceneName);
    }

    public ulong LaunchCounter { get; private set; }
    public string LastPlayedMiniGameName { get; private set; } = "";
    public DateTime FirstLaunchDate { get; private set; } = Time.UtcNow;
    public DateTime LastSuspendDate { get; private set; } = Time.UtcNow;
    public TimeSpan CurrentSessionTime { get; private set; }
    public TimeSpan CurrentSessionPlayTime { get; private set; }
    public TimeSpan TotalTime { get; private set; }
    public TimeSpan TotalPlayTime { get; private set; }
    public TimeSpan TotalPlayTimeFavouritesOnly { get; private set; }

    public void Dispose() => Scenes.Loaded -= SceneLoaded;
    public override bool IsSaved() => true;

    public override string GetJSONString() => new JsonObject
    {
        [nameof(LaunchCounter)] = LaunchCounter,
        [nameof(LastPlayedMiniGameName)] = LastPlayedMiniGameName,
        [nameof(FirstLaunchDate)] = FirstLaunchDate.ToBinary(),
        [nameof(LastSuspendDate)] = LastSuspendDate.ToBinary(),
        [nameof(CurrentSessionTime)] = CurrentSessionTime.TotalSeconds,
        [nameof(CurrentSessionPlayTime)] = CurrentSessionPlayTime.TotalSeconds,
        [nameof(TotalTime)] = TotalTime.TotalSeconds,
        [nameof(TotalPlayTime)] = TotalPlayTime.TotalSeconds,
        [nameof(TotalPlayTimeFavouritesOnly)] = TotalPlayTimeFavouritesOnly.TotalSeconds,
    }.ToJsonString();

    public override void LoadFromJSON(string json)
    {
        var stored = new StoredJson(json);
        LaunchCounter = stored.Count(nameof(LaunchCounter)) ?? 0;
        LastPlayedMiniGameName = stored.Text(nameof(LastPlayedMiniGameName)) ?? "";
        FirstLaunchDate = stored.Date(nameof(FirstLaunchDate)) ?? Time.UtcNow;
        LastSuspendDate = stored.Date(nameof(LastSuspendDate)) ?? Time.UtcNow;
        CurrentSessionTime = stored.Seconds(nameof(CurrentSessionTime)) ?? default;
        CurrentSessionPlayTime = stored.Seconds(nameof(CurrentSessionPlayTime)) ?? default;
        TotalTime = stored.Seconds(nameof(TotalTime)) ?? default;
        TotalPlayTime = stored.Seconds(nameof(TotalPlayTime)) ?? default;
        TotalPlayTimeFavouritesOnly = stored.Seconds(nameof(TotalPlayTimeFavouritesOnly)) ?? default;
    }

    public override void Notify(ActionTypes action)
    {
        switch (action)
        {
            case ActionTypes.AppStarted:
                LaunchCounter++;
                UpdateSession(start: true);
                break;
            case ActionTypes.AppSuspended: LastSuspendDate = Time.UtcNow; break;
            case ActionTypes.AppResumed: UpdateSession(start: false); break;
            case ActionTypes.SecondPassed: CountSecond(); break;
        }
    }

    /// <summary>
    /// After a break of <see cref="SessionGap"/> or more, reports the end of the old session and the start of a new session, whose times
    /// begin at zero. A start of the app after a shorter break also reports the start of a session, but the old session's times go on.
    /// </summary>
    private void UpdateSession(bool start)
    {
        var longAway = Time.UtcNow - LastSuspendDate >= SessionGap;
        if (longAway)
        {
            Controller.Notify(ActionTypes.SessionWillEnd);
            CurrentSessionTime = TimeSpan.Zero;
            CurrentSessionPlayTime = TimeSpan.Zero;
        }
        if (longAway || start) Controller.Notify(ActionTypes.SessionStarted);
    }

    private void CountSecond()
    {
        CurrentSessionTime += Second;
        TotalTime += Second;
        if (activeMiniGameName == null) return;
        CurrentSessionPlayTime += Second;
        TotalPlayTime += Second;
        if (activeMiniGameIsInFavourites) TotalPlayTimeFavouritesOnly += Second;
    }

    private void SceneLoaded(Scene scene, LoadMode mode)
    {
        // A game goes on when a scene is added to it, such as a popup.
        var isAddition = mode == LoadMode.Additive && !IsGame(scene.Name) && !TrackedApp.Current.IsMap(scene.Name);
        if (isAddition) return;

        var left = lastLoadedSceneName;
        lastLoadedSceneName = scene.Name;

        // Kept as in older builds: when games follow each other without a menu between them, only the first game is reported as loaded, and
        // only the last game as unloaded.
        if (IsMenu(left) && IsGame(scene.Name)) BeginGame(scene.Name);
        if (IsGame(left) && IsMenu(scene.Name)) EndGame(left);
    }

    private void BeginGame(string game)
    {
        SetActiveGame(game);
        LastPlayedMiniGameName = game;
        Controller.Notify(ActionTypes.MiniGameLoaded, game);
    }

    private void EndGame(string game)
    {
        activeMiniGameName = null;
        Controller.Notify(ActionTypes.MiniGameUnloaded, game);
    }

    private void SetActiveGame(string game)
    {
        activeMiniGameName = game;
        activeMiniGameIsInFavourites = Controller.HelperData!.GetFavouriteMinigameNames().Contains(game);
    }

    private static bool IsGame(string scene) => TrackedApp.Current.Games.Contains(scene);

    /// <summary>Every scene that is no game counts as a menu. An empty name means that there is no scene.</summary>
    private static bool IsMenu(string scene) => scene != "" && !IsGame(scene);
}

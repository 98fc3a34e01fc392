using System.Globalization;
using System.Text.Json;
using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController;

namespace Kelvo.ToolKit.Analytics;

/// <summary>Counts how often each game is played and finished, and reports both counts when the child leaves the game.</summary>
public sealed class ZX_AnGPFavData(ZX_AnalyticsController controller) : Tracker(controller, "gpfav")
{
    // The stored texts spell "Minigames" in the first name and "MiniGames" in the second.
    private const string PlayedMember = "TotalDicMinigamesPlayed", FinishedMember = "TotalDicMiniGamesFinished";

    private readonly string eventName = EventName("gp", "fav");
    private Dictionary<string, ulong> played = [], finished = [];
    private ZXAnalyticsMiniGameTapArgs? lastMiniGameTapArgs;
    private bool miniGameLaunchedFromNextButton, miniGameLaunchedFromFavourites;

    public IReadOnlyDictionary<string, ulong> TotalDicMiniGamesPlayed => played;
    public IReadOnlyDictionary<string, ulong> TotalDicMiniGamesFinished => finished;

    private string GameName => Controller.SharedData!.LastPlayedMiniGameName;

    public override bool IsSaved() => true;

    public override string GetJSONString() =>
        JsonSerializer.Serialize(
            new Dictionary<string, Dictionary<string, ulong>> { [PlayedMember] = played, [FinishedMember] = finished });

    public override void LoadFromJSON(string json)
    {
        var stored = new StoredJson(json);
        played = stored.Counts(PlayedMember);
        finished = stored.Counts(FinishedMember);
    }

    public override void Notify(ActionTypes action, object? argument)
    {
        switch (action)
        {
            case ActionTypes.MiniGameLoaded or ActionTypes.MiniGameRestarted: Count(played); break;
            case ActionTypes.MiniGameCompleted: Count(finished); break;
            case ActionTypes.MiniGamePlayNext: miniGameLaunchedFromNextButton = true; break;
            case ActionTypes.MinigameTapped:
                lastMiniGameTapArgs = argument as ZXAnalyticsMiniGameTapArgs;
                miniGameLaunchedFromFavourites = lastMiniGameTapArgs?.SenderParentName == "FAVOURITES";
                break;
            // This notification comes only when the child returns to a menu, not when the "next" button leads from one game to another.
            case ActionTypes.MiniGameUnloaded:
                Track();
                miniGameLaunchedFromNextButton = false;
                miniGameLaunchedFromFavourites = false;
                break;
        }
    }

    private void Count(Dictionary<string, ulong> counts) => counts[GameName] = counts.GetValueOrDefault(GameName) + 1;

    private void Track()
    {
        var helper = Controller.HelperData!;
        if (lastMiniGameTapArgs is not { SenderName.Length: > 0 } tap) return;
        if (GameName == "" || helper.GetMiniGameCategory(GameName) is not { Length: > 0 } category) return;

        // The last letter of an icon's name tells its size. A high icon ('H') and a large icon ('L') cover two cells of the page.
        var coveredCells = tap.SenderName[^1] is 'H' or 'L' ? 2 : 1;
        Controller.TrackEvent(eventName, Controller.AddCommonParamsToEventParams(new()
        {
            ["minigame"] = GameName,
            ["category"] = category,
            ["favorites"] = helper.GetFavouriteMinigameNames().Contains(GameName),
            ["played"] = played.GetValueOrDefault(GameName),
            ["finished"] = finished.GetValueOrDefault(GameName),
            ["position"] = PositionOf(tap),
            ["size"] = coveredCells,
        }));
    }

    private string PositionOf(ZXAnalyticsMiniGameTapArgs tap)
    {
        if (miniGameLaunchedFromNextButton) return "button";
        return miniGameLaunchedFromFavourites ? "fav" : tap.MinigameMapIndex.ToString(CultureInfo.InvariantCulture);
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;

namespace Kelvo.Legacy.ToolKit;

/// <summary>
/// Asks for a review, at most a few times, in a view with one button. The prompt of <see cref="RateAppEngine"/> is another view and has
/// counters of its own.
/// </summary>
public sealed class ReviewRequestController : GlobalSingletonBehaviour<ReviewRequestController>
{
    /// <summary><c>NoConnection</c> is also the result when there is no store.</summary>
    public enum RequestResult { Showed = 0, TooManyCalls = 1, NoTemplate = 2, NoConnection = 3, IsRated = 4, StoreOpened = 5 }

    public const string TemplateUri = "UI/rateUsUIView";

    public int ShowsCount { get => Read(nameof(ShowsCount)); private set => Write(nameof(ShowsCount), value); }
    public int RequestCount { get => Read(nameof(RequestCount)); private set => Write(nameof(RequestCount), value); }
    public bool IsRated => Read(nameof(IsRated)) != 0;

    /// <summary>
    /// Shows a view. When the view closes, the callback is told whether the grown-up rated. With force, the store opens at once and the
    /// callback is never called.
    /// </summary>
    public RequestResult RequestReview(Action<bool>? reviewWindowCallback = null, bool force = false)
    {
        RequestCount++;
        var result = force ? RateInTheAppStore() : AskForReview(reviewWindowCallback);
        Settings.Save();
        AnalyticsService.TrackEvent(ReviewSettingManager.CreateStringAnalyticsKey("request"), new Dictionary<string, object?>
        {
            ["result"] = result.ToString(),
            ["shows"] = ShowsCount,
            ["requests"] = RequestCount,
            ["max"] = ReviewSettingManager.MaxShowCount,
            ["isRated"] = IsRated,
            ["forced"] = force,
        });
        return result;
    }

    private static int Read(string name) => Settings.GetInt(ReviewSettingManager.CreateLocalPrefsKey(name));
    private static void Write(string name, int value) => Settings.SetInt(ReviewSettingManager.CreateLocalPrefsKey(name), value);

    private static void ReviewResultCallback(bool rated)
    {
        if (!rated) return;
        Write(nameof(IsRated), 1);
        Settings.Save();
    }

    private RequestResult AskForReview(Action<bool>? reviewWindowCallback) => Refusal() ?? ShowRateView(reviewWindowCallback);

    private RequestResult? Refusal()
    {
        if (IsRated) return RequestResult.IsRated;
        if (ShowsCount >= ReviewSettingManager.MaxShowCount) return RequestResult.TooManyCalls;
        return Network.Online && ReviewRequestProxy.HasStore ? null : RequestResult.NoConnection;
    }

    private RequestResult RateInTheAppStore()
    {
        if (!ReviewRequestProxy.HasStore) return RequestResult.NoConnection;
        // The store also opens offline, but its page cannot load. The request then counts neither as shown nor as rated.
        if (Network.Online)
        {
            ShowsCount++;
            // The store does not tell whether the grown-up really rates the game, so its opening counts as a rating.
            ReviewResultCallback(rated: true);
        }
        ReviewRequestProxy.OpenStore();
        return RequestResult.StoreOpened;
    }

    private RequestResult ShowRateView(Action<bool>? reviewWindowCallback)
    {
        if (MenuViews.Show(TemplateUri) is not { } view) return RequestResult.NoTemplate;
        if (view.GetComponentInChildren<RateUsOpenUrlButton>() is { } button)
        {
            button.UIView = view;
            button.Callback += ReviewResultCallback;
            button.Callback += reviewWindowCallback;
        }
        ShowsCount++;
        return RequestResult.Showed;
    }
}

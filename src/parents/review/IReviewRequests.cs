using static Kelvo.Legacy.ToolKit.ReviewRequestController;

namespace Kelvo.ToolKit.Parents;

/// <summary>Asks the grown-ups for a review in the store. Nothing is bound to it in a build that never asks.</summary>
public interface IReviewRequests
{
    int ShowsCount { get; }
    int RequestCount { get; }
    bool IsRated { get; }
    int MaxShowCount { get; }
    bool IsParentalGateEnabled { get; }
    bool IsAlwaysStoreEnabled { get; }

    /// <summary>When a view was shown, <paramref name="closed"/> later hears whether the grown-up rated.</summary>
    RequestResult RequestReview(Action<bool>? closed = null, bool force = false);
}

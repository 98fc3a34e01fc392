using static Kelvo.Legacy.ToolKit.ReviewRequestController;

namespace Kelvo.ToolKit.Parents;

/// <summary>Asks the grown-ups for a review in the store. A build that never asks has no implementation of this interface.</summary>
public interface IReviewRequests
{
    int ShowsCount { get; }
    int RequestCount { get; }
    bool IsRated { get; }
    int MaxShowCount { get; }
    bool IsParentalGateEnabled { get; }

    /// <summary>A remote setting that is only written to the log.</summary>
    bool IsAlwaysStoreEnabled { get; }

    /// <summary>Shows a view. When the view closes, <paramref name="closed"/> is told whether the grown-up rated.</summary>
    RequestResult RequestReview(Action<bool>? closed = null, bool force = false);
}

/*
 * Keeps no values of its own: each read goes to the controller's current instance or to the static
 * review settings, so callers see changes at once.
 */
using Kelvo.Legacy.ToolKit;
using static Kelvo.Legacy.ToolKit.ReviewRequestController;

namespace Kelvo.ToolKit.Parents;

/// <summary>Passes requests on to the review controller, and reads the remote switches for reviews.</summary>
public sealed class ReviewRequests : IReviewRequests
{
    public int ShowsCount => Controller.ShowsCount;
    public int RequestCount => Controller.RequestCount;
    public bool IsRated => Controller.IsRated;
    public int MaxShowCount => ReviewSettingManager.MaxShowCount;
    public bool IsParentalGateEnabled => ReviewSettingManager.IsParentalGateEnabled;
    public bool IsAlwaysStoreEnabled => ReviewSettingManager.IsAlwaysStoreEnabled;

    /// <summary>
    /// Fetched again on each use, so no reference to an earlier controller instance is held here.
    /// </summary>
    private static ReviewRequestController Controller => ReviewRequestController.instance;

    /// <summary>
    /// The result and the callback both come straight from the controller.
    /// </summary>
    public RequestResult RequestReview(Action<bool>? closed = null, bool force = false) => Controller.RequestReview(closed, force);
}

using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Parents;
using static Kelvo.Legacy.ToolKit.ReviewRequestController;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Asks for a review and branches on the answer.</summary>
public sealed class Omnix_RateThisApp : InstantAction
{
    public Var<bool> isRated = new();
    public string? IsShoved, IsRated;

    protected override void Work()
    {
        if (Context.TryResolve<IReviewRequests>() is not { } reviews) return;
        // This log text has always held "/n" instead of line breaks.
        Log.Info($"ReviewSettingManager /n MaxShowCount : {reviews.MaxShowCount}/nIsParentalGateEnabled : {reviews.IsParentalGateEnabled}"
            + $"/nIsAlwaysStoreEnabled : {reviews.IsAlwaysStoreEnabled}");
        // The result StoreOpened is missing here, because only a forced request opens the store.
        switch (reviews.RequestReview())
        {
            case RequestResult.Showed: Send(IsShoved); break;
            case RequestResult.NoTemplate: Log.Info("The template of the view is missing"); break;
            case RequestResult.NoConnection: Log.Info("No Connection"); break;
            case RequestResult.TooManyCalls:
                Log.Info($"To Many Calls  // RateThisApp view has been already shown {reviews.ShowsCount} times "
                    + $"{reviews.IsRated}//{reviews.RequestCount}");
                break;
            case RequestResult.IsRated:
                isRated.Value = true;
                Send(IsRated);
                break;
        }
    }
}

/// <summary>Asks for a review after a stored number of visits, and stays in its state while the view is open.</summary>
public sealed class Omnix_ShowSystemRW : MachineAction
{
    /// <summary>The camera's size at which the view has a scale of 1.</summary>
    private const float ViewCameraSize = 681;

    /// <summary>
    /// In spite of the name, this event is sent in any case: when the view has closed, or at once when no view was shown.
    /// </summary>
    public string? RateAppShown;

    // These are the names of preferences.
    public string isShown = "RateApp_IsShown", curCount = "RateApp_CurRequestCount", appRated = "RateApp_AppRated";
    public string firstShowCountKey = "RateApp_FirstShowCount", nextShowCountKey = "RateApp_NextShowCount";

    /// <summary>The frame in which the view closed.</summary>
    private int? closedAt;

    public override void Enter()
    {
        closedAt = null;
        var due = CountVisit() && PlayerPrefs.GetInt(appRated) != 1;
        var isOpen = due && Context.TryResolve<IReviewRequests>()?.RequestReview(Closed) == RequestResult.Showed;
        if (!isOpen)
        {
            Leave();
            return;
        }
        PlayerPrefs.SetInt(isShown, 1);
        PlayerPrefs.SetInt(curCount, 0);
        FitView();
    }

    public override void Update()
    {
        // The action finishes one frame after the view has closed.
        if (closedAt < Time.FrameCount) Leave();
    }

    private bool CountVisit()
    {
        var count = PlayerPrefs.GetInt(curCount) + 1;
        PlayerPrefs.SetInt(curCount, count);
        var wantedKey = PlayerPrefs.GetInt(isShown) != 0 ? nextShowCountKey : firstShowCountKey;
        return count >= PlayerPrefs.GetInt(wantedKey);
    }

    /// <summary>Fits the view to the screen, unless the container of the views does so already.</summary>
    private static void FitView()
    {
        if (Camera.Main is not { } camera || camera.SceneObject.FindChild("rateUsUIView(Clone)")?.Transform is not { } view) return;
        var isFitted = view.Parent!.GetComponent<AdaptUIContainer>() != null;
        if (isFitted) return;
        view.LocalPosition = new(0, 0, 1);
        // The view's parent may stand beside the middle of the screen, so the view takes its x and y from the camera.
        view.Position = camera.Transform.Position with { z = view.Position.z };
        var scale = camera.Size / ViewCameraSize;
        // The view is made almost flat, so that all its parts have nearly the same depth.
        view.LocalScale = new(scale, scale, 0.1f);
    }

    private void Closed(bool rated)
    {
        if (rated) PlayerPrefs.SetInt(appRated, 1);
        closedAt = Time.FrameCount;
    }

    private void Leave()
    {
        Send(RateAppShown);
        Finish();
    }
}

public enum RateUsActions { TryShow, ForceShow, IncrementGameFinished, IncrementGameNotFinished }

/// <summary>The component that counts games and shows the rating prompt when a graph asks for it.</summary>
public interface IRateUsController
{
    /// <summary>Every state machine gets this event when the prompt has closed or was not shown.</summary>
    const string ClosedEvent = "Omnix/RateUs/Close";

    void SetRateUsSettings(RateUsActions action);
}

/// <summary>
/// Counts a game for the rating prompt, or shows the prompt. If no controller can show the prompt, the action itself sends the event that
/// the prompt has closed.
/// </summary>
public sealed class RateUsAction : InstantAction
{
    public RateUsActions Actions;

    protected override void Work()
    {
        if (Search.First<IRateUsController>() is { } controller) controller.SetRateUsSettings(Actions);
        else if (Actions is RateUsActions.TryShow or RateUsActions.ForceShow) StateMachine.Broadcast(IRateUsController.ClosedEvent);
    }
}

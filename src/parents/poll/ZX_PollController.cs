using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using static JollyDishes.ZX_PollPrefsKeys;
using static Kelvo.ToolKit.Analytics.ZX_AnalyticsController;

namespace JollyDishes;

/// <summary>Shows the pages of the poll one after the other. Whoever opened the poll has to remove it at the end.</summary>
[AlsoNamed("ParentsPoll")]
public sealed class ZX_PollController : Script
{
    private const float NarrowAspect = 1.5f, NarrowScale = 0.9f;

    private ZX_PollSharedControlsPage sharedControlsPage = null!;
    private ZX_PollReminderWindow reminderWindow = null!;
    private List<ZX_IPollPage> pagesList = [];
    private ZX_IPollPage? currentPage;
    private bool reminding;

    /// <summary>Makes the routine of the change of page that is under way. Null while no page changes.</summary>
    private Func<IEnumerator>? change;

    /// <summary>Tells the index of the new page: -1 when the poll was quit, <see cref="TotalPages"/> when the poll was completed.</summary>
    public event Action<int>? OnPageChanged;

    public int CurrentPageIndex { get; private set; }
    public int TotalPages => pagesList.Count;

    private static bool IsWide => Camera.Main is { Aspect: > NarrowAspect };
    private bool IsQuit => CurrentPageIndex < 0;
    private bool IsCompleted => CurrentPageIndex >= TotalPages;
    private bool TakesRequests => currentPage != null && change == null && !reminding;

    /// <summary>Handles the back key: closes the reminder, skips the poll on its first page, or goes back if the page allows it.</summary>
    public void GoBack()
    {
        if (reminding) HandleReminderWindowOnRemindLater();
        else if (CurrentPageIndex == 0) HandleCurrentPageOnSkip();
        else if (currentPage?.SharedControlsMode.HasFlag(ZX_PollSharedControlsMode.PreviousButton) == true)
            HandleCurrentPageOnPreviousPage();
    }

    /// <summary>Puts the corner buttons back into the corners after the window has changed its shape.</summary>
    public void Refit()
    {
        // OnStart finds the pages. Before that, there is nothing to put back.
        var hasStarted = TotalPages > 0;
        if (!hasStarted) return;
        UpdateScale();
        sharedControlsPage.Refit();
        (pagesList.ElementAtOrDefault(CurrentPageIndex) as PollPage)?.Refit();
    }

    /// <summary>Hiding the poll has ended its routines, so a change of page that was under way begins anew.</summary>
    protected override void OnEnable()
    {
        if (change != null) StartRoutine(change());
    }

    protected override void OnStart()
    {
        sharedControlsPage = GetComponentsInChildren<ZX_PollSharedControlsPage>(includeInactive: true).First();
        sharedControlsPage.OnNextPage += HandleCurrentPageOnNextPage;
        sharedControlsPage.OnPreviousPage += HandleCurrentPageOnPreviousPage;
        reminderWindow = GetComponentsInChildren<ZX_PollReminderWindow>(includeInactive: true).First();
        reminderWindow.OnClose += HandleReminderWindowOnRemindLater;
        reminderWindow.OnRemindLater += HandleReminderWindowOnRemindLater;
        reminderWindow.OnDontShowAgain += HandleReminderWindowOnDontShowAgain;
        reminderWindow.SceneObject.SetActive(false);
        pagesList = [.. GetComponentsInChildren<ZX_IPollPage>(includeInactive: true)];
        CleanUpPagesOfWrongAspect();
        // The pages record their resting places in their first active frame. ShowFirstPage hides them after this frame.
        foreach (var page in pagesList) page.SceneObjectReference.SetActive(true);
        UpdateScale();
        Begin(ShowFirstPage);
    }

    private static void Notify(ActionTypes action) => ZX_AnalyticsController.IfRunning?.Notify(action);

    private void CleanUpPagesOfWrongAspect()
    {
        var wrongEnding = IsWide ? "_IPAD" : "_IPHONE";
        foreach (var page in pagesList.ToArray())
        {
            var carrier = page.SceneObjectReference;
            if (!carrier.Name.EndsWith(wrongEnding, StringComparison.Ordinal)) continue;
            pagesList.Remove(page);
            Destroy(carrier);
        }
    }

    private void UpdateScale()
    {
        var scale = IsWide ? 1 : NarrowScale;
        Transform.LocalScale = new(scale, scale, Transform.LocalScale.z);
    }

    private IEnumerator ShowFirstPage()
    {
        // During this frame, the pages record their resting places.
        yield return null;
        foreach (var page in pagesList) page.SceneObjectReference.SetActive(false);
        // Whoever opened the poll keeps it hidden until OnPageChanged is raised, so the event must come before the first page slides in.
        SetPageIndex(0, immediateDispatch: true);
    }

    /// <summary>
    /// Raises <see cref="OnPageChanged"/> when the earlier page has left. With <paramref name="immediateDispatch"/>, raises the event
    /// before any page moves.
    /// </summary>
    private void SetPageIndex(int newIndex, bool immediateDispatch = false)
    {
        var forward = newIndex >= CurrentPageIndex;
        CurrentPageIndex = newIndex;
        Begin(() => UpdatePagesRoutine(forward, immediateDispatch));
    }

    private void Begin(Func<IEnumerator> newChange)
    {
        change = newChange;
        // A tap takes effect after a moment. If the poll has been hidden by then, OnEnable begins the change.
        if (IsActiveAndEnabled) StartRoutine(newChange());
    }

    private IEnumerator UpdatePagesRoutine(bool forward, bool immediateDispatch)
    {
        if (immediateDispatch) OnPageChanged.Raise(CurrentPageIndex);
        var next = pagesList.ElementAtOrDefault(CurrentPageIndex);
        next?.SceneObjectReference.SetActive(true);
        next?.PrepareToActivate(forward);
        if (currentPage != null) yield return Dismiss(currentPage, forward);
        if (!immediateDispatch) OnPageChanged.Raise(CurrentPageIndex);
        change = null;
        // Without a next page the poll is over.
        if (next == null) yield break;
        currentPage = next;
        next.OnNextPage += HandleCurrentPageOnNextPage;
        next.OnPreviousPage += HandleCurrentPageOnPreviousPage;
        next.OnSharedControlsModeChange += HandleCurrentPageOnSharedControlsModeChange;
        next.OnSkip += HandleCurrentPageOnSkip;
        HandleCurrentPageOnSharedControlsModeChange();
        sharedControlsPage.SetControlsEnabled(true);
        yield return next.ActivateRoutine(forward);
    }

    private IEnumerator Dismiss(ZX_IPollPage page, bool forward)
    {
        sharedControlsPage.SetControlsEnabled(false);
        // When the poll is quit, the shared controls slide out with its page. After a completed poll they stay until the whole poll is
        // removed.
        if (IsQuit) StartRoutine(sharedControlsPage.DeactivateRoutine());
        if (IsCompleted) Notify(ActionTypes.PollQuitByCompletion);
        yield return page.DeactivateRoutine(forward);
        page.OnNextPage -= HandleCurrentPageOnNextPage;
        page.OnPreviousPage -= HandleCurrentPageOnPreviousPage;
        page.OnSharedControlsModeChange -= HandleCurrentPageOnSharedControlsModeChange;
        page.OnSkip -= HandleCurrentPageOnSkip;
        page.SceneObjectReference.SetActive(false);
        currentPage = null;
    }

    private void HandleCurrentPageOnNextPage()
    {
        if (TakesRequests) SetPageIndex(CurrentPageIndex + 1);
    }

    private void HandleCurrentPageOnPreviousPage()
    {
        if (TakesRequests) SetPageIndex(CurrentPageIndex - 1);
    }

    private void HandleCurrentPageOnSharedControlsModeChange() =>
        sharedControlsPage.SetMode(currentPage?.SharedControlsMode ?? ZX_PollSharedControlsMode.NotUsed, forceSet: false);

    private void HandleCurrentPageOnSkip()
    {
        if (!TakesRequests) return;
        var skips = PlayerPrefs.GetInt(SkippedTimesInARow) + 1;

        // RemoteSettingsFill stores the number of skips in a row after which the reminder appears.
        reminding = skips >= PlayerPrefs.GetInt(SkipsToShowReminderWindow);
        PlayerPrefs.SetInt(SkippedTimesInARow, reminding ? 0 : skips);
        if (!reminding)
        {
            Notify(ActionTypes.PollQuitBySkip);
            SetPageIndex(-1);
            return;
        }
        reminderWindow.SceneObject.SetActive(true);
        reminderWindow.PrepareToActivate();
        reminderWindow.ActivateRoutine();
    }

    private void HandleReminderWindowOnRemindLater()
    {
        PlayerPrefs.SetInt(RemindLaterMode, 1);
        PlayerPrefs.SetInt(AppearsAfterRemindLater, 0);
        QuitFromReminder(ActionTypes.PollQuitByRemindLater);
    }

    private void HandleReminderWindowOnDontShowAgain()
    {
        PlayerPrefs.SetInt(DontShowAgain, 1);
        QuitFromReminder(ActionTypes.PollQuitByDontShowAgain);
    }

    private void QuitFromReminder(ActionTypes reason)
    {
        reminding = false;
        Notify(reason);
        reminderWindow.DeactivateRoutine();
        SetPageIndex(-1);
    }
}

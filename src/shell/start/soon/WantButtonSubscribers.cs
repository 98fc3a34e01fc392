/*
 * Forwards taps on cards and want buttons, and the opening and closing of popups, to the segment
 * given to Construct. Each script looks up the category's page in MainScreensData, and a category
 * without a page is not reported. Without a segment, reports are dropped silently.
 */
using Kelvo.Engine;

namespace Kelvo.ToolKit.Shell;

/// <summary>Reports taps on a card and on the card's want button.</summary>
public sealed class WantButtonSubscriber : Script
{
    public WantButton WantButton = null!;
    public MainScreensData data = null!;
    private IStartScreenSegment? segment;
    private int pageNumber;

    public void Construct(IStartScreenSegment startScreenSegment) => segment = startScreenSegment;

    protected override void OnStart()
    {
        if (data.PageOf(WantButton.Type) is not { } page) return;
        if (GetComponentInParents<ComingSoonScreen>(includeInactive: true) is not { } card) return;
        pageNumber = page;
        WantButton.OnWanted += Send;
        card.OnClicked += Send;
    }

    /// <summary>
    /// Serves both events: e.Action is Touch from the card, and Subscribe or UnSubscribe from the
    /// button. The category is the button's in both cases.
    /// </summary>
    private void Send(object? sender, WantAppEventArgs e) => segment?.SendComingSoonClicked(WantButton.Type, pageNumber, e.Action);
}

/// <summary>Reports taps on the want button of a popup. The button is on the same object.</summary>
public sealed class PopUpWantButtonSubscriber : Script
{
    public MainScreensData data = null!;
    private IStartScreenSegment? segment;

    public void Construct(IStartScreenSegment startScreenSegment) => segment = startScreenSegment;

    protected override void OnStart()
    {
        if (GetComponent<WantButton>() is { } button && data.PageOf(button.Type) is { } page)
            button.OnWanted += (_, e) => segment?.SendComingSoonSubscribed(button.Type, page, e.Action);
    }
}

/// <summary>Reports that a popup opens and closes.</summary>
public sealed class OpenOrCloseViewComingSoonViewAnalytic : Script
{
    public SViewType Type;
    public MainScreensData data = null!;
    private IStartScreenSegment? segment;
    private WantButton? button;

    public void Construct(IStartScreenSegment startScreenSegment) => segment = startScreenSegment;

    protected override void OnStart()
    {
        button = GetComponentInChildren<WantButton>(includeInactive: true);
        // Construct must run before this, or the open report is lost.
        if (Page is { } page) segment?.SendComingSoonPopUpOpen(Type, page, button!.Type);
    }

    protected override void OnDestroy()
    {
        if (Page is { } page) segment?.SendComingSoonPopUpClosed(page, button!.Type);
    }

    /// <summary>
    /// A value here also proves that button is set, which the callers' button! relies on. Until
    /// OnStart has run it is null, so a popup destroyed earlier reports no close.
    /// </summary>
    private int? Page => button != null ? data.PageOf(button.Type) : null;
}

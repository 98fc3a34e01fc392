namespace Kelvo.ToolKit.Shell;

/// <summary>A page of the start screen.</summary>
public enum StartScreenCategory
{
    BrimoDrawing = 0, Vantory = 1, Plumkins = 2, DressUpComingSoon = 3, KitchenComingSoon = 4, MathComingSoon = 5, PetsComingSoon = 6,
    LanguagesComingSoon = 7, PeekabooComingSoon = 8, MagicComingSoon = 9, ScienceComingSoon = 10,
}

/// <summary>How the user came to another page.</summary>
public enum PaginationActionType { Arrow = 0, Scroll = 1, Auto = 2 }

public enum ComingSoonAction { Touch = 0, Subscribe = 1, UnSubscribe = 2 }

public interface IStartScreenSegment
{
    StartScreenCategoryParameter Category { get; }
    PaginationActionTypeParameter Pagination { get; }
    void Send(string eventName, Action? action = null);
    void SendSessionStarted();
    void SendLogoClosed();
    void SendMenuLoaded(StartScreenCategory category);
    void SendStartScreenLoaded();
    void SendCategoryChanged(StartScreenCategory category, PaginationActionType type, int pageNumber);
    void SendCategoryClicked(StartScreenCategory category);
    void SendContributorClosed(StartScreenCategory category);
    void SendComingSoonClicked(StartScreenCategory category, int pageNumber, ComingSoonAction action);
    void SendComingSoonSubscribed(StartScreenCategory category, int pageNumber, ComingSoonAction action);
    void SendComingSoonPopUpOpen(SViewType view, int pageNumber, StartScreenCategory category);
    void SendComingSoonPopUpClosed(int pageNumber, StartScreenCategory category);
    void Clear();
}

/// <summary>
/// Reports on the logo and the start screen. The pages of the start screen have no events, so the methods about pages do nothing.
/// </summary>
public sealed class StartScreenSegment(IAnalyticsService analyticsSender) : Segment(analyticsSender), IStartScreenSegment
{
    private static readonly string LogoStart = Event("sc", "openLogo"), LogoClose = Event("sc", "closeLogo"),
        MenuLoaded = Event("sc", "menu");

    public StartScreenCategoryParameter Category { get; } = new("category");
    public PaginationActionTypeParameter Pagination { get; } = new("pagination");
    public IntParameter Number { get; } = new("number");
    public ComingSoonActionParameter Action { get; } = new("action");
    public ViewTypeParameter MenuType { get; } = new("menuType");

    public void SendSessionStarted() => Send(LogoStart);
    public void SendLogoClosed() => Send(LogoClose);

    public void SendMenuLoaded(StartScreenCategory category)
    {
        // The event does not name this page. An analytics service can read the page from the property while it gets the event.
        Category.Value = category;
        Send(MenuLoaded);
    }

    public void SendStartScreenLoaded() => Send(MenuLoaded);

    public void SendCategoryChanged(StartScreenCategory category, PaginationActionType type, int pageNumber) { }
    public void SendCategoryClicked(StartScreenCategory category) { }
    public void SendContributorClosed(StartScreenCategory category) { }
    public void SendComingSoonClicked(StartScreenCategory category, int pageNumber, ComingSoonAction action) { }
    public void SendComingSoonSubscribed(StartScreenCategory category, int pageNumber, ComingSoonAction action) { }
    public void SendComingSoonPopUpOpen(SViewType view, int pageNumber, StartScreenCategory category) { }
    public void SendComingSoonPopUpClosed(int pageNumber, StartScreenCategory category) { }

    public override void Clear()
    {
        Category.Reset();
        Pagination.Reset();
    }

    protected override Dictionary<string, object?> Parameters(string eventName)
    {
        if (eventName == MenuLoaded) return new() { ["category"] = "headMenu" };

        // The events of the logo have nothing to tell, and report this as the text "null".
        if (eventName == LogoStart || eventName == LogoClose) return new() { ["value"] = "null" };
        return [];
    }
}

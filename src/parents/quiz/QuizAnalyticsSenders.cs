using Kelvo.Engine;

namespace Kelvo.Platform.ParentalQuiz;

public sealed class OpenQuizAnalyticsSender : Script
{
    [Inject] private IParentsQuizSegment parentsQuiz = null!;

    // The questionnaire is one of the views that greet the user at the start. Reports call these views "meeting".
    protected override void OnWake() => parentsQuiz.SendOpen("meeting");
}

public sealed class CloseQuizAnalyticsSender : Script
{
    public ParentQuizSwiper Swiper = null!;

    [Inject] private IParentsQuizSegment parentsQuiz = null!;

    private bool hasTold;

    public void SendClose() => Tell("close");
    public void SendSkip() => Tell("skip");

    /// <summary>Reports have always called the end button "arrow".</summary>
    public void SendEnd() => Tell("arrow");

    private void Tell(string closeType)
    {
        // While the close button bounces, the view is still open, and the back key or the last page may end it too.
        if (hasTold) return;
        hasTold = true;
        parentsQuiz.SetPageIndex(Swiper.CurrentPageIndex);
        parentsQuiz.SendClose(closeType);
    }
}

/// <summary>When the user goes on to a later page, raises the analytics event of each page that is now behind.</summary>
public sealed class QuizAnalyticsSender : Script
{
    public ParentQuizSwiper Swiper = null!;

    private int lastActivePage;

    public void PageChangedAnalyticsSender(int page)
    {
        for (var passed = lastActivePage; passed < page; passed++)
            Swiper.Pages[passed].GetComponent<QuizAnalyticsPageSender>()?.AnalyticsEvent.Raise();
        lastActivePage = page;
    }

    protected override void OnUpdate() => PageChangedAnalyticsSender(Swiper.CurrentPageIndex);
}

public sealed class QuizAnalyticsPageSender : Script
{
    public Notice AnalyticsEvent { get; set; } = new();
}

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

    public void SendClose() => Tell("close");
    public void SendSkip() => Tell("skip");

    /// <summary>Reports have always called the end button "arrow".</summary>
    public void SendEnd() => Tell("arrow");

    private void Tell(string closeType)
    {
        parentsQuiz.SetPageIndex(Swiper.CurrentPageIndex);
        parentsQuiz.SendClose(closeType);
    }
}

/// <summary>Raises the analytics event of each page that is left forwards.</summary>
public sealed class QuizAnalyticsSender : Script
{
    public ParentQuizSwiper Swiper = null!;

    private int lastActivePage;

    public void PageChangedAnalyticsSender(int page)
    {
        for (var left = lastActivePage; left < page; left++)
            Swiper.Pages[left].GetComponent<QuizAnalyticsPageSender>()?.AnalyticsEvent.Raise();
        // After turning back, lastActivePage is smaller again. So a page that is left twice also reports twice.
        lastActivePage = page;
    }

    protected override void OnUpdate() => PageChangedAnalyticsSender(Swiper.CurrentPageIndex);
}

public sealed class QuizAnalyticsPageSender : Script
{
    public Notice AnalyticsEvent { get; set; } = new();
}

using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Platform.ParentalQuiz;

/// <summary>The view around the questionnaire.</summary>
public interface IQuizView
{
    void Close();
}

/// <summary>Chooses what the last page shows. Its loading bar only appears when a question was answered.</summary>
public sealed class FinishPageController : Script
{
    public SceneObject FinishPage = null!, EmptyFinishPage = null!;
    public ChildProfile profile = null!;

    private QuizData settings = null!;

    protected override void OnWake() => settings = QuizData.Current;

    protected override void OnStart() => Choose();

    protected override void OnUpdate()
    {
        // The last page is already closing the view, so it is not exchanged any more.
        if (!profile.Swiper.IsOnLastPage) Choose();
    }

    private void Choose()
    {
        FinishPage.SetActive(settings.FinishPage && profile.SomethingPicked);
        EmptyFinishPage.SetActive(!FinishPage.ActiveSelf);
    }
}

/// <summary>Runs once when the last page is reached: locks the strip of pages, plays an ending, and closes the view.</summary>
public abstract class QuizEnding : Script
{
    public ParentQuizSwiper Swiper = null!;

    private bool started;

    public Notice OnClose { get; set; } = new();

    protected abstract IEnumerator End(Action close);

    protected override void OnUpdate()
    {
        if (started || !Swiper.IsOnLastPage) return;
        started = true;
        Swiper.LockInput(true);
        StartRoutine(End(() => GetComponentInParents<IQuizView>()?.Close()));
    }

    /// <summary>Hiding the page ends the routine, so the ending begins anew when the page is shown again.</summary>
    protected override void OnDisable() => started = false;
}

public sealed class EmptyFinishPage : QuizEnding
{
    protected override IEnumerator End(Action close)
    {
        yield return Wait.Seconds(1);
        OnClose.Raise();
        close();
    }
}

public sealed class MenuProgressBar : QuizEnding
{
    private const float FillSeconds = 5, RestSeconds = 0.5f;

    public LoadingPhrasesPresenter LoadingPhrasesPresenter = null!;
    public TimelinePlayer? FinishPageTimelinePlayer;
    public Transform BarBody = null!, BarHead = null!;
    public Vector3 StartPosition, FinishPosition;

    private float progress;

    public float Progress
    {
        get => progress;
        set
        {
            progress = Mathf.Clamp01(value);
            // The body grows to both sides of its middle, so the middle moves half as far as the head.
            BarBody.LocalPosition = Vector3.Lerp(StartPosition, FinishPosition, progress / 2);
            BarBody.LocalScale = new(progress, 1, 1);
            BarHead.LocalPosition = Vector3.Lerp(StartPosition, FinishPosition, progress);
            if (LoadingPhrasesPresenter.IsConditionsPassed) LoadingPhrasesPresenter.ShowPhrase(progress);
            else LoadingPhrasesPresenter.ShowPercentage(progress);
        }
    }

    /// <summary>Plays the ending at once, without waiting for the last page.</summary>
    public void StartProgressAnimation(Action? completed) => StartRoutine(End(completed));

    protected override void OnStart() => Progress = 0;

    protected override IEnumerator End(Action? close)
    {
        if (FinishPageTimelinePlayer is { IsStarted: false } player) player.PlayTimeline();
        LoadingPhrasesPresenter.FillPickedTerms();
        Progress = 0;
        while (progress < 1)
        {
            yield return null;
            Progress += Time.Delta / FillSeconds;
        }
        yield return Wait.Seconds(RestSeconds);
        OnClose.Raise();
        close?.Invoke();
    }
}

using System.Collections;
using Kelvo.Engine;

namespace JollyDishes;

/// <summary>The last page. A loading bar fills at an uneven speed, and then the poll is complete.</summary>
[AlsoNamed("PollLoadingPage")]
public sealed class ZX_PollBoardPage : PollPage
{
    /// <summary>The seconds that the bar would take at a steady pace of 1.</summary>
    private const float Duration = 4;

    /// <summary>Each pace of the bar is a random number from 0 to this number.</summary>
    private const float FastestPace = 3;

    /// <summary>The bar keeps a pace for at most this many seconds.</summary>
    private const float LongestAtOnePace = 0.5f;

    public Transform BoardTransform = null!;
    public ZX_PollBoardLoadingBar LoadingBar = null!;
    public RichText LoadingText = null!;

    private float boardX, loaded, pace, secondsAtPace;
    private int shownPercent = -1;
    private bool isLoading;

    public override void PrepareToActivate(bool forward)
    {
        loaded = 0;
        LoadingBar.CurrentValue = 0;
        UpdateLoadingText();
        BoardTransform.PutX(ZX_PollConstants.OutOfScreenX);
    }

    public override IEnumerator ActivateRoutine(bool forward)
    {
        yield return BoardTransform.SlideIn(boardX).Then(() => isLoading = true);
    }

    public override IEnumerator DeactivateRoutine(bool forward)
    {
        // The whole poll is removed after this page, so the board doesn't slide out.
        yield return null;
    }

    /// <summary>
    /// The board still stands at its place here, because every page is active for a frame before <see cref="PrepareToActivate"/> is called.
    /// </summary>
    protected override void OnStart() => boardX = BoardTransform.LocalPosition.x;

    /// <summary>Fills the bar. A routine would end when the poll is hidden, and the poll would never be over.</summary>
    protected override void OnUpdate()
    {
        if (!isLoading) return;
        if (loaded < Duration)
        {
            Load();
            return;
        }
        isLoading = false;
        AskForNext();
    }

    private void UpdateLoadingText()
    {
        var percent = (int)MathF.Round(LoadingBar.CurrentValue * 100);
        if (percent == shownPercent) return;
        shownPercent = percent;
        LoadingText.Text = $"{percent}%";
    }

    private void Load()
    {
        if (secondsAtPace <= 0)
        {
            pace = Rng.Range(0, FastestPace);
            secondsAtPace = Rng.Range(0, LongestAtOnePace);
        }
        loaded += Time.UnscaledDelta * pace;
        secondsAtPace -= Time.UnscaledDelta;
        LoadingBar.CurrentValue = loaded / Duration;
        UpdateLoadingText();
    }
}

[AlsoNamed("PollLoadingBar")]
public sealed class ZX_PollBoardLoadingBar : Script
{
    public const string NormalizedTimeParameter = "normalizedTime";

    // At 1 a looping clip would show its beginning again.
    private const float Full = 0.999f;

    public Animator LoaderAnimator = null!;

    private float currentValue;

    public float CurrentValue
    {
        get => currentValue;
        set
        {
            currentValue = Math.Clamp(value, 0, Full);
            LoaderAnimator.SetFloat(NormalizedTimeParameter, currentValue);
        }
    }
}

using System.Collections;
using Kelvo.Engine;
using static JollyDishes.ZX_PollConstants;

namespace JollyDishes;

/// <summary>Invites to the poll. A button in the lower right corner skips the poll.</summary>
[AlsoNamed("PollStartPage")]
public sealed class ZX_PollStartPage : PollPage
{
    /// <summary>
    /// The button's distances from the right edge and the lower edge. The greater distance from the right edge is for screens that are
    /// wider than <see cref="WideAspect"/>.
    /// </summary>
    public const float SkipButtonOffsetXWide = 200, SkipButtonOffsetX = 70, SkipButtonOffsetY = 60;

    public ZX_ToolkitButton ContinueButton = null!, SkipButton = null!;

    public override void PrepareToActivate(bool forward)
    {
        PlaceSkipButton();
        SetButtonsEnabled(false);
        // When the poll opens, this page is already in its place. The page only slides in when the player comes back to it.
        if (!forward) Transform.PutX(-OutOfScreenX);
    }

    public override IEnumerator ActivateRoutine(bool forward)
    {
        SetButtonsEnabled(true);
        ContinueButton.OnTouched += HandleContinueButtonOnOnTouched;
        SkipButton.OnTouched += HandleSkipButtonOnOnTouched;
        if (!forward) yield return Transform.SlideIn(0);
    }

    public override IEnumerator DeactivateRoutine(bool forward)
    {
        SetButtonsEnabled(false);
        ContinueButton.OnTouched -= HandleContinueButtonOnOnTouched;
        SkipButton.OnTouched -= HandleSkipButtonOnOnTouched;
        yield return Wait.Seconds(DeactivateShortDelay);
        yield return Transform.SlideOut(-OutOfScreenX);
    }

    public override void Refit() => PlaceSkipButton();

    public void PlaceSkipButton()
    {
        if (Camera.Main is not { } camera) return;
        var inset = camera.Aspect > WideAspect ? SkipButtonOffsetXWide : SkipButtonOffsetX;
        SkipButton.Transform.LocalPosition = SkipButton.Transform.LocalPosition with
        {
            x = camera.HalfWidth / Transform.WorldScale.x - inset,
            y = SkipButtonOffsetY - camera.Size / Transform.WorldScale.y,
        };
    }

    private void SetButtonsEnabled(bool enabled)
    {
        ContinueButton.CanExecute = enabled;
        SkipButton.CanExecute = enabled;
    }

    private void HandleContinueButtonOnOnTouched(ZX_ToolkitButton _) => Soon(AskForNext);
    private void HandleSkipButtonOnOnTouched(ZX_ToolkitButton _) => Soon(AskToSkip);
}

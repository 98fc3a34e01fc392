/*
 * Ties an optional rating prompt to the fanfares of the mini games. Their start raises the
 * prompt's count of finished games, and their end lets the prompt decide; static events pass the
 * outcome on.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Parents;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>Counts finished games. After each celebration it announces whether the rating prompt is shown.</summary>
public sealed class RateUsController : KeptModule<RateUsController>
{
    [Inject(Optional = true)] private IRatePrompt? prompt;

    /// <summary>
    /// Static events outlive a scene, so a reset has to drop their subscribers.
    /// </summary>
    static RateUsController() => Statics.OnReset(() =>
    {
        RateUsWasNotShown = null;
        RateUsShow = null;
        RateUsClosed = null;
    });

    public static event Action? RateUsWasNotShown, RateUsShow, RateUsClosed;

    public void ForceCallRateUsWindow() => prompt?.ForceShow();

    protected override void Begin()
    {
        prompt?.Configure();
        prompt?.Closed += TellClosed;
        MiniGameManager.FanfaresStarted += CountFinished;
        MiniGameManager.FanfaresFinished += Decide;
    }

    protected override void OnDestroy()
    {
        prompt?.Closed -= TellClosed;
        MiniGameManager.FanfaresStarted -= CountFinished;
        MiniGameManager.FanfaresFinished -= Decide;
    }

    private void TellClosed() => RateUsClosed.Raise();

    private void CountFinished(Scene scene)
    {
        prompt?.PrintSettings();
        prompt?.IncrementGameFinished();
    }

    private void Decide(Scene scene)
    {
        // For a scene of another type neither event follows, although CountFinished has counted
        // it.
        if (SceneManager.GetSceneType(scene.Name) != SceneType.Game) return;
        prompt?.PrintSettings();
        // Without a prompt the comparison is null == true, hence false, and RateUsWasNotShown
        // still answers the listeners.
        var isShown = prompt?.TryShow() == true;
        if (isShown) RateUsShow.Raise();
        else RateUsWasNotShown.Raise();
    }
}

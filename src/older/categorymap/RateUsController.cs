using Kelvo.Engine;
using Kelvo.ToolKit.AppFlow;
using Kelvo.ToolKit.Parents;

namespace JollyDishes;

/// <summary>
/// Shows the rating prompt for graphs, and tells the graphs when the prompt has closed. The first controller is kept when the scene
/// changes, and any further controller is destroyed.
/// </summary>
public sealed class RateUsController : Script, IRateUsController
{
    public string FsmEvent = IRateUsController.ClosedEvent;

    private IRatePrompt? prompt;

    static RateUsController() => Statics.OnReset(() => Instance = null);

    public static RateUsController? Instance { get; private set; }

    public void SetRateUsSettings(RateUsActions action)
    {
        // A second controller is found until the end of the frame in which it destroys itself.
        if (Instance && Instance != this)
        {
            Instance.SetRateUsSettings(action);
            return;
        }
        if (prompt == null)
        {
            // The graph waits for the end of the prompt, so a missing prompt counts as closed.
            if (action is RateUsActions.TryShow or RateUsActions.ForceShow) RateAppClosed();
            return;
        }
        prompt.PrintSettings();
        switch (action)
        {
            case RateUsActions.TryShow:
                if (!prompt.TryShow()) RateAppClosed();
                break;
            // If a forced prompt cannot be shown, the prompt itself raises Closed.
            case RateUsActions.ForceShow: prompt.ForceShow(); break;
            case RateUsActions.IncrementGameFinished: prompt.IncrementGameFinished(); break;
            case RateUsActions.IncrementGameNotFinished: prompt.IncrementGameNotFinished(); break;
        }
    }

    public void RateAppClosed() => StateMachine.Broadcast(FsmEvent);

    protected override void OnWake()
    {
        if (Instance)
        {
            Destroy(SceneObject);
            return;
        }
        Instance = this;
        prompt = Context.TryResolve<IRatePrompt>();
        prompt?.Configure();
        Scenes.Keep(SceneObject);
    }

    protected override void OnEnable() => prompt?.Closed += RateAppClosed;

    protected override void OnDisable() => prompt?.Closed -= RateAppClosed;
}

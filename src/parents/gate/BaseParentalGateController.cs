using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>Runs the puzzle of a gate's view, reports its one outcome and removes the view. The back key closes it.</summary>
public abstract class BaseParentalGateController : Script
{
    public event Action<Component?>? parentalGateSuccessEvent;
    public event Action<Component?>? parentalGateRejectEvent;
    public event Action<Component?>? parentalGateCloseEvent;

    /// <summary>The outcome is settled.</summary>
    public bool IsDestroying { get; private set; }

    public void RejectParentalGate() => Finish(() =>
    {
        LeaveView();
        OnParentalGateReject(this);
        VnAudioHelper.Click();
    });

    public void CloseParentalGate() => Finish(() =>
    {
        LeaveView();
        OnParentalGateClose(this);
        VnAudioHelper.Click();
    });

    /// <summary>The puzzle's answer: passed, or rejected.</summary>
    public void DoAction(bool passParentalGate)
    {
        if (!passParentalGate)
        {
            RejectParentalGate();
            return;
        }
        // The pass is a gesture. It presses no button, so nothing clicks.
        Finish(() =>
        {
            LeaveView();
            OnParentalGateSuccess(this);
        });
    }

    /// <summary>Only the first outcome counts, and a failing listener leaves no dead gate on the screen.</summary>
    protected void Finish(Action report)
    {
        if (IsDestroying) return;
        IsDestroying = true;
        Dimmer.Lift(SceneObject);
        try { report(); }
        finally { Destroy(SceneObject); }
    }

    protected void OnParentalGateSuccess(Component sender) => Tell(parentalGateSuccessEvent, sender, AMEvents.pgSuccess);
    protected void OnParentalGateReject(Component sender) => Tell(parentalGateRejectEvent, sender, AMEvents.pgReject);
    protected void OnParentalGateClose(Component sender) => Tell(parentalGateCloseEvent, sender, AMEvents.pgClose);

    /// <summary>Marks the gate as open at once, so that a second request in the same frame finds it.</summary>
    protected override void OnWake() => AppState.instance.uiViewMode |= VornAppUIViewMode.ParentalGateView;

    protected override void OnUpdate()
    {
        if (!Input.KeyReleased(Keys.Escape)) return;
        Input.Swallow();
        CloseParentalGate();
    }

    protected override void OnDestroy() => LeaveView();

    /// <summary>From now on the gate counts as closed.</summary>
    private static void LeaveView()
    {
        if (AppState.instance is { Alive: true } state) state.uiViewMode &= ~VornAppUIViewMode.ParentalGateView;
    }

    private static void Tell(Action<Component?>? listeners, Component sender, string busEvent)
    {
        listeners.Raise(sender);
        Messenger.Dispatch(busEvent);
    }
}

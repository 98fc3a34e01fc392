using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;
using Kelvo.ToolKit.Parents;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.Legacy.ToolKit;

/// <summary>The base of the gate's puzzles. Reports one outcome and then removes the gate. The back key closes the gate.</summary>
public abstract class BaseParentalGateController : Script
{
    public event Action<Component?>? parentalGateSuccessEvent;
    public event Action<Component?>? parentalGateRejectEvent;
    public event Action<Component?>? parentalGateCloseEvent;

    private readonly BackKeyPress backKey = new();
    private bool hasLeftView;

    /// <summary>Whether the gate already has its outcome.</summary>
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

    /// <summary>Ends a gate that is passed with a gesture.</summary>
    public void DoAction(bool passParentalGate)
    {
        if (!passParentalGate)
        {
            RejectParentalGate();
            return;
        }
        // Unlike a refused gate, a gate that is passed with a gesture makes no click.
        Finish(() =>
        {
            LeaveView();
            OnParentalGateSuccess(this);
        });
    }

    /// <summary>Reports the outcome and removes the gate, even when a listener fails. Later outcomes are ignored.</summary>
    protected void Finish(Action report)
    {
        if (IsDestroying) return;
        IsDestroying = true;
        Dimmer.Lift(SceneObject);
        SecondClickShield.Raise();
        try { report(); }
        finally { Destroy(SceneObject); }
    }

    protected void OnParentalGateSuccess(Component sender) => Tell(parentalGateSuccessEvent, sender, AMEvents.pgSuccess);
    protected void OnParentalGateReject(Component sender) => Tell(parentalGateRejectEvent, sender, AMEvents.pgReject);
    protected void OnParentalGateClose(Component sender) => Tell(parentalGateCloseEvent, sender, AMEvents.pgClose);

    /// <summary>Marks the gate as open at once, so that no second gate can open.</summary>
    protected override void OnWake() => AppState.instance.uiViewMode |= VornAppUIViewMode.ParentalGateView;

    protected override void OnUpdate()
    {
        if (backKey.Take()) CloseParentalGate();
    }

    protected override void OnDestroy() => LeaveView();

    /// <summary>From now on the gate counts as closed, so a listener can already open another gate.</summary>
    private void LeaveView()
    {
        // A second call would mark the other gate as closed.
        if (hasLeftView) return;
        hasLeftView = true;
        if (AppState.instance is { Alive: true } state) state.uiViewMode &= ~VornAppUIViewMode.ParentalGateView;
    }

    private static void Tell(Action<Component?>? listeners, Component sender, string busEvent)
    {
        listeners.Raise(sender);
        Messenger.Dispatch(busEvent);
    }
}

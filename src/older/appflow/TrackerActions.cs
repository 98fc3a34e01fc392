/*
 * Lets state machines report to analytics. The two notify actions pass their values to the shared
 * ZX_AnalyticsController instance, while the first-launch action goes through the static
 * FirstLaunchReport. None of them hands a result back to the graph.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Analytics;

namespace Kelvo.ToolKit.AppFlow;

public sealed class ZX_NotifyAnalytics : InstantAction
{
    public ZX_AnalyticsController.ActionTypes action;

    protected override void Work() => ZX_AnalyticsController.instance.Notify(action);
}

public sealed class ZX_NotifyAnalyticsWithStringArgs : InstantAction
{
    public ZX_AnalyticsController.ActionTypes action;
    public Var<string> arg = "";

    /// <summary>
    /// The argument is read only when the action runs, so the graph must fill the variable before
    /// it enters this state.
    /// </summary>
    protected override void Work() => ZX_AnalyticsController.instance.Notify(action, arg.Value);
}

/// <summary>Does nothing.</summary>
public sealed class JW_SendSpecAnalytics : InstantAction
{
    public Var<string> eventName = "", paramName = "";

    protected override void Work() { }
}

/// <summary>Reports a fact about the first game. The action never finishes.</summary>
public sealed class Omnix_AnalyticsFirstLaunchEvent : MachineAction
{
    public FirstLaunchReport.Fact eventVariable;
    public Var<string> FirstLaunchMiniGame = "";

    public override void Enter() => FirstLaunchReport.Send(eventVariable, FirstLaunchMiniGame.Value);
}

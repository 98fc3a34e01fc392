using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>A switch in the settings for parents. While it is on, a hand shows the child what to do.</summary>
public sealed class HelpHandSwitch : SwitchButton
{
    protected override bool IsOn
    {
        get => HelpHandState.Get();
        set
        {
            HelpHandState.Set(value);
            ZX_AnalyticsController.IfRunning?.Notify(ZX_AnalyticsController.ActionTypes.HintsChanged);
        }
    }
}

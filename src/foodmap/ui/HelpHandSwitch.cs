using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>In the settings for parents: whether a hand shows what to do when the child waits.</summary>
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

using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Shell;

namespace Kelvo.ToolKit.FoodMap;

/// <summary>In the settings for parents: lets the hand show a child who waits what to do, or not.</summary>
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

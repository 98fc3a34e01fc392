using JollyDishes;
using Kelvo.ToolKit.Actions;
using static JollyDishes.QX_AnalyticsActions;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Counts a tap for the report on the visit to the start screen.</summary>
public sealed class QX_AnalyticStartSceneTap : InstantAction
{
    public StartScene.Tap tap;

    protected override void Work()
    {
        switch (tap)
        {
            case StartScene.Tap.TAP_INTERACTIVE: QX_Analytics.SetTapInteractive(); break;
            case StartScene.Tap.TAP_INFO: QX_Analytics.SetTapInfo(); break;
            case StartScene.Tap.TAP_EXIT: QX_Analytics.SetTapExit(); break;
        }
    }
}

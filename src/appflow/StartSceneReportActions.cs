/*
 * Collects facts about a visit to the start scene and sends them when it ends. Taps and the source
 * are stored as they happen; the exit action takes the time, adds the way out, reports and then
 * clears.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using static JollyDishes.QX_AnalyticsActions;

namespace Kelvo.ToolKit.AppFlow;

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

public sealed class QX_AnalyticsStartSceneSource : InstantAction
{
    public StartScene.Source source;

    protected override void Work() => QX_Analytics.SetSourceStartScene(source.ToString());
}

/// <summary>Reports the visit to the start scene and clears its facts.</summary>
public sealed class QX_AnalyticsStartSceneSourceExit : InstantAction
{
    public StartScene.SourceExit sourceExit;

    protected override void Work()
    {
        // The result is dropped, so the call counts only for its effect on the model, and it comes
        // before the report.
        QX_AnalyticsSceneTimeFactory.RetrunModel(QX_AnalyticsSceneTimeType.START_SCENE_TIME)!.GetTime();
        QX_Analytics.SetSourceExitStartScene(sourceExit.ToString());
        QX_Analytics.Report(QX_AnalyticsModelType.MAP_START_SCENE);
        // This must follow the report, or the facts would be cleared before they are sent.
        QX_Analytics.ResetValuesStartScene();
    }
}

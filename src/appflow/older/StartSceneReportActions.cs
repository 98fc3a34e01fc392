/*
 * Passes the start scene's source, as its enum name, to QX_Analytics, and the way it was left, as
 * the enum value, to StartScreenReport.
 */
using JollyDishes;
using Kelvo.ToolKit.Actions;
using static JollyDishes.QX_AnalyticsActions;

namespace Kelvo.ToolKit.AppFlow;

public sealed class QX_AnalyticsStartSceneSource : InstantAction
{
    public StartScene.Source source;

    protected override void Work() => QX_Analytics.SetSourceStartScene(source.ToString());
}

public sealed class QX_AnalyticsStartSceneSourceExit : InstantAction
{
    public StartScene.SourceExit sourceExit;

    protected override void Work() => StartScreenReport.Send(sourceExit);
}

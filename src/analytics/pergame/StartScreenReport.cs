using static JollyDishes.QX_AnalyticsActions;

namespace JollyDishes;

/// <summary>Reports a visit to the start screen at the end of the visit, and clears the facts about the visit.</summary>
public static class StartScreenReport
{
    public static void Send(StartScene.SourceExit exit)
    {
        QX_AnalyticsSceneTimeFactory.StoreTime(QX_AnalyticsSceneTimeType.START_SCENE_TIME);
        QX_Analytics.SetSourceExitStartScene(exit.ToString());
        QX_Analytics.Report(QX_AnalyticsModelType.MAP_START_SCENE);
        QX_Analytics.ResetValuesStartScene();
    }
}

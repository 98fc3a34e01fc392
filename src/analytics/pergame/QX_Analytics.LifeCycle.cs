using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using static JollyDishes.QX_AnalyticsConst;
using static JollyDishes.QX_AnalyticsModelType;

namespace JollyDishes;

// When the app is paused, the component stores the present events. If the app is killed during the pause, the next start sends them.
public sealed partial class QX_Analytics
{
    private static QX_Analytics? registered;

    public static void SaveToFile(QX_AnalyticsModelType type)
    {
        var model = QX_AnalyticsFactory.ReturnModel(type)!;
        model.SaveDictionaryToVariable();
        QX_SaveLoadFile.Save(model.ReturnName(), model);
    }

    public static void LoadValue(QX_AnalyticsModelType type, bool sendAnal)
    {
        var model = QX_AnalyticsFactory.ReturnModel(type)!;
        QX_SaveLoadFile.Load(model.ReturnName(), ref model);
        if (sendAnal) Send(model, rebuild: false);
    }

    public static void SaveBoolValues(string key, bool value)
    {
        LocalPrefs.SetValue(key, value);
        LocalPrefs.Save();
    }

    /// <summary>
    /// Sets the number of starts in this run to 0 for every game. The stored event with these numbers is replaced by an empty event.
    /// </summary>
    public static void ResetGameNumberSession()
    {
        ZeroCounters(game => game.GetFullName() + Session);
        var model = new QX_AnalyticsMapSessionModel();
        // Another thread writes the file a moment later, because this runs at the start of the game.
        new AutoSave(() => QX_SaveLoadFile.Save(model.ReturnName(), model)).Changed();
    }

    private static bool IsOnMap => TrackedApp.Current.IsMap(Scenes.Active?.Name);
    private static bool IsOnStartScreen => TrackedApp.Current.IsStartScreen(Scenes.Active?.Name);

    public static void ChangeScene(Scene? scene, LoadMode mode)
    {
        if (TrackedApp.Current.IsStartScreen(scene?.Name)) new SceneObject(TimerObject).AddComponent<QX_AnalyticsStartSceneTime>();
    }

    protected override void OnWake()
    {
        if (registered)
        {
            Destroy(SceneObject);
            return;
        }
        registered = this;
        Scenes.Keep(SceneObject);
    }

    protected override void OnStart()
    {
        ResetInGameTime();
        ResetMiniGameNumberSession();
        SetSourceStartScene("auto");
        ChangeScene(Scenes.Active, LoadMode.Single);
        Scenes.Loaded += ChangeScene;
        Resend(QuitInMiniGames, MINI_GAME, MAP_ALL_SESSION, JD3_EVENT);
        Resend(QuitInMap, MAP_ALL_SESSION);
        Resend(QuitInStart, MAP_ALL_SESSION, MAP_START_SCENE);
        // This reset empties a stored event, so it comes after the stored events have been sent.
        ResetGameNumberSession();
    }

    protected override void OnDestroy()
    {
        if (registered == this) Scenes.Loaded -= ChangeScene;
    }

    protected override void OnPause(bool paused)
    {
        if (!IsOnMap && !IsOnStartScreen) return;
        SaveBoolValues(IsOnMap ? QuitInMap : QuitInStart, paused);
        if (!paused) return;

        // Two events are stored in any case. The flag decides which of them the next start sends.
        SaveToFile(MAP_ALL_SESSION);
        SetSourceExitStartScene("tray");
        SaveToFile(MAP_START_SCENE);
    }

    protected override void OnQuit()
    {
        Report(MAP_ALL_SESSION);
        if (IsOnStartScreen) ReportStartScreen();

        // MAP_ALL_SESSION is reported above, so it is not sent again with the events of the mini-game.
        Resend(QuitInMiniGames, MINI_GAME, JD3_EVENT);

        // The events of the map and of the start screen have been sent above, so the next start must not send them again.
        SaveBoolValues(QuitInMap, false);
        SaveBoolValues(QuitInStart, false);
    }

    private static void ReportStartScreen()
    {
        SetSourceExitStartScene("exit");
        QX_AnalyticsSceneTimeFactory.StoreTime(QX_AnalyticsSceneTimeType.START_SCENE_TIME);
        Report(MAP_START_SCENE);
    }

    private static void Resend(string flag, params QX_AnalyticsModelType[] types)
    {
        var due = false;
        LocalPrefs.GetValue(flag, ref due);
        if (!due) return;
        foreach (var type in types) LoadValue(type, sendAnal: true);
        SaveBoolValues(flag, false);
    }
}

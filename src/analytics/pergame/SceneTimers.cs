using Kelvo.Engine;
using static JollyDishes.QX_AnalyticsModelType;

namespace JollyDishes;

public enum QX_AnalyticsSceneTimeType { MINI_GAME_SCENE_TIME = 0, START_SCENE_TIME = 1, MULT_SCENE_TIME = 2, MAP_SCENE_TIME = 3 }

/// <summary>
/// Measures the time spent in a scene, and stores the scene's events when the app is paused. Each pause ends a part of the time. As in
/// older builds, the result is the sum of the last two parts, and earlier parts do not count.
/// </summary>
public abstract class QX_AnalyticsSceneTimeModel : Script
{
    private static readonly Dictionary<Type, QX_AnalyticsSceneTimeModel> Registered = [];

    /// <summary>The start of the present part. It is null before the first part and during a pause.</summary>
    private DateTime? startTime;

    /// <summary>In seconds, without the pauses.</summary>
    private double presentPart, previousPart;

    static QX_AnalyticsSceneTimeModel() => Statics.OnReset(Registered.Clear);

    /// <summary>The name of the preference that is true while stored events have to be sent at the next start.</summary>
    protected abstract string Flag { get; }

    /// <summary>
    /// Stores the time in <see cref="QX_Analytics"/> when the app is paused or the child leaves the scene. A timer that never started
    /// measures 0.
    /// </summary>
    public void GetTime()
    {
        // A game goes on in the background and may end there. Its time then no longer grows, but the part before the pause still counts.
        var added = (Time.LocalNow - startTime)?.TotalSeconds ?? 0;
        if (startTime != null) presentPart = added;
        Tell(previousPart + presentPart, added);
    }

    public void LoadFromFactoryAndSave(QX_AnalyticsModelType type) => QX_Analytics.SaveToFile(type);

    /// <summary>Returns the registered timer of this class. When there is none, this timer is registered.</summary>
    public QX_AnalyticsSceneTimeModel GetInstance()
    {
        if (InCharge(GetType()) is { } timer) return timer;
        Registered[GetType()] = this;
        return this;
    }

    internal static QX_AnalyticsSceneTimeModel? InCharge(Type type) =>
        Registered.GetValueOrDefault(type) is { Alive: true } timer ? timer : null;

    /// <summary>Passes the time on. Added is the time since the latest pause, and 0 during a pause.</summary>
    protected abstract void Tell(double seconds, double added);

    protected abstract void SaveModels();

    protected override void OnWake()
    {
        if (GetInstance() != this) Destroy(SceneObject);
    }

    protected override void OnStart() => startTime = Time.LocalNow;

    protected override void OnPause(bool paused)
    {
        QX_Analytics.SaveBoolValues(Flag, paused);
        if (paused)
        {
            GetTime();
            SaveModels();
            startTime = null;
            return;
        }
        previousPart = presentPart;
        startTime = Time.LocalNow;
    }

    protected override void OnDestroy()
    {
        // A scene can be left during a pause. Its events are sent then, so the next start must not send the stored ones as well.
        var isPaused = startTime == null;
        if (isPaused && Registered.GetValueOrDefault(GetType()) == this) QX_Analytics.SaveBoolValues(Flag, false);
    }
}

public sealed class QX_AnalyticsMiniGameTime : QX_AnalyticsSceneTimeModel
{
    protected override string Flag => QX_AnalyticsConst.QuitInMiniGames;

    protected override void Tell(double seconds, double added)
    {
        QX_Analytics.SetMiniGameTime(seconds);
        // SetInGameTime adds to the stored time, which already includes the previous part.
        QX_Analytics.SetInGameTime(added);
    }

    protected override void SaveModels()
    {
        LoadFromFactoryAndSave(MINI_GAME);
        LoadFromFactoryAndSave(MAP_ALL_SESSION);

        // This event is sent only if the app is closed during the pause, so it reports that the child has left the game.
        QX_Analytics.SetMiniGameActionJD3("exit");
        QX_Analytics.SetMiniGameName(Scenes.Active?.Name);
        LoadFromFactoryAndSave(JD3_EVENT);
    }
}

public sealed class QX_AnalyticsStartSceneTime : QX_AnalyticsSceneTimeModel
{
    protected override string Flag => QX_AnalyticsConst.QuitInStart;

    protected override void Tell(double seconds, double added) => QX_Analytics.SetTimeInStartScene(seconds);

    protected override void SaveModels()
    {
        LoadFromFactoryAndSave(MAP_ALL_SESSION);
        LoadFromFactoryAndSave(MAP_START_SCENE);
    }
}

public static class QX_AnalyticsSceneTimeFactory
{
    /// <summary>Returns the scene's timer, or a new timer that measures 0.</summary>
    public static QX_AnalyticsSceneTimeModel? RetrunModel(QX_AnalyticsSceneTimeType type) => type switch
    {
        QX_AnalyticsSceneTimeType.MINI_GAME_SCENE_TIME => Timer<QX_AnalyticsMiniGameTime>(),
        QX_AnalyticsSceneTimeType.START_SCENE_TIME => Timer<QX_AnalyticsStartSceneTime>(),
        _ => null,
    };

    /// <summary>Stores the time of the scene's timer in <see cref="QX_Analytics"/>.</summary>
    public static void StoreTime(QX_AnalyticsSceneTimeType type) => RetrunModel(type)?.GetTime();

    private static QX_AnalyticsSceneTimeModel Timer<T>() where T : QX_AnalyticsSceneTimeModel, new() =>
        QX_AnalyticsSceneTimeModel.InCharge(typeof(T)) ?? new T();
}

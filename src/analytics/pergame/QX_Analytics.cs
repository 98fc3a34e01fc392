using Kelvo.Engine;
using Kelvo.ToolKit.Analytics;
using Kelvo.ToolKit.Core;
using static JollyDishes.QX_AnalyticsConst;

namespace JollyDishes;

/// <summary>
/// The analytics of single games. The games store facts through the setters, and models turn the facts into events. The events go only to
/// the local event log, and no analytics client gets them.
/// </summary>
public sealed partial class QX_Analytics : Script
{
    /// <summary>
    /// The names of two logs in <see cref="EventLog"/>. Despite its name, WarningLog gets all events. InformationLog gets remarks.
    /// </summary>
    public const string WarningLog = "per-game", InformationLog = "per-game-info";

    public static readonly IReadOnlyList<SceneNames> names =
    [
        new(MiniGameFullName.FactoryOfCookies, "FOC"), new(MiniGameFullName.WinterCannon, "WRC"), new(MiniGameFullName.GasStation, "GSS"),
        new(MiniGameFullName.SuperHero, "SRH"), new(MiniGameFullName.TongueFood, "TEF"), new(MiniGameFullName.JellyRope, "JYR"),
        new(MiniGameFullName.IslandCar, "IDC"),
    ];

    static QX_Analytics() => Statics.OnReset(() =>
    {
        Facts = new();
        registered = null;
    });

    public delegate void MyAction();

    public static PerGameFacts Facts { get; private set; } = new();

    /// <summary>Sends an event of the given type with the present facts.</summary>
    public static void Report(QX_AnalyticsModelType type) => Send(QX_AnalyticsFactory.ReturnModel(type)!, rebuild: true);

    public static void SendAnalytics(Dictionary<string, object?> eventData, string? firstName, string? lastName)
    {
        if (!string.IsNullOrEmpty(firstName) && !string.IsNullOrEmpty(lastName)) LogEvent(eventData, CreateKey(firstName, lastName));
    }

    public static string CreateKey(string topic, string action) => AnalyticsKey.Create(new AppAnalyticsKey(topic, action).SetStore());

    public static void LogEvent(Dictionary<string, object?> eventData, string key)
    {
        var lines = eventData.Select(entry => FormattableString.Invariant($"\n     * parameter = '{entry.Key}', value = '{entry.Value}'"));
        EventLog.Write(WarningLog, $"Event = '{key}', {eventData.Count} parameter(s): {string.Concat(lines)}");
    }

    public static string GetAppVersionAndLang() =>
        $"{Device.App.Version}_Lang:_{TrackedApp.Current.Language}_Country:_{TrackedApp.Current.Country}";

    /// <summary>Calls the action if the condition is true, and does nothing else.</summary>
    public static void Check(bool condition, MyAction action)
    {
        if (condition) action();
    }

    internal static void Inform(string text) => EventLog.Write(InformationLog, text);

    private static void Send(QX_AnalyticsBaseModel model, bool rebuild) =>
        SendAnalytics(model.ReturnDictionary(rebuild), model.RetrunFirstName(), model.RetrunLastName());

    private static int CountUp(string key)
    {
        var count = LocalPrefs.GetInt(key) + 1;
        LocalPrefs.SetInt(key, count);
        LocalPrefs.Save();
        return count;
    }

    /// <summary>
    /// This runs at the start of the game, which must not wait for the disk. All preferences are saved by themselves a moment later.
    /// </summary>
    private static void ZeroCounters(Func<SceneNames, string> keyOf)
    {
        foreach (var game in names) LocalPrefs.SetInt(keyOf(game), 0);
    }

    /// <summary>A game's scene name and its short code.</summary>
    public sealed class SceneNames(string fullName, string name)
    {
        public string GetFullName() => fullName;
        public string GetName() => name;
    }
}

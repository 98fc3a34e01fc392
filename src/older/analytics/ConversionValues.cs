using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Analytics;

/// <summary>
/// An event that tells an advertiser how far a new user has come. The event has a parameter "value", which is a whole number.
/// </summary>
public interface IConversionValueAnalyticsEvent : IAnalyticsEvent;

public abstract class ConversionEvent(string key, int value) : IConversionValueAnalyticsEvent
{
    public string Key => key;
    public IReadOnlyDictionary<string, object?> ToDictionary() => new Dictionary<string, object?> { ["value"] = value };

    private protected static string Name(string action, bool setStore = true) =>
        AnalyticsKey.Create(new VnkAnalyticsKey("app", action, setStore));

    private protected static T Known<T>(T value, string name) where T : struct, Enum =>
        Enum.IsDefined(value) ? value : throw new ArgumentOutOfRangeException(name, value, null);
}

public sealed class AnswerOnQuestion(AnswerOnQuestion.Question question) : ConversionEvent(Name(Action(question)), value: 3)
{
    public enum Question { Gender = 0, Age = 1, Topics = 2, LevelReadings = 3, ChildPreferences = 4 }

    /// <summary>Returns the action parts of the event names.</summary>
    public static string[] GetActionsForDeprecatedFiltersApi() => [.. Enum.GetValues<Question>().Select(Action)];

    private static string Action(Question question) => "pu_" + Known(question, nameof(question)).ToString().ToLowerInvariant();
}

// An event name can contain the app store from which the game comes. Among the contributors, only KelvoPlumkins has such names.
public sealed class GameStart(GameStart.Contributor contributor)
    : ConversionEvent(Name(Action(contributor), setStore: contributor == Contributor.KelvoPlumkins), value: 10)
{
    public enum Contributor { KelvoPlumkins = 0, DrawingBrimora = 1, KelvoVantory = 2 }

    public static string[] GetActionsForDeprecatedFiltersApi() => [.. Enum.GetValues<Contributor>().Select(Action)];

    private static string Action(Contributor contributor) => Known(contributor, nameof(contributor)) switch
    {
        Contributor.KelvoPlumkins => "gp_kp_gameStart",
        Contributor.DrawingBrimora => "gp_kbd_miniGameStart",
        _ => "gp_kv_miniGameStart",
    };
}

public sealed class GameFinish(GameFinish.Contributor contributor)
    : ConversionEvent(Name(Action(contributor), setStore: contributor == Contributor.KelvoPlumkins), value: 12)
{
    public enum Contributor { KelvoPlumkins = 0, DrawingBrimora = 1, KelvoVantory = 2 }

    public static string[] GetActionsForDeprecatedFiltersApi() => [.. Enum.GetValues<Contributor>().Select(Action)];

    private static string Action(Contributor contributor) =>
        // KelvoPlumkins and DrawingBrimora share an action. Their event names still differ, because only the KelvoPlumkins name has a
        // store.
        Known(contributor, nameof(contributor)) == Contributor.KelvoVantory ? "gp_kv_miniGameFinish" : "gp_kp_gameFinish";
}

public sealed class OpenGameCategory() : ConversionEvent(Name(Action), value: 7)
{
    private const string Action = "sc_openGameCategory";
    public static string GetActionsForDeprecatedFiltersApi() => Action;
}

public sealed class SubComingSoon() : ConversionEvent(Name(Action), value: 8)
{
    private const string Action = "sc_subComingSoon";
    public static string GetActionsForDeprecatedFiltersApi() => Action;
}

/// <summary>The first letter of the class name is Cyrillic. The logs of released builds contain the name in this spelling.</summary>
public sealed class СloseLogo() : ConversionEvent(Name(Action), value: 1)
{
    private const string Action = "sc_closeLogo";
    public static string GetActionsForDeprecatedFiltersApi() => Action;
}

/// <summary>
/// Accepts conversion events. An event that comes as a name with parameters is accepted when the name contains the action of a conversion
/// event.
/// </summary>
public sealed class ConversionEventFilter : IAnalyticsFilter
{
    private static readonly string[] Actions =
    [
        .. AnswerOnQuestion.GetActionsForDeprecatedFiltersApi(),
        .. GameFinish.GetActionsForDeprecatedFiltersApi(),
        .. GameStart.GetActionsForDeprecatedFiltersApi(),
        OpenGameCategory.GetActionsForDeprecatedFiltersApi(),
        SubComingSoon.GetActionsForDeprecatedFiltersApi(),
        СloseLogo.GetActionsForDeprecatedFiltersApi(),
    ];

    public bool Accepts(string eventName, IReadOnlyDictionary<string, object?>? parameters) =>
        parameters != null && !string.IsNullOrEmpty(eventName)
            && Actions.Any(action => eventName.Contains(action, StringComparison.Ordinal));

    public bool Accepts(IAnalyticsEvent trackedEvent) => trackedEvent is IConversionValueAnalyticsEvent;
}

/// <summary>
/// Only logs a warning for each event, because a desktop has no system call that reports conversion values to advertisers.
/// </summary>
public sealed class ConversionValueAnalyticsClient() : AnalyticsClient(logging: true)
{
    protected override ILog Log { get; } = LogFactory.CreateFor<ConversionValueAnalyticsClient>();

    public override void TrackEvent(IAnalyticsEvent trackedEvent) => TrackEvent(trackedEvent.GetType().Name, trackedEvent.ToDictionary());

    public override void TrackEvent(string eventName, IReadOnlyDictionary<string, object?> parameters)
    {
        if (parameters.GetValueOrDefault("value") is int) Log.Warning("Conversion Value not sent");
        else LogUncorrectEvent(eventName);
    }

    public void LogUncorrectEvent(string eventName) => Log.Error("Not correct event {0}, {1}", eventName, Environment.StackTrace);
}

public static class ConversionValueAnalyticsBootstrap
{
    public static void Configure() => AnalyticsServiceLocator.Register(new ConversionValueAnalyticsClient(), new ConversionEventFilter());
}

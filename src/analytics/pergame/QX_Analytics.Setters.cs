using static JollyDishes.QX_AnalyticsConst;

namespace JollyDishes;

// The facts of every game and of the start scene.
public sealed partial class QX_Analytics
{
    private static readonly int[] TimeBuckets = [0, 10, 20, 30, 50, 80, 100, 150, 200];

    public static void ResetInGameTime() => Facts.inGameTime = 0;

    /// <summary>
    /// In spite of its name, this method adds the seconds to the time so far. The Russian messages come from older builds.
    /// </summary>
    public static void SetInGameTime(double seconds)
    {
        Facts.inGameTime += (int)seconds;
        Inform("Время проведенное в мини-игре со старта и до выхода на старт или закрытия приложения: " + Facts.inGameTime);
    }

    /// <summary>Stores the range in which the time lies, such as "10&lt;&lt;20". A negative time changes nothing.</summary>
    public static void SetMiniGameTime(double seconds)
    {
        var bucket = Array.FindLastIndex(TimeBuckets, from => seconds >= from);
        if (bucket >= 0) Facts.miniGameTime = RangeOf(bucket);
        Inform("Время проведенное в мини-игре: " + Facts.miniGameTime);
    }

    private static string RangeOf(int bucket)
    {
        var isLast = bucket == TimeBuckets.Length - 1;
        return isLast ? $"{TimeBuckets[bucket]}<<" : $"{TimeBuckets[bucket]}<<{TimeBuckets[bucket + 1]}";
    }

    /// <summary>Stores the game's short code. For a game without a short code, the stored text is empty.</summary>
    public static void SetMiniGameName(string? fullName)
    {
        Facts.miniGameName = names.FirstOrDefault(game => game.GetFullName() == fullName)?.GetName() ?? "";
        if (Facts.miniGameName != "") Inform(Facts.miniGameName);
    }

    public static void SetEscapeStage(string stage)
    {
        // Every answer of the child reports "started". Only the first stage may be replaced by it.
        const string firstStage = "in_and_out";
        if (stage == "started" && Facts.escapeStage != firstStage) return;
        Facts.escapeStage = stage;
    }

    public static void SetAllCountMiniGame(string fullName) => Facts.allGameCount = CountUp(fullName + All);
    public static void SetGameNumberSession(string fullName) => Facts.gameNumberSession = CountUp(fullName + Session);
    public static void SetGameNumber() => Facts.gameNumber++;

    /// <summary>
    /// Stores how often the game was started or restarted, such as "12_3": 12 times in all, and 3 times since the app was started or the
    /// child last went back from a game.
    /// </summary>
    public static void SetMiniGameNumberAllGames() =>
        Facts.gameNumberMiniGames = $"{Facts.allGameCount}_{CountUp(Facts.miniGameName + Session + ForAll.MiniGames)}";

    public static void ResetMiniGameNumberSession() => ZeroCounters(game => game.GetName() + Session + ForAll.MiniGames);
    public static void SetEscapeSource(string text) => Facts.escapeSource = text;
    public static void SetEscapeButtonAllGames(string text) => Facts.escapeButtonMiniGames = text;
    public static void SetMiniGameActionJD3(string text) => Facts.miniGameActionJD3 = text;

    public static void SetSourceStartScene(string text) => Facts.source = text;
    public static void SetSourceExitStartScene(string text) => Facts.sourceExit = text;
    public static void SetTapInteractive() => Facts.tapInteractive++;
    public static void SetTapInfo() => Facts.tapInfo++;
    public static void SetTapExit() => Facts.tapExit++;
    public static void SetTimeInStartScene(double seconds) => Facts.timeStart = (int)seconds;

    public static void ResetValuesStartScene()
    {
        Facts.timeStart = 0;
        Facts.tapInteractive = 0;
        Facts.tapInfo = 0;
        Facts.tapExit = 0;
        Facts.sourceExit = "";
        Facts.source = "";
    }
}

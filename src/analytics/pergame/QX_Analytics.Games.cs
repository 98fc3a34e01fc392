/*
 * Stores what four games tell about their play in the shared Facts object and sends nothing
 * itself. A model reads these facts when its event is built, so a setter must run before the
 * report. Some counters come in pairs, and the models report only the text joined from a pair, so
 * a changed counter needs its text rebuilt. Values stay until a setter or a reset replaces them.
 */
namespace JollyDishes;

// The facts of the cookie factory (FOC), the gas station (GSS), the superhero (SRH) and the jelly rope (JYR).
public sealed partial class QX_Analytics
{
    /// <summary>The count stops here, so 11 means "more than ten".</summary>
    private const int MostPassings = 11;

    public static void SetEscapeSourceFOC(string text) => Facts.escapeSourceFOC = text;
    public static void SetPassingFOC() => Facts.passingFOC = Math.Min(Facts.passingFOC + 1, MostPassings);
    public static void ResetPassingFOC() => Facts.passingFOC = 0;

    public static void SetGasInGasStation(string text) => Facts.gasInGasStation = text;
    public static void SetEscapeSourceGSS(string text) => Facts.escapeSourceGSS = text;
    public static void SetFuelType(string fuel, int place) => Facts.fuelType = $"{fuel}_{place}";

    /// <summary>Stores the text without its first character, which is a separator.</summary>
    public static void SetFuelOptions(string text) => Facts.fuelOptions = text.Length > 0 ? text[1..] : "";

    /// <summary>
    /// Clears only the two fuel texts. The stage and the fuel in gasInGasStation keep their last
    /// values.
    /// </summary>
    public static void ResetValueGSS()
    {
        Facts.fuelType = "";
        Facts.fuelOptions = "";
    }

    public static void SetEscapeSourceSRH(string text) => Facts.escapeSourceSRH = text;
    public static void SetHintsSHR(bool hints) => Facts.hintsSRH = hints.ToString();
    public static void SetLetterSHR() => Facts.letterSRH++;
    /// <summary>
    /// Two flights and one hit give "2_1", and another flight makes it "3_1".
    /// </summary>
    public static void FlySRH() => Count(ref Facts.flySRH, SetCloakSHR);
    public static void HitSRH() => Count(ref Facts.hitSRH, SetCloakSHR);

    /// <summary>The event's parameter "cloak" holds the numbers of the hero's flights and hits, such as "3_1".</summary>
    public static void SetCloakSHR() => Facts.cloakSRH = $"{Facts.flySRH}_{Facts.hitSRH}";

    /// <summary>
    /// The counters must be zero before SetCloakSHR joins them to "0_0". The stage is not reset, so
    /// it stays until SetEscapeSourceSRH replaces it.
    /// </summary>
    public static void ResetParamSRH()
    {
        Facts.letterSRH = 0;
        Facts.hitSRH = 0;
        Facts.flySRH = 0;
        SetCloakSHR();
        SetHintsSHR(false);
    }

    public static void SetEscapeSourceJYR(string text) => Facts.escapeSourceJYR = text;
    public static void SetSkipJYR(bool skip) => Facts.skipJYR = skip.ToString();
    /// <summary>
    /// The number of uses comes first and the letters taken second, so three uses and one letter
    /// give "3_1".
    /// </summary>
    public static void SetUsedByAccelerometerJYR() => Count(ref Facts.accelerometerUsedJYR, SetAccelerometerJYR);
    public static void SetTakeLetterByAccelerometerJYR() => Count(ref Facts.accelerometerLetterJYR, SetAccelerometerJYR);
    public static void SetAccelerometerJYR() => Facts.accelerometerJYR = $"{Facts.accelerometerUsedJYR}_{Facts.accelerometerLetterJYR}";
    public static void SetUsedByTapJYR() => Count(ref Facts.tapUsedJYR, TapJYR);
    public static void SetTakeLetterByTapJYR() => Count(ref Facts.tapLetterJYR, TapJYR);
    public static void TapJYR() => Facts.tapJYR = $"{Facts.tapUsedJYR}_{Facts.tapLetterJYR}";
    public static void SetUsedBySwipeJYR() => Count(ref Facts.swipeUsedJYR, SwipeJYR);
    public static void SetTakeLetterBySwipeJYR() => Count(ref Facts.swipeLetterJYR, SwipeJYR);
    public static void SwipeJYR() => Facts.swipeJYR = $"{Facts.swipeUsedJYR}_{Facts.swipeLetterJYR}";

    /// <summary>
    /// Rebuilding the three texts after the zeroing gives "0_0" for each. Without it, they would
    /// still show the old counts, or null if nothing was counted yet.
    /// </summary>
    public static void ResetValueJYR()
    {
        Facts.accelerometerUsedJYR = 0;
        Facts.accelerometerLetterJYR = 0;
        Facts.tapUsedJYR = 0;
        Facts.tapLetterJYR = 0;
        Facts.swipeUsedJYR = 0;
        Facts.swipeLetterJYR = 0;
        SetSkipJYR(false);
        SetAccelerometerJYR();
        TapJYR();
        SwipeJYR();
    }

    /// <summary>
    /// The ref parameter makes the increment reach the field in Facts. It comes before updateText,
    /// or the text would lag one behind.
    /// </summary>
    private static void Count(ref int counter, Action updateText)
    {
        counter++;
        updateText();
    }
}

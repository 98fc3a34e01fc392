/*
 * Turns steps of a graph into calls to QX_Analytics, which takes the facts about the mini-games.
 * Facts without a value share AnalyticsCall, which is given the method to run; facts with a value
 * have a class of their own that reads its field when the action runs. None of these actions calls
 * Report.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using static JollyDishes.QX_AnalyticsActions;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Passes one fact without a value to the per-game analytics.</summary>
public abstract class AnalyticsCall(Action call) : InstantAction
{
    /// <summary>
    /// The derived class hands its method to the constructor, so a new fact without a value needs
    /// no Work of its own.
    /// </summary>
    protected override void Work() => call();
}

[AlsoNamed("RecordStage")]
public sealed class QX_AnalyticsEscapeStage : InstantAction
{
    public MiniGamesAction.EscapeStage escapeStage;

    /// <summary>
    /// Analytics receives the name of the enum member, so renaming a member changes the recorded
    /// text.
    /// </summary>
    protected override void Work() => QX_Analytics.SetEscapeStage(escapeStage.ToString());
}

// The cookie factory

[AlsoNamed("RecordFinishedCookie")]
public sealed class QX_AnalPassingFOC() : AnalyticsCall(QX_Analytics.SetPassingFOC);

[AlsoNamed("ClearCookieRecords")]
public sealed class QX_AnalResetValueFoc() : AnalyticsCall(QX_Analytics.ResetPassingFOC);

[AlsoNamed("RecordCookieStage")]
public sealed class QX_AnalEscapeStageFOC : InstantAction
{
    public MiniGame.FactoryOfCookie.EscapeStage action;

    // In spite of its name, SetEscapeSourceFOC stores the escape stage. The same is true for the methods of the three games below.
    protected override void Work() => QX_Analytics.SetEscapeSourceFOC(action.ToString());
}

// The gas station

[AlsoNamed("ClearFuelRecords")]
public sealed class QX_AnalResetValueGSS() : AnalyticsCall(QX_Analytics.ResetValueGSS);

/// <summary>The graph counts places from 0, analytics from 1.</summary>
[AlsoNamed("RecordPickedFuel")]
public sealed class QX_AnalFuelTypeGSS : InstantAction
{
    public Var<string> fuel = "";
    public Var<int> place = 0;

    /// <summary>
    /// Only the place is shifted. The fuel name goes through as written, without the lower-casing
    /// that QX_AnalyticsGasInGasStation applies.
    /// </summary>
    protected override void Work() => QX_Analytics.SetFuelType(fuel.Value, place.Value + 1);
}

[AlsoNamed("RecordOfferedFuels")]
public sealed class QX_AnalFuelOptionsGSS : InstantAction
{
    public Var<string> str = "";

    /// <summary>
    /// The text is passed on unsplit, so the graph has to put the offered fuels into one string.
    /// </summary>
    protected override void Work() => QX_Analytics.SetFuelOptions(str.Value);
}

[AlsoNamed("RecordGasStationStage")]
public sealed class QX_AnalEscapeStageGSS : InstantAction
{
    public MiniGame.GasStation.EscapeStage action;

    protected override void Work() => QX_Analytics.SetEscapeSourceGSS(action.ToString());
}

// The superhero

[AlsoNamed("RecordSuperheroHint")]
public sealed class QX_AnalHintsSRH : InstantAction
{
    public Var<bool> hints = false;

    /// <summary>
    /// False is passed on as well as true, so running the action with hints off is also a call to
    /// analytics.
    /// </summary>
    protected override void Work() => QX_Analytics.SetHintsSHR(hints.Value);
}

[AlsoNamed("RecordSuperheroStage")]
public sealed class QX_AnalEscapeStageSRH : InstantAction
{
    public MiniGame.SuperHero.EscapeStage action;

    protected override void Work() => QX_Analytics.SetEscapeSourceSRH(action.ToString());
}

// The jelly rope

[AlsoNamed("RecordLetterByTilt")]
public sealed class QX_AnalAccTakeLetterJYR() : AnalyticsCall(QX_Analytics.SetTakeLetterByAccelerometerJYR);

[AlsoNamed("RecordLetterBySwipe")]
public sealed class QX_AnalSwipeTakeLetterJYR() : AnalyticsCall(QX_Analytics.SetTakeLetterBySwipeJYR);

[AlsoNamed("RecordLetterByTap")]
public sealed class QX_AnalTapTakeLetterJYR() : AnalyticsCall(QX_Analytics.SetTakeLetterByTapJYR);

/// <summary>
/// Uses a different method from the letter-by-swipe action above, so the graph can record a swipe
/// that takes no letter.
/// </summary>
[AlsoNamed("RecordJellyRopeSwipe")]
public sealed class QX_AnalUsedSwipeJYR() : AnalyticsCall(QX_Analytics.SetUsedBySwipeJYR);

[AlsoNamed("RecordJellyRopeTap")]
public sealed class QX_AnalUsedTapJYR() : AnalyticsCall(QX_Analytics.SetUsedByTapJYR);

/// <summary>
/// Clears through the jelly rope's own method; the cookie factory and the gas station have separate
/// reset actions.
/// </summary>
[AlsoNamed("ClearJellyRopeRecords")]
public sealed class QX_AnalResetValueJYR() : AnalyticsCall(QX_Analytics.ResetValueJYR);

[AlsoNamed("RecordSkippedHelp")]
public sealed class QX_AnalSkipJYR : InstantAction
{
    public Var<bool> skip = false;

    protected override void Work() => QX_Analytics.SetSkipJYR(skip.Value);
}

[AlsoNamed("RecordJellyRopeStage")]
public sealed class QX_AnalEscapeStageJYR : InstantAction
{
    public MiniGame.JellyRope.EscapeStage action;

    protected override void Work() => QX_Analytics.SetEscapeSourceJYR(action.ToString());
}

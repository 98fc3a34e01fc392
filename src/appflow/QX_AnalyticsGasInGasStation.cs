/*
 * Stores the chosen fuel in lower case, so that "Diesel" and "diesel" count as one, and only then
 * sends the gas station report.
 */
using JollyDishes;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using static JollyDishes.QX_AnalyticsModelType;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Reports the chosen fuel.</summary>
[AlsoNamed("ReportFuel")]
public sealed class QX_AnalyticsGasInGasStation : InstantAction
{
    public Var<string> gasName = "";

    protected override void Work()
    {
        QX_Analytics.SetGasInGasStation(gasName.Value.ToLowerInvariant());
        QX_Analytics.Report(MINI_GAME_GAS_STATION);
    }
}

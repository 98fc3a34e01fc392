using JollyDishes;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Clears the shots and hints that the analytics counted in the previous game.</summary>
public sealed class ResetShotCounts : InstantAction
{
    protected override void Work() => QX_Analytics.ResetParamSRH();
}

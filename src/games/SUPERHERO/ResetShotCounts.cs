using JollyDishes;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Forgets the shots and hints that the analytics counted in the game before.</summary>
public sealed class ResetShotCounts : InstantAction
{
    protected override void Work() => QX_Analytics.ResetParamSRH();
}

/*
 * Copies one flag between a graph variable and CrossPromoHelper.Disable, in the direction that
 * Type selects.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.CrossPromo;

namespace Kelvo.ToolKit.AppFlow;

/// <summary>Reads or writes the switch that turns cross-promotion off.</summary>
public sealed class CrossPromoDisabler : InstantAction
{
    public Access Type;
    /// <summary>
    /// Output for get, input for set. Left at false, set clears the switch.
    /// </summary>
    public Var<bool> Disable = false;

    /// <summary>
    /// An unassigned Type is get, the zero value, so it only reads.
    /// </summary>
    public enum Access { get, set }

    protected override void Work()
    {
        switch (Type)
        {
            case Access.get: Disable.Value = CrossPromoHelper.Disable; break;
            case Access.set: CrossPromoHelper.Disable = Disable.Value; break;
            default: throw new ArgumentOutOfRangeException(nameof(Type));
        }
    }
}

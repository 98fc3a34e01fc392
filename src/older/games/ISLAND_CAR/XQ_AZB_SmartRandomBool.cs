using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Stores the value of a random flag, drawn by weight. If no weight is above 0, nothing is stored.</summary>
public sealed class XQ_AZB_SmartRandomBool : InstantAction
{
    public List<Var<bool>> bools = [new(), new()];
    public List<Var<float>> weights = [1f, 1f];
    public Var<bool> storeBool = new();

    protected override void Work()
    {
        var index = Draws.Weighted(weights, bools.Count);
        if (index >= 0) storeBool.Value = bools[index].Value;
    }
}

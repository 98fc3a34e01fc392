using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stands at the end of each round of a loop. If the next index is below <see cref="To"/>, the action raises the index and sends
/// <see cref="loop"/>. Otherwise it sends <see cref="exit"/>. Without an <see cref="Index"/> it counts by itself.
/// </summary>
[AlsoNamed("Repeat")]
public class WJ_FOR : BranchAction
{
    /// <summary>Only <see cref="JD4_WJ_FOR"/> uses this field.</summary>
    public Var<int> From = 0;
    public Var<int> To = 0, Index = 0;
    public Var<bool> ResetIndexOnExit = false;
    public string? loop, exit;

    /// <summary>Whether the previous visit began another round.</summary>
    protected bool Running { get; private set; }

    public override string? Check() => SendsNothing(loop, exit);

    protected override string? Choose()
    {
        Running = Index.Value + 1 < To.Value;
        if (Running) Index.Value++;
        else if (ResetIndexOnExit.Value || !Index.IsNamed) Index.Value = 0;
        return Running ? loop : exit;
    }
}

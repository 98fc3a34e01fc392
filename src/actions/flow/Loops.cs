using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stands at the end of each round of a loop. If the next index is below <see cref="To"/>, the action raises the index and sends
/// <see cref="loop"/>. Otherwise it sends <see cref="exit"/>.
/// </summary>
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
        else if (ResetIndexOnExit.Value) Index.Value = 0;
        return Running ? loop : exit;
    }
}

/// <summary>
/// Works like <see cref="WJ_FOR"/>, but each new loop counts on from <c>From</c>. With <c>From</c> 5 and <c>To</c> 8, the first visit
/// sets <c>Index</c> to 6, the second visit sets it to 7, and the third visit sends <c>exit</c>. The fourth visit begins a new loop.
/// </summary>
public sealed class JD4_WJ_FOR : WJ_FOR
{
    protected override string? Choose()
    {
        var beginsNewLoop = !Running;
        if (beginsNewLoop) Index.Value = From.Value;
        return base.Choose();
    }
}

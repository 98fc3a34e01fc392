using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stands at the end of a loop's rounds. It raises the index and sends <see cref="loop"/> for another round, or sends <see cref="exit"/>
/// when the index has reached the last one below <see cref="To"/>.
/// </summary>
public class WJ_FOR : BranchAction
{
    /// <summary>Only <see cref="JD4_WJ_FOR"/> reads it.</summary>
    public Var<int> From = 0;
    public Var<int> To = 0, Index = 0;
    public Var<bool> ResetIndexOnExit = false;
    public string? loop, exit;

    /// <summary>Whether the previous visit began another round.</summary>
    protected bool Running { get; private set; }

    public override string? Check() => SendsNothing(loop, exit);

    protected override string? Choose()
    {
        Running = Index.Value < To.Value - 1;
        if (Running) Index.Value++;
        else if (ResetIndexOnExit.Value) Index.Value = 0;
        return Running ? loop : exit;
    }
}

/// <summary>Works like <see cref="WJ_FOR"/>, but each run of the loop first sets the index to <c>From</c>.</summary>
public sealed class JD4_WJ_FOR : WJ_FOR
{
    protected override string? Choose()
    {
        if (!Running) Index.Value = From.Value;
        return base.Choose();
    }
}

namespace Kelvo.ToolKit.Actions;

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

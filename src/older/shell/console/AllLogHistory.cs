namespace Kelvo.ToolKit.Shell;

public sealed class AllLogHistory() : ViewLogHistoryCommand("")
{
    public override string Path => "Zibzab/Log History/All";
}

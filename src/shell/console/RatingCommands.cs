using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;

namespace Kelvo.ToolKit.Shell;

public sealed class ForceShowCommand : ConsoleCommand
{
    public override string Path => "Zibzab/Rate Us/Force Show";

    public override void Execute() => RateAppEngine.ForceShow();
}

public sealed class ShowSettingsCommand : ConsoleCommand
{
    public override string Path => "Zibzab/Rate Us/Show Settings";

    public override void Execute() => RateAppEngine.PrintSettings();
}

/*
 * Offers two console commands that differ only in menu path: both call ForceShow on the injected
 * rate prompt.
 */
using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.Parents;

namespace Kelvo.ToolKit.Shell;

public sealed class ForceShowCommand : ConsoleCommand
{
    public override string Path => "Zibzab/Rate Us/Force Show";

    /// <summary>
    /// Injection must fill this before Execute runs, which does not check for null.
    /// </summary>
    [Inject] private IRatePrompt prompt = null!;

    public override void Execute() => prompt.ForceShow();
}

/// <summary>In spite of its name, it shows the prompt too.</summary>
public sealed class ShowSettingsCommand : ConsoleCommand
{
    public override string Path => "Zibzab/Rate Us/Show Settings";

    [Inject] private IRatePrompt prompt = null!;

    public override void Execute() => prompt.ForceShow();
}

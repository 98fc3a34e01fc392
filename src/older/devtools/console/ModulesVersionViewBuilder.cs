/*
 * Collects two lists of versions in BeforeShow and keeps them as text until the next refresh. Draw
 * and Body only read these fields, so BeforeShow has to run first; until then, both lists are
 * empty.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Shows the versions of all packages in this build.</summary>
public sealed class ModulesVersionViewBuilder : SharedPage
{
    private static readonly ILog log = LogFactory.CreateFor<ModulesVersionViewBuilder>();

    private string dependencyPackages = "", enginePackages = "", fetched = "";

    public override string Title => "Modules";

    protected override string Body => $"Dependency packages:\n{dependencyPackages}\n\nEngine packages:\n{enginePackages}\n";

    public override void BeforeShow()
    {
        dependencyPackages = string.Join('\n', VersionCollector.DependencyVersions);
        enginePackages = string.Join('\n', VersionCollector.PackagesVersions);
        fetched = Stamp;
    }

    public override void Draw()
    {
        // Refresh runs BeforeShow again, which also renews the time in the headings. Log writes
        // the whole shared text, including the facts about the machine.
        Actions("Actions", ("Refresh", BeforeShow), ("Log", () => log.Debug(Text)));
        Category($"Engine modules {fetched}");
        DebugWindows.Label(enginePackages);
        Category($"Dependency modules {fetched}");
        DebugWindows.Label(dependencyPackages);
    }
}

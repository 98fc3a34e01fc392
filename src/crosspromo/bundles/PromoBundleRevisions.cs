namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Which revisions of bundles this build can show, and which of them may bring scripts.</summary>
public static class PromoBundleRevisions
{
    private const int ScenarioVersion = 1;

    // Bundles of revision 1 bring no scripts, and those of revision 2 bring scripts of version 1.
    private static readonly Dictionary<int, RevisionRelations> supportedBundleRevisions = new() { [1] = new(null), [2] = new([1]) };

    public static bool IsRevisionSupported(int revision) =>
        supportedBundleRevisions.GetValueOrDefault(revision) is { providesScenarioSupport: false } or { supportsCurrentScenario: true };

    public static bool DoesRevisionSupportScenario(int revision) =>
        supportedBundleRevisions.GetValueOrDefault(revision) is { supportsCurrentScenario: true };

    public sealed class RevisionRelations(int[]? supportedScenarioVersions)
    {
        public bool providesScenarioSupport => supportedScenarioVersions != null;
        public bool supportsCurrentScenario => supportedScenarioVersions?.Contains(ScenarioVersion) == true;
    }
}

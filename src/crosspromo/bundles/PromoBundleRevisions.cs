namespace Kelvo.ToolKit.CrossPromo;

/// <summary>Tells which revisions of bundles this build can show, and which of them may bring scenarios.</summary>
public static class PromoBundleRevisions
{
    private const int ScenarioVersion = 1;

    // Bundles of revision 1 bring no scenarios. Bundles of revision 2 bring scenarios of version 1.
    private static readonly Dictionary<int, RevisionRelations> supportedBundleRevisions = new() { [1] = new(null), [2] = new([1]) };

    public static bool IsRevisionSupported(int revision)
    {
        if (!supportedBundleRevisions.TryGetValue(revision, out var relations)) return false;
        return !relations.providesScenarioSupport || relations.supportsCurrentScenario;
    }

    public static bool DoesRevisionSupportScenario(int revision) =>
        supportedBundleRevisions.GetValueOrDefault(revision) is { supportsCurrentScenario: true };

    public sealed class RevisionRelations(int[]? supportedScenarioVersions)
    {
        public bool providesScenarioSupport => supportedScenarioVersions != null;
        public bool supportsCurrentScenario => supportedScenarioVersions?.Contains(ScenarioVersion) == true;
    }
}

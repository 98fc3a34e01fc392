namespace Kelvo.Engine;

/// <summary>
/// Gives its scene bindings of its own, ready before any object of the scene wakes. Installers are the components on this object, in their
/// order, then the data assets. A context that code adds later also injects the scripts that are awake already.
/// </summary>
public sealed class SceneContext : Component
{
    private bool installed;

    public List<DataAsset> Installers { get; set; } = [];

    /// <summary>Call it while the objects of a new scene still sleep.</summary>
    internal static void Install(SceneObject[] roots)
    {
        foreach (var root in roots)
            if (root.GetComponentInChildren<SceneContext>(includeInactive: true) is { } context) context.Install();
    }

    protected override void OnWake()
    {
        if (installed || SceneObject.Scene is not { } scene) return;
        Install();
        foreach (var root in scene.Roots) Context.InjectTree(root);
    }

    private void Install()
    {
        installed = true;
        var all = GetComponents<IInstaller>().Concat(Installers.OfType<IInstaller>());
        Context.InstallScene(SceneObject.Scene!, all);
    }
}

namespace Kelvo.Engine;

/// <summary>
/// Gives the scene its own bindings. The installers among the components of this object run first, and then the data assets in
/// <see cref="Installers"/>. In a scene from a file, the bindings are ready before any object wakes. When code adds a context later, the
/// scripts of the scene are injected again.
/// </summary>
public sealed class SceneContext : Component
{
    private bool installed;

    public List<DataAsset> Installers { get; set; } = [];

    /// <summary>Must be called before the objects of a new scene wake.</summary>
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

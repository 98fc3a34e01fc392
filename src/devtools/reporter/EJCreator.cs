using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>
/// Creates the issue reporter once in a run. It does so only in development builds, and only if the settings enable the reporter.
/// </summary>
public sealed class EJCreator : Script
{
    static EJCreator() => Statics.OnReset(() => IsInitialized = false);

    public static bool IsInitialized { get; private set; }

    public static void DisableReporter() => EJDataContainer.Load()?.isEnabled = false;

    protected override void OnStart()
    {
        if (IsInitialized)
        {
            Destroy(SceneObject);
            return;
        }
        if (!Game.DebugBuild) return;
        var dataContainer = EJDataContainer.Load();
        if (!dataContainer) EngineConsole.Error("dataContainer: Cant load or not found DataAsset from Resources");
        if (dataContainer is not { isEnabled: true, controllerTemplate: { } template }) return;
        Clone(template).GetComponent<EJController>()!.Init(dataContainer.settings);
        IsInitialized = true;
    }
}

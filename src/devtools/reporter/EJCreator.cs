using Kelvo.Engine;

namespace Kelvo.ToolKit.DevTools;

/// <summary>Makes the issue reporter once a run: in a development build whose settings switch it on.</summary>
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

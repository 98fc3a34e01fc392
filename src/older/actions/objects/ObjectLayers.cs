using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Puts listed objects, or their whole trees, on a layer.</summary>
public sealed class WJ_SetLayer : VariableRepeatAction
{
    public List<OwnerVar> sceneObject = [];
    public int layer;
    public Var<bool> isRecursive = false;

    protected override void Work()
    {
        foreach (var engineGo in sceneObject)
        {
            if (engineGo.Value is not { } target) EngineConsole.Warning("WJ_SetLayer has error engineGo is null");
            else target.SetLayer(layer, isRecursive.Value);
        }
    }
}

/// <summary>Sends an event to all machines when an object is on the layer with a given name.</summary>
public sealed class ZX_CompareObjectLayer : InstantAction
{
    public OwnerVar SceneObject = new();
    public Var<string> LayerName = new();
    public string? LayerMatchEvent;

    protected override void Work()
    {
        if (SceneObject.Value?.Layer == Layers.ByName(LayerName.Value)) StateMachine.Broadcast(LayerMatchEvent);
    }
}

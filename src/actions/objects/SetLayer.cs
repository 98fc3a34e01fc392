using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>Puts one object, or its whole tree, on a layer.</summary>
[AlsoNamed("SetLayer")]
public sealed class XJ_COSMOPORT_SetLayer : InstantAction
{
    public OwnerVar sceneObject = new();
    public int layer;
    public bool setLayerToChildren;

    protected override void Work() => sceneObject.Value?.SetLayer(layer, setLayerToChildren);
}

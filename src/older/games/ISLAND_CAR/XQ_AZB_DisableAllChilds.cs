/*
 * Deactivates the objects that Transform.Children lists for the chosen object, and does nothing if
 * there is no object.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

public sealed class XQ_AZB_DisableAllChilds : InstantAction
{
    public OwnerVar sceneObject = new();

    protected override void Work()
    {
        foreach (var child in sceneObject.Value?.Transform.Children ?? []) child.SceneObject.SetActive(false);
    }
}

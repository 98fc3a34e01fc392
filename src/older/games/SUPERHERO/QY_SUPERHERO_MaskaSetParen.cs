using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Goes down from <see cref="parentMask"/> to its first child, to the first child of that, and to the last child of that. The object there
/// becomes the parent of <see cref="needParentMask"/>.
/// </summary>
public sealed class QY_SUPERHERO_MaskaSetParen : InstantAction
{
    public Var<SceneObject?> parentMask = new(), needParentMask = new();

    protected override void Work()
    {
        if (parentMask.Value.Descend(0, 0, -1) is { } last) needParentMask.Value?.Transform.SetParent(last);
    }
}

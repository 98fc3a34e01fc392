using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>
/// Stores the child of an index, once or every frame. An index past the last child begins again at the first.
/// </summary>
public sealed class GetChildNumEvFrame : RepeatableAction
{
    public OwnerVar sceneObject = new();
    public Var<int> childIndex = 0;
    public Var<SceneObject?> store = new();

    protected override void Work() => store.Value = Children.Wrapped(sceneObject.Value, childIndex.Value);
}

/// <summary>Branches on the number of children, compared with <see cref="integer2"/>.</summary>
public sealed class ZJ_CompareChildCountInt : ChildCountBranch
{
    public Var<int> integer2 = 0;

    protected override int Wanted => integer2.Value;
}

/// <summary>
/// Stores the local x of the rightmost child plus a gap of 250. If the variable already holds a greater x, the gap is added to that x.
/// </summary>
public sealed class ZJ_GetMoostRightChildPosX : InstantAction
{
    private const float Gap = 250;

    public OwnerVar sceneObject = new();
    public Var<float> mooustRightX = new();

    protected override void Work()
    {
        var places = Children.Of(sceneObject.Value).Select(child => child.Transform.LocalPosition.x);
        mooustRightX.Value = places.Append(mooustRightX.Value).Max() + Gap;
    }
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Reads children by index. A null parent is treated like a parent without children.</summary>
internal static class Children
{
    public static int Count(SceneObject? parent) => parent?.Transform.ChildCount ?? 0;

    public static SceneObject? At(SceneObject? parent, int index) =>
        index >= 0 && index < Count(parent) ? parent!.Transform.GetChild(index).SceneObject : null;

    /// <summary>An index past the last child begins again at the first.</summary>
    public static SceneObject? Wrapped(SceneObject? parent, int index) => Count(parent) == 0 ? null : At(parent, index % Count(parent));

    /// <summary>Gives a copy of the list, so that the children may be moved during the walk.</summary>
    public static SceneObject[] Of(SceneObject? parent) => [.. parent?.Transform.Children.Select(child => child.SceneObject) ?? []];
}

/// <summary>
/// Stores the child of an index, and sends an event when there are no children. An index past the last child begins again at the first.
/// </summary>
[AlsoNamed("GetChild")]
public sealed class WJ_GetChildNum : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<int> childIndex = 0;
    public string? NoChildren;
    public Var<SceneObject?> store = new();

    /// <summary>Has no effect.</summary>
    public Var<bool> WaitAnyFrames = false;

    protected override void Work()
    {
        if (sceneObject.Value is not { } parent)
        {
            Log.Info("getchildnum exception : there is no object");
            return;
        }
        var count = Children.Count(parent);
        if (count == 0)
        {
            store.Value = null;
            Send(NoChildren);
            return;
        }
        var index = childIndex.Value % count;
        if (index < 0) Log.Info($"getchildnum exception : the index {childIndex} is negative");
        else store.Value = Children.At(parent, index);
    }
}

/// <summary>
/// Walks down the tree, one level for each child index, and stores the object at the end of the walk. If the tree ends too early, the
/// action stores null. If the first object has no children, the variable keeps its value.
/// </summary>
[AlsoNamed("GetDescendant", "JD1_GetChildNumNum", "JD2_GetChildNumNum", "JD3_GetChildNumNum")]
public sealed class WJ_GetChildNumNum : InstantAction
{
    public OwnerVar sceneObject = new();
    public List<Var<int>> childIndexes = [];
    public Var<SceneObject?> store = new();

    protected override void Work()
    {
        var reached = sceneObject.Value;
        if (Children.Count(reached) == 0) return;
        foreach (var index in childIndexes) reached = Children.Wrapped(reached, index.Value);
        store.Value = reached;
    }
}

/// <summary>Stores the last child and its index. Without children the index is -1 and <see cref="store"/> keeps its value.</summary>
[AlsoNamed("GetLastChild", "ZJ_GetLastChild")]
public sealed class WJ_GetLastChild : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<int> lastChildIndex = 0;
    public Var<SceneObject?> store = new();

    protected override void Work()
    {
        var last = Children.Count(sceneObject.Value) - 1;
        lastChildIndex.Value = last;
        if (last >= 0) store.Value = Children.At(sceneObject.Value, last);
    }
}

/// <summary>Stores the number of children.</summary>
[AlsoNamed("CountChildren")]
public sealed class QV_GetChildCount : VariableRepeatAction
{
    public OwnerVar sceneObject = new();
    public Var<int> storeResult = new();

    protected override void Work() => storeResult.Value = Children.Count(sceneObject.Value);
}

/// <summary>Sends an event by how the number of children compares with a number.</summary>
public abstract class ChildCountBranch : RepeatableAction
{
    public OwnerVar sceneObject = new();
    public string? equal, lessThan, greaterThan;

    protected abstract int Wanted { get; }

    public override string? Check() => SendsNothing(equal, lessThan, greaterThan);

    protected override void Work()
    {
        var order = Children.Count(sceneObject.Value).CompareTo(Wanted);
        Send(order switch { 0 => equal, < 0 => lessThan, _ => greaterThan });
    }
}

/// <summary>Branches on the number of children, compared with <see cref="childCount"/>.</summary>
[AlsoNamed("CompareChildCount")]
public sealed class ZJ_CompareChildCount : ChildCountBranch
{
    public Var<int> childCount = 0;

    protected override int Wanted => childCount.Value;
}

using Kelvo.Engine;

namespace Kelvo.ToolKit.Actions;

/// <summary>Stores an object's place among its siblings.</summary>
public sealed class GetSiblingIndex : InstantAction
{
    public OwnerVar owner = new();
    public Var<int> index = new();

    protected override void Work()
    {
        if (owner.Value is { } target) index.Value = target.Transform.SiblingIndex;
    }
}

/// <summary>
/// Works like <see cref="GetSiblingIndex"/>, with other field names. In spite of its name, the action does not count children.
/// </summary>
public sealed class QY_Get_num_child : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<int> result = new();

    protected override void Work()
    {
        if (sceneObject.Value is { } target) result.Value = target.Transform.SiblingIndex;
    }
}

/// <summary>Reads or sets an object's place among its siblings.</summary>
public sealed class QV_SiblingIndex : InstantAction
{
    public OwnerVar owner = new();
    public GetSetMode mode;
    public Var<int> SiblingIndex = new();

    protected override void Work()
    {
        if (owner.Value?.Transform is not { } target) return;
        if (mode == GetSetMode.Set) target.SiblingIndex = SiblingIndex.Value;
        else SiblingIndex.Value = target.SiblingIndex;
    }
}

public enum GetSetMode { Get, Set }

/// <summary>Moves an object by some places among its siblings, or to a random place.</summary>
public sealed class XJ_SetSublink : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<int> delta = 0;
    public Var<bool> randomIndex = false;

    protected override void Work()
    {
        if (sceneObject.Value?.Transform is not { } target) return;
        if (!randomIndex.Value) target.SiblingIndex += delta.Value;
        else if (target.Parent is { } parent) target.SiblingIndex = Rng.Range(0, parent.ChildCount);
    }
}

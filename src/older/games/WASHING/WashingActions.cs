using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Tags the grandchildren of an object: those below its child "RED" get the tag "RED".</summary>
public sealed class JW_WSH_SetColorTag : InstantAction
{
    public OwnerVar obj = new();

    protected override void Work()
    {
        foreach (var group in obj.Value?.Transform.Children ?? [])
            foreach (var part in group.Children) part.SceneObject.Tag = group.Name;
    }
}

/// <summary>Branches on the drawn width of an object, or of its first child when it draws nothing itself.</summary>
public sealed class JW_WSH_sizeChecker : InstantAction
{
    public OwnerVar owner = new();
    public Var<float> maxSize = 0f;
    public string? lessSize, greaterSize;

    protected override void Work()
    {
        var drawn = owner.Get<Renderer>() ?? owner.Value.Descend(0)?.GetComponent<Renderer>();
        if (drawn) Send(maxSize.Value > drawn.Bounds.Size.x ? lessSize : greaterSize);
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Finds the slot in which a character wears an item. The item is the first child of the first child of underFG. If no slot fits, the
/// action does not finish.
/// </summary>
public sealed class JW_CRE_getDresControl : MachineAction
{
    public OwnerVar owner = new();
    public Var<SceneObject?> dressParent = new(), underFG = new();
    public string? noChild;

    public override void Enter()
    {
        // The slots are the children of the costume, and the costume is the last child of the owner's first child.
        if (owner.Value.Descend(0, -1) is not { ChildCount: > 0 } slots) return;
        if (underFG.Value.Descend(0, 0)?.Name is not { } item)
        {
            Send(noChild);
            return;
        }
        // The name of a pair of boots contains "boot", and the pair is worn in the last slot. The name of any other item contains the first
        // three letters of its slot's name.
        var found = item.Contains("boot")
            ? slots.Children.Last()
            : slots.Children.LastOrDefault(slot => item.Contains(Prefix(slot.Name)));
        if (!found) return;
        dressParent.Value = found.SceneObject;
        Finish();
    }

    private static string Prefix(string name) => name[..Math.Min(3, name.Length)];
}

/// <summary>
/// Moves items into dresParent. The items are below the owner's children from startIndex to endIndex. The child "OBUV" has the shoes, which
/// are one level deeper, below its first child. The children after "OBUV" keep their items.
/// </summary>
public sealed class JW_CRE_dressChooser : InstantAction
{
    public OwnerVar owner = new();
    public Var<SceneObject?> dresParent = new();
    public Var<int> startIndex = 0, endIndex = int.MaxValue;

    /// <summary>Has no effect.</summary>
    public ArrayVar listTrans = new();

    protected override void Work()
    {
        var wardrobe = dresParent.Value?.Transform;
        for (var n = startIndex.Value; n <= endIndex.Value; n++)
        {
            if (owner.Value.Descend(n) is not { } group) return;
            var hasShoes = group is { Name: "OBUV", ChildCount: > 0 };
            var holder = hasShoes ? group.GetChild(0) : group;
            // Children returns a copy of the list, so the loop can move the items away.
            foreach (var item in holder.Children) item.SetParent(wardrobe);
            if (hasShoes) return;
        }
    }
}

/// <summary>
/// Stores the height and the depth for an item, which is the first child of the owner. The height depends on the kind of the item. If there
/// is no item, the action finishes.
/// </summary>
public sealed class JW_CRE_setCustomYPos : MachineAction
{
    /// <summary>The depth of an item if its parent has the depth 0.</summary>
    private const float UsualDepth = 20;

    public OwnerVar owner = new();
    public Var<float> Y = 0f;
    public Var<int> NormalAdd = 0, SHLAdd = 0, BOOTSAdd = 0;

    /// <summary>The depth of the parent is multiplied by this number. The result is subtracted from <see cref="UsualDepth"/>.</summary>
    public Var<float> DistanceBetweenDressAndPar = 0f;
    public Var<SceneObject?> parent = new();
    public Var<float> storeResultY = new(), storeResultZ = new();
    public Var<bool> EveryFrame = false;

    public override void Enter() => Update();

    public override void Update()
    {
        var item = owner.Value.Descend(0)?.Name;
        if (item == null)
        {
            Finish();
            return;
        }
        storeResultZ.Value = UsualDepth - (parent.Value?.Transform.Position.z ?? 0) * DistanceBetweenDressAndPar.Value;
        storeResultY.Value = Y.Value + Added(item).Value;
        if (!EveryFrame.Value) Finish();
    }

    private Var<int> Added(string item)
    {
        if (item.Contains("boots")) return BOOTSAdd;
        return item.Contains("SHL") ? SHLAdd : NormalAdd;
    }
}

/// <summary>Moves the centre of a 3D box collider. A coordinate that is not given does not change.</summary>
public sealed class JW_CRE_setBoxCollider : InstantAction
{
    public OwnerVar obj = new();
    public Var<float> setXPos = new(), setYPos = new(), setZPos = new();

    protected override void Work()
    {
        if (obj.Get<BoxCollider>() is { } box)
            box.Center = new(setXPos.Or(box.Center.x), setYPos.Or(box.Center.y), setZPos.Or(box.Center.z));
    }
}

/// <summary>Runs a graph on the first child of each grandchild of an object.</summary>
public sealed class JW_CRE_TemplateSetter : InstantAction
{
    public OwnerVar owner = new();
    public Graph? template;

    protected override void Work()
    {
        var places = owner.Value?.Transform.Children.SelectMany(shelf => shelf.Children) ?? [];
        foreach (var place in places) place.Descend(0)?.SceneObject.GetOrAddComponent<StateMachine>().Graph = template;
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Works on a stack of pieces. The pieces are the children of the stack, and the bowl is its parent. Nothing happens if the stack is empty.
/// </summary>
public abstract class BowlStackAction : InstantAction
{
    public OwnerVar owner = new();

    protected sealed override void Work()
    {
        if (owner.Value?.Transform is not { ChildCount: > 0 } stack) return;
        if (stack.GetChild(0).GetComponent<PolygonCollider2D>() is not { } first) return;
        first.Transform.SettleSize();
        Arrange(stack, first);
    }

    protected abstract void Arrange(Transform stack, PolygonCollider2D first);
}

/// <summary>Lines up the pieces of a stack.</summary>
[AlsoNamed("LineUpStack")]
public sealed class JW_VES_setPos : BowlStackAction
{
    public float positionY = 110;

    protected override void Arrange(Transform stack, PolygonCollider2D first)
    {
        var sizeCol = first.Bounds.Size.x;
        for (var i = 0; i < stack.ChildCount; i++)
            stack.GetChild(i).LocalPosition = ScalesRules.Place(i, stack.ChildCount, sizeCol, positionY);
    }
}

/// <summary>Sizes a stack's box collider, and lifts the stack from the middle of its bowl up to the rim.</summary>
[AlsoNamed("LiftStackToRim")]
public sealed class JW_VES_addCol : BowlStackAction
{
    private const float BoxWidth = 400;

    protected override void Arrange(Transform stack, PolygonCollider2D first)
    {
        if (stack.Parent?.GetComponent<MeshRenderer>() is not { } bowl || stack.GetComponent<BoxCollider2D>() is not { } box) return;
        // The bounds already contain the scale, so it counts twice, for old scenes.
        var rim = bowl.Bounds.Size.y / 2 * bowl.Transform.WorldScale.y;
        var bottom = first.Transform.Position.y - stack.Position.y - first.Bounds.Size.y / 2;
        // The height of the box is a rough guess from the first piece. For more than two pieces, the box is higher.
        var heightFactor = stack.ChildCount > 2 ? 4 : 2.5f;
        box.Size = new(BoxWidth, MathF.Abs(bottom) * heightFactor);
        // A stack that is lifted again, with other pieces, starts from the middle of the bowl and not from the rim.
        var lifted = stack.Remembered<OwnPlace>();
        var middle = lifted.Before(stack.LocalPosition);
        stack.LocalPosition = middle;
        stack.Position += new Vector3(0, rim - bottom, 0);
        lifted.Replace(middle, stack.LocalPosition);
    }

    private sealed class OwnPlace : OwnVector;
}

/// <summary>Finds the point above the bowl from which a stack drops in.</summary>
[AlsoNamed("FindDropPoint")]
public sealed class JW_VES_setPosInChasha : BowlStackAction
{
    private const float BehindBowl = 1;

    public Var<Vector3> _vec = new();

    protected override void Arrange(Transform stack, PolygonCollider2D first)
    {
        if (stack.Parent?.GetComponent<Renderer>() is not { } bowl) return;
        // The scale counts twice here too. See JW_VES_addCol.
        var height = first.Transform.WorldScale.y * first.Bounds.Size.y;
        var y = stack.Position.y - first.Transform.Position.y + height + bowl.Bounds.Max.y;
        _vec.Value = new(bowl.Transform.Position.x, y, bowl.Transform.Position.z + BehindBowl);
    }
}

/// <summary>Lets a stack fall.</summary>
[AlsoNamed("DropStack")]
public sealed class JW_VES_AddPhis : InstantAction
{
    public OwnerVar owner = new();

    protected override void Work()
    {
        owner.Get<Body>()?.IsKinematic = false;
        owner.Get<ConstantForce>()?.Enabled = true;
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Games;

/// <summary>Moves the parent of the owner below rightParent if the owner has the right name, and otherwise below wrongParent.</summary>
public sealed class QZ_AMBAR_ChooseParentForHidePoint : InstantAction
{
    public Var<string> rightName = "";
    public Var<SceneObject?> rightParent = new(), wrongParent = new();

    protected override void Work()
    {
        if (rightParent.Value is not { } right || wrongParent.Value is not { } wrong || string.IsNullOrEmpty(rightName.Value)) return;
        var chosen = Owner.Name == rightName.Value ? right : wrong;
        Owner.Transform.Parent?.SetParent(chosen.Transform);
    }
}

/// <summary>The same action under a second name, which scenes may use.</summary>
public sealed class QZ_Pryatki_SetDeltaPosToMove : QZ_AMBAR_SetDeltaPosToMove;

/// <summary>Chooses a random point just outside the left, the bottom or the right edge of a rectangle around the origin.</summary>
public sealed class StartPosForPryatki : InstantAction
{
    /// <summary>The width and the height of the rectangle. Without values, the rectangle is the view.</summary>
    public Var<float> x = new(), y = new();

    /// <summary>The distance of the point from the rectangle: lx counts at the left and right edges, and ly at the bottom.</summary>
    public Var<float> lx = 0f, ly = 0f;

    /// <summary>The depth of the point.</summary>
    public Var<float> z = 0f;
    public Var<Vector3> StoreVector = new();
    public Var<bool> Bottom = new(), Right = new();

    protected override void Work() => (StoreVector.Value, Bottom.Value, Right.Value) = At(Rng.Value);

    /// <summary>Returns the point at a share of the way along the three edges, from 0 at the top left to 1 at the top right.</summary>
    public (Vector3 point, bool bottom, bool right) At(float share)
    {
        var view = 2 * (Camera.Main?.HalfView() ?? Vector2.Zero);
        var width = x.Or(view.x);
        var height = y.Or(view.y);
        // The share of the way that belongs to each of the two sides. A rectangle without a height has only the bottom.
        var side = height == 0 ? 0 : height / (width + 2 * height);
        var hasSides = side > 0;
        // Points on the right are spread a little further than points on the left.
        if (hasSides && share < side) return (new(-width / 2 - lx.Value, Level(share, spread: 0.5f), z.Value), bottom: false, right: false);
        if (hasSides && share >= 1 - side)
            return (new(width / 2 + lx.Value, Level(1 - share, spread: 0.6f), z.Value), bottom: false, right: true);
        // The points at the bottom use only four fifths of the width, so they stay away from the corners.
        var along = (share - side) / (1 - 2 * side);
        return (new((along - 0.5f) * width * 0.8f, -height / 2 - ly.Value, z.Value), bottom: true, right: along > 0.5f);

        // The height of a point at a side. The points stay away from both corners of the side, and further away from the upper corner.
        float Level(float fromTop, float spread) => (0.5f - fromTop / side) * height * spread - 0.1f * height;
    }
}

/// <summary>
/// Chooses the animation clip for a point at an edge. At the bottom there is a clip for the left and one for the right, and one of them is
/// chosen at random.
/// </summary>
public sealed class Pryatki_SetAnim : InstantAction
{
    /// <summary>The clips for the bottom right, the bottom left, the right side and the left side, in this order.</summary>
    public ArrayVar<string> anims = new();
    public Var<bool> boolBottom = false, boolRight = false;
    public Var<string> storeAnimName = new();

    /// <summary>The index of the chosen clip in <see cref="anims"/>.</summary>
    public int num;

    protected override void Work()
    {
        // At the bottom, a random side replaces the side on which the point lies.
        if (boolBottom.Value) boolRight.Value = Rng.Value > 0.5f;
        num = boolBottom.Value ? 0 : 2;
        if (!boolRight.Value) num++;
        if (num < anims.Length) storeAnimName.Value = anims.Items[num];
    }
}

/// <summary>Checks whether a point is far enough away from all children of two objects. The depth does not count.</summary>
public sealed class CheckPosForPikabooGO : InstantAction
{
    public Var<Vector3> posToTest = new();
    public Var<SceneObject?> Parent1 = new(), Parent2 = new();
    public Var<float> distance = 0f;
    public Var<bool> storeValue = new();

    /// <summary>The result of the last check. <see cref="storeValue"/> gets the same result.</summary>
    public bool good = true;

    protected override void Work()
    {
        good = !Children.Of(Parent1.Value).Concat(Children.Of(Parent2.Value)).Any(IsTooClose);
        storeValue.Value = good;
    }

    private bool IsTooClose(SceneObject child) => Vector2.Distance(posToTest.Value, child.Transform.Position) < distance.Value;
}

/// <summary>
/// Searches near an object for shadows that have the same name as a food. Each of these shadows is stored in turn and sends an event, so
/// the last one stays stored.
/// </summary>
public sealed class PickShadowEventScript : InstantAction
{
    public OwnerVar sceneObject = new();

    /// <summary>The children of this object are the shadows.</summary>
    public Var<SceneObject?> ParentShadow = new();

    /// <summary>The food whose name the shadow must have.</summary>
    public Var<SceneObject?> ParentGO = new();
    public Var<SceneObject?> store = new();

    /// <summary>Without a distance, shadows count wherever they are.</summary>
    public Var<float> Distance = float.PositiveInfinity;
    public string? CorrectShadowFounded, Not;

    protected override void Work()
    {
        foreach (var shadow in Children.Of(ParentShadow.Value).Where(Fits))
        {
            store.Value = shadow;
            Send(CorrectShadowFounded);
        }
        // Not is sent even if a shadow was found. Usually CorrectShadowFounded has then changed the state already, and Not has no effect.
        Send(Not);
    }

    private bool Fits(SceneObject shadow) => shadow.Name == ParentGO.Value?.Name && sceneObject.Value is { } thing
        && Vector2.Distance(shadow.Transform.Position, thing.Transform.Position) < Distance.Value;
}

/// <summary>Tells state machines which object hides this object.</summary>
public sealed class QZ_Pryatki_GetAppropriateHideObject : Script
{
    public SceneObject? appropriateHideObject;
}

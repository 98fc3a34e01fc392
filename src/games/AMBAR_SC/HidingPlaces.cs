using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>Moves its owner's parent below one of two objects, by whether the owner has the right name.</summary>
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

/// <summary>Stores a point moved towards a side: RS, LS, TS, BS, TR, TL, BR or BL. Any other code stores nothing.</summary>
public class QZ_AMBAR_SetDeltaPosToMove : InstantAction
{
    public Var<Vector3> finishPos = new();
    public Var<float> dX = 0f, dY = 0f;
    public Var<string> sideToLook = "";
    public Var<Vector3> storeNewFinishPos = new();

    protected override void Work()
    {
        if (WayTo(sideToLook.Value) is { } way) storeNewFinishPos.Value = finishPos.Value + Vector3.Scale(way, new(dX.Value, dY.Value));
    }

    private static Vector3? WayTo(string side) => side switch
    {
        "RS" => new(1, 0),
        "LS" => new(-1, 0),
        "TS" => new(0, 1),
        "BS" => new(0, -1),
        "TR" => new(1, 1),
        "TL" => new(-1, 1),
        "BR" => new(1, -1),
        "BL" => new(-1, -1),
        _ => null,
    };
}

public sealed class QZ_Pryatki_SetDeltaPosToMove : QZ_AMBAR_SetDeltaPosToMove;

/// <summary>Draws a point just outside the left, bottom or right edge of a rectangle around the origin.</summary>
public sealed class StartPosForPryatki : InstantAction
{
    /// <summary>The rectangle's size, how far outside its sides and its bottom the point lies, and the point's depth.</summary>
    public Var<float> x = 0f, y = 0f, lx = 0f, ly = 0f, z = 0f;
    public Var<Vector3> StoreVector = new();
    public Var<bool> Bottom = new(), Right = new();

    protected override void Work() => (StoreVector.Value, Bottom.Value, Right.Value) = At(Rng.Value);

    /// <summary>The point at a share of the way along the three edges.</summary>
    public (Vector3 point, bool bottom, bool right) At(float share)
    {
        var width = x.Value;
        var height = y.Value;
        // Without a height, every point lies at the bottom.
        var side = height == 0 ? 0 : height / (width + 2 * height);
        // The points on the right are spread a little further than those on the left. Old scenes are laid out for it, so it stays.
        if (share < side) return (new(-width / 2 - lx.Value, Level(share, spread: 0.5f), z.Value), bottom: false, right: false);
        if (share >= 1 - side && side > 0)
            return (new(width / 2 + lx.Value, Level(1 - share, spread: 0.6f), z.Value), bottom: false, right: true);
        var along = (share - side) / (1 - 2 * side);
        return (new((along - 0.5f) * width * 0.8f, -height / 2 - ly.Value, z.Value), bottom: true, right: along > 0.5f);

        // A point at a side keeps away from the corners, and further from the upper one.
        float Level(float fromTop, float spread) => (0.5f - fromTop / side) * height * spread - 0.1f * height;
    }
}

/// <summary>Picks the clip for an edge; at the bottom it draws the side anew.</summary>
public sealed class Pryatki_SetAnim : InstantAction
{
    /// <summary>Bottom right, bottom left, right side, left side.</summary>
    public ArrayVar<string> anims = new();
    public Var<bool> boolBottom = false, boolRight = false;
    public Var<string> storeAnimName = new();
    public int num;

    protected override void Work()
    {
        if (boolBottom.Value) boolRight.Value = Rng.Value > 0.5f;
        num = boolBottom.Value ? 0 : 2;
        if (!boolRight.Value) num++;
        if (num < anims.Length) storeAnimName.Value = anims.Items[num];
    }
}

/// <summary>Tells whether a point keeps its distance from all children of two objects, depth aside.</summary>
public sealed class CheckPosForPikabooGO : InstantAction
{
    public Var<Vector3> posToTest = new();
    public Var<SceneObject?> Parent1 = new(), Parent2 = new();
    public Var<float> distance = 0f;
    public Var<bool> storeValue = new();
    public bool good = true;

    protected override void Work()
    {
        good = !Children.Of(Parent1.Value).Concat(Children.Of(Parent2.Value)).Any(IsTooClose);
        storeValue.Value = good;
    }

    private bool IsTooClose(SceneObject child) => Vector2.Distance(posToTest.Value, child.Transform.Position) < distance.Value;
}

/// <summary>Looks near an object for a shadow that is named like a food.</summary>
public sealed class PickShadowEventScript : InstantAction
{
    public OwnerVar sceneObject = new();

    /// <summary>The parent of the shadows, the food that gives the name, and the shadow found.</summary>
    public Var<SceneObject?> ParentShadow = new(), ParentGO = new(), store = new();
    public Var<float> Distance = 0f;
    public string? CorrectShadowFounded, Not;

    protected override void Work()
    {
        foreach (var shadow in Children.Of(ParentShadow.Value).Where(Fits))
        {
            store.Value = shadow;
            Send(CorrectShadowFounded);
        }
        // It is sent in any case, but once a found shadow has led out of the state, nobody hears it.
        Send(Not);
    }

    private bool Fits(SceneObject shadow) => shadow.Name == ParentGO.Value?.Name && sceneObject.Value is { } thing
        && Vector2.Distance(shadow.Transform.Position, thing.Transform.Position) < Distance.Value;
}

/// <summary>Puts its object just behind the thing that hides it.</summary>
public sealed class QZ_AMBAR_GetAppropriateHideObject : Script
{
    public SceneObject? appropriateHideObject;
    public int zDistance = 5;

    protected override void OnWake()
    {
        if (appropriateHideObject)
            Transform.Position = Transform.Position with { z = appropriateHideObject.Transform.Position.z + zDistance };
    }
}

/// <summary>Tells graphs which thing hides its object.</summary>
public sealed class QZ_Pryatki_GetAppropriateHideObject : Script
{
    public SceneObject? appropriateHideObject;
}

using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.HintHand;

/// <summary>This file makes the copy that the hand drags instead of the thing.</summary>
public abstract partial class SceneHand
{
    /// <summary>The world scale that a hiding place has while the hand takes hold of the character in it.</summary>
    private const float HiderScale = 0.45f;

    private SceneObject? copy;
    private Vector3 copyScale;

    /// <summary>Where the copy stays before and after the hand drags it. Only used with <see cref="SceneRules.GripsPart"/>.</summary>
    private Vector3 copyPlace;
    private Quaternion firstTurn;

    /// <summary>Returns the action that removes all components from the copy that could make it move or react.</summary>
    protected abstract StripAction MakeStripper();

    private void MakeCopy(Transform hand, SceneObject thing)
    {
        var result = new Var<SceneObject?>(value: null);
        var create = Adopt(new WJ_CreateObject
        {
            sceneObject = thing,
            storeObject = result,
            getSourceObjectName = true,
            DontUseFinish = true,

            // Games find objects by their tags, and must not find the copy.
            tag = "Untagged",
        });
        create.Enter();
        copy = result.Value!;
        var copyTransform = copy.Transform;
        copyTransform.SetParent(hand);
        if (rules.GripsPart) copyTransform.LocalPosition = copyTransform.LocalPosition with { z = rules.CopyDepth };
        else if (!rules.CopyKeepsPlace) copyTransform.LocalPosition = new(0, 0, rules.CopyDepth);
        if (rules.HasBody && copy.GetComponent<Body>() is { } body) body.IsKinematic = true;
        MakeStripper().RecursiveDoDestroyComponent(copy);
        if (rules.DropsSecondChild && copyTransform.ChildCount > 1) EngineObject.Destroy(copyTransform.GetChild(1).SceneObject);

        copyScale = thing.Transform.WorldScale;
        copyPlace = copyTransform.Position;
        firstTurn = thing.Transform.Rotation;
        copy.SetGlobalScale(rules.CopyScale ?? copyScale);
        if (rules.GripsHider) GripHider(hand, copyTransform);
    }

    /// <summary>Lets the hand hold the character who hides, at the place where this character is seen.</summary>
    private void GripHider(Transform hand, Transform hidingPlace)
    {
        // A hiding place that was mirrored stays mirrored.
        var scaleX = hidingPlace.WorldScale.x < 0 ? -HiderScale : HiderScale;
        hidingPlace.SceneObject.SetGlobalScale(scaleX, HiderScale, 1);
        if (hidingPlace.FirstBelow() is not { } hider) return;
        var hiderPlace = hider.Position;
        PutIntoHand(hider);
        CarryCopyTo(hand, hiderPlace);
    }

    /// <summary>The hand holds the hiding place by its middle, so the hider moves to the middle.</summary>
    private static void PutIntoHand(Transform hider) => hider.LocalPosition = Vector3.Zero;

    /// <summary>Moves the hand and everything that it holds.</summary>
    private void CarryCopyTo(Transform hand, Vector3 place) => hand.Position = place with { z = GoalOf(hand).z };

    /// <summary>Before the drag, moves the hiding place to the usual depth of a copy, and stands the hider upright.</summary>
    private void SeatHider()
    {
        if (!copy || copy.Transform.FirstBelow() is not { } hider) return;
        copy.Transform.LocalPosition = new(0, 0, rules.CopyDepth);
        hider.LocalRotation = Quaternion.Identity;
    }

    /// <summary>Keeps the copy's size and angle on the screen while the hand grows and turns.</summary>
    private void PoseCopy(Transform hand)
    {
        if (!copy || OriginalGO.Value is not { } thing) return;
        copy.Transform.Rotation = CopyTurn(thing);
        copy.SetGlobalScale(CopySize(hand));
        if (rules.GripsPart && step != Step.Move) copy.Transform.Position = copyPlace;
    }

    /// <summary>The drag is over. With <see cref="SceneRules.GripsPart"/>, the copy stays where it is now.</summary>
    private void PutCopyDown()
    {
        if (copy) copyPlace = copy.Transform.Position;
    }

    private Quaternion CopyTurn(SceneObject thing) => (step == Step.FadeIn ? rules.AngleInFadeIn : rules.AngleInDrag) switch
    {
        CopyAngle.LikeThing => thing.Transform.Rotation,
        CopyAngle.LikeThingAtFirst => firstTurn,
        _ => Quaternion.Identity,
    };

    private Vector3 CopySize(Transform hand)
    {
        if (rules.CopyScale is { } always) return always;
        if (step != Step.FadeIn && rules.DragScale is { } dragged) return dragged;
        // The copy's z scale changes with the hand's z scale. While the hand fades out, this only holds in the first edition.
        var followsHand = step != Step.FadeOut || FirstEdition;
        return followsHand ? copyScale with { z = copyScale.z * hand.LocalScale.z } : copyScale;
    }
}

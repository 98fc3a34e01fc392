/*
 * Aims, tests or removes the looker components on characters. FaceLookerController takes one face
 * below its object and either compares the face's state and sends an event, or aims the face and
 * one looker for each of its features. The other two actions work alone: one destroys an object's
 * Looker, the other changes the target of a whole subtree but leaves the look modes as they are.
 */
using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using static Kelvo.ToolKit.App.LookerBase;

namespace Kelvo.ToolKit.Actions;

/// <summary>Tells a face and its eyes what to look at, or asks what it looks at.</summary>
public sealed class FaceLookerController : InstantAction
{
    public enum PerformAction { LookAt, CheckStatus }

    public enum StatusType { LookMode, TargetObject }

    public OwnerVar sceneObject = new();
    public PerformAction performAction;
    public LookModes lookMode, compareLookModeWith;
    public StatusType typeOfStatusToCheck;
    public Var<SceneObject?> targetObject = new(), compareTargetObjectWith = new();
    public string? sendIfTrue, sendIfFalse;
    public Var<float> residualTime = Lookers.UnchangedTime;

    protected override void Work()
    {
        // Inactive faces count too. Without a face, neither event is sent and no residual time
        // changes.
        if (sceneObject.Value?.GetComponentInChildren<FaceLooker>(includeInactive: true) is not { } face)
        {
            EngineConsole.Log("Attention! FaceLookerController don't find FaceLooker!");
            return;
        }
        if (performAction == PerformAction.CheckStatus) Send(HasStatus(face) ? sendIfTrue : sendIfFalse);
        else
        {
            Aim(face);
            // Only the first looker below each feature is aimed, and empty features are skipped.
            foreach (var feature in face.childTransforms)
                if (feature && Lookers.Below(feature.SceneObject) is [var eye, ..]) Aim(eye);
        }

        // A status check sets the residual times too.
        face.SetResidualTime(residualTime.Value);
        foreach (var looker in Lookers.Below(sceneObject.Value)) looker.SetResidualTime(residualTime.Value);
    }

    private bool HasStatus(FaceLooker face)
    {
        if (typeOfStatusToCheck == StatusType.LookMode) return compareLookModeWith == face.lookMode;
        // A face without a target gives null, so it matches an empty compareTargetObjectWith.
        var target = face.lookObject ? face.lookObject.SceneObject : null;
        return compareTargetObjectWith.Value == target;
    }

    private void Aim(LookerBase looker)
    {
        looker.lookMode = lookMode;
        // An empty targetObject keeps the old target, so the mode can be changed alone.
        if (targetObject.Value is { } target) looker.lookObject = target.Transform;
    }
}

public sealed class QY_DestroyLooker : InstantAction
{
    public OwnerVar sceneObject = new();

    protected override void Work()
    {
        if (sceneObject.Get<Looker>() is { } looker) EngineObject.Destroy(looker);
        else Log.Error("No such component: Looker");
    }
}

/// <summary>Lets all lookers below <see cref="Vedro"/> look at an object.</summary>
public sealed class LoockerControl : InstantAction
{
    public OwnerVar sceneObject = new();
    public Var<SceneObject?> Vedro = new();

    protected override void Work()
    {
        // Unlike Aim, an empty sceneObject clears the target here.
        foreach (var looker in Lookers.Below(Vedro.Value)) looker.lookObject = sceneObject.Value?.Transform;
    }
}

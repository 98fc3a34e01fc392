using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using static Kelvo.ToolKit.App.LookerBase;

namespace Kelvo.ToolKit.Actions;

internal static class Lookers
{
    /// <summary>
    /// The residual time is how many seconds a looker goes on looking at a target that it has lost. An action with this default value
    /// leaves the residual times of the lookers as they are. So no action can set a residual time of exactly 2 seconds.
    /// </summary>
    public const float UnchangedTime = 2;

    public static Looker[] Below(SceneObject? target) => target?.GetComponentsInChildren<Looker>(includeInactive: true) ?? [];

    public static void SetResidualTime(this LookerBase looker, float seconds)
    {
        if (seconds != UnchangedTime) looker.residualTime = seconds;
    }
}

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
        if (sceneObject.Value?.GetComponentInChildren<FaceLooker>(includeInactive: true) is not { } face)
        {
            EngineConsole.Log("Attention! FaceLookerController don't find FaceLooker!");
            return;
        }
        if (performAction == PerformAction.CheckStatus) Send(HasStatus(face) ? sendIfTrue : sendIfFalse);
        else
        {
            Aim(face);
            foreach (var feature in face.childTransforms)
                if (feature && Lookers.Below(feature.SceneObject) is [var eye, ..]) Aim(eye);
        }

        // A status check sets the residual times too. Old graphs may depend on that.
        face.SetResidualTime(residualTime.Value);
        foreach (var looker in Lookers.Below(sceneObject.Value)) looker.SetResidualTime(residualTime.Value);
    }

    private bool HasStatus(FaceLooker face)
    {
        if (typeOfStatusToCheck == StatusType.LookMode) return compareLookModeWith == face.lookMode;
        var target = face.lookObject ? face.lookObject.SceneObject : null;
        return compareTargetObjectWith.Value == target;
    }

    private void Aim(LookerBase looker)
    {
        looker.lookMode = lookMode;
        if (targetObject.Value is { } target) looker.lookObject = target.Transform;
    }
}

/// <summary>Switches all lookers below an object on or off and tells them where to look.</summary>
public sealed class QY_Looker_control : InstantAction
{
    public enum Look { On, Off }

    public OwnerVar parentSceneObject = new();
    public Look lookState;
    public LookModes lookModeFSM;
    public Var<SceneObject?> lookObjectFSM = new();
    public Var<Vector3> lookPositionFSM = new();
    public Var<float> residualTimeFSM = Lookers.UnchangedTime;

    /// <summary>The newest object in <see cref="lookObjectFSM"/>. It stays the target when that variable becomes empty.</summary>
    private SceneObject? newestObject;

    protected override void Work()
    {
        if (lookObjectFSM.Value is { } target) newestObject = target;
        foreach (var looker in Lookers.Below(parentSceneObject.Value))
        {
            looker.SetResidualTime(residualTimeFSM.Value);
            looker.Enabled = lookState == Look.On;
            looker.lookMode = lookModeFSM;
            if (lookModeFSM == LookModes.Mouse) continue;
            if (newestObject) looker.lookObject = newestObject.Transform;
            else looker.lookPosition = lookPositionFSM.Value;
        }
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
        foreach (var looker in Lookers.Below(Vedro.Value)) looker.lookObject = sceneObject.Value?.Transform;
    }
}

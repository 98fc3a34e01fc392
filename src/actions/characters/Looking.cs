using Kelvo.Engine;
using Kelvo.ToolKit.App;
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

/// <summary>Switches all lookers below an object on or off and tells them where to look.</summary>
[AlsoNamed("LookAt")]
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

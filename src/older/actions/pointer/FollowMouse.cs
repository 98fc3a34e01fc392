using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>The usual drag. The thing follows the finger and may grow. With <c>moveToStart</c> the released thing flies home.</summary>
public class WJ_FollowMouse : HomingDrag
{
    public Var<bool> StopY = false, ResetScale = true, useOtherStartPosition = false;
    public Var<Vector3> otherStartPositions = new();
    public Var<bool> useIntermediatePositions = false;
    public ArrayVar<Vector3> intermediatePositions = new();

    protected override bool KeepsY => StopY.Value;

    public override void Exit()
    {
        if (!Dragged) return;
        if (ResetScale.Value) Dragged.LocalScale = restScale;
        else Dragged.Remembered<OwnScale>().Replace(restScale, lastScale);
    }

    protected virtual QZ_MoveToBySpeed AddMover(SceneObject o) => o.AddComponent<QZ_MoveToBySpeed>();
    protected override Vector3 ScaleOf(Transform dragged) => dragged.LocalScale;
    protected override void Scale(Transform dragged, Vector3 scale) => dragged.LocalScale = scale;

    /// <summary>A thing that stays large after a drag must not grow further with each new one.</summary>
    protected override Vector3 RestScaleOf(Transform dragged) => dragged.Remembered<OwnScale>().Before(dragged.LocalScale);

    protected override Vector3 HomeOf(Transform dragged) =>
        useOtherStartPosition.Value && otherStartPositions.Bound ? otherStartPositions.Value : base.HomeOf(dragged);

    protected override SpeedMover FlyHome(Transform dragged)
    {
        dragged.LocalScale = restScale;
        var mover = AddMover(dragged.SceneObject);

        // With resetZ the thing flies at the depth z and gets the depth of its home back on arrival. When no z is given, the depth is 0.
        mover.destinationPosition = resetZ.Value ? home with { z = z.Value } : home;
        mover.resetZAtTheEnd = resetZ.Value;
        mover.zForReset = home.z;
        mover.useIntermediatePositions = useIntermediatePositions.Value;
        mover.intermediatePositions = [.. intermediatePositions.Items];
        return mover;
    }

    private sealed class OwnScale : OwnVector;
}

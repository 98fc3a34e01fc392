using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>The usual drag. The thing follows the finger and may grow. With <c>moveToStart</c> the released thing flies home.</summary>
public class WJ_FollowMouse : HomingDrag
{
    /// <summary>A tapping finger may slide this far, in units of the world.</summary>
    private const float TapReach = 60;

    /// <summary>A thing that slips from the finger is caught within this time, while it flies home.</summary>
    private const float CatchSeconds = 0.3f;

    public Var<bool> StopY = false, ResetScale = true, useOtherStartPosition = false;
    public Var<Vector3> otherStartPositions = new();
    public Var<bool> useIntermediatePositions = false;
    public ArrayVar<Vector3> intermediatePositions = new();

    /// <summary>If this event is given, it replaces <c>onMouseUp</c> when the child has only tapped the thing.</summary>
    public string? onTap;

    private Vector2 grabbedAt;

    /// <summary>A thing that was carried about and put back is not tapped, and neither is one on which a hand only rested.</summary>
    private bool IsTapped => !(Dragged && hold.IsCarried) && !Finger.IsBrokenOff;

    protected override string? ReleaseEvent => onTap != null && IsTapped ? onTap : onMouseUp;
    protected override bool KeepsY => StopY.Value;

    public override void Exit()
    {
        if (!Dragged) return;
        if (ResetScale.Value) Dragged.LocalScale = restScale;
        else Dragged.Remembered<OwnScale>().Replace(restScale, lastScale);
    }

    protected override void Grab(Transform dragged)
    {
        base.Grab(dragged);
        grabbedAt = Finger.Point;
        // Whoever catches a thing that has just slipped away goes on carrying it, even if it slips away again at once.
        var isCaught = Time.Now < hold.EndedAt + CatchSeconds;
        if (!isCaught) hold.IsCarried = false;
    }

    protected override void Hold(Transform dragged, Vector2 wanted)
    {
        if (Vector2.Distance(Finger.Point, grabbedAt) > TapReach) hold.IsCarried = true;
        base.Hold(dragged, wanted);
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

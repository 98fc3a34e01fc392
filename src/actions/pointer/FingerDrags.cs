using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Actions;

/// <summary>A drag in which the thing grows while it is held and may fly home when it is let go.</summary>
public abstract class HomingDrag : DragAction
{
    /// <summary>How much it grows, and in how many seconds.</summary>
    public Var<float> scaleMultiplier = 0f, ScaleTime = 0f;

    /// <summary>The depth while it is dragged; that of its home when none is given.</summary>
    public Var<float> z = new();
    public Var<bool> resetZ = false, StopX = false, moveToStart = false;

    /// <summary>The speed of the flight home, which goes on after the state is left and broadcasts its event on arrival.</summary>
    public Var<float> speed = 0f;
    public string? FinishMoveToStartEvent;

    protected Vector3 home, restScale;

    /// <summary>The scale that the thing was last given in the hand, or null if it has not grown yet.</summary>
    private Vector3? grownScale;
    private float growSeconds, heldSeconds;

    protected virtual bool MayShrink => false;
    protected virtual bool KeepsY => false;
    protected virtual bool Grows => true;

    protected abstract Vector3 ScaleOf(Transform dragged);
    protected abstract void Scale(Transform dragged, Vector3 scale);
    protected abstract SpeedMover FlyHome(Transform dragged);
    protected virtual Vector3 HomeOf(Transform dragged) => dragged.Position;

    protected override Vector3 Grab(Transform dragged)
    {
        if (ScaleTime.Value < 0) ScaleTime.Value = 0;
        if (!MayShrink && scaleMultiplier.Value < 1) scaleMultiplier.Value = 1;
        home = HomeOf(dragged);
        restScale = ScaleOf(dragged);
        grownScale = null;
        heldSeconds = 0;
        growSeconds = ScaleTime.Value;

        // What was still shrinking on its way home is at once as large as it was in the hand.
        if (CatchInFlight(dragged) is JD1_QZ_MoveToBySpeed) growSeconds = 0;
        return dragged.Position;
    }

    protected override void Press(Transform dragged)
    {
        // A scale that came from growing is not the thing's own. If it were kept as such, the thing would get larger with every tap.
        var hasGrown = ScaleOf(dragged) == grownScale;
        if (!hasGrown) restScale = ScaleOf(dragged);
        CatchInFlight(dragged);
    }

    protected override void Hold(Transform dragged, Vector2 wanted)
    {
        if (Grows) Grow(dragged);

        // When both axes are stopped, only x counts.
        if (StopX.Value) wanted.x = dragged.Position.x;
        else if (KeepsY) wanted.y = dragged.Position.y;
        dragged.Position = new(wanted.x, wanted.y, z.Bound ? z.Value : home.z);
    }

    protected override void Release(Transform dragged)
    {
        if (moveToStart.Value)
        {
            var mover = FlyHome(dragged);
            mover.speed = speed.Value;
            mover.finishEvent = FinishMoveToStartEvent;
        }
        else if (resetZ.Value) dragged.Position = dragged.Position with { z = home.z };
    }

    private void Grow(Transform dragged)
    {
        heldSeconds += Time.Delta;
        var size = restScale.x * Mathf.Lerp(1, scaleMultiplier.Value, Mathf.Progress(heldSeconds, growSeconds));
        // A thing that is mirrored sideways has a negative x, and its y must keep a sign of its own.
        Scale(dragged, new(size, MathF.CopySign(size, restScale.y), restScale.z));
        grownScale = ScaleOf(dragged);
    }

    /// <summary>A thing caught on its way home keeps the home of the first grab.</summary>
    private SpeedMover? CatchInFlight(Transform dragged)
    {
        if (!moveToStart.Value) return null;
        var mover = Array.Find(dragged.GetComponents<SpeedMover>(), IsFlyingHome);
        if (mover == null) return null;
        home = mover.Arrival;
        if (mover is JD1_QZ_MoveToBySpeed scaling) restScale = scaling.destiantionScale;
        EngineObject.Destroy(mover);
        return mover;
    }

    /// <summary>Drags send home by world points only; a mover in the parent's space is someone else's.</summary>
    private static bool IsFlyingHome(SpeedMover mover) => !mover.IsMarked && mover is not JD2_QV_MoveToBySpeed;
}

/// <summary>The usual drag: the thing follows the finger, may grow, and with <c>moveToStart</c> flies home when let go.</summary>
[AlsoNamed("Drag")]
public class WJ_FollowMouse : HomingDrag
{
    public Var<bool> StopY = false, ResetScale = true, useOtherStartPosition = false;
    public Var<Vector3> otherStartPositions = new();
    public Var<bool> useIntermediatePositions = false;
    public ArrayVar<Vector3> intermediatePositions = new();

    protected override bool KeepsY => StopY.Value;

    public override void Exit()
    {
        if (Dragged && ResetScale.Value) Dragged.LocalScale = restScale;
    }

    protected virtual QZ_MoveToBySpeed AddMover(SceneObject o) => o.AddComponent<QZ_MoveToBySpeed>();
    protected override Vector3 ScaleOf(Transform dragged) => dragged.LocalScale;
    protected override void Scale(Transform dragged, Vector3 scale) => dragged.LocalScale = scale;

    protected override Vector3 HomeOf(Transform dragged) =>
        useOtherStartPosition.Value && otherStartPositions.Bound ? otherStartPositions.Value : dragged.Position;

    protected override SpeedMover FlyHome(Transform dragged)
    {
        dragged.LocalScale = restScale;
        var mover = AddMover(dragged.SceneObject);
        // With resetZ it flies at the depth z, which is 0 when none is given, and gets the home depth back at the end.
        mover.destinationPosition = resetZ.Value ? home with { z = z.Value } : home;
        mover.resetZAtTheEnd = resetZ.Value;
        mover.zForReset = home.z;
        mover.useIntermediatePositions = useIntermediatePositions.Value;
        mover.intermediatePositions = [.. intermediatePositions.Items];
        return mover;
    }
}

public sealed class JD2_WJ_FollowMouse : WJ_FollowMouse
{
    protected override QZ_MoveToBySpeed AddMover(SceneObject o) => o.AddComponent<JD2_QZ_MoveToBySpeed>();
}

/// <summary>The usual drag for a state that may begin after the finger has left: <c>UseAlternativeMouseUp</c> releases then.</summary>
public sealed class JD3_WJ_FollowMouse : WJ_FollowMouse
{
    public Var<bool> UseAlternativeMouseUp = false;

    protected override bool ReleasesWithoutPress => UseAlternativeMouseUp.Value;
    protected override QZ_MoveToBySpeed AddMover(SceneObject o) => o.AddComponent<JD3_QZ_MoveToBySpeed>();
}

/// <summary>The usual drag, in which a multiplier below 1 shrinks the thing.</summary>
public sealed class XJ_MouseFollow_WJ : WJ_FollowMouse
{
    // The usual default is 0, and here that would shrink the thing to nothing.
    public XJ_MouseFollow_WJ() => scaleMultiplier = 1f;

    protected override bool MayShrink => true;
    protected override QZ_MoveToBySpeed AddMover(SceneObject o) => o.AddComponent<JD3_QZ_MoveToBySpeed>();
}

/// <summary>A drag in which the thing shrinks back gradually on its flight home; it works on the world scale.</summary>
public sealed class JD1_WJ_FollowMouse : HomingDrag
{
    /// <summary>It is on its way home, where it shrinks back by itself.</summary>
    private bool flying;

    protected override bool Grows => scaleMultiplier.Bound;

    public override void Exit()
    {
        if (Dragged && Grows && !flying) Scale(Dragged, restScale);
        flying = false;
    }

    protected override Vector3 ScaleOf(Transform dragged) => dragged.WorldScale;
    protected override void Scale(Transform dragged, Vector3 scale) => dragged.SceneObject.SetGlobalScale(scale);

    protected override void Press(Transform dragged)
    {
        base.Press(dragged);
        flying = false;
    }

    protected override SpeedMover FlyHome(Transform dragged)
    {
        var mover = dragged.SceneObject.AddComponent<JD1_QZ_MoveToBySpeed>();
        mover.destinationPosition = home;
        mover.destiantionScale = restScale;
        flying = true;
        return mover;
    }
}

/// <summary>The plain drag: the thing stays where it is dropped; <c>z</c> counts from its own depth.</summary>
public sealed class QZ_FollowMouse : DragAction
{
    /// <summary>The thing grows by this factor when it is pressed while the state lasts.</summary>
    public Var<float> scaleMultiplier = 0f;
    public Var<float> z = new();
    public Var<bool> resetZ = false;

    /// <summary>The grab is measured from this point in place of the thing's own.</summary>
    public Var<Vector3> calcDeltaAboutThisPos = new();

    private float depth, grownBy = 1;

    public override void Exit()
    {
        if (Dragged) Dragged.LocalScale /= grownBy;
        grownBy = 1;
    }

    protected override Vector3 Grab(Transform dragged)
    {
        depth = dragged.Position.z;
        if (scaleMultiplier.Value < 1) scaleMultiplier.Value = 1;
        return calcDeltaAboutThisPos.Bound ? calcDeltaAboutThisPos.Value : dragged.Position;
    }

    protected override void Press(Transform dragged)
    {
        var factor = MathF.Max(1, scaleMultiplier.Value);
        dragged.LocalScale *= factor / grownBy;
        grownBy = factor;
    }

    protected override void Hold(Transform dragged, Vector2 wanted) => dragged.Position = new(wanted.x, wanted.y, depth + z.Value);

    protected override void Release(Transform dragged)
    {
        if (resetZ.Value) dragged.Position = dragged.Position with { z = depth };
    }
}

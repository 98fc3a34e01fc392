using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Games;

namespace Kelvo.ToolKit.Actions;

public sealed class JD2_WJ_FollowMouse : WJ_FollowMouse
{
    protected override QZ_MoveToBySpeed AddMover(SceneObject o) => o.AddComponent<JD2_QZ_MoveToBySpeed>();
}

/// <summary>
/// The usual drag for a state that may begin after the finger has left the screen. With <see cref="UseAlternativeMouseUp"/> the thing is
/// then released at once.
/// </summary>
public sealed class JD3_WJ_FollowMouse : WJ_FollowMouse
{
    public Var<bool> UseAlternativeMouseUp = false;

    protected override bool ReleasesWithoutPress => UseAlternativeMouseUp.Value;
    protected override QZ_MoveToBySpeed AddMover(SceneObject o) => o.AddComponent<JD3_QZ_MoveToBySpeed>();
}

/// <summary>The usual drag, but a scale multiplier below 1 shrinks the held thing.</summary>
public sealed class XJ_MouseFollow_WJ : WJ_FollowMouse
{
    // The inherited default is 0, and a multiplier of 0 would shrink the thing to nothing.
    public XJ_MouseFollow_WJ() => scaleMultiplier = 1f;

    protected override bool MayShrink => true;
    protected override QZ_MoveToBySpeed AddMover(SceneObject o) => o.AddComponent<JD3_QZ_MoveToBySpeed>();
}

/// <summary>A drag that changes the thing's world scale. On the flight home, the thing gradually shrinks back to its rest scale.</summary>
public sealed class JD1_WJ_FollowMouse : HomingDrag
{
    /// <summary>True once the thing was sent home. The flight restores the scale, so leaving the state must not.</summary>
    private bool wasSentHome;

    protected override bool Grows => scaleMultiplier.Bound;

    public override void Exit()
    {
        if (Dragged && Grows && !wasSentHome) Scale(Dragged, restScale);
        wasSentHome = false;
    }

    protected override Vector3 ScaleOf(Transform dragged) => dragged.WorldScale;
    protected override void Scale(Transform dragged, Vector3 scale) => dragged.SceneObject.SetGlobalScale(scale);

    protected override void Press(Transform dragged)
    {
        base.Press(dragged);
        wasSentHome = false;
    }

    protected override SpeedMover FlyHome(Transform dragged)
    {
        var mover = dragged.SceneObject.AddComponent<JD1_QZ_MoveToBySpeed>();
        mover.destinationPosition = home;
        mover.destiantionScale = restScale;
        wasSentHome = true;
        return mover;
    }
}

/// <summary>The plain drag. The thing stays where the finger drops it.</summary>
public sealed class QZ_FollowMouse : DragAction
{
    /// <summary>A press makes the thing larger by this factor. The thing gets its old size back when the state ends.</summary>
    public Var<float> scaleMultiplier = 0f;

    /// <summary>This number is added to the thing's depth during the drag.</summary>
    public Var<float> z = new();
    public Var<bool> resetZ = false;

    /// <summary>
    /// If given, this point replaces the thing's position when the distance between the finger and the thing is measured.
    /// </summary>
    public Var<Vector3> calcDeltaAboutThisPos = new();

    private float depth, grownBy = 1;

    public override void Exit()
    {
        if (Dragged && grownBy != 1)
        {
            // A bounce that is still running would take the passing size for the thing's own.
            Dragged.StopWiggling();
            Dragged.LocalScale /= grownBy;
        }
        grownBy = 1;
    }

    protected override void Grab(Transform dragged)
    {
        depth = dragged.Remembered<OwnDepth>().Before(dragged.Position.z);
        if (scaleMultiplier.Value < 1) scaleMultiplier.Value = 1;
        // Press is not called for the press that led into the state, so the thing grows here.
        if (InputMT.GetMouseButton(0)) Press(dragged);
    }

    protected override Vector3 GripOf(Transform dragged) => calcDeltaAboutThisPos.Or(dragged.Position);

    protected override void Press(Transform dragged)
    {
        // The graph may have changed the variable since Grab raised it to 1.
        var factor = MathF.Max(1, scaleMultiplier.Value);
        dragged.LocalScale *= factor / grownBy;
        grownBy = factor;
    }

    protected override void Hold(Transform dragged, Vector2 wanted)
    {
        dragged.Position = new(wanted.x, wanted.y, depth + z.Value);
        dragged.Remembered<OwnDepth>().Replace(depth, dragged.Position.z);
    }

    protected override void Release(Transform dragged)
    {
        if (resetZ.Value) dragged.Position = dragged.Position with { z = depth };
    }

    /// <summary>Without <see cref="resetZ"/> a dropped thing stays in front. It must not come nearer with each new drag.</summary>
    private sealed class OwnDepth : OwnNumber;
}

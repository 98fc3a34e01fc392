using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Actions;

/// <summary>A drag in which the thing grows while the finger holds it. When the finger lets go, the thing may fly home.</summary>
public abstract class HomingDrag : DragAction
{
    /// <summary>The held thing grows by this factor.</summary>
    public Var<float> scaleMultiplier = 0f;

    /// <summary>The seconds that the growing takes.</summary>
    public Var<float> ScaleTime = 0f;

    /// <summary>The thing's depth during the drag. When no depth is given, the thing keeps the depth of its home.</summary>
    public Var<float> z = new();
    public Var<bool> resetZ = false, StopX = false;

    /// <summary>When true, the released thing flies home. The flight goes on after the state is left.</summary>
    public Var<bool> moveToStart = false;

    /// <summary>The speed of the flight home.</summary>
    public Var<float> speed = 0f;

    /// <summary>This event is broadcast when the thing arrives at home.</summary>
    public string? FinishMoveToStartEvent;

    protected Vector3 home, restScale;

    /// <summary>The thing's scale when the finger last pressed or held it.</summary>
    protected Vector3 lastScale;
    private LastHold hold = new();
    private float growSeconds;

    /// <summary>
    /// How long the thing was held since the state began. A second hold goes on growing the thing where the first hold stopped.
    /// </summary>
    private float heldSeconds;

    protected virtual bool MayShrink => false;
    protected virtual bool KeepsY => false;
    protected virtual bool Grows => true;

    protected abstract Vector3 ScaleOf(Transform dragged);
    protected abstract void Scale(Transform dragged, Vector3 scale);
    protected abstract SpeedMover FlyHome(Transform dragged);
    protected virtual Vector3 RestScaleOf(Transform dragged) => ScaleOf(dragged);

    /// <summary>
    /// A hold can go on in another state, for example while the thing is over its goal. The thing then keeps the home of the first state.
    /// </summary>
    protected virtual Vector3 HomeOf(Transform dragged)
    {
        var goesOn = InputMT.GetMouseButton(0) && hold.Frame >= Time.FrameCount - 1;
        return goesOn ? hold.Home : dragged.Position;
    }

    /// <summary>
    /// The y scale becomes as large as the x scale, for old scenes. It keeps its sign, so a mirrored thing does not turn upside down.
    /// </summary>
    protected virtual Vector3 Grown(Vector3 rest, float factor)
    {
        var size = rest.x * factor;
        return new(size, MathF.CopySign(size, rest.y), rest.z);
    }

    protected override void Grab(Transform dragged)
    {
        // The limits also change the variables of the graph, for old scenes.
        if (ScaleTime.Value < 0) ScaleTime.Value = 0;
        if (!MayShrink && scaleMultiplier.Value < 1) scaleMultiplier.Value = 1;

        hold = dragged.Remembered<LastHold>();
        home = HomeOf(dragged);
        restScale = RestScaleOf(dragged);
        lastScale = ScaleOf(dragged);
        heldSeconds = 0;
        CatchInFlight(dragged);

        // A thing may still be large from an earlier drag. Slow growing begins at the rest scale and would first make the thing small, so
        // the thing grows at once.
        var isStillLarge = restScale != lastScale;
        growSeconds = isStillLarge ? 0 : ScaleTime.Value;
    }

    protected override void Press(Transform dragged)
    {
        // The thing may have been released and sent home since the state began.
        CatchInFlight(dragged);

        // If the scale has changed since the last hold, the new scale is the rest scale.
        var scale = ScaleOf(dragged);
        if (scale != lastScale) restScale = scale;
        lastScale = scale;
    }

    protected override void Hold(Transform dragged, Vector2 wanted)
    {
        if (Grows) Grow(dragged);

        // When both axes are stopped, only x stays fixed, for old scenes.
        if (StopX.Value) wanted.x = dragged.Position.x;
        else if (KeepsY) wanted.y = dragged.Position.y;
        dragged.Position = new(wanted.x, wanted.y, z.Bound ? z.Value : home.z);

        hold.Home = home;
        hold.Frame = Time.FrameCount;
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
        var factor = Mathf.Lerp(1, scaleMultiplier.Or(1), Mathf.Progress(heldSeconds, growSeconds));
        Scale(dragged, Grown(restScale, factor));
        lastScale = ScaleOf(dragged);
    }

    /// <summary>Stops a flight home. The thing keeps the home that it was flying to.</summary>
    private void CatchInFlight(Transform dragged)
    {
        // A thing that flies home from an earlier state flies on until a finger holds it.
        if (!moveToStart.Value && !InputMT.GetMouseButton(0)) return;
        var mover = Array.Find(dragged.GetComponents<SpeedMover>(), IsFlyingHome);
        if (mover == null) return;
        home = mover.Arrival;
        if (mover is JD1_QZ_MoveToBySpeed scaling)
        {
            restScale = scaling.destiantionScale;

            // Without the next line, Press would take the scale of the half-shrunk thing for a new rest scale.
            lastScale = ScaleOf(dragged);
        }
        EngineObject.Destroy(mover);
    }

    /// <summary>
    /// A marked mover is about to be destroyed, so it no longer flies. Flights home use the QZ movers. A QV mover carries a piece of a cut
    /// picture aside, and ends as soon as the piece is held.
    /// </summary>
    private static bool IsFlyingHome(SpeedMover mover) => !mover.IsMarked && mover is not JD2_QV_MoveToBySpeed;

    /// <summary>How a finger last held a thing, in whatever state.</summary>
    private sealed class LastHold
    {
        public Vector3 Home;

        /// <summary>The last frame of the hold.</summary>
        public int Frame = -2;
    }
}

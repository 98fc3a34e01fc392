using Kelvo.Engine;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Pipes;

// The front runs by itself, or waits between two marks until the finger drags it through.
public abstract partial class PipeChain
{
    public float FlowSpeed = 100;

    /// <summary>The finger takes hold within this distance of the front, and keeps it within a multiple of that.</summary>
    public float InteractionRadius = 50, LossRadiusScale = 1.5f;

    /// <summary>So many seconds after the finger is lost the water runs back.</summary>
    public float RetreatDelay = 1, RetreatSpeed = 50;

    /// <summary>How far ahead the front looks for a finger that has cut a corner.</summary>
    public float CornerReach;

    private float manualMin = -1, manualMax = -1;

    /// <summary>When the finger last led the water; at first, when the stretch began.</summary>
    private double heldAt;
    private Vector2 previousFinger;

    /// <summary>Whether <see cref="previousFinger"/> belongs to the press that still lasts.</summary>
    private bool fingerKnown;

    /// <summary>The front is in a stretch that only the finger can fill.</summary>
    public bool WaitsForFinger { get; private set; }
    public bool IsHeld { get; private set; }

    /// <summary>Where the water ends, in the world.</summary>
    public Vector2 Front => PointAtProgress(PipeProgress);

    public virtual void UpdateFlow()
    {
        var (finger, pressed, released) = ReadPointer();
        if (!StopFlow)
        {
            if (WaitsForFinger) FlowByHand(finger, pressed, released);
            else
            {
                fingerKnown = false;
                IsHeld = false;
                PipeProgress += Time.Delta * FlowSpeed;
            }
            PipeProgress = MathF.Max(0, MathF.Min(PipeProgress, TotalLength + InflationLength));
            PassMarks();
        }
        previousFinger = finger;
    }

    /// <summary>
    /// Moves one step back or on, when that brings the front at <paramref name="pp"/> nearer to the finger at <paramref name="mp"/>.
    /// </summary>
    public float ClosestNextProgress(Vector2 mp, Vector2 pp, float progress, float step, ref int pipe_i, out bool moved)
    {
        var low = InStretch(progress - step);
        var high = InStretch(progress + step);
        var atLow = (mp - (Vector2)PointAtProgress(low, ref pipe_i)).SqrMagnitude;
        var atHigh = (mp - (Vector2)PointAtProgress(high, ref pipe_i)).SqrMagnitude;
        moved = MathF.Min(atLow, atHigh) < (mp - pp).SqrMagnitude;
        if (!moved) return progress;
        return atLow <= atHigh ? low : high;
    }

    private static (Vector2 at, bool pressed, bool released) ReadPointer() => MouseEmulator.Instance is { } scripted
        ? (scripted.GetPos(), scripted.GetButtonDown(0), scripted.GetButtonUp(0))
        : (MouseEmulator.ActualMousePos3D, InputMT.GetMouseButtonDown(0), InputMT.GetMouseButtonUp(0));

    private void BeginManualFlow(float here, float there)
    {
        manualMin = MathF.Min(here, there);
        manualMax = MathF.Max(here, there);
        WaitsForFinger = true;
        IsHeld = false;
        heldAt = Time.Now;
        PipeProgress = here;
    }

    private void FlowByHand(Vector2 finger, bool pressed, bool released)
    {
        PipeProgress = InStretch(PipeProgress);
        if (pressed)
        {
            if (!fingerKnown)
            {
                previousFinger = finger;
                fingerKnown = true;
            }
            IsHeld |= Vector2.Distance(finger, Front) <= InteractionRadius;
        }
        else if (released)
        {
            fingerKnown = false;
            IsHeld = false;
        }
        if (IsHeld) Follow(finger);
        if (Time.Now > heldAt + RetreatDelay)
        {
            var direction = FlowSpeed < 0 ? -1 : 1;
            IsHeld = false;
            PipeProgress = InStretch(PipeProgress - Time.Delta * RetreatSpeed * direction);
        }

        // The water goes just past the far mark, so that passing it ends the stretch. In a chain that empties, whose speed is 0, it does so
        // at the near one.
        var half = ActualSpatialResolution / 2;
        if (FlowSpeed > 0 && PipeProgress >= manualMax - half) PipeProgress = manualMax + half;
        else if (FlowSpeed <= 0 && PipeProgress <= manualMin + half) PipeProgress = manualMin - half;
    }

    /// <summary>The water follows in small steps, so that a fast finger does not lose it in a bend.</summary>
    private void Follow(Vector2 finger)
    {
        var step = ActualSpatialResolution;
        if (step <= 0) return;
        var pipe = 0;
        var samples = Mathf.CeilToInt(Vector2.Distance(finger, previousFinger) / step);
        for (var j = 0; j < samples; j++)
        {
            var sample = Vector2.Lerp(previousFinger, finger, (float)j / Math.Max(samples - 1, 1));
            bool moved;
            do
            {
                var front = PointAtProgress(PipeProgress, ref pipe);
                PipeProgress = ClosestNextProgress(sample, front, PipeProgress, step, ref pipe, out moved);
            }
            while (moved);
        }
        if (samples > 0) CutCorner(finger, step);
        if (Vector2.Distance(finger, Front) < LossRadiusScale * InteractionRadius) heldAt = Time.Now;
    }

    private void CutCorner(Vector2 finger, float step)
    {
        var least = Vector2.Distance(finger, Front);
        var end = InStretch(PipeProgress + CornerReach);
        var pipe = 0;
        for (var ahead = PipeProgress + step; ahead <= end; ahead += step)
        {
            var distance = Vector2.Distance(finger, PointAtProgress(ahead, ref pipe));
            if (distance >= least) continue;
            least = distance;
            PipeProgress = ahead;
        }
    }

    private float InStretch(float progress) => Math.Clamp(progress, manualMin, manualMax);
}

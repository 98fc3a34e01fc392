using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Pipes;

// The water flows by itself. Between two marks it can also wait until the finger drags it on.
public abstract partial class PipeChain
{
    public float FlowSpeed = 100;

    /// <summary>The finger can take hold of the water within this distance of the front.</summary>
    public float InteractionRadius = 50;

    /// <summary>The finger loses the water at <see cref="InteractionRadius"/> times this factor.</summary>
    public float LossRadiusScale = 1.5f;

    /// <summary>The water begins to flow back this many seconds after the finger has lost it.</summary>
    public float RetreatDelay = 1;
    public float RetreatSpeed = 50;

    /// <summary>How far ahead of the front the water looks for a finger that has cut a corner.</summary>
    public float CornerReach;

    /// <summary>The ends of the stretch in which the water waits for the finger.</summary>
    private float manualMin = -1, manualMax = -1;

    /// <summary>The latest time at which the finger was near the front. At first, the time at which the stretch began.</summary>
    private double heldAt;
    private Vector2 previousFinger;

    /// <summary>Whether the front is in a stretch that only the finger can fill.</summary>
    public bool WaitsForFinger { get; private set; }
    public bool IsHeld { get; private set; }

    /// <summary>Whether the finger has dragged the water a part of the way.</summary>
    public bool IsHalfway => WaitsForFinger && PipeProgress != (FlowSpeed < 0 ? manualMax : manualMin);

    /// <summary>Whether the water runs back because the finger has let it go.</summary>
    public bool IsRetreating => IsHalfway && IsLetGo;

    /// <summary>Where the water ends, in the world.</summary>
    public Vector2 Front => PointAtProgress(PipeProgress);

    private bool IsLetGo => Time.Now > heldAt + RetreatDelay;

    /// <summary>The water waits for the whole <see cref="RetreatDelay"/> again before it runs back.</summary>
    public void WaitAnew() => heldAt = Time.Now;

    /// <summary>Lets the water follow a finger that is already down, if the finger is near the front.</summary>
    public void CatchUp(Vector2 finger)
    {
        if (Vector2.Distance(finger, Front) > InteractionRadius) return;
        IsHeld = true;
        previousFinger = finger;
    }

    public virtual void UpdateFlow()
    {
        var (finger, pressed, held) = ReadPointer();
        if (!StopFlow)
        {
            if (WaitsForFinger) FlowByHand(finger, pressed, held);
            else
            {
                IsHeld = false;
                PipeProgress += Time.Delta * FlowSpeed;
            }
            PipeProgress = MathF.Max(0, MathF.Min(PipeProgress, TotalLength + InflationLength));
            PassMarks();
        }
        previousFinger = finger;
    }

    /// <summary>
    /// Returns the progress one step back or one step ahead, whichever is nearer to the finger at <paramref name="mp"/>. When the front at
    /// <paramref name="pp"/> is nearer than both, returns the same progress.
    /// </summary>
    /// <param name="pipe_i">Remembers the pipe that was found last, so that the next search can begin there.</param>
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

    private static (Vector2 at, bool pressed, bool held) ReadPointer() => MouseEmulator.Instance is { } scripted
        ? (scripted.GetPos(), scripted.GetButtonDown(0), scripted.GetButton(0))
        : (MouseEmulator.ActualMousePos3D, InputMT.GetMouseButtonDown(0), InputMT.GetMouseButton(0));

    private void BeginManualFlow(float here, float there)
    {
        manualMin = MathF.Min(here, there);
        manualMax = MathF.Max(here, there);
        WaitsForFinger = true;
        IsHeld = false;
        WaitAnew();
        PipeProgress = here;
    }

    private void FlowByHand(Vector2 finger, bool pressed, bool held)
    {
        PipeProgress = InStretch(PipeProgress);
        if (pressed)
        {
            // The water must not follow the finger's jump from the last touch to the new touch.
            previousFinger = finger;
            if (Vector2.Distance(finger, Front) <= InteractionRadius) IsHeld = true;
        }
        // The finger may have lifted while the chain was hidden or stopped.
        else if (!held) IsHeld = false;
        if (IsHeld)
        {
            Finger.Keep();
            Follow(finger);
        }
        if (IsLetGo)
        {
            // The water retreats to the side from which it came.
            var retreat = FlowSpeed < 0 ? RetreatSpeed : -RetreatSpeed;
            IsHeld = false;
            PipeProgress = InStretch(PipeProgress + Time.Delta * retreat);
        }

        PassReachedMark();
    }

    /// <summary>Moves the front slightly beyond the mark that it has reached, so that <see cref="PassMarks"/> ends the stretch.</summary>
    private void PassReachedMark()
    {
        var half = ActualSpatialResolution / 2;
        if (FlowSpeed > 0)
        {
            if (PipeProgress >= manualMax - half) PipeProgress = manualMax + half;
        }
        else if (PipeProgress <= manualMin + half) PipeProgress = manualMin - half;
    }

    /// <summary>The water follows the finger in small steps, so that a fast finger does not lose the water in a bend.</summary>
    private void Follow(Vector2 finger)
    {
        var step = ActualSpatialResolution;
        if (step <= 0) return;
        var pipeIndex = 0;
        var samples = Mathf.CeilToInt(Vector2.Distance(finger, previousFinger) / step);
        for (var j = 0; j < samples; j++)
        {
            // The samples lead from the finger's previous place to the finger. A single sample lies at the previous place.
            var sample = Vector2.Lerp(previousFinger, finger, (float)j / Math.Max(samples - 1, 1));
            bool moved;
            do
            {
                var front = PointAtProgress(PipeProgress, ref pipeIndex);
                PipeProgress = ClosestNextProgress(sample, front, PipeProgress, step, ref pipeIndex, out moved);
            }
            while (moved);
        }

        // Only a finger that has moved can have cut a corner.
        if (samples > 0) CutCorner(finger, step);
        if (Vector2.Distance(finger, Front) < LossRadiusScale * InteractionRadius) WaitAnew();
    }

    /// <summary>Moves the front ahead to the point that is nearest to the finger.</summary>
    private void CutCorner(Vector2 finger, float step)
    {
        var least = Vector2.Distance(finger, Front);
        var end = InStretch(PipeProgress + CornerReach);
        var pipeIndex = 0;
        for (var ahead = PipeProgress + step; ahead <= end; ahead += step)
        {
            var distance = Vector2.Distance(finger, PointAtProgress(ahead, ref pipeIndex));
            if (distance >= least) continue;
            least = distance;
            PipeProgress = ahead;
        }
    }

    private float InStretch(float progress) => Math.Clamp(progress, manualMin, manualMax);
}

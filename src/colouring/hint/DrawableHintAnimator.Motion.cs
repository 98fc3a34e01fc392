using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

// This part leads the hand from waypoint to waypoint.
public sealed partial class DrawableHintAnimator
{
    /// <summary>Without fades the hand stops for a moment at the first point of all, and again after the last.</summary>
    private enum Pause { None, AtFirstPoint, AtEnd }

    private int entryPoint, pointsReached, direction;
    private bool hasPreviousWaypoint, hasNextWaypoint, isFading;
    private float fadeStart, pausedUntil;
    private Pause pause;

    public Vector3 AbsInitialPos
    {
        get
        {
            var place = Camera.Main?.ScreenToWorld(Vector2.Scale(initial_pos, Screen.Size)) ?? default;
            var level = lastDrawable ? lastDrawable.Transform : Transform;
            return place with { z = level.Position.z };
        }
    }

    public int WrappedPointID(PaintPath? path = null)
    {
        var count = (path ?? paths[current_path_id]).Points.Count;
        var passed = pointsReached % count;
        return direction < 0 ? (entryPoint - passed + count) % count : (entryPoint + passed) % count;
    }

    /// <summary>The waypoint's place in the world, by the picture's matrix; when no path is left, the hand's place of rest.</summary>
    public Vector3 CurrentWaypoint(Matrix4 m)
    {
        if (current_path_id >= 0)
            return m.MultiplyPoint3x4(zone.Min + Vector2.Scale(paths[current_path_id].Points[WrappedPointID()], zone.Size));

        // A hand that has painted by itself and stays in sight has nothing more to show.
        if (DriveMouse && DontHide) ClearDrawables();
        if (!UseFade && pause == Pause.AtFirstPoint)
        {
            pause = Pause.AtEnd;
            pausedUntil = Time.Seconds + painting_pause;
        }
        return AbsInitialPos;
    }

    /// <summary>Returns false when no path is left.</summary>
    public bool SelectNextWaypoint()
    {
        if (current_path_id < 0)
        {
            HideHand(force: false);
            wait_period = wait_usual;
            if (DriveMouse) ClearDrawables();
            hasNextWaypoint = false;
            return false;
        }
        if (!UseFade && pathsBegun <= 1 && pointsReached == 0)
        {
            pause = Pause.AtFirstPoint;
            pausedUntil = Time.Seconds + painting_pause;
        }
        pointsReached++;
        if (pointsReached >= paths[current_path_id].Points.Count) NextPathOrDrawable(wrap: false);
        hasPreviousWaypoint = true;
        hasNextWaypoint = current_path_id >= 0;
        return hasNextWaypoint;
    }

    /// <summary>One frame's way. Tells whether it has passed a waypoint.</summary>
    private bool Move()
    {
        if (Camera.Main is not { } camera) return false;
        var corner = camera.ScreenToWorld(default);
        var width = Vector3.Distance(corner, camera.ScreenToWorld(new(Screen.Width, 0, 0)));
        var height = Vector3.Distance(corner, camera.ScreenToWorld(new(0, Screen.Height, 0)));
        var pace = speed * Math.Min(width, height);
        var at = Transform.Position;
        var seconds = pace > 0 ? Time.Delta : 0;
        var passed = false;
        var ended = false;
        ShowHand(force: false);
        while (seconds > 0 && !ended)
        {
            var goal = CurrentWaypoint(drawable ? drawable.Transform.LocalToWorld : Matrix4.Identity);
            at.z = goal.z;
            var distance = (goal - at).Magnitude;
            if (UseFade && !isFading && distance > FadeDistance)
            {
                isFading = true;
                fadeStart = Time.Seconds - seconds;
            }
            if (UseFade && isFading) seconds = Fade(ref at, goal);
            else if (distance > seconds * pace)
            {
                at += (goal - at) * (seconds * pace / distance);
                seconds = 0;
            }
            else
            {
                at = goal;
                seconds -= distance / pace;
                passed = true;
                ended = !SelectNextWaypoint();
            }
        }
        Transform.Position = at;
        if (ended) Broadcast("IterationEnd");
        return passed;
    }

    /// <summary>
    /// The hand fades out where it stands, and then in at the goal; each takes <see cref="FadeTime"/>. At its place of rest it stays
    /// invisible. Tells the seconds that are left of the frame.
    /// </summary>
    private float Fade(ref Vector3 at, Vector3 goal)
    {
        var past = Time.Seconds - fadeStart;
        var halves = FadeTime > 0 ? past / FadeTime : 2;
        if (halves < 1) SetAlpha(hasPreviousWaypoint ? 1 - halves : 0);
        else
        {
            at = goal;
            SetAlpha(hasNextWaypoint ? Math.Min(1, halves - 1) : 0);
        }
        isFading = halves < 2;
        return isFading ? 0 : Math.Min(Time.Delta, past - 2 * FadeTime);
    }
}

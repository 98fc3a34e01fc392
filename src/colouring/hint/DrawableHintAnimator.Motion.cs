using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

// This part leads the hand from waypoint to waypoint.
public sealed partial class DrawableHintAnimator
{
    /// <summary>
    /// Without <see cref="UseFade"/> the hand pauses at the first point of the first path, and again after the last path.
    /// </summary>
    private enum Pause { None, AtFirstPoint, AtEnd }

    private int entryPoint, pointsReached, direction;
    private bool hasPreviousWaypoint, hasNextWaypoint, isFading;
    private float fadeStart;

    /// <summary>The hand stands still until this time. A pause that is set while the hand moves begins with the next frame.</summary>
    private float pausedUntil;
    private Pause latestPause;

    public Vector3 AbsInitialPos
    {
        get
        {
            var place = Camera.Main?.ScreenToWorld(Vector2.Scale(initial_pos, Screen.Size)) ?? default;
            var depth = lastDrawable ? lastDrawable.Transform.Position.z : Transform.Position.z;
            return place with { z = depth };
        }
    }

    public int WrappedPointID(PaintPath? path = null)
    {
        var count = (path ?? paths[current_path_id]).Points.Count;
        var passed = pointsReached % count;
        return direction < 0 ? (entryPoint - passed + count) % count : (entryPoint + passed) % count;
    }

    /// <summary>
    /// Returns the place in the world to which the hand goes now: the current waypoint or, when no path is left, the place of rest. When no
    /// path is left, this call also ends the hints or begins the pause at the end. The matrix leads from the picture to the world.
    /// </summary>
    public Vector3 CurrentWaypoint(Matrix4 m)
    {
        if (current_path_id >= 0)
            return m.MultiplyPoint3x4(zone.Min + Vector2.Scale(paths[current_path_id].Points[WrappedPointID()], zone.Size));

        // StopInNextFrame lets the hand move on for the rest of this frame only, so the hand stays near the last path.
        if (StaysNearLastPath) StopInNextFrame();
        // If the hand has paused at the first point, it also pauses once at the end.
        if (!UseFade && latestPause == Pause.AtFirstPoint)
        {
            latestPause = Pause.AtEnd;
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
            // A hand that paints by itself has painted all pictures now.
            if (DriveMouse) ClearDrawables();
            hasNextWaypoint = false;
            return false;
        }
        if (!UseFade && pathsBegun <= 1 && pointsReached == 0)
        {
            latestPause = Pause.AtFirstPoint;
            pausedUntil = Time.Seconds + painting_pause;
        }
        pointsReached++;
        if (pointsReached >= paths[current_path_id].Points.Count) NextPathOrDrawable(wrap: false);
        hasPreviousWaypoint = true;
        hasNextWaypoint = current_path_id >= 0;
        return hasNextWaypoint;
    }

    /// <summary>OnUpdate stops the hand when there are no drawables. Until then, the hand moves on for the rest of this frame.</summary>
    private void StopInNextFrame() => ClearDrawables();

    /// <summary>Moves the hand for one frame. Returns whether the hand has passed a waypoint.</summary>
    private bool Move()
    {
        if (Camera.Main is not { } camera) return false;
        var corner = camera.ScreenToWorld(default);
        var width = Vector3.Distance(corner, camera.ScreenToWorld(new(Screen.Width, 0, 0)));
        var height = Vector3.Distance(corner, camera.ScreenToWorld(new(0, Screen.Height, 0)));
        var shorterSide = Math.Min(width, height);
        var pace = speed * shorterSide;
        var at = Transform.Position;
        var secondsLeft = pace > 0 ? Time.Delta : 0;
        var passed = false;
        var ended = false;
        ShowHand(force: false);
        while (secondsLeft > 0 && !ended)
        {
            var goal = CurrentWaypoint(drawable ? drawable.Transform.LocalToWorld : Matrix4.Identity);
            at.z = goal.z;
            var distance = (goal - at).Magnitude;
            if (UseFade && !isFading && distance > FadeDistance)
            {
                isFading = true;
                fadeStart = Time.Seconds - secondsLeft;
            }
            if (UseFade && isFading) secondsLeft = Fade(ref at, goal);
            else if (distance > secondsLeft * pace)
            {
                at += (goal - at) * (secondsLeft * pace / distance);
                secondsLeft = 0;
            }
            else
            {
                at = goal;
                secondsLeft -= distance / pace;
                passed = true;
                ended = !SelectNextWaypoint();
            }
        }
        Transform.Position = at;
        if (ended) Broadcast("IterationEnd");
        return passed;
    }

    /// <summary>
    /// The hand fades out where it stands, and then fades in at the goal. Each of the two takes <see cref="FadeTime"/>. At the place of
    /// rest the hand stays invisible. Returns the seconds of the frame that are left after the fade.
    /// </summary>
    private float Fade(ref Vector3 at, Vector3 goal)
    {
        var past = Time.Seconds - fadeStart;
        // The progress is below 1 while the hand fades out, and below 2 while it fades in.
        var progress = FadeTime > 0 ? past / FadeTime : 2;
        if (progress < 1) SetAlpha(hasPreviousWaypoint ? 1 - progress : 0);
        else
        {
            at = goal;
            SetAlpha(hasNextWaypoint ? Math.Min(1, progress - 1) : 0);
        }
        isFading = progress < 2;
        if (isFading) return 0;
        var secondsSinceEnd = past - 2 * FadeTime;
        // If the hand was switched off during the fade, the fade may have ended long before this frame.
        return Math.Min(Time.Delta, secondsSinceEnd);
    }
}

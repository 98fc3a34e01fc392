namespace Kelvo.Engine;

/// <summary>Plays one clip on one object: poses the object and raises the clip's events.</summary>
internal sealed class ClipRun(Clip clip, SceneObject target)
{
    private Pose? pose;
    private double time;

    /// <summary>True until the events at exactly the present time have been raised.</summary>
    private bool isStartDue = true;

    public Clip Clip => clip;

    /// <summary>When the clip loops, the time keeps growing beyond the length of the clip.</summary>
    public double Time
    {
        get => time;
        set
        {
            // Setting the same time again changes nothing, so that the events at this time are not raised twice.
            if (time == value) return;
            time = value;
            isStartDue = true;
        }
    }

    /// <summary>Lets the clip begin anew, so that the events at its start are raised again.</summary>
    public void Rewind()
    {
        time = 0;
        isStartDue = true;
    }

    /// <summary>
    /// Looks up the animated objects again if any objects of the scene were added, removed or reordered. This happens when a clip starts,
    /// and not in each frame, because the search takes time.
    /// </summary>
    public void FindObjectsAgain()
    {
        if (pose is { Stale: true }) pose = null;
    }

    /// <summary>Poses the object at the present time, including objects that were added since the last pose. Raises no events.</summary>
    public void Show(WrapMode wrap)
    {
        FindObjectsAgain();
        ShowKnownObjects(wrap);
    }

    public void MoveTo(double to, WrapMode wrap)
    {
        var from = time;
        time = to;
        ShowKnownObjects(wrap);

        // A loop at the time 0 raises the events of its start if it moves forwards, and those of its end if it moves backwards. A loop that
        // stands still waits until it has a direction.
        var hasDirection = from != to;
        if (wrap == WrapMode.Loop && !hasDirection) return;

        var includesStart = isStartDue;
        isStartDue = false;
        if (clip.Events.Count > 0 && clip.Length > 0) RaiseEvents(from, to, includesStart, wrap);
    }

    private void ShowKnownObjects(WrapMode wrap)
    {
        pose ??= new(clip, target);
        pose.Show((float)wrap.Fold(time, clip.Length));
    }

    /// <summary>Raises the events between two times, in the order in which they were passed.</summary>
    private void RaiseEvents(double from, double to, bool includesStart, WrapMode wrap)
    {
        double length = clip.Length;
        var forwards = from <= to;
        var step = forwards ? 1 : -1;
        // Where time enters a round: at its start, or at its end when time runs backwards.
        var entry = forwards ? 0 : length;
        var firstRound = RoundAt(from);
        var lastRound = RoundAt(to);
        for (var round = firstRound; round != lastRound + step; round += step)
        {
            var mirrored = wrap == WrapMode.PingPong && round % 2 != 0;
            // A mirrored round shows the clip backwards. When time runs backwards too, the clip runs forwards again.
            var clipRunsForwards = forwards != mirrored;
            for (var i = 0; i < clip.Events.Count; i++)
            {
                var call = clipRunsForwards ? clip.Events[i] : clip.Events[^(i + 1)];
                var atInRound = mirrored ? length - call.At : call.At;
                // With PingPong, an event at the turn between two rounds lies in both of them. The earlier round has already raised it.
                var wasRaisedAtTurn = wrap == WrapMode.PingPong && round != firstRound && atInRound == entry;
                if (wasRaisedAtTurn) continue;
                var at = round * length + atInRound;
                var passed = forwards ? at > from && at <= to : at < from && at >= to;
                var isAtStart = includesStart && at == from;
                if (passed || isAtStart) Raise(call);
            }
        }

        // A round is one run through the clip. A time between two rounds belongs to the round that the clip is about to enter.
        int RoundAt(double at)
        {
            var repeats = wrap is WrapMode.Loop or WrapMode.PingPong;
            if (!repeats) return 0;
            return forwards ? (int)Math.Floor(at / length) : (int)Math.Ceiling(at / length) - 1;
        }
    }

    private void Raise(ClipEvent call)
    {
        foreach (var c in target.GetComponents<Component>())
        {
            // An earlier event may have destroyed the component. It is only marked until the end of the frame.
            if (c.IsMarked || !Messages.Has(c.GetType(), call.Call)) continue;
            var parameter = Messages.ParameterOf(c.GetType(), call.Call, call.HasArgument);
            try { Messages.Call(c, call.Call, call.ArgumentFor(parameter)); }
            catch (Exception e) { EngineConsole.Exception(e, c); }
        }
    }
}

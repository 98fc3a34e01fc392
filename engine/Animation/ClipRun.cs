namespace Kelvo.Engine;

/// <summary>A clip at a running time on one object: poses it and raises the clip's events.</summary>
internal sealed class ClipRun(Clip clip, SceneObject target)
{
    private Pose? pose;
    private double time;

    /// <summary>The time was set and nothing has run on from it yet, so an event exactly there is still due.</summary>
    private bool atStart = true;

    public Clip Clip => clip;

    /// <summary>The time grows past the length in loops.</summary>
    public double Time
    {
        get => time;
        set
        {
            if (time == value) return;
            time = value;
            atStart = true;
        }
    }

    /// <summary>Looks up the clip's parts again if objects were added or removed; a running clip keeps the parts that it has.</summary>
    public void Refresh()
    {
        if (pose is { Stale: true }) pose = null;
    }

    public void Show(WrapMode wrap)
    {
        pose ??= new(clip, target);
        pose.Show((float)wrap.Fold(time, clip.Length));
    }

    public void MoveTo(double to, WrapMode wrap)
    {
        var from = time;
        var isStartDue = atStart;
        time = to;
        atStart = false;
        Show(wrap);
        if (clip.Events.Count > 0 && clip.Length > 0) RaiseEvents(from, to, isStartDue, wrap);
    }

    /// <summary>Raises the events between two times, in the order in which they were passed.</summary>
    private void RaiseEvents(double from, double to, bool isStartDue, WrapMode wrap)
    {
        double length = clip.Length;
        var repeats = wrap is WrapMode.Loop or WrapMode.PingPong;
        var forwards = from <= to;
        var way = forwards ? 1 : -1;
        var first = repeats ? (int)Math.Floor(from / length) : 0;
        var last = repeats ? (int)Math.Floor(to / length) : 0;
        for (var round = first; round != last + way; round += way)
        {
            var mirrored = wrap == WrapMode.PingPong && round % 2 != 0;
            // Time that runs backwards through a mirrored round passes the events from the first to the last again.
            var fromFirst = forwards ? !mirrored : mirrored;
            for (var i = 0; i < clip.Events.Count; i++)
            {
                var call = fromFirst ? clip.Events[i] : clip.Events[^(i + 1)];
                var atInRound = mirrored ? length - call.At : call.At;
                var at = round * length + atInRound;
                var passed = forwards ? at > from && at <= to : at < from && at >= to;
                var isAtStart = isStartDue && at == from;
                if (passed || isAtStart) Raise(call);
            }
        }
    }

    private void Raise(ClipEvent call)
    {
        foreach (var c in target.GetComponents<Component>())
        {
            if (c.IsMarked || !Messages.Has(c.GetType(), call.Call)) continue;
            var parameter = Messages.ParameterOf(c.GetType(), call.Call);
            try { Messages.Call(c, call.Call, call.As(parameter)); }
            catch (Exception e) { EngineConsole.Exception(e, c); }
        }
    }
}

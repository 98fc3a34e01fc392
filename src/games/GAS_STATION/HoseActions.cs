using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>Sends bulges along a hose a few times, lets them run out, and then sends its event.</summary>
public sealed class QY_Hose_animation : MachineAction
{
    private const float Step = 0.05f;

    public EventTarget SceneObject = new();
    public string? FinishEvent;
    public OwnerVar go = new();
    public Var<int> countAnim = 3;
    public Var<float> timeOneAnim = 3f;
    public Curve curveLNFsm = new();

    /// <summary>The bulges of the authored curve that have yet to set out. The foremost of them is on top.</summary>
    private Stack<Key> waiting = [];

    /// <summary>Where the first bulge that sets out lies on the authored curve.</summary>
    private float foremost;

    /// <summary>The hose's own curve: the bulges that are on their way, between a fixed key at each end.</summary>
    private Curve width = new();
    private LineRenderer? line;

    /// <summary>The share of the present cycle that is over.</summary>
    private float timer;
    private float untilStep;
    private int cycles;
    private bool over;

    private bool RunsOut => cycles >= countAnim.Value;

    /// <summary>The bulges have the indexes from 1 to this one.</summary>
    private int LastBulge => width.Count - 2;

    public override void Enter()
    {
        line = go.Value?.GetComponent<LineRenderer>();
        waiting = new(curveLNFsm.Keys.Skip(1).SkipLast(1));
        foremost = waiting.TryPeek(out var first) ? first.Time : 0;
        width = new(new Key(0, 0.5f), new Key(1, 0.5f));
        timer = 0;
        untilStep = 0;
        cycles = 0;
        over = false;
    }

    public override void Update()
    {
        if (over) return;
        untilStep -= Time.Delta;
        if (untilStep > 0) return;
        untilStep += Step * timeOneAnim.Value / Math.Max(1, countAnim.Value);
        timer += Step;
        if (timer >= 1 && !RunsOut)
        {
            timer = 0;
            cycles += 1;
        }
        MoveBulges();
        // Each bulge follows the first one as far behind as on the authored curve.
        if (waiting.TryPeek(out var next) && timer + next.Time > foremost) width.Add(Step, waiting.Pop().Value);
        if (line) line.Width = width;
        // The event does not wait until the last bulge has run out.
        over = RunsOut && LastBulge <= 1;
        if (over) Send(SceneObject, FinishEvent);
    }

    private void MoveBulges()
    {
        // A bulge that arrives at the end goes back to the start, or is gone when the hose runs out.
        while (LastBulge >= 1 && width[LastBulge].Time + Step >= 1)
        {
            if (RunsOut) width.Remove(LastBulge);
            else width.Move(LastBulge, width[LastBulge] with { Time = 0 });
        }
        // The last bulge moves first, so that none overtakes the next.
        for (var i = LastBulge; i >= 1; i--) width.Move(i, width[i] with { Time = width[i].Time + Step });
    }
}

/// <summary>Draws a hanging hose on the object's own line, from its base to wherever its end is carried.</summary>
public sealed class XJ_GAS_BezierHose : MachineAction
{
    /// <summary>Has no effect.</summary>
    public Var<SceneObject?> HoseControl = new();
    public Var<SceneObject?> HoseBase = new(), HoseEnd = new();
    public Var<int> HoseSize = 0;

    private LineRenderer? line;

    /// <summary>The control point beside the base, and the height of the one below the end. Both stay when the end moves.</summary>
    private Vector3 bend;
    private float sag;

    public override void Enter()
    {
        line = Owner.GetComponent<LineRenderer>();
        if (!line || HoseBase.Value?.Transform.Position is not { } from || HoseEnd.Value?.Transform.Position is not { } to) return;
        line.Count = Math.Max(2, HoseSize.Value);
        bend = new(from.x + 4 * MathF.Abs(from.x - to.x), from.y, to.z);
        sag = from.y - 1.5f * MathF.Abs(to.y - from.y);
        // Only in this first frame is the low point right below the end, with even steps along the hose.
        Draw(line, from, new(to.x, sag, 0), to, line.Count - 1);
    }

    public override void Update()
    {
        if (!line || HoseBase.Value?.Transform.Position is not { } from || HoseEnd.Value?.Transform.Position is not { } to) return;
        // Here the low point lies to the left of the end, and the last step is twice as long. Old scenes are laid out for it, so it stays.
        Draw(line, from, new(to.x - 50, sag, to.z), to, line.Count);
    }

    private void Draw(LineRenderer hose, Vector3 from, Vector3 low, Vector3 to, float steps)
    {
        for (var i = 0; i < hose.Count; i++)
        {
            // The last point lies at the end, however long the steps are.
            var share = i == hose.Count - 1 ? 1 : i / steps;
            hose[i] = Vector3.Bezier(from, bend, low, to, share);
        }
    }
}

/// <summary>Moves an object at an even pace along a drawn line, just in front of it.</summary>
public sealed class QY_GAS_MoveGoForLiner : MachineAction
{
    public Var<SceneObject?> liner = new(), moveObject = new();
    public Var<float> timeMove = 0f;

    private Vector3[] points = [];
    private float length, time;

    public override void Enter()
    {
        var line = liner.Value?.GetComponent<LineRenderer>();
        if (!line) Log.Warning("Dont have LineRenderer");
        var drawn = line?.Points ?? [];
        points = [.. drawn.Select(point => point + Vector3.Back)];
        length = points.Zip(points.Skip(1), Gap).Sum();
        time = 0;
        Place();
    }

    public override void FixedUpdate()
    {
        time += Time.Delta;
        Place();
    }

    private static float Gap(Vector3 a, Vector3 b) => Vector2.Distance((Vector2)a, (Vector2)b);

    private void Place()
    {
        // The way from the point that the loop has reached to the object. Once the time is over, the object is past the end.
        var ahead = time < timeMove.Value ? length * time / timeMove.Value : float.PositiveInfinity;
        for (var i = 1; i < points.Length; i++)
        {
            var gap = Gap(points[i - 1], points[i]);
            if (ahead < gap)
            {
                moveObject.Value?.Transform.Position = Vector3.Lerp(points[i - 1], points[i], ahead / gap);
                return;
            }
            ahead -= gap;
        }
        if (points.Length > 0) moveObject.Value?.Transform.Position = points[^1];
        Finish();
    }
}

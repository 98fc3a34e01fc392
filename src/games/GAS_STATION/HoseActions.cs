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

    /// <summary>
    /// The bulges that have yet to set out, the foremost on top. Each follows it as far behind as on the authored curve.
    /// </summary>
    private Stack<Key> waiting = [];
    private Curve width = new();
    private LineRenderer? line;

    /// <summary>The share of the present cycle that is over, and the place of the foremost bulge on the authored curve.</summary>
    private float timer, foremost;
    private float untilStep;
    private int cycles;
    private bool over;

    private bool RunsOut => cycles >= countAnim.Value;

    public override void Enter()
    {
        line = go.Value?.GetComponent<LineRenderer>();
        waiting = new(curveLNFsm.Keys.Skip(1).SkipLast(1));
        foremost = waiting.TryPeek(out var last) ? last.Time : 0;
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
        if (waiting.TryPeek(out var next) && timer + next.Time > foremost) width.Add(Step, waiting.Pop().Value);
        if (line) line.Width = width;
        var bulges = width.Count - 2;
        // The event does not wait for the last bulge.
        over = RunsOut && bulges < 2;
        if (over) Send(SceneObject, FinishEvent);
    }

    private void MoveBulges()
    {
        var wrapped = 0;
        // The loop begins at the far end, so that no key overtakes its neighbour; one that wraps shifts the others up by one.
        for (var i = width.Count - 2; i >= 1; i--)
        {
            var key = width[i + wrapped];
            var arrives = key.Time + Step >= 1;
            if (arrives && RunsOut) width.Remove(i);
            else width.Move(i + wrapped, key with { Time = arrives ? Step : key.Time + Step });
            if (arrives && !RunsOut) wrapped++;
        }
    }
}

/// <summary>Draws a hanging hose on the object's own line, from its base to wherever its end is carried.</summary>
public sealed class XJ_GAS_BezierHose : MachineAction
{
    public Var<SceneObject?> HoseControl = new(), HoseBase = new(), HoseEnd = new();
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
        // For one frame the low point is right below the end, and the steps are even.
        // From then on the low point stays a little to the left, and the last step is twice as long.
        Draw(line, from, new(to.x, sag, 0), to, line.Count - 1);
    }

    public override void Update()
    {
        if (line && HoseBase.Value?.Transform.Position is { } from && HoseEnd.Value?.Transform.Position is { } to)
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
        // How far the object is along the line; once the time is over, it is past the end.
        var left = time < timeMove.Value ? length * time / timeMove.Value : float.PositiveInfinity;
        for (var i = 1; i < points.Length; i++)
        {
            var gap = Gap(points[i - 1], points[i]);
            if (left < gap)
            {
                moveObject.Value?.Transform.Position = Vector3.Lerp(points[i - 1], points[i], left / gap);
                return;
            }
            left -= gap;
        }
        if (points.Length > 0) moveObject.Value?.Transform.Position = points[^1];
        Finish();
    }
}

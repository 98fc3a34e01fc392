using System.Collections;
using Kelvo.Engine;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Sends bulges along a hose for some cycles. Then the bulges run out at the end of the hose, and an event is sent when the last one has
/// left. A single bulge does not run out: the event is sent right after the last cycle. All this goes on when the state is left.
/// </summary>
[AlsoNamed("PumpThroughHose")]
public sealed class QY_Hose_animation : MachineAction
{
    private const float Step = 0.05f, EndWidth = 0.5f;

    public EventTarget SceneObject = new();
    public string? FinishEvent;
    public OwnerVar go = new();
    public Var<int> countAnim = 3;

    /// <summary>In spite of its name, the seconds that all cycles take together.</summary>
    public Var<float> timeOneAnim = 3f;

    /// <summary>The width of the hose with all its bulges. Without a curve, there is a single bulge.</summary>
    public Curve curveLNFsm = new(new Key(0, EndWidth), new(0.1f, EndWidth), new(0.2f, 1), new(0.3f, EndWidth), new(1, EndWidth));

    /// <summary>The bulges of the authored curve that have not started yet. The next bulge to start is on top.</summary>
    private readonly Stack<Key> waiting = [];

    /// <summary>Where the foremost bulge lies on the authored curve. This bulge starts first.</summary>
    private float foremost;

    /// <summary>The curve that the hose shows. Between a fixed key at each end lie the bulges that have started.</summary>
    private Curve width = new();
    private LineRenderer? line;

    /// <summary>The share of the present cycle that is over.</summary>
    private float timer;
    private int cycles;
    private bool isSingle;

    private bool RunsOut => cycles >= countAnim.Value;

    /// <summary>The index of the front bulge in <see cref="width"/>. The bulge at the back has the index 1.</summary>
    private int FrontBulge => width.Count - 2;

    public override void Enter()
    {
        line = go.Value?.GetComponent<LineRenderer>();
        waiting.Clear();
        // The first and the last key are the ends of the hose.
        for (var i = 1; i < curveLNFsm.Count - 1; i++) waiting.Push(curveLNFsm[i]);
        isSingle = waiting.Count == 1;
        foremost = waiting.TryPeek(out var first) ? first.Time : 0;
        width = new(new Key(0, EndWidth), new Key(1, EndWidth));
        timer = 0;
        cycles = 0;
        StartRoutineFor(go.Value ?? Owner, Pump());
    }

    private IEnumerator Pump()
    {
        var secondsForStep = Step * timeOneAnim.Value / Math.Max(1, countAnim.Value);
        var untilStep = 0f;
        while (!RunsOut || (!isSingle && FrontBulge >= 1))
        {
            if (untilStep <= 0)
            {
                untilStep += secondsForStep;
                Advance();
            }
            yield return null;
            untilStep -= Time.Delta;
        }
        Send(SceneObject, FinishEvent);
    }

    private void Advance()
    {
        timer += Step;
        if (timer >= 1 && !RunsOut)
        {
            timer = 0;
            cycles += 1;
        }
        HandleArrivals();
        if (IsNextBulgeDue()) width.Add(0, waiting.Pop().Value);
        MoveBulges();
        if (line) line.Width = width;
    }

    /// <summary>
    /// The bulges follow each other as on the authored curve. If a bulge lies 0.2 behind the foremost bulge there, it starts when more than
    /// 0.2 of the cycle is over.
    /// </summary>
    private bool IsNextBulgeDue() => waiting.TryPeek(out var next) && next.Time + timer > foremost;

    private void HandleArrivals()
    {
        while (FrontBulge >= 1 && width[FrontBulge].Time + Step >= 1)
        {
            var arrived = width[FrontBulge];
            width.Remove(FrontBulge);
            // The bulge starts again at the beginning of the hose.
            if (!RunsOut) width.Add(arrived with { Time = 0 });
        }
    }

    private void MoveBulges()
    {
        // The front bulge moves first, so that no bulge overtakes another.
        for (var i = FrontBulge; i >= 1; i--) width.Move(i, width[i] with { Time = width[i].Time + Step });
    }
}

/// <summary>Draws a hanging hose with the owner's line renderer. The hose follows its two ends when they move.</summary>
[AlsoNamed("DrawHose")]
public sealed class XJ_GAS_BezierHose : MachineAction
{
    /// <summary>Has no effect, but old scenes set it.</summary>
    public Var<SceneObject?> HoseControl = new();
    public Var<SceneObject?> HoseBase = new(), HoseEnd = new();

    /// <summary>The number of points on the line.</summary>
    public Var<int> HoseSize = 20;

    private LineRenderer? line;

    /// <summary>
    /// The curve's first control point, to the right of the base. Its distance from the base is four times the sideways distance between
    /// the two ends of the hose. The point is set once, when the state is entered.
    /// </summary>
    private Vector3 bend;

    /// <summary>
    /// The height of the curve's second control point, which lies below the base and lets the hose hang down. The height is set once, when
    /// the state is entered.
    /// </summary>
    private float sag;

    public override void Enter()
    {
        line = Owner.GetComponent<LineRenderer>();
        if (!line || HoseBase.Value?.Transform.Position is not { } from || HoseEnd.Value?.Transform.Position is not { } to) return;
        line.Count = Math.Max(2, HoseSize.Value);
        var sidewaysDistance = MathF.Abs(from.x - to.x);
        bend = new(from.x + 4 * sidewaysDistance, from.y, to.z);
        var heightDifference = MathF.Abs(to.y - from.y);
        sag = from.y - 1.5f * heightDifference;
        Draw(line, from, new(to.x, sag, 0), to, line.Count - 1);
    }

    // The ends of the hose move earlier in the frame.
    public override void LateUpdate()
    {
        if (!line || HoseBase.Value?.Transform.Position is not { } from || HoseEnd.Value?.Transform.Position is not { } to) return;
        // The hose is drawn a little differently here than in Enter, for old scenes.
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

/// <summary>
/// Moves an object along a drawn line at an even pace. The object is drawn in front of the line. The ride goes on when the state is left.
/// </summary>
[AlsoNamed("MoveAlongLine")]
public sealed class QY_GAS_MoveGoForLiner : MachineAction
{
    public Var<SceneObject?> liner = new(), moveObject = new();
    public Var<float> timeMove = 0f;

    public override void Enter()
    {
        var line = liner.Value?.GetComponent<LineRenderer>();
        if (!line) Log.Warning("Dont have LineRenderer");
        Vector3[] points = [.. (line?.WorldPoints ?? []).Select(point => point + Vector3.Back)];
        if (points.Length > 0 && moveObject.Value?.Transform is { } rider) StartRoutineFor(rider, Ride(rider, points));
        else Finish();
    }

    private IEnumerator Ride(Transform rider, Vector3[] points)
    {
        var length = points.Zip(points.Skip(1), Gap).Sum();
        var secondsPerUnit = length > 0 ? timeMove.Value / length : 0;
        var time = 0f;
        foreach (var (from, to) in points.Zip(points.Skip(1)))
        {
            // However short the ride is, each piece of the line takes at least one step of the physics.
            var seconds = MathF.Max(Time.PhysicsStep, Gap(from, to) * secondsPerUnit);
            for (; time < seconds && rider; time += Time.Delta)
            {
                rider.CarryTo(Vector3.Lerp(from, to, time / seconds));
                yield return null;
            }
            time -= seconds;
        }
        if (rider) rider.CarryTo(points[^1]);
        Finish();
    }

    private static float Gap(Vector3 a, Vector3 b) => Vector2.Distance((Vector2)a, (Vector2)b);
}

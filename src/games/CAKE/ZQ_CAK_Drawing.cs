using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// Lays pieces of cream along a path while the finger follows the path. The pieces become children of the path. When the state begins
/// again, the drawing goes on from the last piece.
/// </summary>
[AlsoNamed("DrawWithCream")]
public sealed class ZQ_CAK_Drawing : MachineAction
{
    private const float DepthStep = 0.1f, MarkerSize = 5;

    /// <summary>The object with the path. Its circle collider moves to each new piece.</summary>
    public OwnerVar DrawingPathParent = new();
    public Var<SceneObject?> SpawningObj = new(), Hand = new();

    /// <summary>The distance between two pieces.</summary>
    public Var<float> DistanceForSpawningObj = 60f;

    /// <summary>The finger may be this far away from the path.</summary>
    public Var<float> DistanceForDrawingZone = 150f;

    /// <summary>Has no effect, but old scenes set it.</summary>
    public Var<float> DistanceForSpawningZone = 0f;

    /// <summary>The line has this many points for each piece.</summary>
    public Var<float> PointMultiplier = 1f;
    public string? MaskLeaved, DrawingFinished;

    /// <summary>Sent in place of <see cref="MaskLeaved"/> when the finger is lifted on the path.</summary>
    public string? Lifted;

    /// <summary>How far the finger may jump ahead of the last piece, in points of the line.</summary>
    public Var<int> MaxPointsJump = 15;

    /// <summary>The depth of the next piece, measured from the path.</summary>
    public Var<float> CurrZPosForObj = 0f;

    /// <summary>Each piece is turned by this many degrees against the piece before it.</summary>
    public Var<float> RotateAngle = 0f;

    /// <summary>
    /// While the finger draws, the path is finished when the last piece is this near to <see cref="justBeyondEnd"/>. The unit is the
    /// distance between two pieces.
    /// </summary>
    public Var<float> FinishDragDistance = 0.8f;

    /// <summary>The same distance for the moment when the finger is lifted or leaves the path.</summary>
    public Var<float> FinishMouseUpDistance = 1.5f;
    public Var<bool> RandomRotate = false, DebudMode = false;

    /// <summary>If this is on, the pieces are laid exactly on the line. Otherwise they are laid under the finger.</summary>
    public Var<bool> PerfectMode = false;

    /// <summary>
    /// A finger that begins further than this from the last piece holds the piping bag itself. It keeps its distance while it draws.
    /// Without a value, the finger always has to be on the path.
    /// </summary>
    public Var<float> BagDistance = new();

    private WayPointPath? path;
    private PipingLine line = null!;
    private Transform? own;

    /// <summary>The version that <see cref="own"/> had when <see cref="line"/> was made.</summary>
    private int lineVersion;
    private ZQ_CAK_Hand_PathContainer? guide;

    /// <summary>
    /// The point half a gap beyond the end of the line. <see cref="FinishDragDistance"/> and <see cref="FinishMouseUpDistance"/> are
    /// measured from here. So with a distance of 0.8 gaps, the last piece must be at most 0.3 gaps before the end.
    /// </summary>
    private Vector2 justBeyondEnd;

    /// <summary>The index of the line's point at the last piece.</summary>
    private int lastWaypointIndex;

    /// <summary>How far the finger is from the tip of the bag. It is zero for a finger on the path.</summary>
    private Vector2 grip;

    /// <summary>The place up to which the finger has been followed, without the grip.</summary>
    private Vector2 followed;

    private float Gap => DistanceForSpawningObj.Value;

    /// <summary>The last piece on the path. Before the first piece is laid, this is the path itself.</summary>
    private Transform LastPiece => own!.ChildCount > 0 ? own.GetChild(own.ChildCount - 1) : own;

    public override void Enter()
    {
        path = DrawingPathParent.Get<WayPointPath>();
        // Where there is no line to draw, the drawing counts as finished.
        if (!path || !MakeLine(path))
        {
            Complete();
            return;
        }

        own = path.Transform;
        guide = Hand.Value?.GetComponent<ZQ_CAK_Hand_PathContainer>();
        if (own.ChildCount == 0) Begin(own);
        FindLastPiece();
        var fromTip = Finger.Point - (Vector2)LastPiece.Position;
        var holdsBag = BagDistance.Bound && fromTip.Magnitude > BagDistance.Value;
        grip = holdsBag ? fromTip : Vector2.Zero;
        followed = Finger.Point - grip;
    }

    public override void Update()
    {
        Finger.Keep();
        // A letter may sway or grow while the child draws on it.
        if (own!.Version != lineVersion && MakeLine(path!)) FindLastPiece();
        var from = followed;
        followed = Finger.Point - grip;
        // A quick finger passes the places of several pieces in one frame. So its way is followed in steps that are no longer than a gap.
        var steps = Math.Max(1, (int)MathF.Ceiling(Vector2.Distance(from, followed) / Math.Max(1, Gap)));
        for (var step = 1; step <= steps; step++)
            if (!Follow(Vector2.Lerp(from, followed, (float)step / steps))) return;
        if (InputMT.GetMouseButtonUp(0)) Leave(Lifted ?? MaskLeaved);
    }

    /// <summary>Makes the line where the path is now. Returns false, and keeps the old line, when the path has no length.</summary>
    private bool MakeLine(WayPointPath path)
    {
        lineVersion = path.Transform.Version;
        var present = PipingLine.Of(path, Gap / PointMultiplier.Value);
        if (present.Points.Count < 2) return false;
        line = present;
        justBeyondEnd = line.Beyond(Gap / 2);
        return true;
    }

    /// <summary>
    /// The path may already have many pieces, but <see cref="Measure"/> only finds a piece that is near <see cref="lastWaypointIndex"/>. So
    /// the index moves from piece to piece until it has reached the last piece.
    /// </summary>
    private void FindLastPiece()
    {
        lastWaypointIndex = 0;
        foreach (var piece in own!.Children) lastWaypointIndex = Measure(piece.Position).nearest;
    }

    /// <summary>Lays the next piece if the finger is far enough ahead of the last one. Returns false when the drawing has ended.</summary>
    private bool Follow(Vector2 finger)
    {
        var (distance, fingerIndex) = Measure(finger);
        if (distance > DistanceForDrawingZone.Value)
        {
            Leave(MaskLeaved);
            return false;
        }
        if (fingerIndex <= lastWaypointIndex || Vector2.Distance(LastPiece.Position, finger) <= Gap) return true;
        var (place, index) = PerfectMode.Value
            ? line.Next(LastPiece.Position, lastWaypointIndex, MaxPointsJump.Value, Gap)
            : (finger, fingerIndex);
        Lay(place, index);
        lastWaypointIndex = index;
        // With a small FinishDragDistance, IsAtEnd could stay false. So a piece near the end of the line finishes the path too.
        var isDone = IsAtEnd(FinishDragDistance.Value) || lastWaypointIndex >= line.FinishIndex;
        if (isDone) Complete();
        return !isDone;
    }

    private void Leave(string? sendEvent)
    {
        if (IsAtEnd(FinishMouseUpDistance.Value)) Complete();
        else End(sendEvent);
    }

    private (float distance, int nearest) Measure(Vector2 place) =>
        line.Measure(place, lastWaypointIndex, MaxPointsJump.Value, DistanceForDrawingZone.Value);

    private bool IsAtEnd(float share)
    {
        // On a round path, the first piece lies near the end too. So the distance only counts when few points are left.
        var pointsLeft = line.Points.Count - lastWaypointIndex;
        return pointsLeft < MaxPointsJump.Value && Vector2.Distance(LastPiece.Position, justBeyondEnd) < Gap * share;
    }

    private void Begin(Transform path)
    {
        Lay(path.Position, index: 0);
        if (!DebudMode.Value) return;
        foreach (var point in line.Points)
        {
            var marker = new SceneObject("Marker");
            marker.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(MarkerSize, MarkerSize);
            marker.AddComponent<MeshRenderer>().SharedMaterial = Assets.Load<Material>("Prefabs/Games/ThickLetter");
            marker.Transform.Position = new(point.x, point.y, path.Position.z - 1);
        }
    }

    /// <summary>Lays a piece of cream. The index is that of the line's point at this place.</summary>
    private void Lay(Vector2 place, int index)
    {
        if (SpawningObj.Value is not { } template) return;
        var piece = EngineObject.Clone(template, new(place.x, place.y, own!.Position.z + CurrZPosForObj.Value), LastPiece.Rotation);
        CurrZPosForObj.Value -= DepthStep;
        piece.Transform.SetParent(own);
        // Scenes often hide the model of the pieces.
        piece.SetActive(true);
        var share = RandomRotate.Value ? Rng.Range(0.8f, 1.2f) : 1;
        piece.Transform.Rotate(0, 0, -RotateAngle.Value * share);
        own.GetComponent<CircleCollider2D>()?.Offset = own.InverseTransformPoint(piece.Transform.Position);
        guide?.Index = index;
    }

    private void Complete()
    {
        guide?.Index = 0;
        End(DrawingFinished);
    }

    private void End(string? sendEvent)
    {
        Send(sendEvent);
        Finish();
    }
}

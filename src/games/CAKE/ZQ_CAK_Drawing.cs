using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;

namespace Kelvo.ToolKit.Games;

/// <summary>Lays pieces along a path behind the finger. They become the path's children, and a later visit goes on from the last.</summary>
public sealed class ZQ_CAK_Drawing : MachineAction
{
    private const float DepthStep = 0.1f, MarkerSize = 5;
    private const int LastPoints = 4;

    /// <summary>The path's object, whose circle collider is kept on the last piece.</summary>
    public OwnerVar DrawingPathParent = new();
    public Var<SceneObject?> SpawningObj = new(), Hand = new();
    public Var<float> DistanceForSpawningObj = 0f, DistanceForDrawingZone = 0f, DistanceForSpawningZone = 0f, PointMultiplier = 1f;
    public string? MaskLeaved, DrawingFinished;

    /// <summary>The finger is looked for so many points ahead; as many make the end zone.</summary>
    public Var<int> MaxPointsJump = 15;
    public Var<float> CurrZPosForObj = 0f, RotateAngle = 0f;

    /// <summary>How near the end the last piece must be, in distances between pieces: while drawing, and on letting go.</summary>
    public Var<float> FinishDragDistance = 0.8f, FinishMouseUpDistance = 1.5f;
    public Var<bool> RandomRotate = false, DebudMode = false;

    /// <summary>The pieces lie on the line itself, and not under the finger.</summary>
    public Var<bool> PerfectMode = false;

    private PipingLine line = null!;
    private Transform? own;
    private ZQ_CAK_Hand_PathContainer? guide;
    private Vector2 justBeyondEnd;
    private int currPosIndex, lastWaypointIndex;

    private float Gap => DistanceForSpawningObj.Value;
    private Transform LastPiece => own!.ChildCount > 0 ? own.GetChild(own.ChildCount - 1) : own;

    public override void Enter()
    {
        var path = DrawingPathParent.Get<WayPointPath>();
        if (path) line = PipingLine.Of(path, Gap / PointMultiplier.Value);
        if (!path || line.Points.Count < 2)
        {
            Complete();
            return;
        }

        // The place reached on one path means nothing on another.
        var resumed = own == path.Transform && own.ChildCount > 0;
        own = path.Transform;
        guide = Hand.Value?.GetComponent<ZQ_CAK_Hand_PathContainer>();
        if (!resumed)
        {
            currPosIndex = 0;
            lastWaypointIndex = 0;
        }
        if (own.ChildCount == 0) Begin(own);
        // The line is searched only a few points ahead, so an unknown row of pieces is followed from its start.
        var measured = resumed ? [LastPiece] : own.Children;
        foreach (var piece in measured) lastWaypointIndex = Measure(piece.Position).nearest;
        justBeyondEnd = line.Beyond(Gap / 2);
    }

    public override void Update()
    {
        var finger = Finger.Point;
        (var distance, currPosIndex) = Measure(finger);
        if (distance > DistanceForDrawingZone.Value || InputMT.GetMouseButtonUp(0))
        {
            if (IsAtEnd(FinishMouseUpDistance.Value)) Complete();
            else End(MaskLeaved);
            return;
        }

        if (currPosIndex <= lastWaypointIndex || Vector2.Distance(LastPiece.Position, finger) <= Gap) return;
        InputMT.KeepFinger();
        var place = finger;
        if (PerfectMode.Value) (place, currPosIndex) = line.Next(LastPiece.Position, lastWaypointIndex, MaxPointsJump.Value, Gap);
        Lay(place);
        lastWaypointIndex = currPosIndex;
        if (IsAtEnd(FinishDragDistance.Value) || lastWaypointIndex > line.Points.Count - LastPoints) Complete();
    }

    private (float distance, int nearest) Measure(Vector2 place) =>
        line.Measure(place, lastWaypointIndex, MaxPointsJump.Value, DistanceForDrawingZone.Value);

    private bool IsAtEnd(float share) =>
        lastWaypointIndex > line.Points.Count - MaxPointsJump.Value && Vector2.Distance(LastPiece.Position, justBeyondEnd) < Gap * share;

    private void Begin(Transform path)
    {
        Lay(path.Position);
        if (!DebudMode.Value) return;
        foreach (var point in line.Points)
        {
            var marker = new SceneObject("Marker");
            marker.AddComponent<MeshFilter>().SharedMesh = Mesh.Quad(MarkerSize, MarkerSize);
            marker.AddComponent<MeshRenderer>().SharedMaterial = Assets.Load<Material>("Prefabs/Games/ThickLetter");
            marker.Transform.Position = new(point.x, point.y, path.Position.z - 1);
        }
    }

    private void Lay(Vector2 place)
    {
        if (SpawningObj.Value is not { } template) return;
        var piece = EngineObject.Clone(template, new(place.x, place.y, own!.Position.z + CurrZPosForObj.Value), LastPiece.Rotation);
        CurrZPosForObj.Value -= DepthStep;
        piece.Transform.SetParent(own);
        var share = RandomRotate.Value ? Rng.Range(0.8f, 1.2f) : 1;
        piece.Transform.Rotate(0, 0, -RotateAngle.Value * share);
        own.GetComponent<CircleCollider2D>()?.Offset = place - (Vector2)own.Position;
        guide?.Index = currPosIndex;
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

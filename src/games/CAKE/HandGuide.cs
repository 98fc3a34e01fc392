using System.Collections;
using Kelvo.Engine;
using Kelvo.ToolKit.Actions;

namespace Kelvo.ToolKit.Games;

/// <summary>
/// A hand that shows the child how to draw the strokes. For each stroke it fades in, moves along the stroke and fades out.
/// </summary>
[AlsoNamed("DrawingHand")]
public sealed class ZQ_CAK_Hand_PathContainer : Script
{
    public List<Vector3> PathPoints = [];

    /// <summary>
    /// The index of one point of each stroke: of its first point before <see cref="MathLength"/> is called, and of its last point
    /// afterwards. For example, two strokes with three points each have the indexes 0 and 3 before, and 2 and 5 afterwards.
    /// </summary>
    public List<int> PathPointsIndexes = [];

    /// <summary>The distance from each point to the end of its stroke.</summary>
    public float[] length = [];

    /// <summary>The stroke with which the hand begins.</summary>
    public int PathNum;

    /// <summary>
    /// The hand begins at this point of the stroke <see cref="PathNum"/>. While the child draws, <see cref="ZQ_CAK_Drawing"/> moves this
    /// point along with the end of the cream.
    /// </summary>
    public int Index;
    public float speed = 400, appearTime = 0.5f;

    /// <summary>The depth at which the hand moves. Without it the hand keeps its own.</summary>
    public float? zPos;

    /// <summary>Measures the strokes, and replaces the first points in <see cref="PathPointsIndexes"/> by the last points.</summary>
    public void MathLength()
    {
        int[] firstPoints = [.. PathPointsIndexes];
        for (var i = 0; i < firstPoints.Length; i++)
        {
            var isLastStroke = i == firstPoints.Length - 1;
            var endOfStroke = isLastStroke ? PathPoints.Count : firstPoints[i + 1];
            PathPointsIndexes[i] = endOfStroke - 1;
        }
        var lastPoints = PathPointsIndexes;
        length = new float[PathPoints.Count];
        var depth = zPos ?? Transform.Position.z;
        for (var i = PathPoints.Count - 1; i >= 0; i--)
        {
            PathPoints[i] = PathPoints[i] with { z = depth };
            // At the last point of a stroke, the length stays 0.
            if (!lastPoints.Contains(i)) length[i] = length[i + 1] + Vector3.Distance(PathPoints[i], PathPoints[i + 1]);
        }
    }

    /// <summary>Starts the hand, and returns the seconds that it needs for all strokes.</summary>
    public float StartMove()
    {
        Halt();
        var strokes = Strokes().ToArray();
        StartRoutine(Move(strokes));
        return strokes.Sum(stroke => stroke.seconds + 2 * appearTime);
    }

    public void Stop()
    {
        Halt();
        ZQ_CAK_Appear_Disappear.HideAll(SceneObject);
    }

    public void Appear() => ZQ_CAK_Appear_Disappear.FadeAll(SceneObject, appear: true, appearTime);

    public void DisAppear() => ZQ_CAK_Appear_Disappear.FadeAll(SceneObject, appear: false, appearTime);

    private void Halt()
    {
        StopAllRoutines();
        // The hand may still be growing. If that only stopped, the hand would stay small.
        Tweens.Complete(Transform);
    }

    /// <summary>Returns what is left of each stroke, and the seconds that the hand takes to move along it.</summary>
    private IEnumerable<(List<Vector3> path, float seconds)> Strokes()
    {
        var lastPoints = PathPointsIndexes;
        for (var i = Math.Max(PathNum, 0); i < lastPoints.Count; i++)
        {
            var first = i == 0 ? 0 : lastPoints[i - 1] + 1;
            var last = lastPoints[i];
            // ZQ_CAK_SetHandParams adds a stroke without points for each object that has no path.
            if (first > last) continue;
            var start = i == PathNum ? Math.Min(first + Index, last) : first;
            yield return (PathPoints[start..(last + 1)], length[start] / speed);
        }
    }

    private IEnumerator Move((List<Vector3> path, float seconds)[] strokes)
    {
        foreach (var (path, seconds) in strokes)
        {
            Transform.Position = path[0];
            Appear();
            yield return Wait.Seconds(appearTime);
            if (seconds > 0) Transform.MoveAlong(path, seconds, PathKind.Linear);
            yield return Wait.Seconds(seconds);
            DisAppear();
            yield return Wait.Seconds(appearTime);
        }
    }
}

/// <summary>Gives the hand the strokes of an object. The strokes are paths on the object's children.</summary>
[AlsoNamed("SetHandStrokes")]
public sealed class ZQ_CAK_SetHandParams : InstantAction
{
    public OwnerVar owner = new();
    public Var<float> DistanseBetweenPoint = 0f;
    public Var<SceneObject?> Hand = new();

    /// <summary>The first child that is a stroke. The children before it are left out.</summary>
    public Var<int> firstPathIndex = 1;

    protected override void Work()
    {
        if (owner.Value is not { } parent || Hand.Value?.GetComponent<ZQ_CAK_Hand_PathContainer>() is not { } guide) return;
        guide.PathPoints = [];
        guide.PathPointsIndexes = [];
        guide.Index = 0;
        foreach (var child in parent.Transform.Children.Skip(firstPathIndex.Value))
        {
            var firstPoint = guide.PathPoints.Count;
            guide.PathPointsIndexes.Add(firstPoint);
            if (child.GetComponent<WayPointPath>() is not { } path) continue;
            var line = PipingLine.Of(path, DistanseBetweenPoint.Value);
            guide.PathPoints.AddRange(line.Points.Select(point => (Vector3)point));
        }
        guide.MathLength();
    }
}

/// <summary>Starts the hand. The hand is the object on which this state machine runs.</summary>
[AlsoNamed("StartDrawingHand")]
public sealed class ZQ_CAK_Hand_Go : InstantAction
{
    public Var<int> PathNum = 0;
    public Var<float> storeTime = new();

    protected override void Work()
    {
        if (Owner.GetComponent<ZQ_CAK_Hand_PathContainer>() is not { } guide) return;
        guide.PathNum = PathNum.Value;
        storeTime.Value = guide.StartMove();
    }
}

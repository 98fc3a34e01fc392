using Kelvo.Engine;
using Kelvo.ToolKit.Calligraphy;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Games;

/// <summary>Little friends spring up along the line while the child draws it, and each sings a higher note.</summary>
public sealed class FriendsOnLine : Script
{
    private const float Spacing = 92, Room = 66, JumpHeight = 40, GrowSeconds = 0.4f;

    /// <summary>A friend lies this far in front of its stroke, but behind the pen and behind the guide of the next stroke.</summary>
    private const float InFront = 0.5f;

    /// <summary>A friend appears when the line has passed its middle by this much, so that it never stands on bare paper.</summary>
    private const float Radius = 40;

    private const float HalfTone = 1.0594631f;

    /// <summary>The notes in half tones above the first. Any of them sound well together.</summary>
    private static readonly int[] Tune = [0, 2, 4, 7, 9, 12, 14, 16, 19, 16, 14, 12, 9, 7, 4, 2];

    private readonly List<Transform> friends = [];
    private LetterTracingHost paper = null!;
    private DrawingCurve? stroke;

    /// <summary>How many friends stand on the present stroke.</summary>
    private int onStroke;

    /// <summary>The friend of this round, which is copied.</summary>
    public SceneObject? friend;

    protected override void OnWake() => paper = GetComponent<LetterTracingHost>()!;

    protected override void OnLateUpdate()
    {
        if (paper.Stroke != stroke) Turn(paper.Stroke);
        if (stroke) Grow(stroke, stroke.Progress * stroke.Curve.length - Radius);
    }

    private void Turn(DrawingCurve? next)
    {
        if (stroke is { Alive: true, DrawingEnded: true })
        {
            // The finger may lift a little before the end of a stroke, which counts as finished all the same.
            Grow(stroke, stroke.Curve.length);
            if (!next) Cheer();
        }
        // A new letter begins, and the friends so far belong to another one.
        else friends.Clear();
        stroke = next;
        onStroke = 0;
    }

    /// <summary>Lets friends grow on the stroke up to this length.</summary>
    private void Grow(DrawingCurve line, float length)
    {
        if (!friend || !line.Drawn) return;
        var places = Math.Max(1, Mathf.RoundToInt(line.Curve.length / Spacing));
        for (; onStroke < places; onStroke++)
        {
            var at = (onStroke + 0.5f) * line.Curve.length / places;
            if (at > length) return;
            Add(line.Drawn.Transform, BezierMath.PointAtLength(line.Curve, line.LengthProgress, at));
        }
    }

    private void Add(Transform line, Vector2 place)
    {
        // Where two strokes meet, there is room for only one.
        if (friends.Exists(other => Vector2.Distance(other.LocalPosition, place) < Room)) return;
        var added = Clone(friend!, line).Transform;
        added.LocalPosition = new(place.x, place.y, -InFront);
        var size = added.LocalScale;
        added.LocalScale = size with { x = 0, y = 0 };
        added.ScaleTo(size, GrowSeconds).With(Ease.OutBack);
        Audio.PlaySound("GAMES/TRACING/NOTE", speed: MathF.Pow(HalfTone, Tune[friends.Count % Tune.Length]));
        friends.Add(added);
    }

    /// <summary>When the letter is finished, all friends jump, one after the other.</summary>
    private void Cheer()
    {
        foreach (var (i, each) in friends.Index())
        {
            // Later strokes may have covered a part of it.
            DrawingCharacter.SetZPos(each, DrawingOrder.DrawingPart);
            each.PunchPosition(new(0, JumpHeight, 0), 0.5f, vibrations: 3).After(GrowSeconds + i * 0.04f);
        }
    }
}

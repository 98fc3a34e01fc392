using Kelvo.Engine;

namespace Kelvo.ToolKit.Meshes;

/// <summary>Moves the bound object from marker to marker. The place of the object depends only on the time of the timeline.</summary>
public sealed class TweenTrack : TimelineTrack<TweenClip>
{
    public override TimelineMixer CreateMixer() => new TweenMixerBehaviour();
}

public sealed class TweenClip : SpannedClip
{
    public string positionToMoveName = "";
    public ExposedReference<SceneObject> PositionToMove = new();
    public Ease TypeOfEase = Ease.Linear;

    /// <summary>Only used when <see cref="TypeOfEase"/> is <see cref="Ease.Custom"/>.</summary>
    public Curve CustomAnimationCurve = Curve.Linear(0, 0, 1, 1);

    public override TimelineBehaviour Create(TimelineDirector director) => new TweenBehaviour
    {
        Target = director.Find(PositionToMove, positionToMoveName),
        TypeOfEase = TypeOfEase,
        CustomAnimationCurve = CustomAnimationCurve,
        TimeStart = Span.start,
        TimeEnd = Span.end,
    };
}

public sealed class TweenBehaviour : TimelineBehaviour
{
    public SceneObject? Target;
    public Ease TypeOfEase;
    public Curve CustomAnimationCurve = new();
    public double TimeStart, TimeEnd;
}

public sealed class TweenMixerBehaviour : TimelineMixer
{
    private Sequence? sequence;

    public override void Frame(EngineObject? bound, float time)
    {
        if (bound is not SceneObject { Alive: true } moved) return;
        sequence ??= Build(moved.Transform);
        sequence.GoTo(time);
    }

    public override void GraphStop() => sequence?.Stop();

    private Sequence Build(Transform moved)
    {
        var moves = new Sequence().ByHand();
        var lastEnd = 0.0;
        // An author may list the clips in any order.
        foreach (var clip in Inputs.OfType<TweenBehaviour>().OrderBy(clip => clip.TimeStart))
        {
            if (clip.Target)
            {
                var move = moved.MoveTo(clip.Target.Transform.Position, (float)(clip.TimeEnd - clip.TimeStart));
                // If two clips overlap, this wait is negative, and the second move begins before the first move has ended.
                moves.Wait((float)(clip.TimeStart - lastEnd));
                moves.Append(clip.TypeOfEase == Ease.Custom ? move.With(clip.CustomAnimationCurve) : move.With(clip.TypeOfEase));
            }
            // A clip without a marker takes no time, but its end counts too. So all later moves begin earlier, for old scenes.
            lastEnd = clip.TimeEnd;
        }
        return moves;
    }
}

namespace Kelvo.Engine;

/// <summary>What a tween changes. Move and Position do the same, but can be stopped separately.</summary>
public enum TweenKind { All = 0, Move = 1, Rotate = 2, Scale = 3, Shake = 4, Position = 5, Value = 6, Look = 7 }

/// <summary>An authored tween on an object. Code can stop tweens by their name or kind.</summary>
[AlsoNamed("Tween")]
public sealed class TweenComponent : Component
{
    private Tween? tween;

    /// <summary>The name of the tween, not the name of its object.</summary>
    public override string Name { get; set; } = "";
    public TweenKind Kind { get; set; } = TweenKind.Move;

    /// <summary>The local position, angles or scale at the end. Shake takes a strength here, and Look a point in world space.</summary>
    public Vector3 To { get; set; }
    public bool Relative { get; set; }
    public float Seconds { get; set; } = 1;
    public float Delay { get; set; }
    public Ease Ease { get; set; } = Ease.OutQuad;

    /// <summary>The number of loops. −1 means for ever.</summary>
    public int Loops { get; set; } = 1;
    public bool BackAndForth { get; set; }
    public bool PlayOnEnable { get; set; } = true;

    /// <summary>The progress, 0 to 1, of a tween whose kind is <see cref="TweenKind.Value"/>.</summary>
    public float Value { get; private set; }
    public bool IsPlaying => tween is { IsPlaying: true };

    /// <summary>Raised when the tween is over.</summary>
    public Notice Finished { get; } = new();

    public void Play()
    {
        Stop();
        tween = Start().With(Ease).After(Delay).For(this).Then(Finished.Raise);
        if (Name != "") tween.As(Name);
        if (BackAndForth) tween.BackAndForth(Loops);
        else tween.Repeat(Loops);
    }

    public void Stop()
    {
        // An object that stops in the middle of a shake would stay beside its place, and move further away each time.
        if (Kind == TweenKind.Shake && tween is { Done: false }) tween.GoTo(0);
        tween?.Stop();
    }

    public static void StopAll(TweenKind kind = TweenKind.All) => Stop(Search.All<TweenComponent>(includeInactive: true), kind);

    /// <summary>Stops every tween with this name in the loaded scenes.</summary>
    public static void StopNamed(string name) =>
        Stop(Search.All<TweenComponent>(includeInactive: true).Where(t => t.Name == name), TweenKind.All);

    public static void StopOn(SceneObject o, TweenKind kind = TweenKind.All, bool includeChildren = false) =>
        Stop(includeChildren ? o.GetComponentsInChildren<TweenComponent>(true) : o.GetComponents<TweenComponent>(), kind);

    protected override void OnEnable()
    {
        if (PlayOnEnable) Play();
    }

    protected override void OnDisable() => Stop();

    private static void Stop(IEnumerable<TweenComponent> tweens, TweenKind kind)
    {
        foreach (var t in tweens)
            if (kind == TweenKind.All || t.Kind == kind) t.Stop();
    }

    private Tween Start() => Kind switch
    {
        TweenKind.Rotate when Relative => Transform.TurnBy(To, Seconds),
        TweenKind.Rotate => Transform.TurnLocalTo(To, Seconds),
        TweenKind.Scale => RelativeIfSet(Transform.ScaleTo(To, Seconds)),
        TweenKind.Shake => Transform.PunchPosition(To, Seconds),
        TweenKind.Look => Transform.TurnTo(Quaternion.LookRotation(To - Transform.Position), Seconds),
        TweenKind.Value => Tweens.Run(0, 1, Seconds, v => Value = v),
        _ => RelativeIfSet(Transform.MoveLocalTo(To, Seconds)),
    };

    private Tween RelativeIfSet(Tween<Vector3> tween) => Relative ? tween.Relative() : tween;
}

/// <summary>Sends an event to a state machine when the tween on the same object is over.</summary>
[Needs(typeof(TweenComponent))]
public sealed class TweenRelay : Component
{
    public string FinishedEvent { get; set; } = "";

    /// <summary>The object whose first state machine gets the event. Without a receiver, this is the relay's own object.</summary>
    public SceneObject? Receiver { get; set; }

    protected override void OnWake() =>
        GetComponent<TweenComponent>()!.Finished.Add(() => StateMachine.Send(Receiver ? Receiver : SceneObject, FinishedEvent));
}

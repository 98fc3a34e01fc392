using Kelvo.Engine;
using Kelvo.ToolKit.Actions;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Content;

namespace JD2;

public enum SlideStates
{
    /// <summary>The panel follows the finger.</summary>
    Moving,

    /// <summary>The finger has just released the panel.</summary>
    Attraction,
    Closed,
    Opened,

    /// <summary>The panel slides to a place by itself.</summary>
    Attracting,

    /// <summary>The panel has shrunk and starts on its way back to the closed place.</summary>
    Hide,

    /// <summary>The panel has arrived at the hidden place and has to shrink.</summary>
    Reset,
}

/// <summary>
/// A panel that a pull or a tap opens. The open panel grows. The next pull or tap sends the panel to a hidden place, where it shrinks, and
/// from there back to its closed place.
/// </summary>
public sealed class MenuSlider : Script
{
    /// <summary>The closed, the open and the hidden place in the world.</summary>
    public Vector3 startPosition, openedPosition, hidePosition;

    /// <summary>Axes that the finger does not move.</summary>
    public BoolXYZ blockCoordinats = new();

    /// <summary>
    /// The share of the way after which a released panel slides on to the end. Before that share, the panel slides back. In spite of the
    /// names, the whole way is 1 and not 100.
    /// </summary>
    public float noReturnPercentToOpen, noReturnPercentToClose;
    public float attractionSpeed;

    /// <summary>The speed of a panel that was pulled beyond its track.</summary>
    public float slowAttractionSpeed;
    public float maxTapDuration = 0.3f;

    /// <summary>How far the finger can pull the panel beyond its track.</summary>
    public float moveTolerance;
    public Vector3 startScale = Vector3.One, destinationScale = Vector3.One;
    public float timeForScale;
    public EaseCurvesFunctions.EaseType easeType;

    /// <summary>Shows while the panel is open.</summary>
    public SceneObject? border;

    /// <summary>Raised when the closed panel is touched.</summary>
    public Notice blockEvent = new();

    /// <summary>Raised when the panel is closed again.</summary>
    public Notice unblockEvent = new();

    // These switches of an editor have no effect.
    public bool _eventsFoldout = true, _scaleFoldout = true, _movementFoldout = true, _noReturnPointsFoldout = true, _speedsFoldout = true;

    private SlideStates afterSliding;

    /// <summary>The mover slides the panel and destroys itself on arrival.</summary>
    private SpeedMover? mover;
    private ScaleToByTime? growth;
    private bool isOpen, wasTap;

    /// <summary>True from the moment when blockEvent is raised until unblockEvent is raised.</summary>
    private bool isBlocking;
    private float heldSeconds;
    private Vector2 offset;

    [NotCopied] public SlideStates State { get; private set; }

    protected override void OnEnable()
    {
        State = SlideStates.Closed;
        Transform.Position = startPosition;
        Transform.LocalScale = startScale;
        HideBorder();
    }

    /// <summary>Code that adds a slider sets the start position only after OnEnable, so the panel has to be placed once more.</summary>
    protected override void OnStart() => OnEnable();

    protected override void OnDisable()
    {
        Destroy(mover);
        Destroy(growth);
        // The panel is closed when it is enabled again, and a closed panel has no border.
        if (isOpen) HideBorder();
        Close();
    }

    protected override void OnUpdate()
    {
        switch (State)
        {
            case SlideStates.Moving: FollowFinger(); break;
            case SlideStates.Attraction: Snap(); break;
            case SlideStates.Attracting when !mover: Arrive(); break;
            case SlideStates.Reset: Shrink(); break;
            case SlideStates.Hide: Slide(startPosition, attractionSpeed, SlideStates.Closed); break;
        }
    }

    private void OnMouseDownMT()
    {
        if (State is not (SlideStates.Closed or SlideStates.Opened)) return;
        State = SlideStates.Moving;
        heldSeconds = 0;
        wasTap = false;
        offset = Finger.Point - (Vector2)Transform.Position;
        if (isBlocking) return;
        isBlocking = true;
        blockEvent.Raise();
    }

    /// <summary>A short press is a tap even when the finger is lifted beside the panel, as after a flick.</summary>
    private void OnMouseUpMT()
    {
        if (State != SlideStates.Moving) return;
        State = SlideStates.Attraction;
        wasTap = heldSeconds <= maxTapDuration && !Finger.IsBrokenOff;
    }

    private void FollowFinger()
    {
        heldSeconds += Time.Delta;
        Vector3 wanted = Finger.Point - offset;
        Transform.Position = OnTrack(wanted with { z = Transform.Position.z }, moveTolerance);
    }

    /// <summary>The nearest place that is on the track, or beyond the track by no more than the tolerance.</summary>
    private Vector3 OnTrack(Vector3 wanted, float tolerance)
    {
        var low = Vector3.Min(startPosition, openedPosition);
        var high = Vector3.Max(startPosition, openedPosition);
        var slack = Vector3.One * tolerance;
        var nearest = Vector3.Min(Vector3.Max(wanted, low - slack), high + slack);
        return blockCoordinats.Pick(Transform.Position, nearest);
    }

    private void Snap()
    {
        var at = Transform.Position;
        var from = isOpen ? openedPosition : startPosition;
        var to = isOpen ? hidePosition : openedPosition;
        var share = isOpen ? noReturnPercentToClose : noReturnPercentToOpen;
        // Only the length of the pull counts, not its direction.
        var pulledDistance = Vector3.Distance(from, at);
        var goesOn = wasTap || pulledDistance >= share * Vector3.Distance(from, to);
        var isBeyondTrack = OnTrack(at, tolerance: 0) != at;
        var speed = isBeyondTrack && !wasTap ? slowAttractionSpeed : attractionSpeed;
        var unchanged = isOpen ? SlideStates.Opened : SlideStates.Closed;
        var next = isOpen ? SlideStates.Reset : SlideStates.Opened;
        if (goesOn) Slide(to, speed, next);
        else Slide(from, speed, unchanged);
    }

    private void Slide(Vector3 to, float speed, SlideStates then)
    {
        mover = SceneObject.AddComponent<JD2_QZ_MoveToBySpeed>();
        mover.destinationPosition = to;
        mover.speed = speed;
        afterSliding = then;
        State = SlideStates.Attracting;
    }

    private void Arrive()
    {
        State = afterSliding;
        if (State == SlideStates.Closed) Close();
        else if (State == SlideStates.Opened && !isOpen) Open();
    }

    private void Open()
    {
        isOpen = true;
        growth = SceneObject.AddComponent<ScaleToByTime>();
        growth.destinationScale = destinationScale;
        growth.time = timeForScale;
        growth.easeType = easeType;
        if (border) border.RecursiveSetAlpha(1);
    }

    private void Shrink()
    {
        Destroy(growth);
        State = SlideStates.Hide;
        Transform.LocalScale = startScale;
        HideBorder();
    }

    private void HideBorder()
    {
        if (border) border.RecursiveSetAlpha(0);
    }

    private void Close()
    {
        isOpen = false;
        if (!isBlocking) return;
        isBlocking = false;
        unblockEvent.Raise();
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Lets a child trace a capital letter or a digit, and reports the progress as events to the listener's state machines.</summary>
public sealed class LetterTracingHost : Script
{
    public const string Touched = "TRACING/TOUCH", Missed = "TRACING/MISS", StrokeDone = "TRACING/STROKE", LetterDone = "TRACING/END";

    private const float GuideFade = 0.1f, HandSeconds = 0.3f;

    /// <summary>The points of <see cref="Way"/> are this many units apart.</summary>
    private const float WayStep = 40;

    /// <summary>The handle points to the place on the stroke that lies this many units ahead.</summary>
    private const float HandleReach = 60;

    private DrawingCharacter? drawing;
    private DrawingCurve? held;

    /// <summary>The id of the finger that held the stroke most recently.</summary>
    private int? finger;
    private bool guideIsNew;

    public ScriptableRenderedBackgroundSettings look = null!;
    public ScriptableCalligraphySettings settings = null!;
    public DrawingMethod drawingMethod;
    public float width = 130;
    public Color drawingColor = Color.Red, backgroundColor = Color.White;

    /// <summary>
    /// The size of the letter's area. A letter that is too large for the area is shrunk. A touch that lands outside the area is no miss.
    /// </summary>
    public Vector2 room = new(1000, 1000);

    /// <summary>Marks the point where the finger has to land. The handle's y axis points along the stroke.</summary>
    public SceneObject? handle;

    /// <summary>The object whose state machines get the events. If none is set, the host's own object gets them.</summary>
    public SceneObject? listener;

    /// <summary>The object of the present letter. A finished letter stays until other code removes this object.</summary>
    [NotCopied] public SceneObject? Traced { get; private set; }

    /// <summary>World points along the rest of the active stroke. Scripts that play the game move the pointer along these points.</summary>
    public Vector3[] Way
    {
        get
        {
            if (Stroke is not { } stroke) return [];
            return [.. Ahead(stroke).Select(point => stroke.Transform.TransformPoint(point))];
        }
    }

    /// <summary>The stroke that the child has to trace now.</summary>
    public DrawingCurve? Stroke => drawing ? drawing.currentCurve : null;

    /// <summary>Begins a letter. If the previous letter is not finished, it is removed.</summary>
    public void Begin(string letter)
    {
        if (drawing) Destroy(Traced);
        var asset = new ScriptableCharacter { character = Alphabet.CharacterOf(letter, width) };
        asset.character.drawingColor = drawingColor;
        asset.character.backgroundColor = backgroundColor;
        if (asset.character.curves.Length == 0) EngineConsole.Error($"There are no strokes for \"{letter}\"");
        Traced = DrawingOrder.NewLayer(letter, Transform, depth: 0);
        OwnedAssets.Keep(Traced, "letter", asset);
        drawing = DrawingCharacter.CreateDrawingCharacter(Traced, look, settings, asset, drawingMethod, End);
        drawing.curveDrawedCallback = EndStroke;
        held = null;
        guideIsNew = true;
        HandHelper.SetActions(GrowHand, ShrinkHand, HandSeconds);
        var points = LetterStrokes.CentreLines(letter).SelectMany(line => line);
        // Fit needs at least one point, also for a text without strokes.
        Fit(drawing.Transform, [.. points.DefaultIfEmpty()]);
    }

    protected override void OnLateUpdate()
    {
        var stroke = Stroke;
        var heldBefore = held;
        // The guide is the faint letter under the strokes. DrawingCharacter makes the guide in its OnStart, which runs after Begin, so the
        // guide can be hurried only here.
        if (stroke && guideIsNew) HurryGuide();
        held = stroke && stroke.IsHeld ? stroke : null;
        if (handle) handle.SetActive(stroke && !held);
        if (held && !heldBefore) Tell(Touched);
        if (held) finger = held.HeldBy;
        if (!stroke || held) return;
        if (handle) PlaceHandle(handle.Transform, stroke);
        var strokeWasHeld = heldBefore == stroke;
        if (!IsFingerAstray(strokeWasHeld)) return;
        stroke.GetComponent<HandHelper>()!.Call();
        Tell(Missed);
    }

    /// <summary>Makes the guide appear faster, because a half visible guide looks grey and shows where its strokes meet.</summary>
    private void HurryGuide()
    {
        guideIsNew = false;
        foreach (var fade in Traced!.GetComponentsInChildren<AppearBehaviour>()) fade.Time = GuideFade;
    }

    private static IEnumerable<Vector2> Ahead(DrawingCurve stroke)
    {
        yield return stroke.Grip.point;
        for (var length = stroke.Grip.length + WayStep; length < stroke.Curve.length; length += WayStep)
            yield return BezierMath.PointAtLength(stroke.Curve, stroke.LengthProgress, length);
        yield return stroke.Curve.endPoint;
    }

    private static void PlaceHandle(Transform shown, DrawingCurve stroke)
    {
        var (point, length) = stroke.Grip;

        // The direction is measured from one unit behind the point, because nothing lies ahead at the end of the stroke.
        var way = BezierMath.PointAtLength(stroke.Curve, stroke.LengthProgress, length + HandleReach)
            - BezierMath.PointAtLength(stroke.Curve, stroke.LengthProgress, length - 1);
        shown.Position = stroke.Transform.TransformPoint(point) with { z = shown.Position.z };
        shown.Rotation = MeshGenerator.UpAlong(stroke.Transform.TransformVector(way));
    }

    /// <summary>
    /// Whether a finger has missed or left the stroke. This is asked only while the stroke is not held. So a finger that has just landed in
    /// the room has missed the stroke. If the stroke was held in the last frame, and its finger still touches the screen, this finger has
    /// left the stroke. The other hand may rest on the screen all the time.
    /// </summary>
    private bool IsFingerAstray(bool strokeWasHeld)
    {
        foreach (var touch in InputManager.Instance.Touches)
        {
            var at = Transform.InverseTransformPoint(touch.TouchPosition);
            var inRoom = MathF.Abs(at.x) < room.x / 2 && MathF.Abs(at.y) < room.y / 2;
            if (inRoom && touch.TouchState == InputManager.TouchState.Start) return true;
            if (strokeWasHeld && touch.TouchId == finger && touch.TouchState == InputManager.TouchState.Continue) return true;
        }
        return false;
    }

    private void Fit(Transform letter, Vector2[] points)
    {
        var min = points.Aggregate(Vector2.Min);
        var max = points.Aggregate(Vector2.Max);
        var margin = width * look.renderSettings.backgroundOutlineSizeMultiplier;
        var scale = MathF.Min(1, MathF.Min(room.x / (max.x - min.x + margin), room.y / (max.y - min.y + margin)));
        letter.LocalScale = new(scale, scale, 1);
        letter.LocalPosition = -(min + max) / 2 * scale;
    }

    // On a stroke as short as a dot, a hand that came and left at once would only flash.
    private static void GrowHand(SceneObject hand)
    {
        var size = hand.Transform.LocalScale;
        hand.Transform.LocalScale = size with { x = 0, y = 0 };
        hand.Transform.ScaleTo(size, HandSeconds).With(Ease.OutBack);
    }

    private static void ShrinkHand(SceneObject hand) => hand.Transform.ScaleTo(Vector3.Zero, HandSeconds).With(Ease.InQuad);

    /// <summary>The next stroke is active already, but <see cref="held"/> is still the finished one.</summary>
    private void EndStroke()
    {
        held?.DrawToEnd();
        Tell(StrokeDone);
    }

    private void End()
    {
        drawing = null;
        Tell(LetterDone);
    }

    private void Tell(string what)
    {
        foreach (var machine in (listener ?? SceneObject).GetComponents<StateMachine>()) machine.RaiseEvent(what);
    }
}

using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.HintHand;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Lets a graph have any capital or digit traced, and tells the machines of its listener how it goes.</summary>
public sealed class LetterTracingHost : Script
{
    public const string Touched = "TRACING/TOUCH", Missed = "TRACING/MISS", StrokeDone = "TRACING/STROKE", LetterDone = "TRACING/END";

    private const float GuideFade = 0.1f, WayStep = 40;

    /// <summary>The handle points to where the stroke is after so many more units.</summary>
    private const float HandleReach = 60;

    private DrawingCharacter? drawing;
    private DrawingCurve? held;
    private bool hintsAllowed, guideIsNew;

    public ScriptableRenderedBackgroundSettings look = null!;
    public ScriptableCalligraphySettings settings = null!;
    public DrawingMethod drawingMethod;
    public float width = 130;
    public Color drawingColor = Color.Red, backgroundColor = Color.White;

    /// <summary>The letter is centred in it, and shrunk where it would not fit. Touches outside are none of its business.</summary>
    public Vector2 room = new(1000, 1000);

    /// <summary>Stands where the finger has to land, with its y axis along the stroke.</summary>
    public SceneObject? handle;

    /// <summary>The object whose machines are told. When it is left out, that is the host's own.</summary>
    public SceneObject? listener;

    /// <summary>Holds the last letter begun. It stays until somebody removes it.</summary>
    [NotCopied] public SceneObject? Traced { get; private set; }

    /// <summary>What is left of the active stroke, in the world; for scripts that play.</summary>
    public Vector3[] Way
    {
        get
        {
            if (Stroke is not { } stroke) return [];
            return [.. Ahead(stroke).Select(point => stroke.Transform.TransformPoint(point))];
        }
    }

    private DrawingCurve? Stroke => drawing ? drawing.currentCurve : null;

    /// <summary>An unfinished letter is dropped.</summary>
    public void Begin(string letter)
    {
        if (drawing) Destroy(Traced);
        var asset = new ScriptableCharacter { character = Alphabet.CharacterOf(letter, width) };
        asset.character.drawingColor = drawingColor;
        asset.character.backgroundColor = backgroundColor;
        if (asset.character.curves.Length == 0) EngineConsole.Error($"There are no strokes for \"{letter}\"");
        Traced = DrawingOrder.NewLayer(letter, Transform, 0);
        OwnedAssets.Keep(Traced, "letter", asset);
        drawing = DrawingCharacter.CreateDrawingCharacter(Traced, look, settings, asset, drawingMethod, End);
        drawing.curveDrawedCallback = () => Tell(StrokeDone);
        held = null;
        hintsAllowed = Hints.AreAllowed;
        guideIsNew = true;
        var points = LetterStrokes.CentreLines(letter).SelectMany(line => line);
        Fit(drawing.Transform, [.. points.DefaultIfEmpty()]);
    }

    protected override void OnLateUpdate()
    {
        var stroke = Stroke;
        var before = held;
        if (stroke && guideIsNew) HurryGuide();
        held = stroke && stroke.IsHeld ? stroke : null;
        if (handle) handle.SetActive(stroke && !held);
        if (held && !before) Tell(Touched);
        if (!stroke || held) return;
        var hand = stroke.GetComponent<HandHelper>()!;
        hand.Enabled = hintsAllowed;
        if (handle) PlaceHandle(handle.Transform, stroke);
        var hasLetGo = before == stroke;
        if (!IsFingerAstray(hasLetGo)) return;
        hand.Call();
        Tell(Missed);
    }

    /// <summary>Makes the guide appear faster, since half faded it looks grey and shows the joints of its strokes.</summary>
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

        // The unit behind the finger gives a direction even at the stroke's end.
        var way = BezierMath.PointAtLength(stroke.Curve, stroke.LengthProgress, length + HandleReach)
            - BezierMath.PointAtLength(stroke.Curve, stroke.LengthProgress, length - 1);
        shown.Position = stroke.Transform.TransformPoint(point) with { z = shown.Position.z };
        shown.Rotation = MeshGenerator.UpAlong(way);
    }

    /// <summary>
    /// A finger has just landed in the room without taking the stroke, or the stroke has let go of one that is still down.
    /// </summary>
    private bool IsFingerAstray(bool hasLetGo)
    {
        foreach (var touch in InputManager.Instance.Touches)
        {
            var at = Transform.InverseTransformPoint(touch.TouchPosition);
            var inRoom = MathF.Abs(at.x) < room.x / 2 && MathF.Abs(at.y) < room.y / 2;
            if (inRoom && touch.TouchState == InputManager.TouchState.Start) return true;
            if (hasLetGo && touch.TouchState == InputManager.TouchState.Continue) return true;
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

    private void End()
    {
        // A ribbon has pinholes at its bends, which would show once the guide has faded; a whole letter behind it closes them.
        if (drawingMethod is DrawingMethod.Mesh or DrawingMethod.PerfectMesh)
            BackgroundGenerator.CreateDrawedCharacter(drawing!.Character, drawing.drawingColors.DrawingColor, drawing.Transform);
        drawing = null;
        Tell(LetterDone);
    }

    private void Tell(string what)
    {
        foreach (var machine in (listener ?? SceneObject).GetComponents<StateMachine>()) machine.RaiseEvent(what);
    }
}

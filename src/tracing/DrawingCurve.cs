using Kelvo.Engine;
// In this folder, Curve is a stroke. The engine's Curve is a look-up table, so it is called Table here.
using Table = Kelvo.Engine.Curve;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>
/// A stroke that is being traced: its guide, its drawing and its end. The file DrawingCurve.Finger.cs follows the finger.
/// </summary>
public sealed partial class DrawingCurve : Script
{
    private const float FadeTime = 0.5f;

    private readonly List<DrawingObject> guide = [];
    private DrawingCharacter drawingCharacterBehaviour = null!;
    private CalligraphySettings calligraphySettings = null!;
    private DrawingColors drawingColors = null!;
    private TouchCounter touchCounter = null!;
    private BaseDrawer drawer = null!;
    private BaseAudio badAudio = null!, drawingAudio = null!, erasingAudio = null!;
    private DrawingPen? drawingPen;
    private BlinkBehaviour? blinkBehaviour;
    private bool stop;

    [NotCopied] public Curve Curve { get; private set; } = null!;

    /// <summary>The furthest point reached, as a fraction of the length.</summary>
    [NotCopied] public float Progress { get; private set; }

    /// <summary>
    /// A stroke consists of one or more Bézier parts. This table converts a length along the stroke into a position. The position 1.5 lies
    /// in the second part, at t = 0.5.
    /// </summary>
    [NotCopied] public Table LengthProgress { get; private set; } = null!;

    /// <summary>Converts such a position back into a length along the stroke.</summary>
    [NotCopied] public Table ProgressToLength { get; private set; } = null!;

    /// <summary>True when the finger has reached the end of the stroke. The stroke is finished when the finger is lifted.</summary>
    [NotCopied] public bool DrawingEnded { get; private set; }

    /// <summary>What the child has drawn of this stroke.</summary>
    public SceneObject? Drawn => drawer.DrawedSceneObject;

    public Material? DrawingMaterial => drawer.DrawingMaterial;
    public List<Vector2> SpawnPoints => drawer.SpawnPoints;
    public List<float> SpawnProgress => drawer.SpawnProgress;

    /// <summary>How this stroke is drawn. The strokes after it may be drawn in another way, and with another width.</summary>
    [NotCopied] public DrawingMethod DrawingMethod { get; private set; }

    [NotCopied] public float DrawingMeshWidth { get; private set; }

    public float DrawingZoneHalfWidth => calligraphySettings.drawingZoneWidth / 2;

    public DrawingColors DrawingColors
    {
        get => drawingColors;
        set
        {
            drawingColors = value;
            // The drawer uses its colour when the next drawing begins. SetColor changes the drawing that is already there.
            drawer.Color = value.DrawingColor;
            SetColor(value.DrawingColor);
        }
    }

    public static DrawingCurve Init(DrawingCharacter controller, RenderedBackgroundSettings look, CalligraphySettings settings,
        Character character, int index, DrawingMethod method, List<int> additionalStopPoints, DrawingColors colors)
    {
        var stroke = DrawingOrder.NewLayer(nameof(DrawingCurve), controller.Transform, depth: 0).AddComponent<DrawingCurve>();
        var curve = character.curves[index];
        stroke.Curve = curve;
        stroke.drawingCharacterBehaviour = controller;
        stroke.calligraphySettings = settings;
        stroke.drawingColors = colors;
        stroke.DrawingMethod = method;
        stroke.DrawingMeshWidth = settings.meshWidth;
        stroke.LengthProgress = LengthProgressCurveCounter.GetLengthToUnnormalizedCurve(curve);
        stroke.ProgressToLength = LengthProgressCurveCounter.GetUnnormalizedToLengthCurve(curve);
        stroke.touchCounter = new(stroke.DrawingZoneHalfWidth, curve, curve.length, stroke.LengthProgress);
        stroke.drawer = stroke.NewDrawer(additionalStopPoints);
        stroke.ShowGuide(look, character);
        stroke.AddFeedback(look);
        return stroke;
    }

    /// <summary>Draws the rest of the stroke, because a finger may finish the stroke a little before its end.</summary>
    public void DrawToEnd() => drawer.TryDraw(Curve.endPoint, progress: 1);

    public void SetColor(Color color)
    {
        if (DrawingMaterial is { } material && material.Has(MaterialAlpha.ColorId)) material.Color = color;
        blinkBehaviour?.SetStartColor(color);
    }

    // A copy of a traced letter has the picture, but no stroke to follow.
    protected override void OnStart()
    {
        if (Curve == null) Enabled = false;
    }

    // A letter can be removed in the middle of a stroke. All letters share the sounds, so the sounds would go on if they were not silenced.
    // They cannot fade out, because an inactive object runs no routines. If Init has failed halfway, there are no sounds yet.
    protected override void OnDisable()
    {
        // The warning may come from this letter even if another letter has the other sounds. If it comes from the other letter, the stroke
        // that is held there sets its volume again in the next frame.
        badAudio?.Silence();
        if (!HasSounds) return;
        drawingAudio?.Silence();
        erasingAudio?.Silence();
    }

    private BaseDrawer NewDrawer(List<int> stops)
    {
        var color = drawingColors.DrawingColor;
        var spacing = calligraphySettings.minDistanceBetweenPoints;
        return DrawingMethod switch
        {
            DrawingMethod.Mesh => new MeshDrawer(Curve, Transform, color, DrawingMeshWidth, spacing, stops),
            DrawingMethod.PerfectMesh => new PerfectMeshDrawer(Curve, Transform, color, DrawingMeshWidth, spacing, stops),
            DrawingMethod.Spawn => new SpawnDrawer(Curve, Transform, color, Template(), DrawingMeshWidth, spacing, stops),
            _ => new PerfectSpawnDrawer(Curve, Transform, color, Template(), DrawingMeshWidth, spacing, stops),
        };

        SceneObject Template() => calligraphySettings.spawnObject is { Alive: true } template
            ? template
            : throw new InvalidOperationException($"Drawing by {DrawingMethod} needs a spawnObject in the settings");
    }

    private void ShowGuide(RenderedBackgroundSettings look, Character character)
    {
        var dots = BackgroundGenerator.CreateDotsCurve(look, Transform, character, Curve);
        guide.Add(new(DrawingObjectType.DotsParent, dots));
        AppearBehaviour.AppearObject(dots, FadeTime, delay: 0);
        CurveDotsAnimatorBehaviour.AnimateDots(look, this, dots, BackgroundGenerator.GetAlphaCurve(character, Curve), LengthProgress);
        guide.AddRange(BackgroundGenerator.InitStartAndEndObjects(look, Transform, character, Curve));
    }

    private void AddFeedback(RenderedBackgroundSettings look)
    {
        var settings = calligraphySettings;
        HandHelper.AddHandHelper(SceneObject, look, this, settings.helpHandSpeed, settings.helpHandDelay, settings.helpHandDelayToFirstShow,
            settings.hideHelpHandWhenDrawing);
        if (settings.enableBlink) blinkBehaviour = BlinkBehaviour.Init(this, SceneObject, drawingColors.DrawingColor);
        if (settings.enablePen && look.penGO) drawingPen = DrawingPen.InitPen(Transform, look.penGO);
        badAudio = BaseAudio.GetAudio<BadAudio>(look);
        drawingAudio = BaseAudio.GetAudio<DrawingAudio>(look);
        erasingAudio = BaseAudio.GetAudio<EraseAudio>(look);
    }

    private void EndDrawing()
    {
        foreach (var (_, shown) in guide)
        {
            Destroy(shown.GetComponent<CurveDotsAnimatorBehaviour>());
            HideBehaviour.HideObject(shown, FadeTime, delay: 0, destroy: true);
        }
        guide.Clear();
        drawingPen?.DestroyPen();
        stop = true;
        // Mute fades the sounds out.
        foreach (var audio in (ReadOnlySpan<BaseAudio>)[badAudio, drawingAudio, erasingAudio]) audio.Mute(this);
        drawingCharacterBehaviour.PreviousCurveDrawFinished(new(DrawingObjectType.DrawingMesh, drawer.DrawedSceneObject!));
    }
}

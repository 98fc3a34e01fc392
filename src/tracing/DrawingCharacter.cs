using Kelvo.Engine;

namespace Kelvo.ToolKit.Calligraphy;

/// <summary>Lets a child trace a letter, stroke by stroke. The code that created the letter also removes it.</summary>
public sealed class DrawingCharacter : Script
{
    private const float FadeTime = 0.5f;

    private readonly List<DrawingObject> drawingObjects = [];
    private SceneObject? background;

    public ScriptableRenderedBackgroundSettings scriptableRenderedSettings = null!;
    public ScriptableCalligraphySettings scriptableCalligraphySettings = null!;
    public ScriptableCharacter scriptableDrawingCharacter = null!;
    public DrawingMethod drawingMethod;

    /// <summary>Set all three colours or none. Without them, the letter begins with its own colours and those of its look.</summary>
    public DrawingColors? drawingColors;

    /// <summary>Called after each stroke but the last.</summary>
    [NotCopied] public Action? curveDrawedCallback;

    [NotCopied] public Action? endGameCallbackEvent;

    /// <summary>The stroke that is being traced. When the letter is finished, this is still its last stroke.</summary>
    [NotCopied] public DrawingCurve? currentCurve { get; private set; }

    /// <summary>The number of strokes that have begun. The index of the active stroke is one less.</summary>
    [Authored] public int currentCurveIndex { get; private set; }

    public RenderedBackgroundSettings RendererSettings => scriptableRenderedSettings.renderSettings;
    public CalligraphySettings CalligraphySettings => scriptableCalligraphySettings.calligraphySettings;
    public Character Character => scriptableDrawingCharacter.character;

    /// <summary>
    /// The share of the letter's length that is traced. The last stroke may be finished short of its end, so this may never be 1.
    /// </summary>
    public float DrawedProgress => CountProgress();

    public static DrawingCharacter CreateDrawingCharacter(SceneObject container, ScriptableRenderedBackgroundSettings render,
        ScriptableCalligraphySettings calligraphy, ScriptableCharacter character, DrawingMethod method, Action? callback)
    {
        DrawingOrder.RestartOrder();
        var letter = new SceneObject(nameof(DrawingCharacter)).AddComponent<DrawingCharacter>();
        letter.Transform.SetParent(container.Transform, keepWorld: false);
        letter.scriptableRenderedSettings = render;
        letter.scriptableCalligraphySettings = calligraphy;
        letter.scriptableDrawingCharacter = character;
        letter.drawingMethod = method;
        letter.endGameCallbackEvent = callback;
        letter.drawingColors = letter.OwnColors();
        return letter;
    }

    public static void SetZPos(Transform target, float z) => target.LocalPosition = target.LocalPosition with { z = z };

    /// <summary>The outline of a stroke. The fill of the stroke is a child of the outline.</summary>
    public Transform? GetCurveBackground(int index) => background ? background.Transform.GetChild(index) : null;

    public void AddObjectToList(DrawingObject made) => drawingObjects.Add(made);

    public void AddObjectToList(DrawingObjectType type, SceneObject made) => AddObjectToList(new(type, made));

    /// <summary>Fades the active stroke to new colours. The strokes after it begin with these colours.</summary>
    public void LerpColor(Color drawColor, Color backColor, Color outlineColor, float time)
    {
        drawingColors = new() { DrawingColor = drawColor, BackgroundColor = backColor, OutlineColor = outlineColor };
        LerpCurveBackground(currentCurveIndex - 1, backColor, outlineColor, time);
        if (!currentCurve) return;
        var before = currentCurve.DrawingMaterial?.Color ?? drawColor;
        currentCurve.DrawingColors = drawingColors;
        // Setting DrawingColors has changed the colour at once. The fade begins again at the old colour.
        Fade(currentCurve, before, drawColor, time, currentCurve.SetColor);
    }

    public void PreviousCurveDrawFinished(DrawingObject meshObject)
    {
        AddObjectToList(meshObject);
        if (currentCurveIndex >= Character.curves.Length)
        {
            EndDrawing();
            return;
        }
        // The guide of the next stroke must lie in front of the finished stroke.
        SetZPos(meshObject.SceneObject.Transform, DrawingOrder.DrawedPart);
        InitNextCurve();
        curveDrawedCallback?.Invoke();
    }

    protected override void OnStart()
    {
        // A copy of a traced letter has the picture, but is not traced again.
        if (currentCurveIndex > 0) return;
        drawingColors ??= OwnColors();
        background = BackgroundGenerator.CreateCharacterBackground(RendererSettings, Character, Transform);
        AddObjectToList(DrawingObjectType.Background, background);
        if (Character.curves.Length > 0) InitNextCurve();
        else EndDrawing();
    }

    private DrawingColors OwnColors() => new()
    {
        DrawingColor = Character.drawingColor,
        BackgroundColor = Character.backgroundColor,
        OutlineColor = RendererSettings.backgroundOutsideColor,
    };

    private void InitNextCurve()
    {
        var index = currentCurveIndex;
        var colors = drawingColors!;
        if (index > 0) SetZPos(FillOf(GetCurveBackground(index - 1)!), DrawingOrder.InActiveBackground);
        if (CalligraphySettings.enableChangeDrawingBackgroundPosition)
            SetZPos(FillOf(GetCurveBackground(index)!), DrawingOrder.ActiveBackground);
        LerpCurveBackground(index, colors.BackgroundColor, colors.OutlineColor, FadeTime);
        currentCurve = DrawingCurve.Init(
            this, RendererSettings, CalligraphySettings, Character, index, drawingMethod, Character.StopsOf(index), colors);
        currentCurveIndex++;
    }

    private void EndDrawing()
    {
        foreach (var (type, made) in drawingObjects)
        {
            if (type == DrawingObjectType.Background) HideBehaviour.HideObject(made, FadeTime, delay: 0, destroy: false);
            if (type == DrawingObjectType.DrawingMesh) DrawedMeshToPerfect(made);
        }
        endGameCallbackEvent?.Invoke();
    }

    private void DrawedMeshToPerfect(SceneObject drawn)
    {
        var stroke = drawn.Transform.Parent!.GetComponent<DrawingCurve>()!;
        var morph = drawn.AddComponent<DrawedToPerfectBehaviour>();
        morph.Curve = stroke.Curve;
        morph.SpawnPoints = stroke.SpawnPoints;
        morph.SpawnProgress = stroke.SpawnProgress;
        morph.DrawingObject = drawn;
        morph.DrawingMethod = stroke.DrawingMethod;
        morph.Time = CalligraphySettings.drawedToPerfectTime;
        morph.WidthFrom = stroke.DrawingMeshWidth;
        morph.WidthTo = Character.width;
    }

    private float CountProgress()
    {
        var active = currentCurveIndex - 1;
        var done = 0f;
        var total = 0f;
        for (var i = 0; i < Character.curves.Length; i++)
        {
            var length = Character.curves[i].length;
            total += length;
            if (i < active) done += length;
            if (i == active && currentCurve) done += length * currentCurve.Progress;
        }
        return total > 0 ? done / total : 0;
    }

    private void LerpCurveBackground(int index, Color backColor, Color outlineColor, float time)
    {
        if (!background || index < 0 || index >= background.Transform.ChildCount) return;
        var outline = background.Transform.GetChild(index);
        FadeBand(outline, outlineColor);
        FadeBand(FillOf(outline), backColor);

        void FadeBand(Transform band, Color to)
        {
            // Each band was made with a material of its own, so the other bands keep their colours.
            var material = band.GetComponent<Renderer>()!.SharedMaterial!;
            Fade(material, material.Color, to, time, color => material.Color = color);
        }
    }

    /// <summary>Ends an earlier fade of the same thing, which could otherwise run longer and bring its own colour back.</summary>
    private static void Fade(object faded, Color from, Color to, float time, Action<Color> set)
    {
        Tweens.Stop(faded);
        var fade = Tweens.To(() => from, set, to, time).With(Ease.Linear).For(faded);
        // The tween itself would show the first colour only in the next frame.
        fade.GoTo(0);
    }

    private static Transform FillOf(Transform outline) => outline.GetChild(0);
}

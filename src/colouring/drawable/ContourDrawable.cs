using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Scenarios;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// Makes its object paintable. With a template, the child paints inside a picture's contour. Without a template, the child paints anywhere
/// on the screen. Painting begins when the script command "draw" sets <see cref="DrawingEnabled"/>.
/// </summary>
public sealed partial class ContourDrawable : Script
{
    /// <summary>The script variable that lets the child go on with a saved painting.</summary>
    public const string ContinueVariable = "[DontDrawFromScratch]";

    public ContourDerivativeInfo deriv_info = new();
    public Material? ZoneMaterialOverride, DebugTilesMaterial;

    /// <summary>Each of these factors is multiplied by the setting of the same name.</summary>
    public float SpatialResolution = 1, SaveScale = 1;

    /// <summary>
    /// The strength with which the unpainted parts are filled at the end. The fill is saved with the painting, so use 0 if the child may go
    /// on with the painting later.
    /// </summary>
    public float FillingAlphaMax = 1;

    /// <summary>
    /// True if a script paints the picture. The script also paints in the physics steps, and the game does not measure how much is painted.
    /// </summary>
    public bool AutoDraw;

    /// <summary>True lets the picture only show its saved painting. The picture cannot be painted then.</summary>
    public bool LoadUserDataAtStart;

    /// <summary>Without a template, true lets all objects with the same name share one saved painting.</summary>
    public bool SaveTilesGlobal;
    public bool UpdateAntialiasing;
    public bool RecolorSubstituteFrames = true, ShowHintAnimation = true;

    /// <summary>
    /// The paths of the hint hand in their order, such as "2,-1". Paths are numbered from 1. The hand follows a path with a negative number
    /// backwards.
    /// </summary>
    public string? PaintPath_Order;
    private bool drawingEnabled, started;

    static ContourDrawable() => Statics.OnReset(() =>
    {
        OnStartDrawDetail = null;
        OnEndDrawDetail = null;
        OnPainterDraw = null;
        OnPainterErase = null;
        OnPencilDrew = null;
        BakeDottedLine = true;
    });

    public static event EventHandler? OnStartDrawDetail, OnEndDrawDetail;

    public bool DrawingEnabled
    {
        get => drawingEnabled;
        set
        {
            if (value == drawingEnabled) return;
            drawingEnabled = value;
            var listeners = value ? OnStartDrawDetail : OnEndDrawDetail;
            listeners?.Invoke(this, EventArgs.Empty);
            if (drawingEnabled) InitDrawing();
            else EndDrawing();
        }
    }

    /// <summary>True if a script paints the picture, and not the child.</summary>
    public bool ReproductionMode => AutoDraw || deriv_info.ReproductionMode;

    /// <summary>True if the end of the painting must switch on the object's <see cref="Looker"/>.</summary>
    [NotCopied] public bool LookerStateSave { get; set; }

    /// <summary>
    /// True after a saved painting was loaded. It becomes false in the first frame of painting, when the child goes on to the next picture,
    /// and when the picture is reset.
    /// </summary>
    public bool WasLoadedFromSave { get; private set; }
    public bool PaintPath_HasOrder => !string.IsNullOrEmpty(PaintPath_Order);

    /// <summary>
    /// The settings of the scene, or null in a scene without settings. They are remembered here, because the paintings of a scene are saved
    /// when the scene has ended and its settings can no longer be looked up.
    /// </summary>
    private ContourAnalyzisSettings? SettingsIfAny
    {
        get
        {
            if (ContourAnalyzisSettings.Instance is { } found) field = found;
            return field;
        }
    }

    /// <summary>For code that runs only in scenes with settings.</summary>
    private ContourAnalyzisSettings Settings => SettingsIfAny!;

    private static bool HasSettings => ContourAnalyzisSettings.Instance;

    /// <summary>The numbers of <see cref="PaintPath_Order"/> for which there is a path.</summary>
    public IEnumerable<int> PaintPath_Indices()
    {
        var paths = deriv_info.Metadata?.PaintPaths?.Count ?? 0;
        // A number with very many digits would overflow. So it stops growing when it is too large for any path.
        var tooLarge = paths + 1;
        int sign = 1, value = 0;
        // Any character that is neither a digit nor a sign ends a number. The added comma ends the last number.
        foreach (var c in PaintPath_Order + ",")
        {
            if (char.IsAsciiDigit(c)) value = Math.Min(value * 10 + c - '0', tooLarge);
            else if (c == '-') sign = -sign;
            else if (c != '+')
            {
                if (value != 0 && value < tooLarge) yield return sign * value;
                sign = 1;
                value = 0;
            }
        }
    }

    /// <summary>Goes back to the unpainted picture.</summary>
    public void ResetDrawable()
    {
        if (deriv_info.UseSource) return;
        Dispose(clear_deriv_info: false);
        // A free surface, such as a blackboard, keeps its own look.
        if (HasTemplate) OwnRenderer?.SharedMaterial = deriv_info.DstMat;
        // The drawing or a fade may have hidden the renderer.
        if (drawingEnabled || hiddenByFade) OwnRenderer?.Enabled = true;
        ContourWeight = 0;
        ContourCount = 0;
        FadeDirection = 0;
        Completeness = 0;
        TimeSinceMousePress = 0;
        FadeAlpha = 0;
        AssignAverageColor(0, 0, 0, 1);
        NextOnComplete = false;
        IsComplete = false;
        CompletenessIsCalculated = false;
        CameraSizeInitialized = false;
        IgnoreContourRadius = false;
        startedOnWidget = false;
        drawingEnabled = false;
        WasLoadedFromSave = false;
        LoadUserDataAtStart = false;
        hiddenByFade = false;
        Destroy(GetComponent<AntialiasUpdater>());
    }

    protected override void OnWake()
    {
        // Every drawable sets the same method, which cleans up all drawables of the scene.
        SceneFader.CanvasCleanup = DisposeAll;
        Screen.Refitted += EndFingerStroke;
    }

    protected override void OnStart()
    {
        // While the picture is painted, a child object with a collider covers the picture. The picture itself needs no collider.
        foreach (var collider in GetComponents<Collider>()) Destroy(collider);
        started = true;
        // The first OnEnable did nothing, because the settings might not have been awake.
        OnEnable();
    }

    protected override void OnEnable()
    {
        startedOnWidget = EventSystem.IsPressed;
        // In a scene without settings nothing can be painted, so the saved painting is shown.
        var onlyShows = LoadUserDataAtStart || !HasSettings;
        if (started && onlyShows) ForceLoadUserPainting();
    }

    protected override void OnUpdate()
    {
        if (!HasSettings) return;
        if (Settings.DebugTiles) DisplayDebugTiles();
        if (LoadedUserTextureMaterial || deriv_info.UseSource) return;
        if (!drawingEnabled && FadeAlpha == 0 && !IsLiving) return;
        StepFade();
        RecordCamera();
        if (!drawingEnabled)
        {
            if (IsLiving && FadeAlpha == 0) ReleaseAndSave();
            return;
        }
        PaintNow();

        // A loaded painting counts as unpainted until the next measurement. Otherwise the picture could be complete at once.
        if (WasLoadedFromSave)
        {
            WasLoadedFromSave = false;
            ContourWeight = 0;
            ContourCount = 0;
        }
        if (HasTemplate && !ReproductionMode) UpdateCompleteness();
        if (Time.Unscaled >= keepAt && !PaintingFiles.IsBusy) KeepPainting();
    }

    protected override void OnFixedUpdate()
    {
        if (ReproductionMode && drawingEnabled && HasSettings) PaintNow();
    }

    protected override void OnDisable()
    {
        // The finger may press another place when the picture is shown again. No line must lead there.
        EndFingerStroke();
        KeepPainting();
    }

    protected override void OnPause(bool paused) => KeepPainting();

    protected override void OnQuit()
    {
        StopProcessingThread();
        KeepPainting();
        PaintingFiles.Wait();
    }

    protected override void OnDestroy()
    {
        Screen.Refitted -= EndFingerStroke;
        DropPreparation();
        // The picture may still be fading out.
        SaveAtEnd();
        Dispose(clear_deriv_info: false);
        PaintingFiles.Wait();
    }

    private static void DisposeAll()
    {
        foreach (var drawable in Search.All<ContourDrawable>(includeInactive: true))
        {
            drawable.Dispose(clear_deriv_info: false);
            Destroy(drawable.SceneObject);
            // The object exists until the frame ends, and must not paint during the rest of the frame.
            drawable.Enabled = false;
        }
    }

    private void InitDrawing()
    {
        if (deriv_info.UseSource) return;
        if (!HasSettings || LoadedUserData)
        {
            drawingEnabled = false;
            return;
        }
        if (!IsDrawingInitialized)
        {
            ResetDrawable();
            // ResetDrawable has switched the drawing off.
            drawingEnabled = true;
            NextOnComplete = true;
            if (ShowHintAnimation) DrawableHintAnimator.Instance?.SetDrawable(this);
        }
        // The child has come back to a complete picture, so the next picture must not open at once.
        if (Completeness >= Settings.ResetCompletenessAt) NextOnComplete = false;
        NonemptyTiles ??= [];
        if (ScenarioPlayer.GetBoolVar(ContinueVariable, dflt: false, brackets: false)) LoadUserPainting(makeNoLongerReadable: false);
        RecalculatePaintingTextureSize();
        FadeDirection = 1;
        awaitsSave = false;

        // Without new paint, the completeness needs no new measurement.
        CompletenessIsCalculated = true;
        startedOnWidget = EventSystem.IsPressed;
        if (HasTemplate && !IsLiving) TakeRenderer();
        ChooseMarkerColor();
        BeginFade();
        if (preparation == null) return;
        // MakePaintingPixmap takes over the prepared pixels, so it must run before the preparation is dropped.
        if (paintingPixmap == null) MakePaintingPixmap();
        DropPreparation();
    }

    private void EndDrawing()
    {
        if (canvasPainter != null)
        {
            EndStroke();
            if (HasTemplate)
            {
                CollectPainting();
                TakeBackRenderer();
                awaitsSave = true;
            }
            TakeBackLayers();
            // The drawing may end while the tiles are fading in. Tiles that stay must not stay half transparent.
            if (TilesStay) ApplyFadeAlpha(1, alpha_step: 1);
            KeepPainting();
        }
        SettingsIfAny?.ClearBrushCollections(this);
        if (IsComplete) NextOnComplete = false;
    }

    private void ReleaseAndSave()
    {
        // This is the last step of a fade-out. It hides the zone, and shows the fill of the unpainted parts. A drawing that ends in the
        // frame in which it began has had no fade-out.
        ApplyFadeAlpha(0, alpha_step: -1);
        ReleaseCanvas();
        SaveAtEnd();
        if (GoesToNextPicture) WasLoadedFromSave = false;
    }
}

/// <summary>Marks a picture that was to show its saved painting but has none. The edges of such a picture should stay sharp.</summary>
public sealed class AntialiasUpdater : Script
{
    public ContourDrawable? drawable;

    /// <summary>Has no effect, but old scenes set it.</summary>
    public Renderer? drawable_renderer;
}

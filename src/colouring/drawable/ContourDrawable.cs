using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Scenarios;
using Kelvo.ToolKit.Widgets;

namespace Kelvo.ToolKit.Colouring;

/// <summary>
/// Makes its object paintable: inside a picture's contour, or without a template anywhere on the screen.
/// It never begins by itself; the script command "draw" sets <see cref="DrawingEnabled"/>.
/// </summary>
public sealed partial class ContourDrawable : Script
{
    /// <summary>The script variable that lets a drawing go on from the saved painting.</summary>
    public const string ContinueVariable = "[DontDrawFromScratch]";

    public ContourDerivativeInfo deriv_info = new();
    public Material? ZoneMaterialOverride, DebugTilesMaterial;
    public float SpatialResolution = 1, SaveScale = 1;

    /// <summary>
    /// The strength with which the unpainted parts are filled at the end. The fill is saved too: take 0 where a painting may go on.
    /// </summary>
    public float FillingAlphaMax = 1;

    /// <summary>A script paints: also in the physics steps, and nothing is measured.</summary>
    public bool AutoDraw;
    public bool LoadUserDataAtStart, SaveTilesGlobal, UpdateAntialiasing;
    public bool RecolorSubstituteFrames = true, ShowHintAnimation = true;

    /// <summary>Path numbers from 1 in the order in which the hand walks them, negative ones backwards: "2,-1".</summary>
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

    public bool ReproductionMode => AutoDraw || deriv_info.ReproductionMode;

    /// <summary>The object's looker was on before the painting began.</summary>
    public bool LookerStateSave { get; set; }
    public bool WasLoadedFromSave { get; private set; }
    public bool PaintPath_HasOrder => !string.IsNullOrEmpty(PaintPath_Order);

    /// <summary>
    /// The settings are kept once found, because a scene that ends saves its painting when they can no longer be looked up.
    /// </summary>
    private ContourAnalyzisSettings Settings
    {
        get
        {
            if (ContourAnalyzisSettings.Instance is { } found) field = found;
            return field!;
        }
    }

    private static bool HasSettings => ContourAnalyzisSettings.Instance;

    /// <summary>The numbers of <see cref="PaintPath_Order"/> for which there is a path.</summary>
    public IEnumerable<int> PaintPath_Indices()
    {
        var paths = deriv_info.Metadata?.PaintPaths?.Count ?? 0;
        var tooLarge = paths + 1;
        int sign = 1, value = 0;
        // Whatever is neither a digit nor a sign ends a number, such as the comma after the last one.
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
        OwnRenderer?.SharedMaterial = deriv_info.DstMat;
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

    protected override void OnWake() => SceneFader.CanvasCleanup = DisposeAll;

    protected override void OnStart()
    {
        // The zone brings a collider of its own, which is there only while the picture is painted.
        foreach (var collider in GetComponents<Collider>()) Destroy(collider);
        started = true;
        OnEnable();
    }

    protected override void OnEnable()
    {
        // The first time comes from OnStart, when the settings have woken too.
        // A scene without settings cannot be painted in, so it shows the saved painting.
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

        // Only what is measured from now on counts, or a painting that goes on could be complete at once.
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

    protected override void OnDisable() => KeepPainting();

    protected override void OnPause(bool paused) => KeepPainting();

    protected override void OnQuit()
    {
        StopProcessingThread();
        KeepPainting();
        PaintingFiles.Wait();
    }

    protected override void OnDestroy()
    {
        DropPreparation();
        Dispose(clear_deriv_info: false);
        PaintingFiles.Wait();
    }

    private static void DisposeAll()
    {
        foreach (var drawable in Search.All<ContourDrawable>(includeInactive: true))
        {
            drawable.Dispose(clear_deriv_info: false);
            Destroy(drawable.SceneObject);
            // The object is there until the frame ends, and must not paint any more.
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
            // The reset has switched the drawing off.
            drawingEnabled = true;
            NextOnComplete = true;
            if (ShowHintAnimation) DrawableHintAnimator.Instance?.SetDrawable(this);
        }
        if (Completeness >= Settings.ResetCompletenessAt) NextOnComplete = false;
        CanvasPainter.TextureTile.filter_mode = Settings.PaintingFilterMode;
        NonemptyTiles ??= [];
        if (ScenarioPlayer.GetBoolVar(ContinueVariable, dflt: false, brackets: false)) LoadUserPainting(makeNoLongerReadable: false);
        RecalculatePaintingTextureSize();
        FadeDirection = 1;

        // There is nothing to measure before the first stroke.
        CompletenessIsCalculated = true;
        if (HasTemplate && !IsLiving) OwnRenderer?.SharedMaterial = PaintingMaterial;
        if (HasTemplate && deriv_info.ReproductionMode) Settings.MarkerColor = deriv_info.MostCommonColor;
        var fadesIn = !deriv_info.ReproductionMode && (HasTemplate || painter!.Tiles.Count > 0);
        ApplyFadeAlpha(fadesIn ? 0 : 1, 1);
        if (preparation == null) return;
        // The pixmap takes over the pixels that were prepared for it.
        if (paintingPixmap == null) MakePaintingPixmap();
        DropPreparation();
    }

    // The last stroke is measured on the spot: it must be in the picture that stays, and in the file.
    private void EndDrawing()
    {
        if (canvasPainter != null)
        {
            EndStroke();
            KeepPainting();
            if (HasTemplate) CollectPainting();
        }
        Settings?.ClearBrushCollections(this);
        if (IsComplete) NextOnComplete = false;
    }

    private void ReleaseAndSave()
    {
        ReleaseCanvas();

        // A painting that is saved while it is made is on its way to the final folder already, and no frame should wait for the disk.
        if (HasTemplate && (!Settings.SaveWhilePainting || ContourAnalyzisSettings.DrawingSaveHandler != null)) SaveUserPainting();

        // After a fade in this direction the paint stays in view, and counts as the child's own from now on.
        if (FadeDirection >= 1) WasLoadedFromSave = false;
    }
}

/// <summary>Marks a picture whose edges should stay sharp when it is shown without a painting.</summary>
public sealed class AntialiasUpdater : Script
{
    public ContourDrawable? drawable;

    /// <summary>Old scenes set it; it has no effect.</summary>
    public Renderer? drawable_renderer;
}

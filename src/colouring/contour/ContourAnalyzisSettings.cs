using Kelvo.Engine;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

/// <summary>The settings that all pictures of a colouring scene share.</summary>
[SceneSingleton(OnlyActive: true, AutoCreate: false, DontDestroyOnLoad: false)]
public sealed partial class ContourAnalyzisSettings : SceneSingleton<ContourAnalyzisSettings>
{
    /// <summary>True when <see cref="PaintingPerformanceTest"/> has set the two values below.</summary>
    public static bool PerformanceMeasured;

    /// <summary>The <see cref="SpatialResolution"/> at which this machine should paint fast enough.</summary>
    public static float AutoSpatialResolution = 1;

    /// <summary>
    /// Pictures with more pixels than this get a coarser resolution, so that this machine bakes them fast enough. With 0, the number of the
    /// screen's pixels is used.
    /// </summary>
    public static float MaxBakingPixels;
    public static Action<ContourDrawable>? DrawingBeginHandler, DrawingEndHandler, DrawingSaveHandler;

    public Material? FillingAndDrawingMaterial, DrawingZoneMaterial;
    public bool DebugTiles;

    /// <summary>
    /// True puts the zone and the paint a little nearer to the camera than their picture, so that nearer objects cover them. False draws
    /// them over everything.
    /// </summary>
    public bool SortByDepth;
    public int TileSize = 128;
    public TextureFilter PaintingFilterMode = TextureFilter.Bilinear;

    /// <summary>
    /// These values decide how many screen pixels lie along one pixel of the painting. SpatialResolution is multiplied by factors for the
    /// picture and the screen. The product is limited to the range from SpatialResolutionMin to SpatialResolutionMax, but SpatialResolution
    /// itself may lie outside this range.
    /// </summary>
    public float SpatialResolution = 1, SpatialResolutionMin = 2, SpatialResolutionMax = 4;

    /// <summary>
    /// The screen density for which the scene was made. On a denser screen, the painting's pixels keep their size in centimetres. With 0,
    /// the screen's density does not matter.
    /// </summary>
    public float PixelsPerCm;

    /// <summary>A positive value sets the painting's longer side in pixels, whatever the window's size is.</summary>
    public int DrawableResolutionOverride;
    public bool BakeDistanceFields = true;

    /// <summary>
    /// Moves the edges of the fill, the area, the contour and the dashes outwards. A value of 1 moves an edge by the length of a pixel's
    /// diagonal.
    /// </summary>
    public Vector4 BakeCutoffLevelOffset;

    /// <summary>
    /// A positive ratio moves the edges of the dashes towards the edges of the contour. A negative ratio moves them away.
    /// </summary>
    public float DashContourRatio = -0.25f;

    public float ZoneFadeDuration = 1, CameraRelaxationTime = 0.25f;

    // These two settings have no effect. They exist because scenes may contain them.
    public float ZoneFadeDurationArrow = 1;
    public Vector4 CameraFitMargins;

    /// <summary>
    /// In a sequence of pictures, the child may go back from the last picture by this many pictures. A negative number sets no limit.
    /// </summary>
    public int MaxUndoSteps = -1;

    public Color32 MarkerColor = new(0, 0, 0);
    public float MarkerScale = 1, EraserScale = 3;

    /// <summary>
    /// The time constant in seconds with which a stroke is smoothed. Only movements of more than <see cref="MarkerDistNoTau"/> canvas
    /// pixels in a frame are smoothed. A higher <see cref="MarkerTauPow"/> smooths these movements more.
    /// </summary>
    public float MarkerTau = 0.1f, MarkerDistNoTau = 3, MarkerTauPow = 1;

    /// <summary>True makes the paint reach the finger in every frame. False lets the paint follow the finger smoothly but later.</summary>
    public bool MarkerKeepsUp;

    /// <summary>True makes the first mouse button erase and the second one paint.</summary>
    public bool MarkerIsEraser;
    public CanvasPainter.PaintModes PaintMode;

    /// <summary>These values decide how the volume follows the stroke. See <see cref="CanvasBrushPreset.SoundState"/>.</summary>
    public float PaintSoundTau = 0.25f, PaintSoundScale = 1, PaintSoundDecay = 0.5f;
    public int EraserBrushPresetID, MarkerBrushPresetID;
    public CanvasBrushPreset[] BrushPresets = [];

    // A pen's pressure and angle change the brush. The brush's size and opacity are multiplied by the values of their curves. The distance
    // between two stamps is divided by the values of its curves.

    // By default, a pressure curve returns the pressure itself, but no more than 2 for the radius, and no more than 5 for the others.
    public Curve PenPressureRadius = Curve.Linear(0, 0, 2, 2);
    public Curve PenPressureOpacity = Curve.Linear(0, 0, 5, 5), PenPressureInterval = Curve.Linear(0, 0, 5, 5);

    // At the angle 0 the pen lies flat, and at 1 the pen stands upright.
    public Curve PenAngleRadius = Curve.Linear(0, 1.5f, 1, 1);
    public Curve PenAngleOpacity = Curve.Linear(0, 0.5f, 1, 1), PenAngleInterval = Curve.Linear(0, 1, 1, 1);

    /// <summary>True measures the painting all the time. False measures it only while the child does not paint.</summary>
    public bool NonstopCompletenessCalculations;

    /// <summary>
    /// A picture becomes complete above SufficientCompleteness, and stays complete until it falls below ResetCompletenessAt. The child may
    /// already go on to the next picture at RequiredCompleteness.
    /// </summary>
    public float SufficientCompleteness = 0.95f, RequiredCompleteness = 0.5f, ResetCompletenessAt = 0.8f;

    /// <summary>The seconds from the child's last press until a picture can become complete.</summary>
    public float DelayBeforeAccept = 1;

    /// <summary>Paint with a lower alpha does not count as painted.</summary>
    public float CompletenessAlphaThreshold = 0.5f;

    /// <summary>SaveHalfDepth saves 16 instead of 32 bits for each pixel. SaveDither then dithers the colours.</summary>
    public bool SaveHalfDepth, SaveDither;
    public float SaveScale = 1;

    /// <summary>Saves unfinished paintings too, every second while the child paints, and whenever the child leaves.</summary>
    public bool SaveWhilePainting;

    static ContourAnalyzisSettings() => Statics.OnReset(() =>
    {
        PerformanceMeasured = false;
        AutoSpatialResolution = 1;
        MaxBakingPixels = 0;
        DrawingBeginHandler = null;
        DrawingEndHandler = null;
        DrawingSaveHandler = null;
    });

    public CanvasBrushPreset EraserBrushPreset => Preset(ref EraserBrushPresetID);
    public CanvasBrushPreset MarkerBrushPreset => Preset(ref MarkerBrushPresetID);

    /// <summary>Neighbouring tiles share a row or a column of pixels, so a tile is at least two pixels wide.</summary>
    internal int UsableTileSize => Math.Max(2, TileSize);

    public CanvasBrushPreset ActiveBrushPreset(bool eraser_mode) => eraser_mode ? EraserBrushPreset : MarkerBrushPreset;

    public void ClearBrushCollections(ContourDrawable drawable)
    {
        foreach (var preset in BrushPresets) preset.ClearBrushCollection(drawable);
    }

    protected override void OnWake()
    {
        base.OnWake();
        if (BrushPresets is not { Length: > 0 }) BrushPresets = new CanvasBrushPreset[1];
        for (var i = 0; i < BrushPresets.Length; i++)
        {
            BrushPresets[i] ??= new();
            BrushPresets[i].Initialize();
        }
    }

    protected override void OnLateUpdate()
    {
        foreach (var preset in BrushPresets) preset.Quieten();
    }

    protected override void OnDisable()
    {
        foreach (var preset in BrushPresets) preset.StopSounds();
    }

    /// <summary>An id outside the list is replaced by the nearest one in the list.</summary>
    private CanvasBrushPreset Preset(ref int id)
    {
        id = Math.Clamp(id, 0, BrushPresets.Length - 1);
        return BrushPresets[id];
    }
}

using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

// This part knows where the painting lies, and how many pixels it has.
public sealed partial class ContourDrawable
{
    /// <summary>The canvas position of the painting's first pixel.</summary>
    private static readonly Vector2i CanvasOffset = new(1, 1);

    private float finalSpatialResolution;

    /// <summary>The number of screen pixels along one pixel of a prepared painting, or 0 for other paintings.</summary>
    private float preparedResolution;
    private Vector2i paintingTextureSize;
    private int tileSize;

    /// <summary>The camera's size when the painting began, in pixels of the painting.</summary>
    [NotCopied] public float CameraSize { get; set; }

    /// <summary>The vector from this object to the camera when the painting began.</summary>
    [NotCopied] public Vector3 CameraDiff { get; set; }
    public bool CameraSizeInitialized { get; private set; }

    /// <summary>The number of screen pixels along one pixel of the painting. It is worked out once, at the first reading.</summary>
    public float FinalSpatialResolution
    {
        get
        {
            if (finalSpatialResolution > 0) return finalSpatialResolution;
            var measured = ContourAnalyzisSettings.PerformanceMeasured;
            var wanted = measured ? CalcSpatialResolution_Auto(Settings) : CalcSpatialResolution_Old(Settings);
            finalSpatialResolution = Math.Min(Settings.SpatialResolutionMax, Math.Max(Settings.SpatialResolutionMin, wanted));
            return finalSpatialResolution;
        }
    }

    public Vector2i PaintingTextureSize
    {
        get
        {
            if (PaintingTexture) return PaintingTexture.Size;
            if (paintingTextureSize.max < 1) paintingTextureSize = CalcPaintingSize();
            return paintingTextureSize;
        }
    }

    public Mesh? DrawingZoneMesh => ObjectUtils.GetMesh(SceneObject);

    /// <summary>Without a template, the zone is as large as the screen.</summary>
    public Bounds DrawingZoneBounds
    {
        get
        {
            if (HasTemplate) return DrawingZoneMesh is { } mesh ? MeshUtils.CalculateBounds(mesh) : default;
            if ((Camera.Main ?? Camera.Current) is not { } camera) return default;
            var screen = camera.ScreenToWorld(Screen.Size) - camera.ScreenToWorld(default);
            float Local(Vector3 way) => Transform.InverseTransformVector(way).Magnitude;
            return new(default, new(Local(new(screen.x, 0, 0)), Local(new(0, screen.y, 0)), 0));
        }
    }

    /// <summary>The rectangle that the whole texture covers, in the object's space.</summary>
    public Rect DrawingZoneFullRect => HasTemplate ? MeshUtils.FullUVRect(DrawingZoneMesh) : DrawingZoneBounds.ToRect();

    /// <summary>The side of one pixel of the painting in world units, worked out from the pixel's diagonal.</summary>
    public float PixelSize => IsDrawingInitialized ? Transform.TransformVector(Texel).Magnitude / MathF.Sqrt(2) : 1;

    public int TileSize
    {
        get
        {
            if (tileSize <= 0 && HasSettings) tileSize = Settings.UsableTileSize;
            return tileSize;
        }
    }

    /// <summary>The size of one painting pixel. The canvas keeps it when the window changes.</summary>
    private Vector2 Texel =>
        canvasObject ? (Vector2)canvasObject.Transform.LocalScale : DrawingZoneFullRect.Size.Div(PaintingTextureSize);

    /// <summary>The resolution for a machine whose speed was measured. The parameter has no effect.</summary>
    public float CalcSpatialResolution_Auto(ContourAnalyzisSettings settings)
    {
        float budget = ContourAnalyzisSettings.MaxBakingPixels;
        if (budget <= 0) budget = Screen.Width * Screen.Height;
        CalcRequiredTextureSize(out var w, out var h, out _, out _, 1);

        // A large picture is painted coarsely, so that painting stays quick.
        float excess = Math.Max(1, (long)w * h / budget);
        return SpatialResolution * Math.Max(ContourAnalyzisSettings.AutoSpatialResolution, excess);
    }

    /// <summary>The resolution for a machine whose speed was not measured.</summary>
    public float CalcSpatialResolution_Old(ContourAnalyzisSettings settings)
    {
        var designDensity = deriv_info.PixelsPerCmOverride >= 0 ? deriv_info.PixelsPerCmOverride : settings.PixelsPerCm;

        // On a denser screen, a pixel of the painting covers more screen pixels. Its size in centimetres stays the same.
        var densityRatio = designDensity > 0 ? Math.Min(designDensity / PlatformUtils.PixelsPerCm, 1) : 1;
        return SpatialResolution * settings.SpatialResolution / densityRatio;
    }

    /// <summary>The zone's size on the screen, divided by the resolution. The sizes w and h are rounded.</summary>
    public void CalcRequiredTextureSize(out int w, out int h, out float scaledW, out float scaledH, float spatial_resolution)
    {
        var zone = DrawingZoneFullRect;
        var at = Transform.Position;
        Vector2 OnScreen(Vector3 world) => Camera.Main?.WorldToScreen(world) ?? world;
        float Length(Vector2 side) => (OnScreen(at + Transform.TransformVector(side)) - OnScreen(at)).Magnitude / spatial_resolution;
        scaledW = Length(new(zone.width, 0));
        scaledH = Length(new(0, zone.height));
        w = Math.Max(1, (int)MathF.Round(scaledW));
        h = Math.Max(1, (int)MathF.Round(scaledH));
    }

    public void RecalculatePaintingTextureSize()
    {
        if (PaintingTexture) paintingTextureSize = PaintingTexture.Size;
        else paintingTextureSize = preparation?.Size ?? CalcPaintingSize();
        if (preparation != null)
        {
            CalcRequiredTextureSize(out _, out _, out var screenPixels, out _, 1);
            preparedResolution = screenPixels / paintingTextureSize.x;
        }
        else if (!PaintingTexture) preparedResolution = 0;
    }

    /// <summary>The number of screen pixels along one pixel of the present painting.</summary>
    private float ScreenPixelsPerPixel => preparedResolution > 0 ? preparedResolution : FinalSpatialResolution;

    public void UpdateAA(Material mat)
    {
        if (!mat.Has("_AA_Size")) return;
        CalcRequiredTextureSize(out var w, out var h, out var wide, out var high, 1);
        var size = SizeBeforeGrowth(wide, high) ?? new(w, h);
        // A soft edge is two diagonals of a screen pixel wide. The shader finds the edges in a distance field, so it needs to know how much
        // the field rises over this width.
        var risePerDiagonal = ZoneBaker.RisePerDiagonal(deriv_info.MaskDFSize, size);
        var risePerEdge = 2 * risePerDiagonal;
        mat.SetFloat("_AA_Size", risePerEdge);
    }

    /// <summary>The number of tiles along each side of the canvas.</summary>
    private static Vector2i TileCounts(Vector2i painting, int tileSize)
    {
        // The canvas has a margin of one pixel on each side of the painting.
        return new(Count(painting.x + 2), Count(painting.y + 2));

        int Count(int canvasPixels)
        {
            var lastPixel = canvasPixels - 1;
            var lastTile = CanvasPainter.TileAt(lastPixel, tileSize);
            return lastTile + 1;
        }
    }

    /// <summary>The place of a tile's first pixel on the painting. The place may lie outside the painting.</summary>
    private static Vector2i FirstPixelOf(Vector2i tile, int tileSize) => CanvasPainter.OriginOf(tile, tileSize) - CanvasOffset;

    private Vector2i CalcPaintingSize()
    {
        CalcRequiredTextureSize(out var w, out var h, out var wide, out var high, FinalSpatialResolution);
        if (SizeBeforeGrowth(wide, high) is { } size) return size;
        var longerSide = Settings.DrawableResolutionOverride;
        return longerSide < 1 ? new(w, h) : new(Side(wide, high), Side(high, wide));

        // Without the small addition, a rounding error could make a side one pixel shorter.
        int Side(float own, float other) => Math.Max(1, (int)(Math.Min(1, own / other) * longerSide + 0.01f));
    }

    /// <summary>
    /// A picture that still has to grow from nothing would count as a single pixel for ever, so it gets the size of its texture. Returns
    /// null for a picture that has a size on the screen.
    /// </summary>
    private Vector2i? SizeBeforeGrowth(float wide, float high)
    {
        var hasNoSizeYet = wide == 0 && high == 0;
        return hasNoSizeYet && deriv_info.DstMat?.MainTexture is { } fields ? SizeLike(fields) : null;
    }

    private void RecordCamera()
    {
        if (CameraSizeInitialized || !IsDrawingInitialized || Camera.Main is not { } camera) return;
        CameraSize = camera.Size / PixelSize;
        CameraDiff = camera.Transform.Position - Transform.Position;
        CameraSizeInitialized = true;
    }
}

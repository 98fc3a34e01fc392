using Kelvo.Engine;
using Kelvo.Legacy.ToolKit;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

// This part owns the objects that show the zone and the paint. Reading a property makes a missing object. Setting the property to null
// destroys the object, and setting any other value does nothing.
public sealed partial class ContourDrawable
{
    public const int RenderQueue_DrawingZone = 5000, RenderQueue_Painter = 5001;

    /// <summary>With SortByDepth, the zone lies this far before the picture, and the paint lies twice as far before it.</summary>
    private const float LayerDepth = 0.002f;

    private SceneObject? canvasObject, zone;
    private Material? zoneCopy, paintingMaterial;

    /// <summary>The two shaders of the painting's material. ChoosePaintingShader switches between them.</summary>
    private Shader? settingsShader, fillingShader;
    private Pixmap<Color32>? paintingPixmap;
    private CanvasPainter_CPU? canvasPainter;

    public bool HasTemplate => deriv_info.DstMat;
    public bool HasMesh => DrawingZoneMesh;

    /// <summary>True while the zone exists, which is while the picture is being painted or is fading out.</summary>
    public bool IsLiving => zone;
    public bool IsDrawingInitialized => paintingPixmap != null || canvasObject;
    public bool UserPaintingExists => HasTemplate ? PaintingTexture : canvasPainter != null;
    public bool LoadedUserData => LoadUserDataAtStart && LoadedUserTextureMaterial;
    public Material? ZoneMaterial => ZoneMaterialOverride ? ZoneMaterialOverride : SettingsIfAny?.DrawingZoneMaterial;
    [NotCopied] public Material? LoadedUserTextureMaterial { get; set; }
    [NotCopied] public Texture? PaintingTexture { get; set; }
    public Dictionary<Vector2i, bool>? AllowedTiles { get; private set; }
    public Dictionary<Vector2i, bool>? NonemptyTiles { get; private set; }

    /// <summary>The child object whose units are the painting's pixels. It is the parent of the tiles.</summary>
    public SceneObject? canvas_coodrsys
    {
        get
        {
            if (canvasObject) return canvasObject;
            // The canvas has a margin around the painting, so its first pixel lies before the painting.
            var firstPixel = -(Vector2)CanvasOffset;
            // On the canvas, the point (0, 0) is the middle of the first pixel, and not its corner.
            var origin = firstPixel + Vector2.One / 2;
            return NewCanvas(DrawingZoneFullRect.Min + Texel.Mul(origin), Texel.To3D(1));
        }
        set
        {
            if (value == null) DestroyCanvas();
        }
    }

    public SceneObject? DrawingZone
    {
        get
        {
            if (!zone) zone = NewZone();
            return zone;
        }
        set
        {
            if (value == null) DestroyZone();
        }
    }

    public Material? DrawingZoneMaterial
    {
        get
        {
            if (!zoneCopy) zoneCopy = NewZoneMaterial();
            return zoneCopy;
        }
        set
        {
            if (value == null) DestroyZoneMaterial();
        }
    }

    public CanvasPainter_CPU? painter
    {
        get => canvasPainter ??= NewPainter();
        set
        {
            if (value == null) DestroyPainter();
        }
    }

    /// <summary>The object's own material, which shows the painting while the tiles are hidden.</summary>
    public Material PaintingMaterial
    {
        get
        {
            if (!paintingMaterial) paintingMaterial = deriv_info.ReproductionMode ? NewReproductionMaterial() : NewFillingMaterial();
            return paintingMaterial;
        }
    }

    /// <summary>
    /// The whole painting in one map. The child paints on the tiles, which are copied into this map when the completeness is measured.
    /// </summary>
    public Pixmap<Color32> PaintingPixmap => paintingPixmap ?? MakePaintingPixmap();

    /// <summary>
    /// The colour that the unpainted parts get at the end, in the file and on the screen. The zone's colour may be translucent while the
    /// child paints, but the finished picture has no holes. A FillingAndDrawingMaterial from the settings has a colour of its own for the
    /// screen.
    /// </summary>
    private Color FillColor => (ZoneMaterial?.GetColor("_ColorR") ?? Color.White).WithAlpha(1);
    private Renderer? OwnRenderer => GetComponent<Renderer>();

    public static void SetShaderKeepQueue(Material mat, Shader shader)
    {
        var queue = mat.Queue;
        mat.Shader = shader;
        mat.Queue = queue;
    }

    public void UpdatePaintingTexture()
    {
        var pixels = PaintingPixmap;
        // Measuring how complete the painting is also joins its tiles. In ReproductionMode nothing is measured, so they are joined here.
        if (deriv_info.ReproductionMode && canvasPainter != null)
            foreach (var tile in canvasPainter.Tiles.Values)
                pixels.Blit(tile.pixmap!, tile.Origin.x - CanvasOffset.x, tile.Origin.y - CanvasOffset.y);
        // A painting that was just loaded has pixels, but no texture yet.
        if (!PaintingTexture) MakePaintingTexture(pixels);
        else pixels.ToTexture(PaintingTexture);
    }

    /// <summary>
    /// Ends and saves the painting, and frees what only painting needs. The picture stays on the screen. A drawable without a template
    /// keeps its tiles, because only the tiles show its paint.
    /// </summary>
    public void MakeUndrawable()
    {
        DrawingEnabled = false;
        SettingsIfAny?.ClearBrushCollections(this);
        DebugTilesMaterial = DisposeOwn(DebugTilesMaterial);
        if (!HasTemplate) return;
        // In ReproductionMode nothing more is freed, for old scenes.
        if (deriv_info.ReproductionMode) return;
        // A picture with this material only shows its saved painting, so there is nothing to save or free.
        if (LoadedUserTextureMaterial) return;
        if (IsLiving) ReleaseAndSave();
        ReleaseTools();
    }

    /// <summary>
    /// Saves unsaved paint and frees everything. The object's renderer keeps its material until it gets another one.
    /// </summary>
    public void Dispose(bool clear_deriv_info)
    {
        KeepPainting();
        SettingsIfAny?.ClearBrushCollections(this);
        ReleaseTools();
        paintingMaterial = DisposeOwn(paintingMaterial);
        LoadedUserTextureMaterial = DisposeOwn(LoadedUserTextureMaterial);
        bakedMaskTexture = DisposeOwn(bakedMaskTexture);
        PaintingTexture = DisposeOwn(PaintingTexture);
        saveScaleSoFar = 0;
        awaitsSave = false;
        DebugTilesMaterial = DisposeOwn(DebugTilesMaterial);
        if (clear_deriv_info) deriv_info = new();
    }

    private static Material Own(Material material) => RuntimeAssets.MarkGC(material)!;

    /// <summary>
    /// Frees a material or a texture, unless a copy of the picture still shows it. Only things that were made at run time have a negative
    /// id. Things from files are shared, so they are not freed.
    /// </summary>
    private static T? DisposeOwn<T>(T? thing) where T : EngineObject
    {
        if (thing is { Id: < 0 }) DestroyIfUnused(thing);
        return null;
    }

    private Texture NewTexture(Pixmap<Color32> pixels)
    {
        var ready = PreparedFor(pixels.size);
        if (ready?.PaintingTexture is not { } texture) return MakeBakedTex(pixels, mipmap: false, readable: true);
        // The picture owns the texture now, so the preparation must not destroy it.
        ready.PaintingTexture = null;
        return Adopt(pixels.ToTexture(texture), readable: true);
    }

    private void ReleaseCanvas()
    {
        StopProcessingThread();
        // The painter returns the tiles to their pool, so the painter goes before the canvas, which is the tiles' parent.
        DestroyPainter();
        DestroyCanvas();
        DestroyZone();
        DestroyZoneMaterial();
    }

    private void DestroyPainter()
    {
        canvasPainter?.Dispose();
        canvasPainter = null;
    }

    private void DestroyCanvas() => canvasObject = ObjectUtils.Dispose(canvasObject);
    private void DestroyZone() => zone = ObjectUtils.Dispose(zone);
    private void DestroyZoneMaterial() => zoneCopy = ObjectUtils.Dispose(zoneCopy);

    private Pixmap<Color32> MakePaintingPixmap()
    {
        if (PaintingTexture)
        {
            // This conversion copies the pixels of the texture.
            paintingPixmap = (Pixmap<Color32>)PaintingTexture;
            return paintingPixmap;
        }
        var size = PaintingTextureSize;
        paintingPixmap = PreparedFor(size)?.Blank ?? new(size.x, size.y, ProcessingState.Unpainted);
        MakePaintingTexture(paintingPixmap);
        return paintingPixmap;
    }

    private void MakePaintingTexture(Pixmap<Color32> pixels)
    {
        PaintingTexture = NewTexture(pixels);
        // If there is no material yet, it will get the texture when it is made.
        if (!paintingMaterial) return;
        if (deriv_info.ReproductionMode)
        {
            paintingMaterial.MainTexture = PaintingTexture;
            return;
        }
        // Without settings, or while the picture only shows its saved painting, paintingMaterial is not visible and needs no new texture.
        var isVisible = HasSettings && !LoadedUserTextureMaterial;
        if (isVisible) paintingMaterial.SetTexture("_PaintingTex", PaintingTexture);
    }

    /// <summary>Frees what only painting needs. The baked mask's texture stays, because the picture's material still needs it.</summary>
    private void ReleaseTools()
    {
        ReleaseCanvas();
        smoother = null;
        AllowedTiles = null;
        NonemptyTiles = null;
        BakedMaskPixmap = null;
        unbakedMask = null;
        paintingPixmap = null;
        keptPixels = null;
        bakedZoneTexture = DisposeOwn(bakedZoneTexture);
    }

    private SceneObject NewCanvas(Vector3 position, Vector3 scale)
    {
        canvasObject = new("CanvasCoordSystem") { Layer = SceneObject.Layer };
        ObjectUtils.ResetToParent(canvasObject.Transform, Transform);
        if (SettingsIfAny is { SortByDepth: true }) position.z = -2 * LayerDepth;
        canvasObject.Transform.LocalPosition = position;
        canvasObject.Transform.LocalScale = scale;
        return canvasObject;
    }

    private SceneObject NewZone()
    {
        var made = new SceneObject("<DrawingZone>") { Layer = SceneObject.Layer };
        ObjectUtils.ResetToParent(made.Transform, Transform);
        if (SettingsIfAny is { SortByDepth: true }) made.Transform.LocalPosition = new(0, 0, -LayerDepth);
        ObjectUtils.CloneMeshAndRenderer(SceneObject, made);
        var box = made.AddComponent<BoxCollider>();
        var bounds = DrawingZoneBounds;
        var shown = made.GetComponent<Renderer>()!;
        box.Center = bounds.center;
        box.Size = bounds.Size;
        shown.SharedMaterial = DrawingZoneMaterial;
        shown.Enabled = !deriv_info.ReproductionMode;
        return made;
    }

    private Material NewZoneMaterial()
    {
        var material = Own(ZoneMaterial is { } source ? new(source) : new(shaderName: "zone"));
        material.MainTexture = deriv_info.DstMat!.MainTexture;
        if (SettingsIfAny is not { SortByDepth: true }) material.Queue = RenderQueue_DrawingZone;
        deriv_info.SetVectorKeyword(material);
        if (!BakeIsPossible) return material;

        // The baked texture is a finished picture of the zone, so a shader that only shows a texture is enough.
        SetShaderKeepQueue(material, Shader.Find(CanvasPainter.Tinted)!);
        material.MainTexture = BakedZoneTexture;
        return material;
    }

    private Material NewReproductionMaterial()
    {
        UpdatePaintingTexture();
        var material = Own(new(deriv_info.DstMat!) { MainTexture = PaintingTexture });
        // A shader for distance fields would take the painting's colours for distances.
        if (deriv_info.GenerateDistanceFields) SetShaderKeepQueue(material, Shader.Find(CanvasPainter.Tinted)!);
        return material;
    }

    private Material NewFillingMaterial()
    {
        fillingShader = Shader.Find("Custom/FillingShader")!;
        var source = SettingsIfAny?.FillingAndDrawingMaterial;
        var material = Own(source ? new(source) : new(fillingShader));
        if (!source) material.SetColor("_ColorR", FillColor);
        settingsShader = material.Shader;
        material.SetTexture("_PaintingTex", PaintingTexture);
        material.SetFloat(FillingAlphaId, 0);
        material.SetFloat(PaintingAlphaId, 0);
        GiveMask(material, "_MainTex");
        return material;
    }

    /// <summary>The painting's material has the filling shader at alpha 1, and the shader from the settings at any other alpha.</summary>
    private void ChoosePaintingShader(float fadeAlpha) =>
        SetShaderKeepQueue(PaintingMaterial, fadeAlpha == 1 ? fillingShader! : settingsShader!);

    private Material NewMaskedMaterial()
    {
        var material = Own(new("Painter/CanvasMaskedShader"));
        // With SortByDepth, the zone and the canvas count as equally near, and the later object covers the earlier one. So the zone comes
        // first.
        if (!zone) zone = NewZone();
        var canvas = canvas_coodrsys!.Transform;
        Vector2 pixel = canvas.LocalScale;
        // The picture may still grow from nothing, so its place in the world tells nothing.
        var from = (DrawingZoneFullRect.Min - (Vector2)canvas.LocalPosition).Div(pixel);
        var size = DrawingZoneFullRect.Size.Div(pixel);
        material.SetVector("_OffsetSize", new(from.x, from.y, size.x, size.y));
        GiveMask(material, "_MaskTex");
        return material;
    }

    private void GiveMask(Material material, string slot)
    {
        material.SetTexture(slot, BakeIsPossible ? BakedMaskTexture : deriv_info.DstMat!.MainTexture);
        ContourDerivativeInfo.SetVectorKeyword(material, deriv_info.GenerateDistanceFields && !BakeIsPossible);
    }

    private CanvasPainter_CPU NewPainter()
    {
        var material = HasTemplate && !deriv_info.ReproductionMode ? NewMaskedMaterial() : CanvasPainter.DefaultCanvasMaterial;
        if (SettingsIfAny is not { SortByDepth: true }) material.Queue = RenderQueue_Painter;
        CanvasPainter.TextureTile.filter_mode = PaintingFilter;
        var made = new CanvasPainter_CPU
        {
            AllowedTiles = AllowedTiles,
            BackgroundColor = Color.White,
            TileSize = TileSize,
            Parent = canvas_coodrsys!.Transform,
            CanvasMaterial = material,
        };
        if (!HasTemplate || paintingPixmap == null) return made;
        made.Begin();
        made.InitFromPixmap(paintingPixmap, CanvasOffset.x, CanvasOffset.y, NonemptyTiles);
        made.End();
        return made;
    }
}

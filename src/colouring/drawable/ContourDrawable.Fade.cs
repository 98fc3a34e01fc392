using Kelvo.Engine;

namespace Kelvo.ToolKit.Colouring;

// While the child paints, the zone and the tiles are visible. Before and after, the object's own renderer is visible. This part fades from
// one to the other.
public sealed partial class ContourDrawable
{
    private static readonly int ColorId = Shader.PropertyId("_Color");
    private static readonly int FillingAlphaId = Shader.PropertyId("_FillingAlpha"), PaintingAlphaId = Shader.PropertyId("_PaintingAlpha");

    private float alphaBeforeHide = 1;
    private bool hiddenByFade;

    /// <summary>How visible the zone and the tiles are, from 0 to 1. The child can paint only at 1.</summary>
    [NotCopied] public float FadeAlpha { get; set; }

    /// <summary>
    /// 1 while the child paints. When the painting ends, this becomes 1 if the child goes on to the next picture, −1 if the child goes back
    /// to the previous picture, and 0 otherwise.
    /// </summary>
    [NotCopied] public int FadeDirection { get; set; }

    private bool GoesToNextPicture => FadeDirection > 0;
    private bool GoesToPreviousPicture => FadeDirection < 0;

    /// <summary>
    /// On an object without a mesh, only the tiles show the paint. They fade in as usual, but fade out only if the child goes back.
    /// </summary>
    private bool TilesStay => !HasMesh && !GoesToPreviousPicture;

    public void ApplyFadeAlpha(float new_alpha, float alpha_step)
    {
        if (HasTemplate && !deriv_info.ReproductionMode) FadePicture(new_alpha, alpha_step);

        var alpha = TilesStay ? Math.Max(new_alpha, FadeAlpha) : new_alpha;
        foreach (var tile in painter!.Tiles.Values)
        {
            tile.material!.Color = Color.White.WithAlpha(alpha);
            EnableRendererOnAlpha(tile.Renderer, alpha, apply_alpha: false);
        }
        FadeAlpha = alpha;
    }

    /// <summary>
    /// Hides the renderer if the alpha is 0, and shows it otherwise. With <paramref name="apply_alpha"/>, the painting's material becomes
    /// transparent when the renderer is hidden, and gets its own alpha back when the renderer is shown.
    /// </summary>
    public void EnableRendererOnAlpha(Renderer? rndr, float new_alpha, bool apply_alpha)
    {
        rndr?.Enabled = new_alpha != 0;
        if (!apply_alpha) return;
        hiddenByFade = new_alpha == 0;
        if (!PaintingMaterial.Has(ColorId)) return;
        var color = PaintingMaterial.Color;
        if (hiddenByFade && color.a != 0) alphaBeforeHide = color.a;
        PaintingMaterial.Color = color.WithAlpha(hiddenByFade ? 0 : alphaBeforeHide);
    }

    /// <summary>Outlines each tile.</summary>
    public void DisplayDebugTiles()
    {
        if (canvasPainter == null) return;
        foreach (var tile in canvasPainter.Tiles.Values)
        {
            var outline = tile.tfm!.GetComponent<LineRenderer>() ?? NewOutline(tile);
            outline.Enabled = tile.Renderer!.Enabled;
        }
    }

    private void BeginFade()
    {
        // An empty surface has nothing to fade in, so the child can paint on it at once.
        var fadesIn = !deriv_info.ReproductionMode && (HasTemplate || painter!.Tiles.Count > 0);
        ApplyFadeAlpha(fadesIn ? 0 : 1, alpha_step: 1);
    }

    private void StepFade()
    {
        var step = deriv_info.ReproductionMode || Settings.ZoneFadeDuration <= 0 ? 1 : Time.Delta / Settings.ZoneFadeDuration;
        if (!drawingEnabled) step = -step;
        var alpha = Mathf.Clamp01(FadeAlpha + step);
        if (alpha != FadeAlpha) ApplyFadeAlpha(alpha, step);
    }

    private void FadePicture(float alpha, float step)
    {
        ChoosePaintingShader(alpha);
        if (GoesToPreviousPicture)
        {
            // The filled painting disappears together with the zone.
            ShowPicture(visible: alpha != 0, filling: alpha, painting: alpha);
        }
        else if (alpha == 1)
        {
            // The zone and the tiles now show the whole picture.
            ShowPicture(visible: false, filling: 0, painting: 0);
        }
        else
        {
            // The fill appears while the zone disappears. While the zone appears, there is no fill.
            var zoneAppears = step > 0;
            ShowPicture(visible: true, filling: zoneAppears ? 0 : 1 - alpha, painting: PaintingTexture ? 1 : 0);
        }
        DrawingZoneMaterial!.Color = Color.White.WithAlpha(alpha);
    }

    /// <summary>
    /// Shows or hides the object's own renderer. The renderer draws the painting, and a fill for the unpainted parts, with the given
    /// strengths.
    /// </summary>
    private void ShowPicture(bool visible, float filling, float painting)
    {
        SetStrengths(PaintingMaterial);
        // A graph may fade the picture at the same time. The renderer then has a copy of the material.
        var shown = OwnRenderer?.SharedMaterial;
        if (shown && shown.Has(PaintingAlphaId)) SetStrengths(shown);
        EnableRendererOnAlpha(OwnRenderer, visible ? 1 : 0, apply_alpha: true);

        void SetStrengths(Material material)
        {
            material.SetFloat(FillingAlphaId, FillingAlphaMax * filling);
            material.SetFloat(PaintingAlphaId, painting);
        }
    }

    /// <summary>Lets the renderer show the painting. The picture becomes opaque, even if a graph has faded it before.</summary>
    private void TakeRenderer()
    {
        alphaBeforeHide = 1;
        OwnRenderer?.SharedMaterial = PaintingMaterial;
    }

    /// <summary>
    /// While the child paints, a graph may fade or tint the picture. The renderer then has a copy of the material, which does not show the
    /// painting. So the renderer gets its own material back, with the alpha of the copy.
    /// </summary>
    private void TakeBackRenderer()
    {
        // In ReproductionMode, a copy shows the painting too.
        if (deriv_info.ReproductionMode) return;
        var shown = OwnRenderer?.SharedMaterial;
        if (!shown || shown == PaintingMaterial) return;
        TakeRenderer();
        if (shown.Has(ColorId)) alphaBeforeHide = shown.Color.a;
    }

    /// <summary>
    /// The graph may have faded the zone and the tiles together with the picture. Their own materials must be back before they can fade
    /// out. What the graph has hidden keeps its copy, and so stays hidden.
    /// </summary>
    private void TakeBackLayers()
    {
        foreach (var tile in canvasPainter!.Tiles.Values) TakeBack(tile.Renderer!, tile.material!);
        if (zone) TakeBack(zone.GetComponent<Renderer>()!, DrawingZoneMaterial!);

        static void TakeBack(Renderer layer, Material own)
        {
            if (layer.SharedMaterial!.Color.a == 1) layer.SharedMaterial = own;
        }
    }

    private LineRenderer NewOutline(CanvasPainter.TextureTile tile)
    {
        if (!DebugTilesMaterial)
            DebugTilesMaterial = Own(new(CanvasPainter.Tinted) { Color = Color.Black, Queue = RenderQueue_Painter + 1 });
        var line = tile.tfm!.SceneObject.AddComponent<LineRenderer>();
        line.SharedMaterial = DebugTilesMaterial;
        line.UseWorldSpace = false;
        line.StartWidth = 2;
        line.EndWidth = 2;
        line.Color = Color.Black;
        line.SetPoints([.. tile.mesh!.VertexSpan, tile.mesh.VertexSpan[0]]);
        return line;
    }
}

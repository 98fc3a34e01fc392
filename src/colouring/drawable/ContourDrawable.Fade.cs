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
    public float FadeAlpha { get; set; }

    /// <summary>
    /// 1 if the child has gone on from this picture, and −1 if the child has gone back. A painting that the child has gone back from fades
    /// out together with the zone.
    /// </summary>
    public int FadeDirection { get; set; }

    private bool HasGoneOn => FadeDirection > 0;
    private bool HasGoneBack => FadeDirection < 0;

    public void ApplyFadeAlpha(float new_alpha, float alpha_step)
    {
        if (HasTemplate && !deriv_info.ReproductionMode) FadePicture(new_alpha, alpha_step);

        // A drawable without a mesh is a free surface, whose paint stays when the drawing ends.
        var tilesStay = !HasMesh && !HasGoneBack;
        var alpha = tilesStay ? Math.Max(new_alpha, FadeAlpha) : new_alpha;
        foreach (var tile in painter!.Tiles.Values)
        {
            tile.material!.Color = Color.White.WithAlpha(alpha);
            EnableRendererOnAlpha(tile.Renderer, alpha, apply_alpha: false);
        }
        FadeAlpha = alpha;
    }

    /// <summary>Hides the renderer if the alpha is 0. With <paramref name="apply_alpha"/>, the painting's material is hidden too.</summary>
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
        // This is the material of the object's own renderer. It draws the painting, and a fill for the unpainted parts.
        var material = PaintingMaterial;
        // At alpha 1, the tiles show the painting, and the object's own renderer is hidden. Old scenes expect the filling shader then.
        var tilesShowPainting = alpha == 1;
        SetShaderKeepQueue(material, tilesShowPainting ? fillingShader! : paintingShader!);
        var filling = alpha;
        var painting = alpha;
        if (!HasGoneBack)
        {
            // The fill appears while the zone disappears.
            var zoneAppears = step > 0;
            filling = zoneAppears ? 0 : 1 - alpha;
            // The object shows the painting whenever the tiles are not fully visible.
            painting = tilesShowPainting || !PaintingTexture ? 0 : 1;
        }
        material.SetFloat(FillingAlphaId, FillingAlphaMax * filling);
        material.SetFloat(PaintingAlphaId, painting);
        EnableRendererOnAlpha(OwnRenderer, HasGoneBack ? alpha : 1 - alpha, apply_alpha: true);
        DrawingZoneMaterial!.Color = Color.White.WithAlpha(alpha);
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

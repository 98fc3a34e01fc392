using Kelvo.Engine;
using Kelvo.ToolKit.App;
using Kelvo.ToolKit.Core;

namespace Kelvo.ToolKit.Colouring;

/// <summary>Keeps the paint in the tiles' textures only: a camera on each changed tile draws all new stamps into it.</summary>
public sealed class CanvasPainter_GPU : CanvasPainter
{
    public Material? PaintMaterial = RuntimeAssets.MarkGC(new Material("Painter/PaintShader"));
    public Material? EraseMaterial = RuntimeAssets.MarkGC(new Material("Painter/EraseShader"));
    public Mesh? marker_mesh = RuntimeAssets.MarkGC(new Mesh());
    private readonly List<Vector2> dots = [];
    private readonly QuadList quads = new();

    /// <summary>The brush of the latest stamp. Between the stamps of a stroke, the canvas has no brush.</summary>
    private CanvasPainterBrush? stamp;

    /// <summary>Draws the stamps over the current render target and copies the result into the tile.</summary>
    public void OnRender(TextureTile tile)
    {
        var material = EraserMode ? EraseMaterial : PaintMaterial;
        if (stamp != null && marker_mesh && material != null)
        {
            material.Color = stamp.BrushColor;
            material.MainTexture = stamp.CachedTexture;

            // The mesh of stamps is in canvas pixels, so the visible frame is given in canvas pixels too. The middle of pixel 5 is at 5,
            // and its left edge is at 4.5.
            float left = tile.Origin.x - 0.5f, bottom = tile.Origin.y - 0.5f;
            var space = DrawSpace.Frame(left, left + tile.size, bottom, bottom + tile.size);
            Engine.Graphics.DrawMesh(marker_mesh, Matrix4.Identity, material, space: space);
        }
        tile.GrabFront();
    }

    protected override void OnBegin() => marker_mesh?.Clear();

    protected override void OnPaint(float x, float y)
    {
        if (Brush == null) return;
        stamp = Brush;
        dots.Add(new(x, y));
    }

    protected override void OnEnd()
    {
        if (stamp != null && marker_mesh)
        {
            quads.Clear();
            foreach (var dot in dots) quads.Add(dot, new(stamp.Width / 2, stamp.Height / 2));
            quads.WriteTo(marker_mesh);
        }
        dots.Clear();
    }

    protected override void UpdateTile(TextureTile tile)
    {
        tile.tex_painter!.painter_gpu = this;
        tile.tex_painter.SetEnabled(true);
        // A slow computer does not draw every frame, and the next stamps may come before it draws again.
        tile.tex_painter.cam!.Render();
    }

    protected override void OnDispose()
    {
        marker_mesh = ObjectUtils.Dispose(marker_mesh);
        PaintMaterial = ObjectUtils.Dispose(PaintMaterial);
        EraseMaterial = ObjectUtils.Dispose(EraseMaterial);
    }
}

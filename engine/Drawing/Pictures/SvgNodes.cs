using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>A shape or a group of a drawing, in file units, y down.</summary>
internal abstract class SvgNode
{
    public SKMatrix Place = SKMatrix.Identity;
    public float Opacity = 1;
    public SKPath? Clip;

    /// <summary>
    /// A hidden node is left out when its group is drawn. It is seen only in a picture that shows this node alone, by its id.
    /// </summary>
    public bool Hidden;

    public void Draw(SKCanvas canvas)
    {
        var before = canvas.Save();
        canvas.Concat(Place);
        if (Clip != null) canvas.ClipPath(Clip, antialias: true);
        if (Opacity < 1)
        {
            using var layer = new SKPaint { Color = SKColors.White.WithAlpha((byte)MathF.Round(Opacity * 255)) };
            canvas.SaveLayer(BoxInside(SKMatrix.Identity), layer);
        }
        DrawInside(canvas);
        canvas.RestoreToCount(before);
    }

    /// <summary>The tight box of everything drawn, strokes included; empty when there is nothing.</summary>
    public SKRect Box(SKMatrix outer)
    {
        outer = SKMatrix.Concat(outer, Place);
        var box = BoxInside(outer);
        if (Clip == null || box.IsEmpty) return box;
        return SKRect.Intersect(box, BoxOf(Clip, outer));
    }

    protected static SKRect BoxOf(SKPath path, SKMatrix matrix)
    {
        using var moved = new SKPath(path);
        moved.Transform(matrix);
        return moved.TightBounds;
    }

    protected abstract void DrawInside(SKCanvas canvas);

    /// <summary>Returns the box of everything that <see cref="DrawInside"/> draws, after the matrix has transformed it.</summary>
    protected abstract SKRect BoxInside(SKMatrix matrix);
}

internal sealed class SvgGroup(List<SvgNode> children) : SvgNode
{
    protected override void DrawInside(SKCanvas canvas)
    {
        foreach (var child in children)
            if (!child.Hidden) child.Draw(canvas);
    }

    protected override SKRect BoxInside(SKMatrix matrix)
    {
        var all = SKRect.Empty;
        foreach (var child in children)
        {
            if (child.Hidden) continue;
            var box = child.Box(matrix);
            if (box.IsEmpty) continue;
            all = all.IsEmpty ? box : SKRect.Union(all, box);
        }
        return all;
    }
}

internal sealed class SvgShape(SKPath path, SKPaint? fill, SKPaint? stroke) : SvgNode
{
    /// <summary>A layer for the opacity is costly. A shape with a single paint can have its opacity in that paint instead.</summary>
    public void MoveOpacityIntoPaint()
    {
        if (Opacity >= 1) return;
        if (fill != null && stroke != null) return;
        if ((fill ?? stroke) is not { } paint) return;
        paint.Color = paint.Color.WithAlpha((byte)MathF.Round(paint.Color.Alpha * Opacity));
        Opacity = 1;
    }

    protected override void DrawInside(SKCanvas canvas)
    {
        if (fill != null) canvas.DrawPath(path, fill);
        if (stroke != null) canvas.DrawPath(path, stroke);
    }

    protected override SKRect BoxInside(SKMatrix matrix)
    {
        using var edge = stroke?.GetFillPath(path);
        if (edge == null) return BoxOf(path, matrix);
        var box = BoxOf(edge, matrix);
        // An unbroken stroke goes around the whole fill. A dashed stroke has gaps, and the fill can reach farther there.
        return fill == null ? box : SKRect.Union(box, BoxOf(path, matrix));
    }
}

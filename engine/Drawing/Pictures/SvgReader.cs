using System.Xml;
using System.Xml.Linq;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// Reads the part of SVG that our drawings use: groups, shapes, gradients, clips and copies. It starts far quicker than a complete SVG
/// library, and each group can be drawn alone. Anything unknown in a file is an error, so that no drawing silently lacks something.
/// </summary>
internal sealed class SvgReader
{
    private const int MostLinkedGradients = 8;

    private readonly Dictionary<string, XElement> ids = [];
    private readonly Dictionary<string, SvgPart> parts = [];
    private readonly SvgLimits limits = new();
    private readonly SKRect view;

    private SvgReader(XElement root)
    {
        view = View(root);
        foreach (var e in root.DescendantsAndSelf())
        {
            SpreadStyle(e);
            limits.Count(e);
            if (Text(e, "id") is { } id) ids[id] = e;
        }
        SvgVocabulary.Check(root, ids);
        var uses = new Queue<XElement>(UsesIn(root));
        while (uses.TryDequeue(out var use))
        {
            // A group that copies itself would go on without end. Expand counts the elements and stops at a limit with an error.
            var copy = Expand(use);
            foreach (var inner in UsesIn(copy)) uses.Enqueue(inner);
        }
    }

    public static SvgDrawing Read(Stream stream)
    {
        using var file = XmlReader.Create(stream, SvgLimits.OfFile);
        var root = XElement.Load(file, LoadOptions.SetLineInfo);
        var reader = new SvgReader(root);
        var whole = new SvgPart(reader.Group(root, SKMatrix.Identity), SKMatrix.Identity, Pivot(root), reader.view);
        return new(whole, reader.parts);
    }

    private static SKRect View(XElement root)
    {
        if (Text(root, "viewBox") is not { } box) return SKRect.Create(Number(root, "width", 100), Number(root, "height", 100));
        return Numbers(box) is [var x, var y, var width, var height]
            ? SKRect.Create(x, y, width, height)
            : throw new SvgException(root, "a viewBox has four numbers");
    }

    // ---- elements ----

    private SvgNode? Node(XElement e, SKMatrix outer)
    {
        try { return ReadNode(e, outer); }
        catch (Exception fault) when (fault is not SvgException) { throw new SvgException(e, fault.Message); }
    }

    private SvgNode? ReadNode(XElement e, SKMatrix outer)
    {
        if (e.Name.LocalName is "defs" or "title" or "desc" or "metadata" or "clipPath" or "linearGradient" or "radialGradient")
            return null;
        var place = Text(e, "transform") is { } t ? SvgValues.Transform(t) : SKMatrix.Identity;
        var inner = SKMatrix.Concat(outer, place);
        SvgNode node = e.Name.LocalName == "g" ? Group(e, inner) : Shape(e, inner);
        node.Place = place;
        node.Opacity = Number(e, "opacity", 1);
        (node as SvgShape)?.MoveOpacityIntoPaint();
        // When the opacity has moved into the paint, node.Opacity is 1, and the shape needs no layer.
        if (node.Opacity < 1) limits.CountLayer(e, view);
        node.Clip = Clip(e);
        node.Hidden = Text(e, "display") == "none";
        if (Text(e, "id") is { } id) parts[id] = new(node, outer, Pivot(e));
        return node;
    }

    private SvgGroup Group(XElement e, SKMatrix inner) =>
        new([.. e.Elements().Select(child => Node(child, inner)).OfType<SvgNode>()]);

    private SvgShape Shape(XElement e, SKMatrix toFile)
    {
        var path = Path(e);
        limits.CountPaint(e, SKRect.Intersect(toFile.MapRect(path.Bounds), view));
        path.FillType = Inherited(e, "fill-rule") == "evenodd" ? SKPathFillType.EvenOdd : SKPathFillType.Winding;
        return new(path, Paint(e, "fill", "black", path), Stroke(e, path));
    }

    private static SKPath Path(XElement e)
    {
        float N(string name) => Number(e, name, 0);
        var kind = e.Name.LocalName;
        if (kind == "path")
        {
            var data = Text(e, "d") ?? "";
            return SKPath.ParseSvgPathData(data) ?? throw new FormatException($"a path cannot be read: {data}");
        }
        using var path = new SKPathBuilder();
        switch (kind)
        {
            case "rect":
                var box = SKRect.Create(N("x"), N("y"), N("width"), N("height"));
                // When the file has only one radius, it counts for both axes.
                float rx = Number(e, "rx", N("ry")), ry = Number(e, "ry", rx);
                path.AddRoundRect(box, MathF.Min(rx, box.Width / 2), MathF.Min(ry, box.Height / 2));
                break;
            case "circle":
                path.AddCircle(N("cx"), N("cy"), N("r"));
                break;
            case "ellipse":
                path.AddOval(SKRect.Create(N("cx") - N("rx"), N("cy") - N("ry"), N("rx") * 2, N("ry") * 2));
                break;
            case "line":
                path.MoveTo(N("x1"), N("y1"));
                path.LineTo(N("x2"), N("y2"));
                break;
            case "polyline" or "polygon":
                var n = Numbers(Text(e, "points") ?? "");
                var corners = Enumerable.Range(0, n.Length / 2).Select(i => new SKPoint(n[i * 2], n[i * 2 + 1]));
                path.AddPoly([.. corners], close: kind == "polygon");
                break;
            default:
                throw new FormatException($"<{kind}> is not drawn");
        }
        return path.Detach();
    }

    private SKPath? Clip(XElement e)
    {
        if (Reference(Text(e, "clip-path")) is not { } clip) return null;
        using var all = new SKPathBuilder();
        foreach (var shape in clip.Elements())
        {
            // Each use of a clip reads its shapes anew, so they count again.
            limits.Count(shape);
            using var path = Path(shape);
            if (Text(shape, "transform") is { } t) path.Transform(SvgValues.Transform(t));
            all.AddPath(path);
        }
        return all.Detach();
    }

    // ---- paint ----

    private SKPaint? Stroke(XElement e, SKPath path)
    {
        var width = SvgValues.Number(Inherited(e, "stroke-width") ?? "1");
        if (width <= 0 || Paint(e, "stroke", "none", path) is not { } paint) return null;
        paint.IsStroke = true;
        paint.StrokeWidth = width;
        paint.StrokeMiter = SvgValues.Number(Inherited(e, "stroke-miterlimit") ?? "4");
        paint.StrokeCap = Inherited(e, "stroke-linecap") switch
        {
            "round" => SKStrokeCap.Round,
            "square" => SKStrokeCap.Square,
            _ => SKStrokeCap.Butt,
        };
        paint.StrokeJoin = Inherited(e, "stroke-linejoin") switch
        {
            "round" => SKStrokeJoin.Round,
            "bevel" => SKStrokeJoin.Bevel,
            _ => SKStrokeJoin.Miter,
        };
        if (Inherited(e, "stroke-dasharray") is { } dashes && dashes != "none")
        {
            var n = Numbers(dashes);
            limits.CountDashes(e, path, n);
            // Dashes and gaps take turns. With an odd number of lengths, each length is a dash in one round and a gap in the next.
            var rounds = n.Length % 2 == 0 ? n : [.. n, .. n];
            var offset = SvgValues.Number(Inherited(e, "stroke-dashoffset") ?? "0");
            paint.PathEffect = SKPathEffect.CreateDash(rounds, offset);
        }
        return paint;
    }

    private SKPaint? Paint(XElement e, string kind, string normal, SKPath path)
    {
        var text = Inherited(e, kind) ?? normal;
        if (text is "none" or "transparent") return null;
        var paint = new SKPaint { IsAntialias = true };
        var color = SKColors.Black;
        if (Reference(text) is { } gradient) paint.Shader = Gradient(gradient, path);
        else color = SvgValues.ToColor(text);
        var alpha = SvgValues.Number(Inherited(e, kind + "-opacity") ?? "1");
        paint.Color = Faded(color, alpha);
        return paint;
    }

    private static SKColor Faded(SKColor color, float opacity) =>
        color.WithAlpha((byte)MathF.Round(color.Alpha * Mathf.Clamp01(opacity)));

    private SKShader Gradient(XElement e, SKPath path)
    {
        var family = WithLinked(e);
        string? Value(string name) => family.Select(g => Text(g, name)).FirstOrDefault(value => value != null);
        float N(string name, float normal) => Value(name) is { } value ? SvgValues.Number(value) : normal;

        var (colors, offsets) = Stops(family.Find(g => g.Elements().Any()) ?? e);
        var place = Value("gradientTransform") is { } t ? SvgValues.Transform(t) : SKMatrix.Identity;
        // Unless the file says "userSpaceOnUse", the gradient's numbers are shares of the shape's box.
        if (Value("gradientUnits") != "userSpaceOnUse") place = SKMatrix.Concat(Over(path.TightBounds), place);
        var mode = Value("spreadMethod") switch
        {
            "reflect" => SKShaderTileMode.Mirror,
            "repeat" => SKShaderTileMode.Repeat,
            _ => SKShaderTileMode.Clamp,
        };
        if (e.Name.LocalName == "linearGradient")
        {
            var start = new SKPoint(N("x1", 0), N("y1", 0));
            var end = new SKPoint(N("x2", 1), N("y2", 0));
            return SKShader.CreateLinearGradient(start, end, colors, offsets, mode, place);
        }
        var center = new SKPoint(N("cx", 0.5f), N("cy", 0.5f));
        var focus = new SKPoint(N("fx", center.X), N("fy", center.Y));
        return SKShader.CreateTwoPointConicalGradient(focus, 0, center, N("r", 0.5f), colors, offsets, mode, place);
    }

    /// <summary>A gradient may take its stops and settings from another one, and that from a third.</summary>
    private List<XElement> WithLinked(XElement gradient)
    {
        List<XElement> family = [gradient];
        while (Linked(family[^1]) is { } next)
        {
            if (family.Count == MostLinkedGradients) throw new SvgException(gradient, "its gradients refer to each other without end");
            family.Add(next);
        }
        return family;
    }

    private (SKColor[] colors, float[] offsets) Stops(XElement gradient)
    {
        // Each use of a gradient reads its stops anew, so they count again.
        foreach (var stop in gradient.Elements()) limits.Count(stop);
        return ([.. gradient.Elements().Select(ColorOf)], [.. gradient.Elements().Select(s => Number(s, "offset", 0))]);

        static SKColor ColorOf(XElement stop)
        {
            var c = SvgValues.ToColor(Text(stop, "stop-color") ?? "black");
            return Faded(c, Number(stop, "stop-opacity", 1));
        }
    }

    /// <summary>
    /// Stretches the square from 0 to 1 over a box. The box of a straight line has no width or no height, so 0.01 takes the place of zero.
    /// </summary>
    private static SKMatrix Over(SKRect box) =>
        new(MathF.Max(box.Width, 0.01f), 0, box.Left, 0, MathF.Max(box.Height, 0.01f), box.Top, 0, 0, 1);

    // ---- values ----

    /// <summary>Turns each declaration in a style attribute into an attribute of its own.</summary>
    private static void SpreadStyle(XElement e)
    {
        if (Text(e, "style") is not { } style) return;
        // A harmful file may have millions of declarations here. They are not all read, because SvgLimits refuses such a file anyway.
        const int tooMany = SvgLimits.MostAttributes + 1;
        foreach (var declaration in style.Split(';', tooMany, StringSplitOptions.RemoveEmptyEntries))
            if (declaration.Split(':', 2, StringSplitOptions.TrimEntries) is [var name, var value]) e.SetAttributeValue(name, value);
    }

    private static IEnumerable<XElement> UsesIn(XElement e) => e.Descendants().Where(inner => inner.Name.LocalName == "use");

    /// <summary>Replaces a "use" element with a group that holds a copy of the element in its link. Returns the group.</summary>
    private XElement Expand(XElement use)
    {
        if (Linked(use) is not { } source) throw new SvgException(use, $"<use> refers to nothing: {Text(use, "href")}");
        var copy = new XElement(source);
        // Each id goes on naming the original element, and not its copy.
        foreach (var e in copy.DescendantsAndSelf()) e.SetAttributeValue("id", null);
        var shift = FormattableString.Invariant($"{Text(use, "transform")} translate({Number(use, "x", 0)} {Number(use, "y", 0)})");
        var kept = use.Attributes().Where(a => a.Name.LocalName is not ("x" or "y" or "width" or "height" or "href" or "transform"));
        var group = new XElement(use.Name.Namespace + "g", kept, new XAttribute("transform", shift), copy);
        use.ReplaceWith(group);
        foreach (var e in group.DescendantsAndSelf()) limits.Count(e);
        return group;
    }

    /// <summary>Returns the element that a text like "url(#id)" refers to.</summary>
    private XElement? Reference(string? text)
    {
        if (text?.StartsWith("url(") != true) return null;
        return ids.GetValueOrDefault(SvgValues.IdIn(text));
    }

    private XElement? Linked(XElement e) => Text(e, "href") is { } link ? ids.GetValueOrDefault(link.TrimStart('#')) : null;

    private static Vector2? Pivot(XElement e) => Text(e, "data-pivot") is { } p && Numbers(p) is [var x, var y] ? new(x, y) : null;

    private static string? Inherited(XElement e, string name)
    {
        for (var at = e; at != null; at = at.Parent)
            if (Text(at, name) is { } value && value != "inherit") return value;
        return null;
    }

    private static string? Text(XElement e, string name)
    {
        foreach (var a in e.Attributes())
            if (a.Name.LocalName == name) return a.Value;
        return null;
    }

    private static float Number(XElement e, string name, float normal) => Text(e, name) is { } text ? SvgValues.Number(text) : normal;
    private static float[] Numbers(string text) => SvgValues.Numbers(text);
}

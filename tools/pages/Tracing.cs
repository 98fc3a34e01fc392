/*
 * Turns an SVG drawing into a simpler one of black areas and white lines, from which Page reads
 * the shape by alpha and the lines by red. Of keeps two parts of the root and maps them to larger
 * coordinates. Traced walks down their groups and drops, redraws or doubles each shape, with Drawn
 * making the changed copies.
 */
using System.Xml.Linq;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;

namespace Kelvo.Pages;

/// <summary>A character's body and leaves as black shapes with white outlines, large, without face, limbs, light and shade.</summary>
public static class Tracing
{
    /// <summary>Pixels for a unit of the drawing.</summary>
    public const int Scale = 3;
    private const float Line = 6, ThinLine = 4.5f;

    public static string Of(string file)
    {
        var drawing = XDocument.Load(file).Root!;
        var box = ((string)drawing.Attribute("viewBox")!).Split(' ').Select(int.Parse).ToArray();
        var svg = drawing.Name.Namespace;
        var parts = drawing.Elements().Where(part => (string?)part.Attribute("id") is Rig.Leaves or Rig.Head);
        // A viewBox of "10 20 100 80" becomes "0 0 300 240"; the translation acts before the
        // scale, so the point 10,20 lands on 0,0.
        return new XElement(drawing.Name, new XAttribute("viewBox", $"0 0 {box[2] * Scale} {box[3] * Scale}"),
            drawing.Element(svg + "defs"),
            new XElement(svg + "g", new XAttribute("transform", $"scale({Scale}) translate({-box[0]} {-box[1]})"),
                parts.SelectMany(Traced)))
            .ToString();
    }

    private static IEnumerable<XElement> Traced(XElement shape)
    {
        // Groups keep their attributes, so a transform on them still places the shapes inside.
        if (shape.Name.LocalName == "g") return [new(shape.Name, shape.Attributes(), shape.Elements().SelectMany(Traced))];
        var opacity = (float?)shape.Attribute("opacity") ?? 1;
        var width = (float?)shape.Attribute("stroke-width") ?? 0;
        // A faint filling is light or shade.
        if ((string?)shape.Attribute("fill") != "none") return opacity < 0.6f ? [] : [Drawn(shape, "#000", "#fff", Line)];
        if (width < 9) return [Drawn(shape, "none", "#fff", ThinLine)];

        // A broad stroke is a stalk, unless it is a gleam.
        if (opacity < 1 || IsPale((string?)shape.Attribute("stroke"))) return [];
        // The later black stroke covers the middle of the white one: a width of 10 gives 16 under
        // 4, so 6 of white stays on each side.
        return [Drawn(shape, "none", "#fff", width + Line), Drawn(shape, "none", "#000", width - Line)];
    }

    private static bool IsPale(string? stroke) => Color.TryParse(stroke, out var color) && color.r + color.g + color.b > 2.2f;

    private static XElement Drawn(XElement shape, string fill, string stroke, float width)
    {
        var copy = new XElement(shape);
        foreach (var (name, value) in (IEnumerable<(string, object)>)
            [("fill", fill), ("stroke", stroke), ("stroke-width", width), ("stroke-linejoin", "round"), ("opacity", 1)])
            copy.SetAttributeValue(name, value);
        return copy;
    }
}

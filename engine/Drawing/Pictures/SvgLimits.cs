using System.Xml;
using System.Xml.Linq;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// Counts what it takes to read and draw one file, so that no file can fill the memory or keep a processor busy for minutes. The limits lie
/// far above any drawing that a person makes.
/// </summary>
internal sealed class SvgLimits
{
    public const int MostAttributes = 60;
    private const int MostNested = 50, MostNestedLayers = 4, MostDashes = 20_000;
    private const int MostElements = 20_000, MostCharacters = 1 << 20;

    /// <summary>The limit for the area of all shapes together, in square units.</summary>
    private const double MostPaint = 2e9;

    private int elements, characters;
    private double dashes, paint;

    /// <summary>An XML entity can stand for a long text, so the characters that entities insert are limited too.</summary>
    public static XmlReaderSettings OfFile { get; } = new()
    {
        DtdProcessing = DtdProcessing.Parse,
        IgnoreWhitespace = true,
        MaxCharactersFromEntities = MostCharacters,
        MaxCharactersInDocument = MostCharacters,
    };

    /// <summary>
    /// Call it each time an element is read. An element of a gradient or a clip is read again for every shape that uses it.
    /// </summary>
    public void Count(XElement e)
    {
        elements++;
        characters += e.Attributes().Sum(a => a.Value.Length);
        if (elements > MostElements || characters > MostCharacters) throw new SvgException(e, "the drawing is too large");
        if (e.Attributes().Skip(MostAttributes).Any()) throw new SvgException(e, "there are too many attributes");
        if (e.Ancestors().Skip(MostNested).Any()) throw new SvgException(e, "it is nested too deeply");
    }

    /// <summary>A transparent group is drawn on a layer, which takes as much memory as the whole picture until the group is done.</summary>
    public void CountLayer(XElement e, SKRect view)
    {
        if (e.AncestorsAndSelf().Count(outer => outer.Attribute("opacity") != null) > MostNestedLayers)
            throw new SvgException(e, "too many transparent groups lie in each other");
        CountPaint(e, view);
    }

    public void CountPaint(XElement e, SKRect box)
    {
        paint += (double)box.Width * box.Height;
        // No comparison with NaN is true, so NaN needs a test of its own.
        if (paint > MostPaint || double.IsNaN(paint)) throw new SvgException(e, "too many large shapes lie over each other");
    }

    public void CountDashes(XElement e, SKPath path, float[] pattern)
    {
        using var measure = new SKPathMeasure(path);
        do
        {
            dashes += measure.Length / pattern.Sum();
        }
        while (measure.NextContour());
        if (dashes > MostDashes || double.IsNaN(dashes)) throw new SvgException(e, "there are too many dashes");
    }
}

using System.Xml;
using System.Xml.Linq;
using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>
/// Counts what it takes to read and draw one file, so that a small one cannot fill the memory or keep a processor busy for minutes.
/// The limits lie far above any drawing that a person makes.
/// </summary>
internal sealed class SvgLimits
{
    public const int MostAttributes = 60;
    private const int MostNested = 50, MostNestedLayers = 4, MostDashes = 20_000;
    private const int MostElements = 20_000, MostCharacters = 1 << 20;

    /// <summary>The limit in square units, for all shapes together.</summary>
    private const double MostPaint = 2e9;

    private int elements, characters;
    private double dashes, paint;

    /// <summary>An entity can stand for a long text, so the texts that entities bring are counted too.</summary>
    public static XmlReaderSettings OfFile { get; } = new()
    {
        DtdProcessing = DtdProcessing.Parse,
        IgnoreWhitespace = true,
        MaxCharactersFromEntities = MostCharacters,
        MaxCharactersInDocument = MostCharacters,
    };

    /// <summary>
    /// It is called for each element as often as that is read: a copy, a gradient and a clip count for everyone who uses them.
    /// </summary>
    public void Count(XElement e)
    {
        elements++;
        characters += e.Attributes().Sum(a => a.Value.Length);
        if (elements > MostElements || characters > MostCharacters) throw new SvgException(e, "the drawing is too large");
        if (e.Attributes().Skip(MostAttributes).Any()) throw new SvgException(e, "there are too many attributes");
        if (e.Ancestors().Skip(MostNested).Any()) throw new SvgException(e, "it is nested too deeply");
    }

    /// <summary>A layer takes as much memory as the picture for as long as its group is drawn.</summary>
    public void CountLayer(XElement e, SKRect view)
    {
        if (e.AncestorsAndSelf().Count(outer => outer.Attribute("opacity") != null) > MostNestedLayers)
            throw new SvgException(e, "too many transparent groups lie in each other");
        CountPaint(e, view);
    }

    public void CountPaint(XElement e, SKRect box)
    {
        paint += (double)box.Width * box.Height;
        if (paint > MostPaint || double.IsNaN(paint)) throw new SvgException(e, "too many large shapes lie over each other");
    }

    public void CountDashes(XElement e, SKPath path, float[] pattern)
    {
        using var measure = new SKPathMeasure(path);
        do dashes += measure.Length / pattern.Sum();
        while (measure.NextContour());
        if (dashes > MostDashes || double.IsNaN(dashes)) throw new SvgException(e, "there are too many dashes");
    }
}

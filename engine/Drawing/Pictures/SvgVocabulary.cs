using System.Xml;
using System.Xml.Linq;

namespace Kelvo.Engine;

/// <summary>Thrown when a drawing contains something that cannot be drawn.</summary>
internal sealed class SvgException(XElement at, string message) : FormatException(message)
{
    /// <summary>
    /// A copy that was made for a "use" element has no line number, so the line of its nearest ancestor in the file is told.
    /// </summary>
    public int Line { get; } = at.AncestorsAndSelf().Select(e => ((IXmlLineInfo)e).LineNumber).FirstOrDefault(line => line > 0);
}

/// <summary>Lists the elements and attributes that can be drawn, and refuses all others.</summary>
internal static class SvgVocabulary
{
    private const string Look = "transform opacity display clip-path fill fill-opacity fill-rule stroke stroke-opacity stroke-width "
        + "stroke-linecap stroke-linejoin stroke-miterlimit stroke-dasharray stroke-dashoffset";
    private const string Gradient = "href gradientUnits gradientTransform spreadMethod";

    private static readonly Dictionary<string, HashSet<string>> Attributes = new()
    {
        // On the root element, SvgReader does not look for a transform, opacity, display or clip-path, so they are refused there.
        ["svg"] = Words($"viewBox width height version {Look}", except: "transform opacity display clip-path"),
        ["defs"] = [],
        ["g"] = Words(Look),
        ["use"] = Words($"href x y {Look}"),
        ["path"] = Words($"d {Look}"),
        ["rect"] = Words($"x y width height rx ry {Look}"),
        ["circle"] = Words($"cx cy r {Look}"),
        ["ellipse"] = Words($"cx cy rx ry {Look}"),
        ["line"] = Words($"x1 y1 x2 y2 {Look}"),
        ["polyline"] = Words($"points {Look}"),
        ["polygon"] = Words($"points {Look}"),
        ["clipPath"] = [],
        ["linearGradient"] = Words($"x1 y1 x2 y2 {Gradient}"),
        ["radialGradient"] = Words($"cx cy r fx fy {Gradient}"),
        ["stop"] = Words("offset stop-color stop-opacity"),
    };

    public static void Check(XElement e, Dictionary<string, XElement> ids)
    {
        var kind = e.Name.LocalName;
        if (kind is "title" or "desc" or "metadata") return;
        var isNestedFile = kind == "svg" && e.Parent != null;
        if (isNestedFile || !Attributes.TryGetValue(kind, out var known))
            throw new SvgException(e, $"<{kind}> is not drawn");
        foreach (var attribute in e.Attributes())
        {
            var name = attribute.Name.LocalName;
            var value = attribute.Value;
            // "style" is skipped, because SvgReader has already turned its declarations into attributes of their own.
            if (attribute.IsNamespaceDeclaration || name is "id" or "style" || name.StartsWith("data-", StringComparison.Ordinal)) continue;
            if (!known.Contains(name)) throw new SvgException(e, $"\"{name}\" is not drawn on <{kind}>");
            if (value.Contains('%') && !AllowsPercent(e, name))
                throw new SvgException(e, $"\"{name}\" must be written in units, not in percent");
            if (value.StartsWith("url(", StringComparison.Ordinal) && !ids.ContainsKey(SvgValues.IdIn(value)))
                throw new SvgException(e, $"{value} refers to nothing");
        }
        foreach (var child in e.Elements()) Check(child, ids);
    }

    /// <summary>A percentage is read as a share of 1, so it is allowed only where a value of 1 means the whole.</summary>
    private static bool AllowsPercent(XElement e, string name)
    {
        if (name == "offset" || name.EndsWith("opacity", StringComparison.Ordinal)) return true;
        if (!e.Name.LocalName.EndsWith("Gradient", StringComparison.Ordinal)) return false;
        return e.Attribute("gradientUnits")?.Value != "userSpaceOnUse";
    }

    private static HashSet<string> Words(string words, string except = "") => [.. words.Split(' ').Except(except.Split(' '))];
}

using System.Globalization;

namespace Kelvo.Engine;

/// <summary>Holds what the tags change in the look of a stretch of text.</summary>
internal record struct TextStyle(Color? Color, bool Bold, bool Italic, bool Underline, bool Strike, Color? StrikeColor, float Size,
    float Scale, int Link)
{
    public static readonly TextStyle Plain = new() { Scale = 1, Link = -1 };

    /// <summary>
    /// Returns the size as a multiple of the caption's font size. The value Size is in units, and is 0 when no tag gives a size in units.
    /// </summary>
    public readonly float SizeIn(float fontSize) => Size > 0 && fontSize > 0 ? Size / fontSize * Scale : Scale;
}

/// <summary>
/// A character of the text without the tags. Source is its index in the text with the tags, and Style is the index of its style in
/// <see cref="TextTags.Styles"/>.
/// </summary>
internal readonly record struct TextSymbol(int Character, int Source, int Style);

/// <summary>
/// Splits a text into characters and styles. An unknown tag is treated like any other text. Tags may be in capitals, because a graph can
/// write a whole caption in capitals.
/// </summary>
internal sealed class TextTags
{
    /// <summary>A longer text between "&lt;" and "&gt;" is no tag.</summary>
    private const int LongestTag = 128;

    private readonly Stack<(string tag, TextStyle before)> open = new();

    public List<TextSymbol> Symbols { get; } = [];
    public List<TextStyle> Styles { get; } = [];
    public List<string> Links { get; } = [];

    public void Parse(string text, bool tags)
    {
        Symbols.Clear();
        Styles.Clear();
        Links.Clear();
        open.Clear();
        Styles.Add(TextStyle.Plain);
        for (var i = 0; i < text.Length; i++)
        {
            var tagEnd = tags && text[i] == '<' ? text.IndexOf('>', i) : -1;
            if (tagEnd > 0 && Apply(text.AsSpan(i + 1, tagEnd - i - 1), place: i))
            {
                i = tagEnd;
                continue;
            }
            if (text[i] == '\r') continue;
            var character = char.IsSurrogatePair(text, i) ? char.ConvertToUtf32(text, i) : text[i];
            Symbols.Add(new(character, i, Styles.Count - 1));
            if (character > char.MaxValue) i++;
        }
    }

    private bool Apply(ReadOnlySpan<char> tag, int place)
    {
        if (tag.Length is 0 or > LongestTag) return false;
        if (tag[0] == '/') return Close(tag[1..].ToString().ToLowerInvariant());
        // The name ends before the first equals sign or space, as in <color=#f00> and <s color=#f00>.
        var nameEnd = tag.IndexOfAny('=', ' ');
        var name = (nameEnd < 0 ? tag : tag[..nameEnd]).ToString().ToLowerInvariant();
        var value = nameEnd < 0 ? "" : tag[(nameEnd + 1)..].ToString().Trim('"', '\'', ' ');
        if (name == "br")
        {
            Symbols.Add(new('\n', place, Styles.Count - 1));
            return true;
        }
        var style = Styles[^1];
        if (!Change(ref style, name, value)) return false;
        open.Push((name, Styles[^1]));
        Styles.Add(style);
        return true;
    }

    /// <summary>Returns false for an unknown tag, and for a tag whose value cannot be read.</summary>
    private bool Change(ref TextStyle style, string tag, string value)
    {
        switch (tag)
        {
            case "b": style.Bold = true; return true;
            case "i": style.Italic = true; return true;
            case "u": style.Underline = true; return true;
            case "s":
                style.Strike = true;
                const string prefix = "color=";
                var hasColor = value.StartsWith(prefix, StringComparison.OrdinalIgnoreCase);
                if (hasColor && Color.TryParse(value[prefix.Length..].Trim('"'), out var line)) style.StrikeColor = line;
                return true;
            case "color" when Color.TryParse(value, out var color):
                style.Color = color;
                return true;
            case "size" when float.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out var size):
                if (value.EndsWith('%')) style.Scale = style.Scale * size / 100;
                else
                {
                    style.Size = size;
                    style.Scale = 1;
                }
                return true;
            case "link":
                Links.Add(value);
                style.Link = Links.Count - 1;
                return true;
            default: return false;
        }
    }

    private bool Close(string name)
    {
        var known = name is "b" or "i" or "u" or "s" or "color" or "size" or "link";
        // When the tag was never opened, a known closing tag is removed from the text, and an unknown one stays.
        if (!open.Any(o => o.tag == name)) return known;
        // Tags that were opened inside the closed tag end with it.
        var closed = open.Pop();
        while (closed.tag != name) closed = open.Pop();
        Styles.Add(closed.before);
        return true;
    }
}

using System.Globalization;

namespace Kelvo.Engine;

/// <summary>How a stretch of text looks beyond the caption's own settings.</summary>
internal record struct TextStyle(Color? Color, bool Bold, bool Italic, bool Underline, bool Strike, Color? StrikeColor, float Size, float Scale, int Link)
{
    public static readonly TextStyle Plain = new() { Scale = 1, Link = -1 };

    /// <summary>Relative to the caption's font size.</summary>
    public readonly float SizeIn(float fontSize) => Size > 0 && fontSize > 0 ? Size / fontSize * Scale : Scale;
}

/// <summary>A character that is left when the tags are taken out.</summary>
internal readonly record struct TextSymbol(int Character, int Source, int Style);

/// <summary>Splits a text into characters and styles. What is no known tag stays as it stands.</summary>
internal sealed class TextTags
{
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
            if (tags && text[i] == '<' && text.IndexOf('>', i) is > 0 and var end && Apply(text.AsSpan(i + 1, end - i - 1)))
            {
                i = end;
                continue;
            }
            if (text[i] == '\r') continue;
            var character = char.IsSurrogatePair(text, i) ? char.ConvertToUtf32(text, i) : text[i];
            Symbols.Add(new(character, i, Styles.Count - 1));
            if (character > char.MaxValue) i++;
        }
    }

    private bool Apply(ReadOnlySpan<char> tag)
    {
        if (tag.Length is 0 or > 128) return false;
        if (tag[0] == '/') return Close(tag[1..].ToString());
        var equals = tag.IndexOfAny('=', ' ');
        var name = (equals < 0 ? tag : tag[..equals]).ToString();
        var value = equals < 0 ? "" : tag[(equals + 1)..].ToString().Trim('"', '\'', ' ');
        var now = Styles[^1];
        var next = now;
        switch (name)
        {
            case "br":
                Symbols.Add(new('\n', Symbols.Count > 0 ? Symbols[^1].Source : 0, Styles.Count - 1));
                return true;
            case "b": next.Bold = true; break;
            case "i": next.Italic = true; break;
            case "u": next.Underline = true; break;
            case "s":
                next.Strike = true;
                if (value.StartsWith("color=") && Color.TryParse(value[6..].Trim('"'), out var line)) next.StrikeColor = line;
                break;
            case "color":
                if (!Color.TryParse(value, out var color)) return false;
                next.Color = color;
                break;
            case "size":
                if (!float.TryParse(value.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out var size)) return false;
                (next.Size, next.Scale) = value.EndsWith('%') ? (now.Size, now.Scale * size / 100) : (size, 1);
                break;
            case "link":
                Links.Add(value);
                next.Link = Links.Count - 1;
                break;
            default: return false;
        }
        open.Push((name, now));
        Styles.Add(next);
        return true;
    }

    private bool Close(string name)
    {
        var known = name is "b" or "i" or "u" or "s" or "color" or "size" or "link";
        if (!open.Any(o => o.tag == name)) return known;
        var last = open.Pop();
        while (last.tag != name) last = open.Pop();
        Styles.Add(last.before);
        return true;
    }
}

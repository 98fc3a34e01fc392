using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>
/// A character during layout. Source and Style are those of its <see cref="TextSymbol"/>. Size is a multiple of the caption's font size.
/// Advance and ShiftY are multiples of the letter's own size.
/// </summary>
internal struct Letter
{
    /// <summary>The space of Chinese and Japanese texts.</summary>
    public const int WideSpace = 0x3000;

    public int Character, Source, Style;
    public Glyph Glyph;
    public float Size, Advance, ShiftY;
    public bool RightToLeft;

    /// <summary>The distance from the start of the line to the letter, in units.</summary>
    public float X;

    public readonly bool IsSpace => Character is ' ' or '\t' or '\n' or WideSpace;
}

internal record struct TextLine(int First, int Count, float Width, float Height, float Ascent);

/// <summary>Puts letters into lines. The settings give the spacings in hundredths of the font size.</summary>
internal sealed class TextLayout
{
    /// <summary>A text may be larger than its room by this many units, because of rounding errors.</summary>
    public const float Tolerance = 0.01f;

    private readonly TextTags tags = new();

    /// <summary>The letters of a line from left to right. Only lines with letters that run from right to left need this list.</summary>
    private readonly List<int> order = [];

    /// <summary>The letters in the order in which they are read.</summary>
    public List<Letter> Letters { get; } = [];
    public List<TextLine> Lines { get; } = [];
    public List<TextStyle> Styles => tags.Styles;
    public List<string> Links => tags.Links;

    /// <summary>True when a word did not fit into a line and had to be cut.</summary>
    public bool CutWords { get; private set; }
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>Turns a text into letters. Afterwards, <see cref="Wrap"/> puts the letters into lines.</summary>
    public void Compose(string text, Font font, TextSettings s)
    {
        tags.Parse(text, s.richText);
        Letters.Clear();
        var symbols = tags.Symbols;
        for (var i = 0; i < symbols.Count; i++)
        {
            if (Shaping.Needed(symbols[i].Character))
            {
                i = ComposeWord(text, font, s, i);
                continue;
            }
            var (character, source, style) = symbols[i];
            var face = font.FaceFor(character, tags.Styles[style].Bold);
            var glyph = face.Of(character is '\n' or '\t' ? ' ' : character);
            Letters.Add(new()
            {
                Character = character,
                Source = source,
                Style = style,
                Glyph = glyph,
                Advance = glyph.Advance,
                Size = tags.Styles[style].SizeIn(s.fontSize)
            });
        }
    }

    /// <summary>Puts the letters into lines that are at most <paramref name="width"/> units wide. A width of 0 means no limit.</summary>
    /// <param name="fontSize">The font size to try. It counts in place of the size in the settings.</param>
    public void Wrap(Font font, TextSettings s, float fontSize, float width)
    {
        Lines.Clear();
        CutWords = false;
        Width = 0;
        Height = 0;
        var first = 0;
        // The last letter so far that could begin a new line, or −1 when the line has no such letter.
        var lastBreak = -1;
        var x = 0f;
        for (var i = 0; i < Letters.Count; i++)
        {
            var letter = Letters[i];
            var step = (letter.Advance * letter.Size + s.characterSpacing / 100) * fontSize;
            if (letter.Character == '\n')
            {
                EndLine(i + 1);
                continue;
            }
            var reachesOut = width > 0 && x + step > width + Tolerance;
            // A space may reach out, and so may the first letter of a line, which would not fit into the next line either.
            if (reachesOut && !letter.IsSpace && i > first)
            {
                var hasBreak = lastBreak > first;
                if (!hasBreak) CutWords = true;
                var end = hasBreak ? lastBreak : i;
                EndLine(end);
                // The loop goes back to the first letter of the next line.
                i = end - 1;
                continue;
            }
            x += step;
            if (i + 1 < Letters.Count && BreaksAfter(letter.Character, Letters[i + 1].Character)) lastBreak = i + 1;
        }
        EndLine(Letters.Count);

        void EndLine(int end)
        {
            AddLine(font, s, fontSize, first, end - first);
            first = end;
            lastBreak = -1;
            x = 0;
        }
    }

    private void AddLine(Font font, TextSettings s, float fontSize, int first, int count)
    {
        // An empty line is as high as a line with letters in the font size of the caption.
        float size = count == 0 ? 1 : 0;
        for (var i = first; i < first + count; i++) size = MathF.Max(size, Letters[i].Size);
        var face = font.Face(isBold: false);
        var height = face.LineHeight * size * fontSize;
        if (Lines.Count > 0) height += s.lineSpacing / 100 * fontSize;
        var width = Place(first, count, s.characterSpacing / 100 * fontSize, fontSize);
        var fromTopToBaseline = height - face.Descent * size * fontSize;
        Lines.Add(new(first, count, width, height, fromTopToBaseline));
        Width = MathF.Max(Width, width);
        Height += height;
    }

    /// <summary>Gives each letter its place in the line. Returns the width of the line without the spaces at its end.</summary>
    private float Place(int first, int count, float spacing, float fontSize)
    {
        var letters = CollectionsMarshal.AsSpan(Letters);
        var hasRightToLeft = false;
        for (var i = first; i < first + count; i++) hasRightToLeft |= letters[i].RightToLeft;
        if (hasRightToLeft) OrderFromTheLeft(first, count);
        float x = 0, width = 0;
        for (var i = 0; i < count; i++)
        {
            ref var letter = ref letters[hasRightToLeft ? order[i] : first + i];
            letter.X = x;
            if (letter.Character == '\n') continue;
            x += letter.Advance * letter.Size * fontSize + spacing;
            if (!letter.IsSpace) width = x - spacing;
        }
        return width;
    }

    /// <summary>
    /// Finds the order of the letters from left to right, for a line that contains words from right to left. When the first word of the
    /// line runs from right to left, so does the whole line.
    /// </summary>
    private void OrderFromTheLeft(int first, int count)
    {
        order.Clear();
        List<(int from, int count, bool backwards)> runs = [];
        var firstWord = first;
        while (Letters[firstWord].IsSpace) firstWord++;
        var lineBackwards = Letters[firstWord].RightToLeft;
        var backwards = lineBackwards;
        var end = first + count;
        while (Letters[end - 1].IsSpace) end--;
        for (var i = first; i < end; i++)
        {
            // A space has the same direction as the letter before it.
            if (!Letters[i].IsSpace) backwards = Letters[i].RightToLeft;
            if (runs.Count > 0 && runs[^1].backwards == backwards) runs[^1] = runs[^1] with { count = runs[^1].count + 1 };
            else runs.Add((i, 1, backwards));
        }
        if (lineBackwards) runs.Reverse();
        foreach (var run in runs)
        {
            var letters = Enumerable.Range(run.from, run.count);
            order.AddRange(run.backwards ? letters.Reverse() : letters);
        }
        // The spaces at the end of the line come last, on the right. There they neither move the letters nor count in the width.
        order.AddRange(Enumerable.Range(end, first + count - end));
    }

    /// <summary>Adds the letters of a word that needs shaping. Returns the place of the word's last symbol.</summary>
    private int ComposeWord(string text, Font font, TextSettings s, int first)
    {
        var symbols = tags.Symbols;
        var (character, source, style) = symbols[first];
        var last = first;
        while (last + 1 < symbols.Count && GoesOn(symbols[last], symbols[last + 1])) last++;
        var face = font.FaceFor(character, tags.Styles[style].Bold);
        var word = text[source..(symbols[last].Source + 1)];
        var isRightToLeft = Shaping.RightToLeft(character);
        var fromTheLeft = Shaping.Shape(face, word);
        var asRead = isRightToLeft ? fromTheLeft.Reverse() : fromTheLeft;
        foreach (var (glyph, at, advance, y) in asRead)
            Letters.Add(new()
            {
                Character = word[at],
                Source = source + at,
                Style = style,
                Glyph = face.At(glyph),
                Advance = advance,
                ShiftY = y,
                Size = tags.Styles[style].SizeIn(s.fontSize),
                RightToLeft = isRightToLeft,
            });
        return last;

        bool GoesOn(TextSymbol symbol, TextSymbol next)
        {
            var isTagBetween = next.Source != symbol.Source + 1;
            return !isTagBetween && next.Style == style && Shaping.Needed(next.Character);
        }
    }

    private static bool BreaksAfter(int c, int next)
    {
        if (c is ' ' or '\t' or '-' or Letter.WideSpace) return true;
        if (IsOpening(c) || IsClosing(next)) return false;
        return IsIdeograph(c) || IsIdeograph(next);
    }

    /// <summary>True for Chinese and Japanese characters. A line may break beside such a character without a space.</summary>
    private static bool IsIdeograph(int c) => c is >= 0x2e80 and < 0xa000 or >= 0x20000 and < 0x30000;

    private static bool IsOpening(int c) => c is '「' or '（' or '(';

    private static bool IsClosing(int c) =>
        c is '、' or '。' or '，' or '！' or '？' or '」' or '）' or 'ー' or '.' or ',' or '!' or '?' or ')';
}

using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>A character during layout. Lengths are fractions of the caption's font size.</summary>
internal struct Letter
{
    public int Character, Source, Style;
    public Glyph Glyph;
    public float Size, Advance, ShiftY;
    public bool RightToLeft;

    /// <summary>The left edge in its line, in units.</summary>
    public float X;

    public readonly bool IsSpace => Character is ' ' or '\t' or '\n' or 0x3000;
}

internal record struct TextLine(int First, int Count, float Width, float Height, float Ascent);

/// <summary>Puts letters into lines.</summary>
internal sealed class TextLayout
{
    private readonly TextTags tags = new();

    /// <summary>The letters of a line from left to right, where that is not the order of the text.</summary>
    private readonly List<int> order = [];

    public List<Letter> Letters { get; } = [];
    public List<TextLine> Lines { get; } = [];
    public List<TextStyle> Styles => tags.Styles;
    public List<string> Links => tags.Links;

    /// <summary>Whether some word had to be cut.</summary>
    public bool CutWords { get; private set; }
    public float Width { get; private set; }
    public float Height { get; private set; }

    /// <summary>Reads the text; lines come from <see cref="Wrap"/>.</summary>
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

    /// <summary>Makes lines of no more than <paramref name="width"/> units, if that is possible; 0 has no limit.</summary>
    public void Wrap(Font font, TextSettings s, float fontSize, float width)
    {
        Lines.Clear();
        CutWords = false;
        Width = 0;
        Height = 0;
        var first = 0;
        var mayBreak = -1;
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
            var reachesOut = width > 0 && x + step > width + 0.01f;
            if (reachesOut && !letter.IsSpace && i > first)
            {
                var hasBreak = mayBreak > first;
                if (!hasBreak) CutWords = true;
                var end = hasBreak ? mayBreak : i;
                EndLine(end);
                // The letters after the break are placed anew in the next line.
                i = end - 1;
                continue;
            }
            x += step;
            if (i + 1 < Letters.Count && BreaksAfter(letter.Character, Letters[i + 1].Character)) mayBreak = i + 1;
        }
        EndLine(Letters.Count);

        void EndLine(int end)
        {
            AddLine(font, s, fontSize, first, end - first);
            first = end;
            mayBreak = -1;
            x = 0;
        }
    }

    private void AddLine(Font font, TextSettings s, float fontSize, int first, int count)
    {
        // A line without letters is as high as one of plain size.
        var size = count == 0 ? 1 : 0f;
        for (var i = first; i < first + count; i++) size = MathF.Max(size, Letters[i].Size);
        var face = font.Face(heavy: false);
        var height = face.LineHeight * size * fontSize;
        if (Lines.Count > 0) height += s.lineSpacing / 100 * fontSize;
        var width = Place(first, count, s.characterSpacing / 100 * fontSize, fontSize);
        Lines.Add(new(first, count, width, height, height - face.Descent * size * fontSize));
        Width = MathF.Max(Width, width);
        Height += height;
    }

    /// <summary>Gives each letter its place in the line; returns the width without spaces at the end.</summary>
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
    /// Orders letters from left to right, for lines with words that run the other way. The first such word or letter tells how the line
    /// runs.
    /// </summary>
    private void OrderFromTheLeft(int first, int count)
    {
        order.Clear();
        List<(int from, int count, bool backwards)> runs = [];
        var lineBackwards = false;
        for (var i = first; i < first + count; i++)
        {
            // A space runs as what stands before it.
            var before = runs.Count > 0 ? runs[^1].backwards : lineBackwards;
            var backwards = Letters[i].IsSpace ? before : Letters[i].RightToLeft;
            if (runs.Count == 0) lineBackwards = backwards;
            if (runs.Count > 0 && runs[^1].backwards == backwards) runs[^1] = runs[^1] with { count = runs[^1].count + 1 };
            else runs.Add((i, 1, backwards));
        }
        if (lineBackwards) runs.Reverse();
        foreach (var run in runs)
        {
            if (run.backwards) AddWordsBackwards(run.from, run.count);
            else order.AddRange(Enumerable.Range(run.from, run.count));
        }
    }

    /// <summary>The letters of a shaped word stand from left to right already: only the words change places.</summary>
    private void AddWordsBackwards(int first, int count)
    {
        var end = first + count;
        while (end > first)
        {
            var from = end - 1;
            while (from > first && Letters[from].IsSpace == Letters[from - 1].IsSpace) from--;
            order.AddRange(Enumerable.Range(from, end - from));
            end = from;
        }
    }

    /// <summary>Adds the letters of a shaped word; returns the place of its last symbol.</summary>
    private int ComposeWord(string text, Font font, TextSettings s, int first)
    {
        var symbols = tags.Symbols;
        var (character, source, style) = symbols[first];
        var last = first;
        while (last + 1 < symbols.Count && GoesOn(symbols[last + 1])) last++;
        var face = font.FaceFor(character, tags.Styles[style].Bold);
        var word = text[source..(symbols[last].Source + 1)];
        foreach (var (glyph, at, advance, y) in Shaping.Shape(face, word))
            Letters.Add(new()
            {
                Character = word[at],
                Source = source + at,
                Style = style,
                Glyph = face.At(glyph),
                Advance = advance,
                ShiftY = y,
                Size = tags.Styles[style].SizeIn(s.fontSize),
                RightToLeft = Shaping.RightToLeft(character),
            });
        return last;

        bool GoesOn(TextSymbol next) => next.Style == style && Shaping.Needed(next.Character);
    }

    private static bool BreaksAfter(int c, int next)
    {
        if (c is ' ' or '\t' or '-' or 0x3000) return true;
        if (IsOpening(c) || IsClosing(next)) return false;
        return IsIdeograph(c) || IsIdeograph(next);
    }

    /// <summary>Whether it is a Chinese or Japanese character. These need no space between them for a line to break.</summary>
    private static bool IsIdeograph(int c) => c is >= 0x2e80 and < 0xa000 or >= 0x20000 and < 0x30000;

    private static bool IsOpening(int c) => c is '「' or '（' or '(';

    private static bool IsClosing(int c) =>
        c is '、' or '。' or '，' or '！' or '？' or '」' or '）' or 'ー' or '.' or ',' or '!' or '?' or ')';
}

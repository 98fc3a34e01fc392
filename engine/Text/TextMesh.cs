using System.Runtime.InteropServices;

namespace Kelvo.Engine;

/// <summary>Calculates the places of a caption's characters and fills the caption's mesh.</summary>
internal static class TextMesh
{
    /// <summary>The places of the two lines, in shares of the font size. The baseline is at 0, and a greater number lies higher.</summary>
    private const float UnderlineHeight = -0.12f, StrikeHeight = 0.28f;

    /// <summary>How far an italic letter leans to the right for each unit of its height.</summary>
    private const float ItalicSlant = 0.2f;

    /// <summary>A picture on the letters' faces is shown whole on each of them.</summary>
    private static readonly Vector2[] FaceCorners = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];

    private static readonly List<Vector3> Corners = [];
    private static readonly List<Vector2> Coordinates = [], FaceCoordinates = [];
    private static readonly List<Color> Tints = [];
    private static readonly List<int> Triangles = [];

    /// <summary>Finds the place of every character in the area. Returns the number of characters.</summary>
    public static int Place(TextLayout layout, TextSettings settings, float fontSize, Rect inner, ref TextCharacter[] characters)
    {
        var letters = CollectionsMarshal.AsSpan(layout.Letters);
        if (characters.Length < letters.Length) characters = new TextCharacter[Math.Max(letters.Length, characters.Length * 2)];
        // The enumeration lists the alignments row by row. So "across" is 0 for left, 1 for the middle and 2 for right, and "down" is 0 for
        // top, 1 for the middle and 2 for bottom.
        var across = (int)settings.alignment % 3;
        var down = (int)settings.alignment / 3;
        var top = inner.YMax - (inner.height - layout.Height) * down / 2;
        var cornerCount = 0;
        for (var l = 0; l < layout.Lines.Count; l++)
        {
            var line = layout.Lines[l];
            var left = inner.x + (inner.width - line.Width) * across / 2;
            var baseline = top - line.Ascent;
            top -= line.Height;
            for (var i = line.First; i < line.First + line.Count; i++)
            {
                ref readonly var letter = ref letters[i];
                var size = letter.Size * fontSize;
                // X is a distance in the caption, but ShiftY is a share of the letter's size.
                var (low, high) = AreaOf(letter, left + letter.X, baseline + letter.ShiftY * size, size);
                characters[i] = new()
                {
                    Character = letter.Character,
                    Source = letter.Source,
                    IsVisible = letter.Glyph.Visible,
                    Line = l,
                    Baseline = baseline,
                    FirstVertex = cornerCount,
                    Link = layout.Styles[letter.Style].Link,
                    BottomLeft = low,
                    TopLeft = new(low.x, high.y),
                    TopRight = high,
                    BottomRight = new(high.x, low.y),
                };
                if (letter.Glyph.Visible) cornerCount += 4;
            }
        }
        return letters.Length;
    }

    /// <summary>Returns the lower left and the upper right corner of a letter that is written at the given point.</summary>
    private static (Vector2 low, Vector2 high) AreaOf(in Letter letter, float x, float y, float size)
    {
        // A space has no height. It is as long as the way to the next letter.
        if (!letter.Glyph.Visible) return (new(x, y), new(x + letter.Advance * size, y));
        // The box of the glyph has a margin for outline and shadow, which does not belong to the letter.
        var margin = DistanceField.Spread / FontFace.Em;
        var box = letter.Glyph.Box;
        var low = new Vector2(x + (box.XMin + margin) * size, y + (box.YMin + margin) * size);
        var high = new Vector2(x + (box.XMax - margin) * size, y + (box.YMax - margin) * size);
        return (low, high);
    }

    /// <summary>
    /// Fills the mesh with a quad for each visible character, and then with the lines under and through the text. The bounds of the mesh
    /// contain only the characters, because the game measures captions by these bounds. Copies the corners to <paramref name="vertices"/>,
    /// where the game can move them, and returns their number.
    /// </summary>
    public static int Fill(Mesh mesh, TextLayout layout, TextSettings settings, float fontSize, ReadOnlySpan<TextCharacter> characters,
        ref Vector3[] vertices)
    {
        Corners.Clear();
        Coordinates.Clear();
        FaceCoordinates.Clear();
        Tints.Clear();
        Triangles.Clear();
        var letters = CollectionsMarshal.AsSpan(layout.Letters);
        var box = default(Bounds);
        for (var i = 0; i < characters.Length; i++)
        {
            ref readonly var c = ref characters[i];
            if (!c.IsVisible) continue;
            var letterBox = Bounds.MinMax(c.BottomLeft, c.TopRight);
            if (Corners.Count == 0) box = letterBox;
            else box.Encapsulate(letterBox);
            var style = layout.Styles[letters[i].Style];
            // The quad in the mesh is larger than the character by the margin for outline and shadow.
            var edge = DistanceField.Spread / FontFace.Em * letters[i].Size * fontSize;
            var slant = style.Italic ? ItalicSlant : 0;
            AddQuad(c.BottomLeft.x - edge, c.BottomLeft.y - edge, c.TopRight.x + edge, c.TopRight.y + edge, slant, c.Baseline,
                letters[i].Glyph, Tint(settings, style.Color));
        }
        AddLines(layout, settings, fontSize, characters);
        if (vertices.Length < Corners.Count) vertices = new Vector3[Math.Max(Corners.Count, vertices.Length * 2)];
        Corners.CopyTo(vertices);
        mesh.SetVertices(Corners);
        mesh.SetUv(0, Coordinates);
        mesh.SetUv(1, FaceCoordinates);
        mesh.SetColors(Tints);
        mesh.SetTriangles(Triangles);
        mesh.Bounds = box;
        return Corners.Count;
    }

    /// <summary>Adds the lines under and through the text, one for each stretch with the same style.</summary>
    private static void AddLines(TextLayout layout, TextSettings settings, float fontSize, ReadOnlySpan<TextCharacter> characters)
    {
        var letters = CollectionsMarshal.AsSpan(layout.Letters);
        for (var i = 0; i < characters.Length; i++)
        {
            var style = layout.Styles[letters[i].Style];
            if (!style.Underline && !style.Strike) continue;
            var first = i;
            var line = characters[first].Line;
            float left = characters[first].BottomLeft.x, right = characters[first].BottomRight.x;
            // In Arabic and Hebrew, later characters lie further left.
            while (i + 1 < characters.Length && letters[i + 1].Style == letters[first].Style && characters[i + 1].Line == line)
            {
                i++;
                left = MathF.Min(left, characters[i].BottomLeft.x);
                right = MathF.Max(right, characters[i].BottomRight.x);
            }
            var size = letters[first].Size * fontSize;
            var baseline = characters[first].Baseline;
            if (style.Underline) AddLine(left, right, baseline + UnderlineHeight * size, size, Tint(settings, style.Color));
            if (style.Strike) AddLine(left, right, baseline + StrikeHeight * size, size, Tint(settings, style.StrikeColor ?? style.Color));
        }
    }

    private static void AddLine(float left, float right, float middle, float size, Color tint)
    {
        var half = GlyphAtlas.Line.Box.height / 2 * size;
        AddQuad(left, middle - half, right, middle + half, slant: 0, baseline: 0, GlyphAtlas.Line, tint);
    }

    private static void AddQuad(float x0, float y0, float x1, float y1, float slant, float baseline, Glyph glyph, Color tint)
    {
        var first = Corners.Count;
        var atlas = GlyphAtlas.Texture;
        var low = (y0 - baseline) * slant;
        var high = (y1 - baseline) * slant;
        Corners.Add(new(x0 + low, y0));
        Corners.Add(new(x0 + high, y1));
        Corners.Add(new(x1 + high, y1));
        Corners.Add(new(x1 + low, y0));
        var u0 = (float)glyph.X / atlas.Width;
        var u1 = (float)(glyph.X + glyph.Width) / atlas.Width;
        var v0 = (float)glyph.Y / atlas.Height;
        var v1 = (float)(glyph.Y + glyph.Height) / atlas.Height;
        Coordinates.Add(new(u0, v0));
        Coordinates.Add(new(u0, v1));
        Coordinates.Add(new(u1, v1));
        Coordinates.Add(new(u1, v0));
        FaceCoordinates.AddRange(FaceCorners);
        for (var i = 0; i < 4; i++) Tints.Add(tint);
        foreach (var corner in Mesh.QuadTriangles) Triangles.Add(first + corner);
    }

    private static Color Tint(TextSettings settings, Color? own) =>
        own is { } c ? new(c.r, c.g, c.b, c.a * settings.color.a) : settings.color;
}

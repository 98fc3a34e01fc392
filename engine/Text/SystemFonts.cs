using SkiaSharp;

namespace Kelvo.Engine;

/// <summary>Finds fonts of the computer for letters that the game's fonts lack.</summary>
internal static class SystemFonts
{
    private static readonly Dictionary<int, FontFace?> Known = [];
    private static readonly List<FontFace> Faces = [];

    public static FontFace? For(int character)
    {
        if (Known.TryGetValue(character, out var face)) return face;
        // A font that was found for an earlier letter often has this letter too.
        face = Faces.Find(f => f.Has(character)) ?? Search(character);
        Known[character] = face;
        return face;
    }

    private static FontFace? Search(int character)
    {
        var fonts = SKFontManager.Default;
        var found = fonts.MatchCharacter(character);
        // MatchCharacter may return null, or a font that lacks the letter.
        if (!Has(found))
        {
            var plainFirst = fonts.FontFamilies.OrderByDescending(family => family.Contains("Sans"));
            found = plainFirst.Select(fonts.MatchFamily).FirstOrDefault(Has);
        }
        if (found == null) return null;
        var face = new FontFace(found);
        Faces.Add(face);
        return face;

        bool Has(SKTypeface? typeface)
        {
            if (typeface == null) return false;
            using var font = new SKFont(typeface);
            return font.ContainsGlyph(character);
        }
    }
}

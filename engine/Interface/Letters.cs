namespace Kelvo.Engine;

/// <summary>Steps through a text by whole letters. A letter such as an emoji has two chars.</summary>
internal static class Letters
{
    public static int PlaceBefore(string text, int place) => IsInsideLetter(text, place - 1) ? place - 2 : Math.Max(place - 1, 0);
    public static int PlaceAfter(string text, int place) => IsInsideLetter(text, place + 1) ? place + 2 : Math.Min(place + 1, text.Length);

    /// <summary>Cuts the text off after so many chars, or one earlier if the cut would halve a letter.</summary>
    public static string CutTo(string text, int length) => text[..(IsInsideLetter(text, length) ? length - 1 : length)];

    private static bool IsInsideLetter(string text, int place) =>
        place > 0 && place < text.Length && char.IsSurrogatePair(text, place - 1);
}

namespace Kelvo.Engine;

/// <summary>Changes a text by whole letters. A letter such as an emoji has two chars.</summary>
internal static class Letters
{
    /// <summary>Cuts the text off after so many chars, or one earlier if the cut would halve a letter.</summary>
    public static string CutTo(string text, int length) => text[..(IsInsideLetter(text, length) ? length - 1 : length)];

    /// <summary>Does what Backspace, Delete and the arrow keys do at the caret, and returns the changed text.</summary>
    public static string Edit(string text, ref int caret, Func<Keys, bool> pressed)
    {
        if (pressed(Keys.Backspace))
        {
            var end = caret;
            caret = PlaceBefore(text, caret);
            text = text.Remove(caret, end - caret);
        }
        if (pressed(Keys.Delete)) text = text.Remove(caret, PlaceAfter(text, caret) - caret);
        if (pressed(Keys.Left)) caret = PlaceBefore(text, caret);
        if (pressed(Keys.Right)) caret = PlaceAfter(text, caret);
        return text;
    }

    private static int PlaceBefore(string text, int place) => IsInsideLetter(text, place - 1) ? place - 2 : Math.Max(place - 1, 0);
    private static int PlaceAfter(string text, int place) => IsInsideLetter(text, place + 1) ? place + 2 : Math.Min(place + 1, text.Length);

    private static bool IsInsideLetter(string text, int place) =>
        place > 0 && place < text.Length && char.IsSurrogatePair(text, place - 1);
}

using System.Globalization;
using JollyDishes;

namespace Kelvo.ToolKit.Content;

/// <summary>
/// Reads the names of icons. The icon of a game is named by the game index and a size letter, such as 12S, 3L or 7H. A promo slot is named
/// by its number and C. A layout is a text with several names and "_" between them.
/// </summary>
public static class IconNames
{
    public const string Favourites = "FAVOURITES", LayoutKey = "categoryGamesNew_";

    public static string GamePart(string name) => name.TrimEnd('C', 'S', 'L', 'H');

    /// <summary>Names from remote or stored texts have to be checked before they become part of a resource path.</summary>
    public static bool IsValid(string name) => name is [_, .., 'S' or 'L' or 'H' or 'C'] && name[..^1].All(char.IsAsciiDigit);

    /// <summary>The result is -1 for a promo slot and for anything that is no icon name.</summary>
    public static int GameIndex(string name) => name is [_, .., 'S' or 'L' or 'H'] ? Number(name[..^1]) : -1;

    /// <summary>The result is -1 for anything but decimal digits.</summary>
    public static int Number(string? text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : -1;

    public static string[] Split(string layout) => layout.Split('_', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>FORMS_AND_SIZES becomes FormsAndSizes.</summary>
    public static string Recase(string category) =>
        string.Concat(Split(category).Select(word => char.ToUpperInvariant(word[0]) + word[1..].ToLowerInvariant()));

    /// <summary>
    /// The game icons of a category's stored layout, or the favourites, in order. A favourite is stored with its plays, such as "12S=5".
    /// </summary>
    public static string[] GamesOf(string category)
    {
        var names = category == Favourites
            ? Split(PlayerPrefs.GetString(FavouritesVariables.Key)).Select(entry => entry.Split('=')[0])
            : Split(PlayerPrefs.GetString(LayoutKey + Recase(category)));
        return [.. names.Where(name => GameIndex(name) >= 0)];
    }
}

/// <summary>A category number and a game index, written as 3>12. A missing or unreadable part is -1.</summary>
public readonly record struct GameIndexData(int CategoryIndex, int GameIndex)
{
    public static GameIndexData Parse(string text)
    {
        var parts = text.Split('>');
        return new(IconNames.Number(parts[0]), IconNames.Number(parts.ElementAtOrDefault(1)));
    }

    public override string ToString() => FormattableString.Invariant($"{CategoryIndex}>{GameIndex}");
}

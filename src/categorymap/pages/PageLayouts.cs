using JollyDishes;
using JollyDishes.Remote;
using Kelvo.Engine;
using Kelvo.ToolKit.Content;
using Kelvo.ToolKit.Core;
using Kelvo.ToolKit.Enums;

namespace Kelvo.ToolKit.CategoryMap;

/// <summary>
/// Which icons a page has and in which cells they stand. Cells count column by column, two in each. In a layout such as "12H_3L_5S_1C", a
/// name is a game's index and the icon's size: 'H' is high, 'L' is large and 'S' is small. The name "1C" means a slot for a promo icon. The
/// slots of a page have different numbers.
/// </summary>
public static class PageLayouts
{
    public const string VideosKey = "categoryVideos", FavouriteSlotsKey = "favourites_crossPlaces";

    /// <summary>On a page with at most this many games, each game gets a whole column.</summary>
    private const int FewGames = 4;

    public static bool FavouritesAreOn => PlayerPrefs.GetInt("map_isFavourites") == 1;

    /// <summary>Stores every category's layout for the markers, the choice of the next game and the parents' zone.</summary>
    public static void Store()
    {
        foreach (var category in IconsPool.Order.category.Where(category => category != IconNames.Favourites))
            PlayerPrefs.SetString(IconNames.LayoutKey + IconNames.Recase(category), Of(category));
    }

    /// <summary>
    /// The remote layout, if it names only games of the category and each game once. Otherwise a layout made from the list of games.
    /// </summary>
    public static string Of(string category)
    {
        var order = IconsPool.Order;
        int[] games = [.. Enumerable.Range(0, order.vs.Count).Where(index => order.CategoryOf(order.vs[index]) == category)];
        if (games.Length == 0) return "";
        var remote = IconNames.Recase(category).TryParseMember(out AdsHelper.GameCategory page)
            ? AdsHelper.GetGamesCategoryForCountryType(page)
            : "";
        int[] named = [.. IconNames.Split(remote).Select(IconNames.GameIndex).Where(index => index >= 0)];
        var hasDoubles = named.Distinct().Count() < named.Length;
        if (named.Length > 0 && !hasDoubles && named.All(games.Contains)) return remote;
        var icons = games.Select((game, i) => StringUtils.PrintInt(game) + (IsHigh(i, games.Length) ? 'H' : 'S'));
        // Each page ends with a promo slot.
        return string.Join('_', icons.Append("1C"));
    }

    /// <summary>
    /// The first icon is high. With an even number of games, the last icon is high too. The number of small icons is then always even, so
    /// that no column has a hole.
    /// </summary>
    private static bool IsHigh(int icon, int count)
    {
        if (count <= FewGames || icon == 0) return true;
        var isLast = icon == count - 1;
        return isLast && count % 2 == 0;
    }

    /// <summary>The most played games, with the promo slots between them.</summary>
    public static string OfFavourites()
    {
        if (!FavouritesAreOn) return "";
        // The stored favourites may contain games that are no longer in the list of games.
        var games = IconNames.GamesOf(IconNames.Favourites).Where(name => IconNames.GameIndex(name) < IconsPool.Order.vs.Count);
        var mostGames = PlayerPrefs.GetInt("favourites_gamesCountPaid", int.MaxValue);
        var slots = FavouriteSlots();
        List<string> names = [];
        foreach (var game in games.Take(mostGames))
        {
            foreach (var slotPlace in slots)
            {
                var nextPlace = names.Count;
                // For now, the slot is numbered by its place. When the page is laid out, Renumber changes numbers that no promo icon has.
                if (IconNames.Number(slotPlace) == nextPlace) names.Add(slotPlace + 'C');
            }
            names.Add(game);
        }
        return string.Join('_', names);
    }

    /// <summary>The places of the promo slots among the icons of the favourites. The first icon has the place 0.</summary>
    private static string[] FavouriteSlots()
    {
        var places = AdsHelper.CrossPromoPositionInCategories(Project.JollyDish, AdsHelper.GameCategory.Favourites);
        return places.Length > 0 ? places : StoredSlots();
    }

    /// <summary>The stored places are separated by underscores, or are one digit each.</summary>
    private static string[] StoredSlots()
    {
        var stored = PlayerPrefs.GetString(FavouriteSlotsKey);
        return stored.Contains('_') ? stored.Split('_') : [.. stored.Select(digit => $"{digit}")];
    }

    /// <summary>The valid names of a layout, with no more promo slots than there are promo icons.</summary>
    public static List<string> Fit(string layout, int available)
    {
        List<string> names = [];
        foreach (var name in IconNames.Split(layout))
        {
            var isSecondSlot = IsSlot(name) && names.Contains(name);
            if (IconNames.IsValid(name) && !isSecondSlot) names.Add(name);
            else EngineConsole.Log($"The page layout's entry \"{name}\" is skipped");
        }
        var slots = names.FindAll(IsSlot);
        var hasTooManySlots = slots.Count > available;
        if (hasTooManySlots) CloseUp(names, available);
        else Renumber(names, slots, highest: available);
        FillGaps(names);
        return names;
    }

    /// <summary>The first cell of each name. A large icon also covers its right neighbour, a high one the cell below.</summary>
    public static List<int> Cells(IEnumerable<string> names, out int columns)
    {
        var cells = new List<int>();
        var covered = new HashSet<int>();
        var cell = 0;
        foreach (var name in names)
        {
            var isHigh = name.EndsWith('H');
            var reach = name[^1] switch { 'L' => 2, 'H' => 1, _ => 0 };
            while (!Fits()) cell++;
            cells.Add(cell);
            covered.UnionWith([cell, cell + reach]);

            bool Fits()
            {
                var isInLowerRow = cell % 2 == 1;
                if (isHigh && isInLowerRow) return false;
                return !covered.Contains(cell) && !covered.Contains(cell + reach);
            }
        }
        columns = covered.Count == 0 ? 0 : covered.Max() / 2 + 1;
        return cells;
    }

    public static bool IsSlot(string name) => name.EndsWith('C');

    /// <summary>
    /// Replaces each slot that has no promo icon by the next small icon. All small icons after it move up too, and the last small icon
    /// leaves a gap.
    /// </summary>
    private static void CloseUp(List<string> names, int available)
    {
        for (var surplus = names.Count(IsSlot) - available; surplus > 0; surplus--)
        {
            // The first slots get the available promo icons, so the slot after them is replaced.
            var gap = names.IndexOf(names.Where(IsSlot).ElementAt(available));
            for (var next = gap + 1; next < names.Count; next++)
            {
                if (!names[next].EndsWith('S')) continue;
                // The small icon moves into the gap, and its old place becomes the new gap.
                names[gap] = names[next];
                gap = next;
            }
            // A page needs no gap after its last icon.
            if (gap == names.Count - 1) names.RemoveAt(gap);
            else names[gap] = "";
        }
    }

    /// <summary>With only 3 promo icons, the slot "5C" gets a free number and may become "2C".</summary>
    private static void Renumber(List<string> names, IEnumerable<string> slots, int highest)
    {
        var numbers = PlayerPrefs.GetString("app_cp_allIconsIndexes", "1_2_3_4_5_6_7_8");
        var spare = IconNames.Split(numbers).Select(number => number + "C");
        foreach (var slot in slots.Where(slot => IconNames.Number(slot[..^1]) > highest))
        {
            var free = spare.FirstOrDefault(name => IconNames.IsValid(name) && !names.Contains(name));
            // If no number is free, the slot becomes a gap.
            names[names.IndexOf(slot)] = free ?? "";
        }
    }

    /// <summary>
    /// Fills gaps before the end with the last large or high icon, which becomes small. This shortens the list, so the search for the next
    /// gap passes over one name. Stored layouts may depend on this.
    /// </summary>
    private static void FillGaps(List<string> names)
    {
        for (var gap = 0; gap < names.Count - 1; gap++)
        {
            if (names[gap] != "") continue;
            var big = names.FindLastIndex(name => name.EndsWith('L') || name.EndsWith('H'));
            if (big < 0) break;
            names[gap] = names[big][..^1] + 'S';
            names.RemoveAt(big);
        }
        names.RemoveAll(name => name == "");
    }
}

/// <summary>Stores the layouts when the app starts, so that both maps can read them.</summary>
public sealed class StorePageLayouts : Script
{
    protected override void OnWake() => PageLayouts.Store();
}

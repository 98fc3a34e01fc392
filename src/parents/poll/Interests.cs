namespace JollyDishes;

/// <summary>Reads the child's interests from the answers of the poll.</summary>
public static class Interests
{
    /// <summary>Returns the categories that were picked in the poll, and then all others. The list is empty before the poll.</summary>
    public static List<string> Ranked(List<string> categories)
    {
        var order = PlayerPrefs.GetString(ZX_PollPrefsKeys.CategoriesOrderBasedOnInterests).Split('_');
        // Before the poll the stored text is empty, and Split returns one empty piece.
        if (order.Length < 2) return [];
        var all = order.Select(number => int.TryParse(number, out var place) ? categories.ElementAtOrDefault(place - 1) : null);

        // The names in this setting have blanks instead of underscores.
        var names = PlayerPrefs.GetString(ZX_PollPrefsKeys.SelectedInterestsForAnalytics).Replace(' ', '_').Split(',');
        var picks = names.Intersect(categories).ToArray();
        var others = all.OfType<string>().Except(picks);
        return [.. picks, .. others];
    }
}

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
        // The map is a ring, so the stored order has half of the picks at its beginning and the other half at its end. Another setting
        // holds the picks in the order in which the user chose them. There the names have blanks instead of underscores.
        var picks = PlayerPrefs.GetString(ZX_PollPrefsKeys.SelectedInterestsForAnalytics).Replace(' ', '_').Split(',');
        var all = order.Select(number => int.TryParse(number, out var place) ? categories.ElementAtOrDefault(place - 1) : null);
        return [.. picks.Intersect(categories).Union(all.OfType<string>())];
    }
}

namespace JollyDishes;

/// <summary>Reads the child's interests from the answers of the poll.</summary>
public static class Interests
{
    /// <summary>Returns the categories that were picked in the poll, and then all others. The list is empty before the poll.</summary>
    public static List<string> Ranked(List<string> categories)
    {
        var mapOrder = PlayerPrefs.GetString(ZX_PollPrefsKeys.CategoriesOrderBasedOnInterests).Split('_');
        // Before the poll the stored text is empty, and Split returns one empty piece.
        if (mapOrder.Length < 2) return [];
        // The map does not begin with all picks, so they are read from another setting. There, names have blanks instead of underscores.
        var picks = PlayerPrefs.GetString(ZX_PollPrefsKeys.SelectedInterestsForAnalytics).Replace(' ', '_').Split(',');
        var all = mapOrder.Select(number => int.TryParse(number, out var place) ? categories.ElementAtOrDefault(place - 1) : null);
        return [.. picks.Intersect(categories).Union(all.OfType<string>())];
    }
}
